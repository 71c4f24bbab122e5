// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { Suspense } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import { InEnglish } from '../text/InEnglish';
import { lazyScreen } from './lazyScreen';

afterEach(cleanup);

const Drive = ({ folder }: { folder: string }) => <p>Files of {folder}</p>;

it('asks again for a screen that didn’t come, at the next press and when people come back', async () => {
  vi.spyOn(RequestHelper, 'getJSON').mockRejectedValue(new TypeError('Failed to fetch'));
  // Three rejections are queued before the working answer, so the fourth call is the first to
  // bring the screen.
  const load = vi.fn(async () => ({ Drive }));
  for (let times = 0; times < 3; times++) load.mockRejectedValueOnce(new TypeError('network'));
  const DrivePage = lazyScreen(load, 'Drive');
  const page = (
    <InEnglish>
      <nav>Menu</nav>
      <Suspense>
        <DrivePage folder="Ann" />
      </Suspense>
    </InEnglish>
  );
  // The async `act` lets the failed load settle before the text is looked for.
  const first = await act(async () => render(page));
  await screen.findByText('We can’t reach the service.');
  await act(async () => RequestHelper.navigate('/conf/drive'));
  await screen.findByText('We can’t reach the service.');
  // Drops the failed screen, so that the next render stands for somebody coming back to it.
  first.unmount();

  await act(async () => render(page));
  await screen.findByText('We can’t reach the service.');
  await act(async () => RequestHelper.navigate('/conf/drive'));
  await screen.findByText('Files of Ann');
  // Two draws and two navigations make four requests. The menu is still there, so the failure
  // stayed within the screen.
  expect([document.querySelector('nav')?.textContent, load.mock.calls.length]).toEqual(['Menu', 4]);
});

it('draws at once what was fetched before', async () => {
  const DrivePage = lazyScreen(async () => ({ Drive }), 'Drive');
  // The code must have come before the render: the check below doesn't wait, and the fallback
  // "Loading" would show up in the text.
  await DrivePage.fetch();
  render(
    <Suspense fallback="Loading">
      <DrivePage folder="Ann" />
    </Suspense>,
  );
  expect(document.body.textContent).toBe('Files of Ann');
});
