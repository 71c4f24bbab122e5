/*
 * Draws a portrait when `usePortrait` gives one, and otherwise letters made from the name and
 * `e164_ani`.
 */
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone/PhoneNumberDisplay';
import { AvatarHelpers } from '../avatar/AvatarHelpers';
import { usePortrait } from '../avatar/usePortrait';

type Props = { name: string | null | undefined; src?: string | null; e164_ani?: string | null };

/** The face of a person whose camera is off: their portrait, else their letters. */
export function TileFace({ name, src, e164_ani }: Props) {
  const portrait = usePortrait(src);
  // Stands before the early return because React needs the same hooks in the same order on each
  // render, portrait or not.
  const initials = useStore(PhoneNumberDisplay, () => AvatarHelpers.getInitials(name, e164_ani));
  if (portrait) return <img className="tile__face" alt="" {...portrait} />;
  return (
    <span className="tile__letters" aria-hidden="true">
      {initials}
    </span>
  );
}
