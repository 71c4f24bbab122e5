/*
 * Keeps a span for each stored file that has a size and a known account, as the record of how long
 * it took room. News of an update opens the span, and the end of the file closes it by setting
 * `deleted_at`, so the record outlives the file. The routes for sizes and retentions and the
 * cleaning are started here too.
 */
import { defineArea } from '../../../ground/area';
import type { Account } from '../../people/accounts/Account';
import { findAccount } from '../../people/accounts/rights';
import { fileEnds, fileNews } from '../driveFiles/fileEnds';
import type { StoredFile } from '../driveFiles/StoredFile';
import { keepClean } from './keepClean';
import type { StoredSpan } from './StoredSpan';
import { serveRetentions } from './serveRetentions';
import { serveSizes } from './serveSizes';

const spanOf = (file: StoredFile, account: Account): StoredSpan => ({
  id: file.id,
  account_id: account.id,
  organization_id: account.organization_id,
  filename: file.filename,
  size: file.size ?? 0,
  created_at: file.created_at,
  deleted_at: null,
});

/** How much room files take, whose they are, and how long they are kept. */
export default defineArea({
  tables: {
    storedSpans: { by: ['organization_id', 'account_id'] },
    filesRetentions: {},
  },
  start(service) {
    const { data, tables } = service;
    const { storedSpans } = tables;

    const note = (files: readonly StoredFile[]) => {
      for (const file of files) {
        // Updates come repeatedly for the same file, and a second `put` would reopen a span or
        // overwrite its first state. Without a size nothing has arrived yet.
        if (file.size === null || storedSpans.get(file.id)) continue;
        const account = findAccount(data, file.account_id);
        if (account) storedSpans.put(spanOf(file, account));
      }
    };
    fileNews.of(service).add((event, files) => event === 'UPDATE' && note(files));
    /** Files that nobody announced: the demo's, and those of older releases. */
    const noteOld = () => {
      const there = tables.driveFiles.count({ size: { not: null } });
      // Comparing two counts spares loading all files when none lacks an open span.
      if (storedSpans.count({ deleted_at: null }) < there)
        note(tables.driveFiles.find({ size: { not: null } }));
    };
    fileEnds
      .of(service)
      .add(({ id }) => void storedSpans.change(id, { deleted_at: new Date().toISOString() }));

    serveSizes(service, noteOld);
    serveRetentions(service);
    keepClean(service);
  },
});
