/*
 * Plays whole meetings against a running service: visitors enter, upload files over HTTP, and show
 * them and turn pages through the channel. Alongside the requests, the tests reach into the
 * service's own objects to set who is inside a meeting or which mode it has. Messages are read
 * from each subscription in the order they came, so one that is expected must be taken before the
 * next can be checked. The last test replaces the shared service by a restarted one, which is then
 * the one that is closed at the end.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { PNG } from 'pngjs';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type Subscription, startTestService, Visitor } from '../../../testing';
import { pdfOf } from '../../../testing/pdfOf';
import { planMeeting } from '../../../testing/planMeeting';
import type { Participant } from '../../calls/meetings/Participant';
import { participantChanges } from '../../calls/meetings/pushes';

let service: Awaited<ReturnType<typeof startTestService>>;
const folder = mkdtempSync(join(tmpdir(), 'velmora-documents-'));
beforeAll(async () => {
  // an office program that takes its time, and makes the same pages of every document
  writeFileSync(join(folder, 'pages.pdf'), pdfOf('One', 'Two'));
  // A shell script stands in for the office program. Its two seconds of sleep leave time to see a
  // file while it is still processing, and to stop the service halfway. It is made executable, and
  // SOFFICE names it before the service starts.
  const office = join(folder, 'soffice');
  writeFileSync(office, `#!/bin/sh\nsleep 2\ncp ${folder}/pages.pdf document.pdf\n`, { mode: 0o755 });
  vi.stubEnv('SOFFICE', office);
  service = await startTestService();
});
// The service is closed first, because a conversion still running would copy its pages from the
// folder that is removed here.
afterAll(async () => {
  await service.close();
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

/**
 * Gives a planned meeting and a function that lets one more guest in. Each guest has a visitor of
 * their own, and is set as inside by hand, since no call is connected here. The greeting that
 * follows the subscription is taken out as first, so later calls of next give only what happened
 * afterwards.
 */
async function openMeeting() {
  const meeting = planMeeting(service);
  const enter = async () => {
    const visitor = await Visitor.open(service);
    const { body } = await visitor.get(`/conf/fetch/${meeting.access_code}`);
    const { token: participant_token, participant_id } = body.participant;
    const participant = meeting.participants.find(({ id }) => id === participant_id)!;
    participant.inside = 1;
    const channel = visitor.subscribe('DocumentPresentationsChannel', { participant_token });
    await channel.confirmed;
    return { visitor, participant, channel, first: await channel.next() };
  };
  return { meeting, enter };
}

/**
 * Goes through the three steps of an upload: announce the file, send its bytes to the address
 * received, and report them as uploaded. The answer to the last step carries the presentation
 * status. If the announcement is refused, only its status comes back and nothing is sent.
 */
async function bring(visitor: Visitor, conference_call_id: number, filename: string, bytes: Buffer) {
  const { body: added, status } = await visitor.post('/drive_files', {
    files: [{ filename }],
    conference_call_id,
  });
  if (status !== 200) return { status };
  await visitor.fetch(added[0].upload_url, { method: 'PUT', body: bytes as BodyInit });
  return (await visitor.put(`/drive_files/${added[0].id}`, { uploaded: true })).body;
}
const pageOf = async (channel: Subscription) => (await channel.next()).current_page;

test('a guest shows a document, turns its pages for all, and whoever comes late sees the same one', async () => {
  const { meeting, enter } = await openMeeting();
  const [ines, other] = [await enter(), await enter()];
  expect(ines.first).toEqual({ event: 'presented', presentation: null });
  const file = await bring(ines.visitor, meeting.id, 'plan.pdf', pdfOf('One', 'Two', 'Three'));
  expect(file).toMatchObject({ presentation_status: 'ready', page_count: 3 });

  ines.channel.perform('create', { drive_file_id: file.id });
  const { presentation } = await other.channel.next();
  expect(presentation).toMatchObject({
    presenter_id: ines.participant.id,
    current_page: 0,
    filename: 'plan.pdf',
  });
  const pictures = await Promise.all(
    [presentation.display_urls[1], presentation.display_urls[2]].map(async (address: string) => {
      const answer = await other.visitor.fetch(address);
      return Buffer.from(await answer.arrayBuffer());
    }),
  );
  expect(pictures.map((picture) => PNG.sync.read(picture))).toMatchObject([
    { width: 2048, height: 1152 },
    { width: 2048, height: 1152 },
  ]);
  expect(pictures[0]!.equals(pictures[1]!)).toBe(false);

  // who only looks on turns nothing, and there is nothing behind the last page
  other.channel.perform('next_slide');
  // Pages count from 0, so a document of three ends at 2, and 3 is turned down without a message.
  // The first turn that the other guest hears of is therefore the one to page 2, which also proves
  // that their own next_slide did nothing.
  ines.channel.perform('go_to_slide', { page_number: 3 });
  ines.channel.perform('go_to_slide', { page_number: 2 });
  expect(await pageOf(other.channel)).toBe(2);
  ines.channel.perform('previous_slide');
  expect(await pageOf(other.channel)).toBe(1);
  expect((await enter()).first.presentation).toMatchObject({ id: presentation.id, current_page: 1 });

  // who was shown its pages can't fetch the file, nor look at them when it is over
  const [address] = presentation.display_urls;
  // The key in a page's address opens pages only: used as the key of a shared file, it finds
  // nothing.
  const key = new URL(address, service.url).searchParams.get('key');
  expect((await other.visitor.fetch(`/drive_files/shared/${key}`)).status).toBe(404);
  ines.channel.perform('delete');
  expect((await other.channel.next()).event).toBe('stopped');
  expect((await other.visitor.fetch(address)).status).toBe(404);
  ines.channel.perform('create', { drive_file_id: file.id });
  const again = (await other.channel.next()).presentation;

  // the file goes, and with it what was shown
  await ines.visitor.delete(`/drive_files/${file.id}`);
  // Nobody ended this showing by hand, so the message has no ended_by. It names the id of the
  // second showing, which differs from the first although the file is the same.
  expect(await other.channel.next()).toEqual({ event: 'stopped', presentation: { id: again.id } });
});

test('refuses files of others, broken ones, and people who may not show anything', async () => {
  const { meeting, enter } = await openMeeting();
  const [ines, other] = [await enter(), await enter()];
  const file = await bring(ines.visitor, meeting.id, 'plan.pdf', pdfOf('One'));
  // The file belongs to the first guest, so the second may not show it. The refusal goes back to
  // the one who asked.
  other.channel.perform('create', { drive_file_id: file.id });
  expect(await other.channel.next()).toEqual({ event: 'refused', drive_file_id: file.id });

  const broken = await bring(ines.visitor, meeting.id, 'broken.pdf', Buffer.from('%PDF-1.4 and no more'));
  expect(broken.presentation_status).toBe('failed');
  // a few bytes that unfold to 3.6 GB in every browser
  const head = Buffer.from('89504e470d0a1a0a0000000d49484452000075300000753008060000000000000000', 'hex');
  expect((await bring(ines.visitor, meeting.id, 'bomb.png', head)).presentation_status).toBe('failed');
  const book = pdfOf(...Array.from({ length: 2_000 }, () => 'Page'));
  expect((await bring(ines.visitor, meeting.id, 'book.pdf', book)).presentation_status).toBe('failed');
  ines.channel.perform('create', { drive_file_id: broken.id });
  expect(await ines.channel.next()).toEqual({ event: 'refused', drive_file_id: broken.id });

  // nobody takes the stage whom the others don't see
  ines.participant.inside = 0;
  ines.channel.perform('create', { drive_file_id: file.id });
  expect(await ines.channel.next()).toEqual({ event: 'refused', drive_file_id: file.id });
  ines.participant.inside = 1;

  meeting.conference_mode = 'PRESENTATION_MODE';
  ines.channel.perform('create', { drive_file_id: file.id });
  expect(await ines.channel.next()).toEqual({ event: 'refused', drive_file_id: file.id });
  expect(await bring(ines.visitor, meeting.id, 'plan.pdf', pdfOf('One'))).toEqual({ status: 403 });

  // Somebody who is in another meeting can't leave files in this one.
  const elsewhere = await (await openMeeting()).enter();
  expect(await bring(elsewhere.visitor, meeting.id, 'plan.pdf', pdfOf('One'))).toEqual({ status: 403 });
});

test('a document goes with whoever shows it, unless they are back soon', async () => {
  const { meeting, enter } = await openMeeting();
  const [ines, other] = [await enter(), await enter()];
  const file = await bring(ines.visitor, meeting.id, 'plan.pdf', pdfOf('One'));
  ines.channel.perform('create', { drive_file_id: file.id });
  await other.channel.next();

  // Only setTimeout is replaced, so the wait for an absent presenter can be skipped while
  // everything else runs as usual.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // Sets how the presenter stands in the meeting and then calls the followers of participant
  // changes directly, as no real call is there to do it.
  const stay = (inside: number, on_call_status: Participant['on_call_status'] = 'on_call') => {
    Object.assign(ines.participant, { inside, on_call_status });
    for (const follow of participantChanges.of(service)) follow(meeting, [ines.participant]);
  };
  // The absence starts a wait of 20 seconds, and the return comes before it is over. After 30
  // seconds the wait has run out, found the presenter there and left the document alone.
  stay(0);
  stay(2);
  vi.advanceTimersByTime(30_000);
  expect(meeting.document).toBeDefined();
  // their connection is lost
  stay(2, 'left_call');
  vi.advanceTimersByTime(30_000);
  // Real timers come back before the message is awaited, so that the waiting itself does not
  // depend on a clock that stands still.
  vi.useRealTimers();
  expect(await other.channel.next()).toMatchObject({ event: 'stopped' });
});

test('makes pages of office documents, and of nothing that only has their name', async () => {
  const { meeting, enter } = await openMeeting();
  const ines = await enter();
  // A .docx is a zip archive, and these bytes begin like one, which is enough to be handed to the
  // script. The other file has the right ending but begins like a web page, and fails.
  const plan = await bring(ines.visitor, meeting.id, 'plan.docx', Buffer.from('PK\u0003\u0004 and more'));
  const junk = await bring(ines.visitor, meeting.id, 'junk.docx', Buffer.from('<html>'));
  expect(plan).toMatchObject({ uploaded: true, presentation_status: 'processing' });
  const look = async (id: number) => {
    const { body } = await ines.visitor.get(`/drive_files?participant_id=${ines.participant.id}`);
    return body.find((file: { id: number }) => file.id === id);
  };
  // Both expectations are tried again until they hold together. The script alone takes two
  // seconds, so the first attempts are bound to fail.
  await vi.waitFor(
    async () => {
      expect(await look(plan.id)).toMatchObject({ presentation_status: 'ready', page_count: 2 });
      expect(await look(junk.id)).toMatchObject({ presentation_status: 'failed' });
    },
    { timeout: 10_000 },
  );
  ines.channel.perform('create', { drive_file_id: plan.id });
  const { presentation } = await ines.channel.next();
  expect((await ines.visitor.fetch(presentation.display_urls[1])).headers.get('content-type')).toBe(
    'image/png',
  );

  // the service ends before its pages are there
  const late = await bring(ines.visitor, meeting.id, 'late.docx', Buffer.from('PK\u0003\u0004 and more'));
  // Stops the service while the script is still asleep and starts another on the same folder. The
  // page count can then only appear if the unfinished file is taken up again.
  await service.stop();
  service = await startTestService({ folder: service.folder });
  const pagesOf = () => service.tables.driveFiles.get(late.id)?.page_count;
  await expect.poll(pagesOf, { timeout: 10_000 }).toBe(2);
}, 20_000);
