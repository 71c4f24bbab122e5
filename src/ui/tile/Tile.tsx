import type { CSSProperties, HTMLAttributes, ReactNode, Ref } from 'react';
import { AvatarHelpers } from '../avatar/AvatarHelpers';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { TileFace } from './TileFace';
import './tile.css';

type Props = HTMLAttributes<HTMLElement> & {
  /** Whose tile it is; gives letters and tone while the camera is off. */
  name: string;
  /** In place of the name on the label: "You". */
  label?: ReactNode;
  /** The camera's picture: a `video` or `img` of class "tile__picture". Without it the camera is off. */
  picture?: ReactNode;
  /** A portrait for when the camera is off. */
  face?: string | null;
  e164_ani?: string | null;
  /** True strikes the microphone out; false shows the voice; without it there is none to show. */
  muted?: boolean;
  speaking?: boolean;
  /** Shows the actions without pointing. */
  chosen?: boolean;
  /** Whether it stands by itself on a page, not in a gallery. */
  alone?: boolean;
  /** How loud the person is, from 0 to 1. To follow a voice, set `--aLevel` on the element itself. */
  level?: number;
  /** More on the label, such as a raised hand: a button of class "tile__hand". */
  signs?: ReactNode;
  actions?: ReactNode;
  ref?: Ref<HTMLElement>;
};

/** A person in the room. The same tile from a preview to a whole window. */
export function Tile({
  name,
  label = <span className="tile__words">{name}</span>,
  picture,
  face,
  e164_ani,
  muted,
  speaking,
  chosen,
  alone,
  level,
  signs,
  actions,
  className,
  style,
  children,
  ...rest
}: Props) {
  const variables = {
    '--hue': AvatarHelpers.getAvatarHue(name),
    ...(level !== undefined && { '--aLevel': level }),
  };
  return (
    <figure
      className={classes(
        'tile',
        !picture && 'tile--off',
        speaking && 'tile--speaking',
        chosen && 'tile--chosen',
        alone && 'tile--alone',
        className,
      )}
      style={{ ...variables, ...style } as CSSProperties}
      {...rest}
    >
      {picture ?? <TileFace name={name} src={face} e164_ani={e164_ani} />}
      <figcaption className="tile__label">
        <span className="tile__name">
          {(muted !== undefined || speaking || level !== undefined) && (
            <Icon
              name={muted ? 'microphone-slash' : 'ellipsis-h'}
              size="small"
              className={muted ? undefined : 'tile__level'}
            />
          )}
          {label}
        </span>
        {signs}
      </figcaption>
      {children}
      {actions && <div className="tile__actions">{actions}</div>}
    </figure>
  );
}
