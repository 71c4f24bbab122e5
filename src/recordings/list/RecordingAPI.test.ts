// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import { RecordingAPI, RecordingStore } from '.';

it('goes on with a large file where the connection broke', async () => {
  const MB = 1024 * 1024;
  const file = new File([new Uint8Array(40 * MB)], 'long.mp3');
  const create = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue({ id: 5, upload_url: '/to' } as never);
  vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({} as never);
  // Every call leaves its range here, failed ones included, so the list shows which piece was sent
  // twice.
  const ranges: (string | undefined)[] = [];
  vi.spyOn(RequestHelper, 'uploadFile').mockImplementation((_url, _piece, _progress, load, fail, range) => {
    ranges.push(range);
    // The second piece fails with an event that has no target and so no status. That counts as a
    // broken connection, not a refusal, and the 16 MB that had arrived stay noted.
    if (ranges.length === 2) fail?.(new ProgressEvent('error'));
    else load?.(new ProgressEvent('load'));
  });
  const done = vi.fn();
  RecordingStore.listen('RECORDING_UPLOAD_COMPLETE', done);
  await RecordingAPI.upload(1, [file]);
  expect(RecordingStore.getFileNamesNotUploaded()).toBe('long.mp3');
  // It has to be the same `File` object, since the progress is kept under the object and not under
  // its name.
  await RecordingAPI.upload(1, [file]);
  expect(done).toHaveBeenCalledOnce();
  expect(create).toHaveBeenCalledOnce();
  const [first, second, third] = [
    `0-${16 * MB - 1}`,
    `${16 * MB}-${32 * MB - 1}`,
    `${32 * MB}-${40 * MB - 1}`,
  ];
  expect(ranges).toEqual([first, second, second, third].map((range) => `bytes ${range}/${40 * MB}`));
});

it('begins anew where nothing is left of what had arrived', async () => {
  const MB = 1024 * 1024;
  const file = new File([new Uint8Array(20 * MB)], 'late.mp3');
  vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue({ id: 5, upload_url: '/to' } as never);
  vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({} as never);
  // 20 MB make two pieces. The first try uses 200 and 0: one piece arrives, then the connection
  // breaks. The second goes on with piece two, gets 409, asks for a new place and sends both
  // pieces again, which takes the last two answers.
  const answers = [200, 0, 409, 200, 200];
  vi.spyOn(RequestHelper, 'uploadFile').mockImplementation((_url, _piece, _progress, load, fail) => {
    const status = answers.shift()!;
    const event = { target: { status: status || undefined } } as unknown as ProgressEvent;
    if (status === 200) load?.(event);
    else fail?.(event);
  });
  expect(await RecordingAPI.upload(1, [file])).toEqual([file]);
  expect(await RecordingAPI.upload(1, [file])).toEqual([]);
});
