/*
 * Measures how the drive page copes with 5,000 files and with 100 uploads at a time. `answer`
 * replaces the request methods before anything is drawn, so the times hold the page's own work and
 * no network. The one measure then opens the page, scrolls until the last row is in the document
 * and hands files to its file input, each step starting from the page as the step before left it.
 */
import { createRoot } from 'react-dom/client';
import { RequestHelper } from '@/core/requests';
import { DrivePage } from '@/drive/page';
import { AppRouter } from '@/shell/root/AppRouter';
import '@/ui/base.css';
import { InEnglish } from '@/ui/text/InEnglish';
import { type Bench, frame, longestTask, ms, pause } from './bench';

const FILES = 5_000;
const UPLOADS = 100;

/**
 * Dates follow the ids: neighbours lie 4,000,000 ms apart, so id 5,000 is dated now and id 1 about
 * 231 days ago. `more` is spread last and so wins over the defaults.
 */
const fileOf = (id: number, more: object = {}) => ({
  ...{ id, filename: `Minutes ${id}.txt`, mimetype: 'text/plain', size: id * 100, uploaded: true },
  ...{ presentation_status: 'unsupported', content_library: true, added_to_trash_at: null },
  created_at: new Date(Date.now() - (FILES - id) * 4_000_000).toISOString(),
  ...more,
});

/** The service, as far as the drive asks it. */
function answer() {
  let lastId = FILES;
  let going = 0;
  const seen = { most: 0 };
  RequestHelper.getJSON = (async (path: string, query: { page: number; per_page: number }) => {
    if (path === '/drive_files/limits') return { size: Number.MAX_SAFE_INTEGER };
    if (path !== '/drive_files') return [];
    const { page, per_page } = query;
    // Ids go down from the newest: with 50 a page, page 2 starts at 4,950 and ends at 4,901.
    // `Math.min` shortens the last page, and a page past the end comes out empty.
    const first = FILES - (page - 1) * per_page;
    const data = Array.from({ length: Math.min(per_page, first) }, (_, place) => fileOf(first - place));
    return { data, page, per_page, total: FILES };
  }) as never;
  RequestHelper.postJSON = (async (_: string, { files }: { files: { filename: string }[] }) =>
    files.map(({ filename }) => fileOf(++lastId, { filename, uploaded: false, upload_url: '/' }))) as never;
  // The reply is built from the id at the end of the path alone, so a new file comes back with
  // `uploaded: true` under the default name.
  RequestHelper.putJSON = (async (path: string) => fileOf(Number(path.split('/').pop()))) as never;
  RequestHelper.uploadFile = (async (
    _: string,
    file: File,
    onProgress: (sent: number) => void,
    end: () => void,
  ) => {
    // `going` rises at the start of an upload and falls before `end` is called, so a successor
    // started from `end` isn't counted beside the one it follows.
    going += 1;
    seen.most = Math.max(seen.most, going);
    for (let part = 1; part <= 10; part++) {
      await pause(5);
      onProgress((file.size * part) / 10);
    }
    going -= 1;
    end();
  }) as never;
  return seen;
}

export default {
  [`a drive of ${FILES} files`]: async () => {
    const seen = answer();
    RequestHelper.history.replace('/conf/drive/content_library');
    const place = document.body.appendChild(document.createElement('div'));
    const root = createRoot(place);
    const start = performance.now();
    root.render(
      <InEnglish>
        <AppRouter>
          <DrivePage />
        </AppRouter>
      </InEnglish>,
    );
    // Gives -1 as long as no row is drawn. Rows count from 0, so the last file is row 4,999.
    const lastRow = () =>
      Number([...place.querySelectorAll<HTMLElement>('[data-row]')].at(-1)?.dataset.row ?? -1);
    while (lastRow() < 0) await frame();
    const opened = performance.now() - start;

    const gaps: number[] = [];
    const begin = performance.now();
    const hitch = await longestTask(async () => {
      let last = await frame();
      while (lastRow() < FILES - 1) {
        window.scrollBy(0, 1_500);
        const now = await frame();
        gaps.push(now - last);
        last = now;
      }
    });
    const scrolled = performance.now() - begin;

    window.scrollTo(0, 0);
    await pause(200);
    const input = place.querySelector<HTMLInputElement>('input[type=file]')!;
    const chosen = new DataTransfer();
    for (let id = 0; id < UPLOADS; id++) chosen.items.add(new File(['a'.repeat(1000)], `New ${id}.txt`));
    input.files = chosen.files;
    const sent = performance.now();
    const uploadHitch = await longestTask(async () => {
      input.dispatchEvent(new Event('change', { bubbles: true }));
      // Wait for the uploads to appear before waiting for them to go: without this line the next
      // loop could end at once and time nothing.
      while (!place.querySelector('.upload')) await frame();
      while (place.querySelector('.upload')) await frame();
    });
    const uploaded = performance.now() - sent;
    root.unmount();
    place.remove();
    return {
      'opens in': ms(opened),
      'scrolled to its end in': ms(scrolled),
      'frames over 50 ms': gaps.filter((gap) => gap > 50).length,
      'longest task': ms(hitch),
      [`${UPLOADS} files brought in`]: ms(uploaded),
      'at once': seen.most,
      'longest task meanwhile': ms(uploadHitch),
    };
  },
} satisfies Bench;
