/*
 * Lays out the people panel: audience tabs and moderator header on top, the lists in the middle,
 * and a choice of room at the foot. Two pieces of local state, audience and room, say what was
 * picked, while the stores and the sidebar place say which picks are allowed. The lists get plain
 * flags worked out from both, so that a pick that no longer applies is passed over and needn't be
 * reset.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { API_VERSION } from '@/core/requests';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Tab, Tabs } from '@/ui/tabs';
import { Text } from '@/ui/text';
import { useSidebarPlace } from '../SidebarPlace';
import { AttendeeList } from './AttendeeList';
import { MeetingRoomList } from './MeetingRoomList';
import { ParticipantListHeader } from './ParticipantListHeader';
import { WaitingRoom } from './WaitingRoom';
import './people.css';

/**
 * These are also the names of the tabs below. onChange casts the name without checking it, so a
 * renamed tab has to be renamed here too.
 */
type Audience = 'participants_tab' | 'attendees_tab';
type Room = 'this_tab' | 'main_tab';

/** Everybody in the meeting and in front of its door, with what moderators do about them. */
export function ParticipantsPanel() {
  const { isLiveStream, isWebinarViewer, showAttendeeList } = useSidebarPlace();
  const [audience, setAudience] = useState<Audience>('participants_tab');
  // Kept here because the room tabs leave the page while the attendees are shown; when they come
  // back, initialTab={room} marks the same choice again.
  const [room, setRoom] = useState<Room>('this_tab');
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const [isWebinar, isBreakout] = useStore(ConferenceCall, () => [
    ConferenceCall.get('is_webinar') || isWebinarViewer,
    ConferenceCall.get('is_breakout') === true,
  ]);
  const isEvent = useStore(Features, () => Features.enabled('FEATURE_FLAG_EVENT_CONFERENCES'));
  // A webinar viewer without showAttendeeList gets no tabs, and the body then shows the room list
  // whatever audience holds.
  const showsAudience = isWebinar && API_VERSION >= 1 && (!isWebinarViewer || showAttendeeList);
  // the door of an event's main room is opened from its other rooms too
  const isScreeningRoom = isEvent && isBreakout;
  // A moderator who picked the main room and then loses the role, or leaves the breakout, is back
  // at their own room's list, though room still says 'main_tab'. WaitingRoom gets isScreeningRoom
  // instead, so its queue is the main meeting's whichever tab is chosen.
  const isMain = isScreeningRoom && isModerator && room === 'main_tab';

  return (
    <>
      <div className="panel__top">
        {showsAudience && (
          <Tabs
            className="tabs--fill"
            initialTab={audience}
            onChange={(name) => setAudience(name as Audience)}
          >
            <Tab name="participants_tab">
              <Text id="participant_list.webinar.panelists" />
            </Tab>
            <Tab name="attendees_tab">
              <Text id="participant_list.webinar.attendees" />
            </Tab>
          </Tabs>
        )}
        {isModerator && !isLiveStream && audience === 'participants_tab' && (
          <UiMapElement id={UI_MAP_IDS.SIDEBAR__PARTICIPANT_LIST__HEADER}>
            <ParticipantListHeader />
          </UiMapElement>
        )}
      </div>
      <div className="panel__body people">
        {showsAudience && audience === 'attendees_tab' ? (
          <AttendeeList main={isMain} />
        ) : (
          <>
            {isModerator && <WaitingRoom main={isScreeningRoom} isEvent={isEvent} isBreakout={isBreakout} />}
            <MeetingRoomList main={isMain} isScreeningRoom={isScreeningRoom} isWebinar={isWebinar === true} />
          </>
        )}
      </div>
      {isModerator && isScreeningRoom && audience === 'participants_tab' && (
        <div className="panel__foot people__rooms">
          <Tabs className="tabs--fill" initialTab={room} onChange={(name) => setRoom(name as Room)}>
            <Tab name="this_tab">
              <Text id="participant_list.this_or_main.this" />
            </Tab>
            <Tab name="main_tab">
              <Text id="participant_list.this_or_main.main" />
            </Tab>
          </Tabs>
        </div>
      )}
    </>
  );
}
