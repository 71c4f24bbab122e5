import { setTimeout } from 'node:timers/promises';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { meetingById } from '../../calls/meetings/findMeeting';
import { isShutOut } from '../../calls/meetings/Participant';
import { findAccount } from '../../people/accounts/rights';
import { checkShare } from './checkShare';
import type { FilePages } from './FilePages';
import { tellOfFiles } from './keptFiles';
import type { StoredFile } from './StoredFile';

/** Most files can be shown within a moment: people see them whole, and not first as something that is being prepared. */
const MOMENT_MS = 1_500;

/** How often it is looked who still sends, and how often in a row somebody may be found silent. */
const LOOK_MS = 20_000;
const MOST_SILENT = 2;

/**
 * Takes files in when all their bytes have arrived, and makes their pages. The answer is for an owner who says that a file
 * was sent: it refuses one that hasn't arrived.
 */
export function followUploads(service: Service, pages: FilePages): (file: StoredFile) => Promise<void> {
  const { files } = service;
  const { driveFiles } = service.tables;

  /** Makes a file's pages while people go on: those who have the file are told when they are there. */
  async function makePages(file: StoredFile): Promise<void> {
    const prepared = await pages.prepare(file);
    if (service.workshop.isClosed) return;
    const ready = driveFiles.change(file.id, prepared);
    if (ready) tellOfFiles(service, 'UPDATE', [ready]);
    else if (prepared.pages_key) await files.delete(prepared.pages_key);
  }

  const preparing = new Map<number, Promise<void>>();
  /** All bytes are here: the file is there for all, whether or not its owner's page still says so. */
  function takeIn({ id, storage_key }: StoredFile): Promise<void> {
    const come = driveFiles.change(id, { size: files.size(storage_key)!, presentation_status: 'processing' });
    if (!come) return Promise.resolve();
    const work = Promise.race([makePages(come), setTimeout(MOMENT_MS, 'late', { ref: false })])
      .then((outcome) => {
        const file = outcome === 'late' && driveFiles.get(id);
        if (file) tellOfFiles(service, 'UPDATE', [file]);
      })
      .finally(() => preparing.delete(id));
    preparing.set(id, work);
    return work;
  }
  /** Refuses what somebody sends on whose account is gone, or whom a host has removed from the meeting since. */
  function checkSender({ account_id, conference_call_id, person_id }: StoredFile) {
    if (account_id !== null && !findAccount(service.data, account_id))
      throw new Refusal(403, 'This upload has expired. Choose the file again.');
    const sender = meetingById(service, conference_call_id)?.participants.find(
      (one) => one.person_id === person_id,
    );
    if (sender && isShutOut(sender)) throw new Refusal(403, 'You are not in this meeting.');
  }
  const breakOff = ({ id }: StoredFile) => driveFiles.change(id, { is_broken_off: true });

  // Many can be announced while there is room for one: each is looked at when it comes.
  files.checks.add((storage_key, bytes) => {
    const file = driveFiles.last({ storage_key });
    if (!file) return;
    checkSender(file);
    checkShare(service, file, bytes);
  });

  files.arrived.add((storage_key) => {
    const file = driveFiles.last({ storage_key });
    if (file?.size === null && files.size(storage_key)) void takeIn(file);
  });

  for (const file of driveFiles.find({ presentation_status: 'processing', size: { not: null } }))
    void makePages(file);
  // What was on its way when the service ended comes no more, unless its owner sends it again.
  for (const file of driveFiles.find({ size: null, is_broken_off: { not: true } })) {
    if (files.size(file.storage_key)) void takeIn(file);
    else breakOff(file);
  }

  // nobody waits for a file whose owner has lost the connection, or closed the page
  const giveUp = (storage_key: string) => {
    const file = driveFiles.last({ storage_key });
    const lost = file?.size === null && !file.is_broken_off && breakOff(file);
    if (lost) tellOfFiles(service, 'UPDATE', [lost]);
  };
  files.brokenOff.add(giveUp);

  /** Files stand in a line behind each other. Where nothing comes of any of them, their sender has gone. */
  let silent = new Map<string, number>();
  const look = () => {
    const waiting = service.tables.uploads.find({}).filter(({ owner }) => !files.isSending(owner));
    silent = new Map(waiting.map(({ key }) => [key, (silent.get(key) ?? 0) + 1]));
    for (const [key, times] of silent) if (times > MOST_SILENT) giveUp(key);
  };
  const timer = setInterval(look, LOOK_MS);
  service.onClose(() => clearInterval(timer));

  return async (file) => {
    await preparing.get(file.id);
    if (file.size !== null || driveFiles.get(file.id)?.size) return;
    throw new Refusal(409, 'The file has not arrived.');
  };
}
