import type { CSSProperties, ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone/PhoneNumberDisplay';
import { Badge } from '../badge/Badge';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { AvatarHelpers } from './AvatarHelpers';
import { usePortrait } from './usePortrait';
import './avatar.css';

type Props = {
  /** The person's name, or the number that stands for it. */
  name?: string | null;
  src?: string | null;
  /** The number of somebody who takes part by phone. */
  e164_ani?: string | null;
  size?: 'small' | 'medium' | 'large' | 'portrait';
  /** Shows that a press changes the picture. The link or button around it is the owner's. */
  editable?: boolean;
  showBadge?: boolean;
  badgeText?: ReactNode;
  badgeClasses?: string;
  title?: string;
  className?: string;
  /** In place of the letters: a sign for a group, say. */
  children?: ReactNode;
};

/** A person: the picture, or two letters on paper in a tone of their own. The name stands beside it. */
export function Avatar({
  name,
  src,
  e164_ani,
  size,
  editable,
  showBadge,
  badgeText,
  badgeClasses,
  title,
  className,
  children,
}: Props) {
  const portrait = usePortrait(src);
  const initials = useStore(PhoneNumberDisplay, () => AvatarHelpers.getInitials(name, e164_ani));
  return (
    <span
      className={classes('avatar', size && `avatar--${size}`, className)}
      style={{ '--hue': AvatarHelpers.getAvatarHue(name ?? '') } as CSSProperties}
      title={title}
    >
      {portrait ? (
        <img className="avatar__picture" alt="" {...portrait} />
      ) : (
        <span aria-hidden="true">{children ?? initials}</span>
      )}
      {(showBadge ?? Boolean(badgeText)) && (
        <Badge kind="count" className={badgeClasses}>
          {badgeText}
        </Badge>
      )}
      {editable && (
        <span className="avatar__edit">
          <Icon name="camera" size="small" />
        </span>
      )}
    </span>
  );
}
