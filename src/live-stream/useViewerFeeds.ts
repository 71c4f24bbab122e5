/*
 * Opens the subscriptions and requests that a viewer needs, and closes them when the stream is
 * hidden, the component goes or one of the inputs changes. A first effect starts the feeds one by
 * one and notes how each is ended; those for chat, files and polls join only where there is chat.
 * A second effect, apart from the first, shows and hides the chat in the sidebar, so opening it
 * doesn't restart the feeds.
 */
import { useEffect } from 'react';
import { ChatRoomActions } from '@/chat';
import { FeatureActions } from '@/core/features';
import { DriveFilesChannel } from '@/drive';
import { LivestreamActions } from '@/meeting/live-stream/LivestreamActions';
import { PollChannel } from '@/meeting/polls/live';
import {
  ConferenceCallActions,
  FullScreenActions,
  ParticipantActions,
  SidebarActions,
  UpdateClientsChannel,
} from '@/meeting/state';

/** Whether people write beside the stream: as they like, from the start, or only after the page around has agreed. */
export type ChatChoice = 'none' | 'offered' | 'open' | 'intercept';

interface Viewer {
  readonly participantToken: string | undefined;
  readonly conferenceId: number | undefined;
  readonly isShown: boolean;
  readonly isWebinar: boolean;
  readonly chat: ChatChoice;
}

/** All that those who watch hear and ask for, while there is a stream. It ends in the same order. */
export function useViewerFeeds({ participantToken, conferenceId, isShown, isWebinar, chat }: Viewer): void {
  // The effect depends on this boolean and not on the choice itself: going from "offered" to
  // "open" leaves the subscriptions alone.
  const hasChat = chat !== 'none';
  useEffect(() => {
    // Without a token nothing is begun, and so there is nothing to end.
    if (!isShown || !participantToken) return undefined;
    const participant_token = participantToken;
    const ends: (() => void)[] = [];
    // Starts are not awaited: the end is noted right after the call, so cleaning up also covers a
    // start that is still under way.
    const begin = (start: () => unknown, end: () => void) => {
      void start();
      ends.push(end);
    };
    begin(() => LivestreamActions.subscribe({ participant_token }), LivestreamActions.unsubscribe);
    // In a webinar all participants are asked for, elsewhere only the viewer's own entry.
    begin(
      () => ParticipantActions.getAll({ onlySelf: !isWebinar }),
      () => ParticipantActions.getAllOff(),
    );
    // who is sent away hears it here, and how the meeting changes
    begin(
      () => UpdateClientsChannel.subscribeToUpdateClientsChannel(),
      () => UpdateClientsChannel.unsubscribeFromUpdateClientsChannel(),
    );
    begin(
      () => ParticipantActions.subscribe(),
      () => ParticipantActions.unsubscribe(),
    );
    begin(
      () => ConferenceCallActions.subscribe(),
      () => ConferenceCallActions.unsubscribe(),
    );
    begin(FullScreenActions.subscribe, FullScreenActions.unsubscribe);
    // The features are asked for with the conference, if its id is known. The end asks again
    // without one, which replaces an unsubscribe here.
    begin(
      () =>
        FeatureActions.index(conferenceId === undefined ? undefined : { conference_call_id: conferenceId }),
      () => void FeatureActions.index(),
    );
    if (hasChat) {
      begin(() => ChatRoomActions.subscribe({ participant_token }), ChatRoomActions.unsubscribe);
      begin(
        () => DriveFilesChannel.subscribe({ participant_token }),
        () => DriveFilesChannel.unsubscribe(),
      );
      begin(
        () => PollChannel.subscribe({ participant_token }),
        () => PollChannel.unsubscribe(),
      );
    }
    return () => {
      for (const end of ends) end();
    };
  }, [participantToken, conferenceId, isShown, isWebinar, hasChat]);

  // A webinar doesn't open the chat by itself, whatever the choice, and "offered" leaves it to the
  // viewer.
  const isOpen = isShown && !isWebinar && (chat === 'open' || chat === 'intercept');
  useEffect(() => {
    if (!isOpen) return undefined;
    SidebarActions.showChat();
    return SidebarActions.hideChat;
  }, [isOpen]);
}
