/*
 * Keeps at most one shown document on each meeting and tells the meeting's subscribers when it is
 * presented, turned or stopped. Requests come in through the channel, are checked against the
 * visitor's rights and the stored file, and change the meeting before the news goes out. Whoever
 * joins is greeted with the present state, so latecomers see the same page. A showing also ends
 * without a request: when its presenter stays away, the meeting ends or the file goes.
 */
import { z } from 'zod';
import type { DocumentPresentation } from '../../../../src/meeting/documents/DocumentPresentation';
import { defineArea } from '../../../ground/area';
import type { Subscriber } from '../../../ground/Cable';
import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { meetingEnds } from '../../calls/meetings/attendance';
import type { Meeting } from '../../calls/meetings/Meeting';
import { isModerator, type Participant } from '../../calls/meetings/Participant';
import { greeter, hears, participantChanges } from '../../calls/meetings/pushes';
import { type Visit, visitByToken } from '../../calls/meetings/visits';
import { mayHave } from '../driveFiles/access';
import { fileEnds } from '../driveFiles/fileEnds';
import { mayPresent } from '../driveFiles/mayPresent';
import { presentationKey } from '../driveFiles/presentationKey';
import type { StoredFile } from '../driveFiles/StoredFile';

interface PresentedDocument {
  /**
   * New for each showing, even of the same file, so a message or a timer that belongs to an
   * earlier one can be told apart.
   */
  id: number;
  drive_file_id: number;
  presenter_id: number;
  /** The page's number, counted from 0. */
  current_page: number;
}

declare module '../../calls/meetings/Meeting' {
  interface Meeting {
    document?: PresentedDocument | undefined;
  }
}

/** Who loads their page anew, or was cut off, is back by then. */
const ABSENCE_MS = 20_000;

const Chosen = z.object({ drive_file_id: z.number() });
const Turn = z.object({ page_number: z.number().int() });

/**
 * Pages count from 0 in here and from 1 in the address: page 0 is asked for as page=1.
 */
const pageAddress = (key: string, page: number, size: 'small' | 'large') =>
  `/drive_files/image_preview?${new URLSearchParams({ key, page: String(page + 1), size })}`;

/** What everybody gets to know of it. */
function presentation(
  service: Pick<Service, 'tokens'>,
  file: StoredFile,
  document: PresentedDocument,
): DocumentPresentation {
  const key = presentationKey(service, document);
  // A picture has no page sizes, so its preview size serves as the only page. That size must not
  // be null, which is checked before a showing begins.
  const sizes = file.page_sizes ?? [file.preview_size!];
  return {
    ...document,
    filename: file.filename,
    display_urls: sizes.map((_, page) => pageAddress(key, page, 'large')),
    presentation_slides: sizes.map((size, page) => ({
      ...size,
      slide_image_url: pageAddress(key, page, 'small'),
    })),
  };
}

/** One document at a time is shown to a whole meeting. Who may show it, turn its pages and end it is decided here. */
export default defineArea({
  start(service) {
    const { data, cable, newId, tables } = service;
    const fileOf = (id: number) => tables.driveFiles.get(id);

    // Uses the channel that is made further down, so it must not be called before that is done.
    // Only those in this meeting who may hear it get the message.
    const tell = (meeting: Meeting, message: { event: string; [more: string]: unknown }) =>
      channel.push(message, (visit) => visit.meeting === meeting && hears(visit));

    // Does nothing when no document is shown, so different causes may call it one after the other,
    // and only the first sends a message. The id is taken from the document as it was before it
    // was cleared.
    function end(meeting: Meeting, ended_by?: number): void {
      const { document } = meeting;
      if (!document) return;
      touch(meeting).document = undefined;
      tell(meeting, { event: 'stopped', presentation: { id: document.id }, ended_by });
    }

    // If the file can't be found any more, the greeting says that nothing is shown, though the
    // meeting may still hold the document.
    const greet = greeter(({ who, push }) => {
      const { document } = who.meeting;
      const file = document && fileOf(document.drive_file_id);
      push({ event: 'presented', presentation: file ? presentation(service, file, document) : null });
    });

    /** Pages are turned by whoever shows the document, and by moderators. */
    function turn({ who }: Subscriber<Visit>, next: (page: number) => number): boolean {
      const { meeting, participant } = who;
      const { document } = meeting;
      const count = document && fileOf(document.drive_file_id)?.page_count;
      if (!document || !count || !hears(who)) return false;
      if (!isModerator(participant) && document.presenter_id !== participant.id) return false;
      const current_page = next(document.current_page);
      // With three pages, 0 to 2 are allowed: next from page 2 gives 3 and is turned down, as is
      // previous from page 0. Going to the page already shown sends nothing either.
      if (current_page < 0 || current_page >= count || current_page === document.current_page) return false;
      touch(meeting).document = { ...document, current_page };
      tell(meeting, { event: 'turned', id: document.id, current_page });
      return true;
    }

    const channel = cable.channel<Visit>('DocumentPresentationsChannel', {
      admit: ({ participant_token }) => visitByToken(service, participant_token),
      joined: greet,
      performs: {
        create({ who, push }, sent) {
          const { meeting, participant } = who;
          const { drive_file_id } = Chosen.parse(sent);
          const file = fileOf(drive_file_id);
          // A file that is ready but has no preview size is refused too, since the list of pages
          // could not be made without one.
          const isReady = file?.presentation_status === 'ready' && file.preview_size !== null;
          if (!file || !isReady || !mayPresent(who) || !mayHave(service, file, who)) {
            push({ event: 'refused', drive_file_id });
            return false;
          }
          const document = { id: newId(), drive_file_id, presenter_id: participant.id, current_page: 0 };
          // Takes the place of whatever was shown before, without a stopped message for it: the
          // presented message that follows carries the new document.
          touch(meeting).document = document;
          tell(meeting, { event: 'presented', presentation: presentation(service, file, document) });
          return true;
        },
        next_slide: (subscriber) => turn(subscriber, (page) => page + 1),
        previous_slide: (subscriber) => turn(subscriber, (page) => page - 1),
        // The number is parsed only once turn has found that the sender may turn pages, and one
        // that is not whole throws there before anything is changed.
        go_to_slide: (subscriber, sent) => turn(subscriber, () => Turn.parse(sent).page_number),
        // whoever may show something else in its place may end it
        delete({ who }) {
          const { document } = who.meeting;
          const isOwn = document?.presenter_id === who.participant.id && hears(who);
          if (!document || (!isOwn && !mayPresent(who))) return false;
          end(who.meeting, who.participant.id);
          return true;
        },
      },
    });

    /** Documents whose presenter is away. They are soon put away: those who are left can't ask for it. */
    const absences = new WeakSet<PresentedDocument>();
    // Runs at each change of participants, and begins one wait for an absent presenter however
    // many changes follow. A turned page puts a new object in the meeting, so another wait may
    // begin then; it finds nothing to do if the first has ended the showing.
    function followPresenter(meeting: Meeting): void {
      // whoever was cut off keeps their place in the meeting, and may never come back to it
      const isThere = ({ inside, on_call_status }: Participant) =>
        inside > 0 && on_call_status !== 'left_call';
      const isAway = () =>
        !meeting.participants.some((one) => one.id === meeting.document?.presenter_id && isThere(one));
      const { document } = meeting;
      if (!document || absences.has(document) || !isAway()) return;
      absences.add(document);
      setTimeout(() => {
        absences.delete(document);
        // Compares ids and not objects, because a moderator may have turned the page meanwhile,
        // which replaces the object but keeps the id. If another document has taken its place,
        // that one stays.
        if (meeting.document?.id === document.id && isAway()) end(meeting);
      }, ABSENCE_MS).unref();
    }

    participantChanges.of(service).add((meeting) => {
      followPresenter(meeting);
      for (const subscriber of channel.subscribers) if (subscriber.who.meeting === meeting) greet(subscriber);
    });
    meetingEnds.of(service).add(end);
    // The same file may be shown in several meetings, so all of them are looked through.
    fileEnds.of(service).add(({ id }) => {
      for (const meeting of data.meetings) if (meeting.document?.drive_file_id === id) end(meeting);
    });
  },
});
