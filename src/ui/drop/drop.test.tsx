// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react';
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
  const dataTransfer = { types: ['Files'], items };
  fireEvent.drop(screen.getByText('Picture'), { dataTransfer });
  expect([page.mock.calls, picture.mock.calls]).toEqual([[], [[[photo]]]]);
  fireEvent.drop(screen.getByText('Page'), { dataTransfer });
  expect(page).toHaveBeenCalledExactlyOnceWith([letter, photo]);
});
