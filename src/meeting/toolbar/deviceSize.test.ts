/*
 * Checks the edges of the classes: a limit itself already belongs to the wider class.
 */
import { expect, it } from 'vitest';
import { DeviceSize, deviceSizeOf } from './DeviceSize';

it.each([
  [479, DeviceSize.Mobile],
  [480, DeviceSize.Moblet],
  [620, DeviceSize.Tablet],
  [760, DeviceSize.Laptop],
  [970, DeviceSize.Larger],
])('a window of %i pixels', (width, size) => {
  expect(deviceSizeOf(width)).toBe(size);
});
