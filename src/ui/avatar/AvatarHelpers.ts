import { hideNumber, PhoneNumberDisplay } from '@/core/phone/PhoneNumberDisplay';
import type { IconName } from '../icon/Icon';

const COLORS = [
  '#66CC66',
  '#66CC99',
  '#66CCCC',
  '#6699CC',
  '#99CC66',
  '#3DB83D',
  '#2E8A2E',
  '#6666CC',
  '#CCCC66',
  '#8A2E8A',
  '#B83DB8',
  '#9966CC',
  '#CC9966',
  '#CC6666',
  '#CC6699',
  '#CC66CC',
] as const;

const PLACEHOLDER = '/images/dashboard/empty_profile_thumb.png';

const answers: Record<string, { icon: IconName; className: string }> = {
  attending: { icon: 'check', className: 'text-success' },
  not_attending: { icon: 'remove', className: 'text-error' },
  maybe_attending: { icon: 'question', className: 'text-warning' },
  invited: { icon: 'clock', className: 'text-light' },
};

const placeOf = (key: string) => {
  let sum = 0;
  for (let at = 0; at < key.length; at++) sum += key.charCodeAt(at);
  return sum % COLORS.length;
};

const phoneInitials = (name: string, phone: string) => {
  const { formatPhoneNumber } = PhoneNumberDisplay;
  if (![phone, formatPhoneNumber(phone), formatPhoneNumber(hideNumber(phone))].includes(name)) return '';
  const number = PhoneNumberDisplay.parse(phone);
  if (!number) return '';
  const isNorthAmerican = number.country === 'US' || number.country === 'CA';
  return isNorthAmerican ? number.nationalNumber.slice(0, 3) : `+${number.countryCallingCode}`;
};

const nameInitials = (name: string) => {
  const [first = '', second] = name.split(/\s+/);
  const letters = second === undefined ? [...first].slice(0, 2) : [[...first][0], [...second][0]];
  return letters.join('').toLocaleUpperCase();
};

/** What stands for a person who has no picture, and how a picture comes in other sizes. */
export const AvatarHelpers = {
  hasDefaultAvatar: (url?: string | null): boolean => !url || url.includes(PLACEHOLDER),

  getAvatar(url: string, size = 'thumb'): { src: string; src2x: string } | undefined {
    if (AvatarHelpers.hasDefaultAvatar(url)) return undefined;
    return { src: url.replace('thumb', () => size), src2x: url.replace('thumb', () => `${size}@2x`) };
  },

  /** Two letters of the name; for callers who go by their number, its area or country. */
  getInitials: (name?: string | null, phone?: string | null): string =>
    (name && phone && phoneInitials(name, phone)) || (name && nameInitials(name)) || 'UC',

  /** The same name has the same colour on every device. */
  getAvatarColor: (key = ''): string => COLORS[placeOf(key)] as string,

  /** The same choice as a hue, for the tone of paper that a person is drawn on. */
  getAvatarHue: (key = ''): number => placeOf(key) * 22.5 + 10,

  getRsvp: (answer?: string | null): { icon: IconName; className: string } =>
    answers[answer ?? ''] ?? { icon: 'question', className: 'text-light' },
};
