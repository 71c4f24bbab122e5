/*
 * Draws a meeting room that reacts without any call behind it: a set of tiles above a bar of
 * controls. All state lives in the one component, and the bar's buttons change it. Audio and video
 * act on two places at once, the button itself and the tile labelled "You", while the other tiles
 * are fixed samples of the states a tile can have. The raised hand, the microphone and the panel
 * show just in the bar and its menus.
 */
import { useState } from 'react';
import { AssetPath } from '@/core/platform';
import { IconButton } from '../button/IconButton';
import { ButtonBarItem, ControlArrow, ControlBar, ControlGroup } from '../control-bar';
import { Icon } from '../icon/Icon';
import { Menu, MenuItem, MenuLine, MenuSection } from '../menu';
import { PopoverAnchor } from '../popover';
import { Tile } from '../tile/Tile';

/**
 * The name becomes part of the file's path, so it must match a picture in that folder. The alt
 * text is empty because the tile is given the person's name beside it.
 */
const camera = (name: string) => (
  <img className="tile__picture" src={AssetPath.getPath(`/images/people/${name}.svg`)} alt="" />
);
/**
 * Each sign is also its React key, so none may stand here twice.
 */
const signs = ['👍', '🤔', '😯', '😓', '👎', '👏', '❤️', '🙂', '🎉', '😂'];

/** A small room that can be tried. */
export function Controls() {
  // While true, the own tile is not muted and the button is "live" with the plain microphone; a
  // click makes the tile muted and the button "off" with the slashed icon.
  const [audio, setAudio] = useState(true);
  // When this is false, the own tile gets false as its picture instead of an image element.
  const [video, setVideo] = useState(true);
  // Changes the button's words as well as its state: "Raise hand" turns into "Lower hand".
  const [hand, setHand] = useState(false);
  // Holds the id of a menu item, so the start value must be one of the ids in the Microphone
  // section. An empty choice is ignored there, which keeps one microphone chosen at all times.
  const [microphone, setMicrophone] = useState('headset');
  // The name of the open panel, or empty for none. One name for both buttons means that People and
  // Chat can't be open together.
  const [panel, setPanel] = useState('');
  // Choosing the open panel again closes it: with "chat" open, "chat" leads to none, while
  // "people" takes its place.
  const open = (name: string) => setPanel(panel === name ? '' : name);
  return (
    <section aria-label="Room">
      <div className="guide__room">
        <Tile name="Marta Lindqvist" picture={camera('marta')} speaking level={0.8} />
        <Tile name="Rafael Quispe" picture={camera('rafael')} muted />
        <Tile
          name="Ines Duarte"
          picture={camera('ines')}
          muted={false}
          signs={
            <button type="button" className="tile__hand" aria-label="Lower hand">
              <Icon name="hand" size="small" />
            </button>
          }
          actions={
            <>
              <IconButton icon="pin" label="Pin" size="small" />
              <IconButton icon="user-remove" label="Remove" size="small" />
            </>
          }
        />
        <Tile name="Oskar Lund" muted />
        <Tile name="Tomas Novak" muted={false} face={AssetPath.getPath('/images/people/tomas.svg#face')} />
        <Tile name="Hanna Berg" label="You" picture={video && camera('hanna')} muted={!audio} />
      </div>
      <div className="guide__bars">
        <ControlBar label="Meeting controls">
          <ControlGroup>
            <PopoverAnchor placement="top start">
              <ButtonBarItem icon="ellipsis-h" labelText="More" />
              <Menu>
                <MenuItem icon="whiteboard">Whiteboard</MenuItem>
                <MenuItem icon="users" end="6">
                  Participants
                </MenuItem>
                <MenuLine />
                <MenuItem icon="info">Meeting details</MenuItem>
                <MenuItem icon="settings">Settings</MenuItem>
                <MenuItem icon="picture" end="disabled">
                  Change background
                </MenuItem>
              </Menu>
            </PopoverAnchor>
            <ButtonBarItem icon="video-arrow-solid" labelText="Share" />
          </ControlGroup>
          <ControlGroup>
            <div className="control-bar__pair">
              <PopoverAnchor placement="top start">
                <ControlArrow label="Audio settings" />
                <Menu>
                  <MenuSection
                    title="Microphone"
                    chosen={[microphone]}
                    onChoose={([id]) => id && setMicrophone(id)}
                  >
                    <MenuItem id="headset">Headset</MenuItem>
                    <MenuItem id="built-in">Built-in microphone</MenuItem>
                  </MenuSection>
                  <MenuSection title="More settings">
                    <MenuItem icon="settings">Audio &amp; video settings</MenuItem>
                  </MenuSection>
                </Menu>
              </PopoverAnchor>
              <ButtonBarItem
                icon={audio ? 'microphone' : 'microphone-slash'}
                labelText="Audio"
                state={audio ? 'live' : 'off'}
                onClick={() => setAudio(!audio)}
              />
            </div>
            <ButtonBarItem
              icon={video ? 'video-camera' : 'video-camera-slash'}
              labelText="Video"
              state={video ? 'live' : 'off'}
              onClick={() => setVideo(!video)}
            />
            <PopoverAnchor placement="top">
              <ButtonBarItem icon="face-smile" labelText="React" />
              <Menu kind="signs" aria-label="Send a reaction">
                {signs.map((sign) => (
                  <MenuItem key={sign}>{sign}</MenuItem>
                ))}
              </Menu>
            </PopoverAnchor>
            <ButtonBarItem
              icon="hand"
              labelText={hand ? 'Lower hand' : 'Raise hand'}
              state={hand ? 'hand' : undefined}
              onClick={() => setHand(!hand)}
            />
            <ButtonBarItem icon="remove" labelText="Leave" state="leave" />
          </ControlGroup>
          <ControlGroup>
            <ButtonBarItem
              className="on-desk"
              icon="users"
              labelText="People"
              badge={2}
              isWaiting
              state={panel === 'people' ? 'open' : undefined}
              onClick={() => open('people')}
            />
            <ButtonBarItem
              className="on-desk"
              icon="chat"
              labelText="Chat"
              badge={3}
              state={panel === 'chat' ? 'open' : undefined}
              onClick={() => open('chat')}
            />
          </ControlGroup>
        </ControlBar>
      </div>
    </section>
  );
}
