/*
 * Shows a host's picture and name with the organizer's role beneath, on a column whose `--hue` is
 * computed from the name. The cast is there because CSSProperties knows no custom properties.
 */
import type { CSSProperties } from 'react';
import { Avatar } from '../avatar/Avatar';
import { AvatarHelpers } from '../avatar/AvatarHelpers';
import { Text } from '../text';

export type Host = { name: string; picture?: string | null };

/** Whose meeting it is, beside the door to it. */
export const DoorHost = ({ name, picture }: Host) => (
  <aside
    className="door__host fs-exclude"
    style={{ '--hue': AvatarHelpers.getAvatarHue(name) } as CSSProperties}
  >
    <Avatar name={name} src={picture} />
    <p>
      <b className="strong">{name}</b>
      <br />
      <Text id="account.role_name.organizer" />
    </p>
  </aside>
);
