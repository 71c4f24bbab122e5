import { useState } from 'react';
import { AssetPath } from '@/core/platform';
import { IconButton } from '../button/IconButton';
import { Control, ControlArrow, ControlBar, ControlGroup } from '../control-bar';
import { Icon } from '../icon/Icon';
import { Menu, MenuItem, MenuLine, MenuSection, PopoverAnchor } from '../menu';
import { Tile } from '../tile/Tile';

const camera = (name: string) => (
  <img className="tile__picture" src={AssetPath.getPath(`/images/people/${name}.svg`)} alt="" />
);
const signs = ['👍', '🤔', '😯', '😓', '👎', '👏', '❤️', '🙂', '🎉', '😂'];

/** A small room that can be tried. */
export function Controls() {
  const [audio, setAudio] = useState(true);
  const [video, setVideo] = useState(true);
  const [hand, setHand] = useState(false);
  const [microphone, setMicrophone] = useState('headset');
  const [panel, setPanel] = useState('');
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
              <Control icon="ellipsis-h" label="More" />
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
            <Control icon="video-arrow-solid" label="Share" />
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
              <Control
                icon={audio ? 'microphone' : 'microphone-slash'}
                label="Audio"
                state={audio ? 'live' : 'off'}
                onClick={() => setAudio(!audio)}
              />
            </div>
            <Control
              icon={video ? 'video-camera' : 'video-camera-slash'}
              label="Video"
              state={video ? 'live' : 'off'}
              onClick={() => setVideo(!video)}
            />
            <PopoverAnchor placement="top">
              <Control icon="face-smile" label="React" />
              <Menu kind="signs" aria-label="Send a reaction">
                {signs.map((sign) => (
                  <MenuItem key={sign}>{sign}</MenuItem>
                ))}
              </Menu>
            </PopoverAnchor>
            <Control
              icon="hand"
              label={hand ? 'Lower hand' : 'Raise hand'}
              state={hand ? 'hand' : undefined}
              onClick={() => setHand(!hand)}
            />
            <Control icon="remove" label="Leave" state="leave" />
          </ControlGroup>
          <ControlGroup>
            <Control
              className="from-620"
              icon="users"
              label="People"
              count={2}
              waiting
              state={panel === 'people' ? 'open' : undefined}
              onClick={() => open('people')}
            />
            <Control
              className="from-620"
              icon="chat"
              label="Chat"
              count={3}
              state={panel === 'chat' ? 'open' : undefined}
              onClick={() => open('chat')}
            />
          </ControlGroup>
        </ControlBar>
      </div>
    </section>
  );
}
