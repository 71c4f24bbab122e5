/*
 * Checks the letters, colour and picture addresses that AvatarHelpers derives from plain strings.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { PhoneNumberDisplay } from '@/core/phone';
import { AvatarHelpers } from './AvatarHelpers';

beforeAll(PhoneNumberDisplay.load);

describe('what stands for a person without a picture', () => {
  // " Ann" splits into an empty word and "Ann", which leaves one letter. A number gives its area
  // or country code only when the name is a form of that number.
  it.each([
    ['ann lee', undefined, 'AL'],
    ['Prince', undefined, 'PR'],
    [' Ann', undefined, 'A'],
    ['', undefined, 'UC'],
    ['(415) 555-****', '+14155550112', '415'],
    ['+1415555****', '+1415555****', '415'],
    ['+442055500171', '+442055500171', '+44'],
    ['Kwame Boateng', '+442055500171', 'KB'],
  ])('%j with number %j is %s', (name, phone, initials) =>
    expect(AvatarHelpers.getInitials(name, phone)).toBe(initials),
  );

  // The codes of "abc" add up to 294, and 294 % 16 picks place 6; an empty name picks place 0.
  it('is the same colour on every device', () =>
    expect(['abc', ''].map((name) => AvatarHelpers.getAvatarColor(name))).toEqual(['#2E8A2E', '#66CC66']));

  it('gives a picture in other sizes, and nothing for the placeholder', () => {
    // Only the first "thumb" is replaced, so the file name stays.
    expect(AvatarHelpers.getAvatar('/a/thumb/thumb.png', 'medium')).toEqual({
      src: '/a/medium/thumb.png',
      src2x: '/a/medium@2x/thumb.png',
    });
    expect(AvatarHelpers.getAvatar('/images/dashboard/empty_profile_thumb.png?1')).toBeUndefined();
  });
});
