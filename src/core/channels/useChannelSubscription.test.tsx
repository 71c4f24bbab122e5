// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { useChannelSubscription } from './useChannelSubscription';

it('follows the parameters, and ends when the last screen that needs the channel has gone', () => {
  const calls: unknown[] = [];
  const channel = {
    subscribe: (parameters?: object) => calls.push(parameters),
    unsubscribe: () => calls.push('end'),
  };
  const Screen = ({ token }: { token: string | null }) => {
    useChannelSubscription(channel, token === null ? null : { token });
    return null;
  };
  const first = render(<Screen token={null} />);
  expect(calls).toEqual([]);
  first.rerender(<Screen token="a" />);
  // A new object with the same contents gives the same JSON text, so the effect doesn't run again.
  first.rerender(<Screen token="a" />);
  const second = render(<Screen token="a" />);
  // The second screen's "a" goes first, leaving the first screen's "a" in force, so only "b"
  // causes a call. Unmounting it brings "a" back.
  second.rerender(<Screen token="b" />);
  second.unmount();
  first.unmount();
  expect(calls).toEqual([{ token: 'a' }, { token: 'b' }, { token: 'a' }, 'end']);
});
