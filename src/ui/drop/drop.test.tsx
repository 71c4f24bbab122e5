// @vitest-environment jsdom
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { InEnglish } from '../text/InEnglish';
import { DropZone } from './DropZone';
import { FileDrop } from './FileDrop';

it('takes files into the innermost zone alone, and only those that are wanted', () => {
  const [page, picture] = [vi.fn(), vi.fn()];
  render(
    <InEnglish>
      <FileDrop onFilesDropped={page}>
        <p>Page</p>
        <DropZone title="Picture" accept="image/*" onDrop={picture} />
      </FileDrop>
    </InEnglish>,
  );
  const [photo, letter] = [new File([], 'a.png', { type: 'image/png' }), new File([], 'b.txt')];
  const items = [letter, photo].map((file) => ({ kind: 'file', getAsFile: () => file }));
  // Without "Files" among the types a zone ignores the event.
  const dataTransfer = { types: ['Files'], items };
  fireEvent.drop(screen.getByText('Picture'), { dataTransfer });
  // From outside in: the calls, the arguments of the one call, its list of files. The page gets
  // nothing because the inner zone stops the event.
  expect([page.mock.calls, picture.mock.calls]).toEqual([[], [[[photo]]]]);
  fireEvent.drop(screen.getByText('Page'), { dataTransfer });
  expect(page).toHaveBeenCalledExactlyOnceWith([letter, photo]);
});

it('says what it takes when it refuses a file, by its name or by what is in it', async () => {
  const take = vi.fn();
  const isFit = async (file: File) => file.size > 0;
  render(
    <InEnglish>
      <DropZone title="Sound" note="MP3 only" accept=".mp3" isFit={isFit} onDrop={take} />
    </InEnglish>,
  );
  const drop = (file: File) =>
    fireEvent.drop(screen.getByText('Sound'), {
      dataTransfer: { types: ['Files'], items: [{ kind: 'file', getAsFile: () => file }] },
    });
  const good = new File(['sound'], 'a.mp3');
  // The first fails by its ending, the second has the right ending but is empty, so isFit turns it
  // down.
  for (const wrong of [new File(['sound'], 'a.wav'), new File([], 'a.mp3')]) {
    drop(wrong);
    // The answer of isFit comes later, hence the waiting.
    expect((await screen.findByRole('alert')).textContent).toBe('MP3 only');
    expect(take).not.toHaveBeenCalled();
    drop(good);
    await waitFor(() => expect(take).toHaveBeenCalledExactlyOnceWith([good]));
    expect(screen.queryByRole('alert')).toBeNull();
    // Otherwise the second round would count two calls.
    take.mockClear();
  }
});
