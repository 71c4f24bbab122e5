import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { findAccount } from '../../people/accounts/rights';
import { checkRoom } from '../storage/room';
import { tellOfFiles } from './keptFiles';
import { OfficePages } from './pages/OfficePages';
import type { PdfPages } from './pages/PdfPages';
import { prepareFile, prepareOffice } from './prepareFile';
import type { StoredFile } from './StoredFile';

/**
 * Takes files in when all their bytes have arrived, and makes the pages of office documents. The answer is for an owner
 * who says that a file was sent: it refuses one that hasn't arrived.
 */
export function followUploads(service: Service, pages: PdfPages): (file: StoredFile) => Promise<void> {
  const { data, files } = service;
  const { driveFiles } = service.tables;
  const office = new OfficePages();
  service.onClose(() => office.close());

  /** Makes a file's pages while people go on: those who have the file are told when they are there. */
  async function makePages(file: StoredFile): Promise<void> {
    const prepared = await prepareOffice(service, pages, office, file);
    const ready = driveFiles.change(file.id, prepared);
    if (ready) tellOfFiles(service, 'UPDATE', [ready]);
    else if (prepared.pages_key) await files.delete(prepared.pages_key);
  }

  const preparing = new Map<number, Promise<StoredFile | undefined>>();
  /** All bytes are here: the file is ready, whether or not its owner's page still says so. */
  function takeIn(file: StoredFile): Promise<StoredFile | undefined> {
    const { id } = file;
    const work =
      preparing.get(id) ??
      prepareFile(service, pages, office, file)
        // it may have been deleted meanwhile
        .then((prepared) => driveFiles.change(id, prepared))
        .then((known) => {
          if (known?.presentation_status === 'processing') void makePages(known);
          return known;
        })
        .finally(() => preparing.delete(id));
    preparing.set(id, work);
    return work;
  }
  async function takeInAndTell(file: StoredFile) {
    const ready = await takeIn(file);
    if (ready) tellOfFiles(service, 'UPDATE', [ready]);
  }
  const breakOff = ({ id }: StoredFile) => driveFiles.change(id, { is_broken_off: true });

  // Many can be announced while there is room for one: each is looked at when it comes.
  files.checks.add((storage_key, bytes) => {
    const file = driveFiles.last({ storage_key });
    const account = file?.content_library && findAccount(data, file.account_id);
    if (!account) return;
    const others = [...preparing.keys()].flatMap((id) => driveFiles.get(id) ?? []);
    const coming = others.filter(({ account_id }) => account_id === account.id);
    checkRoom(
      service,
      account,
      coming.reduce((sum, one) => sum + (files.size(one.storage_key) ?? 0), bytes),
    );
  });

  files.arrived.add((storage_key) => {
    const file = driveFiles.last({ storage_key });
    if (file?.size === null && files.size(storage_key)) void takeInAndTell(file);
  });

  // What was on its way when the service ended comes no more, unless its owner sends it again.
  for (const file of driveFiles.find({ size: null, is_broken_off: { not: true } })) {
    if (files.size(file.storage_key)) void takeIn(file);
    else breakOff(file);
  }
  for (const file of driveFiles.find({ presentation_status: 'processing', size: { not: null } }))
    void makePages(file);

  // nobody waits for a file whose owner has lost the connection, or closed the page
  files.brokenOff.add((storage_key) => {
    const file = driveFiles.last({ storage_key });
    const lost = file?.size === null && breakOff(file);
    if (lost) tellOfFiles(service, 'UPDATE', [lost]);
  });

  async function confirm(file: StoredFile): Promise<void> {
    if (preparing.has(file.id)) await takeIn(file);
    if (file.size !== null || preparing.has(file.id)) return;
    const size = files.size(file.storage_key);
    if (size === undefined) throw new Refusal(409, 'The file has not arrived.');
    if (size === 0) {
      const lost = breakOff(file);
      if (lost) tellOfFiles(service, 'UPDATE', [lost]);
      throw new Refusal(409, 'The file is empty.');
    }
    await takeIn(file);
  }
  return confirm;
}
