/*
 * Checks how far the whiteboard and the polls stay in the bar when other buttons appear beside
 * them. The commands' look methods are mocked, since the until functions take a defined look to
 * mean that a button is there.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { toggleDialpad } from '@/meeting/dialpad';
import { ParticipantStore } from '@/meeting/state';
import { chooseVideoSources } from '@/meeting/video-sources';
import { toggleAnnotation } from '@/meeting/whiteboard';
import { leftSlots, rightSlots } from './barSlots';
import { DeviceSize } from './DeviceSize';

// Without this, a mocked look or role would leak into the next case.
afterEach(() => vi.restoreAllMocks());

const look = { icon: 'pencil', label: 'annotation.draw', isPossible: true } as const;
const whiteboard = () => leftSlots.find(({ key }) => key === 'whiteboard')?.until?.();

it.each([
  ['a host who can draw', true, toggleAnnotation, DeviceSize.Larger],
  ['a host who has called a telephone', true, toggleDialpad, DeviceSize.Larger],
  ['a guest who can draw', false, toggleAnnotation, DeviceSize.Laptop],
])('the whiteboard makes room for what comes and goes: %s', (_, leads, command, until) => {
  vi.spyOn(ParticipantStore, 'isCurrentModerator').mockReturnValue(leads);
  for (const each of [toggleAnnotation, toggleDialpad]) vi.spyOn(each, 'look').mockReturnValue(undefined);
  // With neither pen nor keys there, host and guest start from the same class.
  expect(whiteboard()).toBe(DeviceSize.Laptop);
  vi.spyOn(command, 'look').mockReturnValue(look);
  expect(whiteboard()).toBe(until);
});

it('the polls make room where pen, keys and cameras come together', () => {
  const polls = () => rightSlots.find(({ key }) => key === 'poll')?.until?.();
  const comings = [toggleAnnotation, toggleDialpad, chooseVideoSources];
  for (const each of comings) vi.spyOn(each, 'look').mockReturnValue(undefined);
  // The mocks add up from one step to the next: first the pen, then the keys as well, then the
  // cameras. Only the third step has all of them, so only there do the polls give way.
  const places = comings.map((each) => {
    vi.spyOn(each, 'look').mockReturnValue(look);
    return polls();
  });
  expect(places).toEqual([DeviceSize.Laptop, DeviceSize.Laptop, DeviceSize.Larger]);
});
