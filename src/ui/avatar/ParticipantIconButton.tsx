import type { CSSProperties, MouseEvent } from 'react';
import type { Message, PlainValue } from '@/locales';
import { useAbout } from '../button/About';
import { pressable } from '../button/pressable';
import { classes } from '../classes';
import { Icon, type IconName, type IconProps } from '../icon/Icon';
import { useMessage } from '../text';
import { Tooltip } from '../tooltip/Tooltip';
import './participant-icon-button.css';

type Props = {
  id?: string;
  iconName: IconName;
  onClick?: () => void;
  text?: Message;
  /** Ready words in place of `text`. */
  translatedText?: string;
  html?: { id: Message; values?: Readonly<Record<string, PlainValue>> };
  placement?: 'top' | 'bottom' | 'left' | 'right';
  /** A colour while it is not active. */
  color?: string;
  isActive?: boolean;
  isSelectable?: boolean;
  disabled?: boolean;
  /** Degrees by which the glyph is turned. */
  rotate?: number;
  space?: IconProps['space'];
  /** For those who listen there is another way to do the same. */
  ariaHidden?: boolean;
  className?: string;
};

/** A small glyph to press in a participant's row or tile. The press does not reach what lies behind it. */
export function ParticipantIconButton({
  id,
  iconName,
  onClick,
  text,
  translatedText,
  html,
  placement = 'top',
  color = 'default',
  isActive = false,
  isSelectable = false,
  disabled = false,
  rotate,
  space,
  ariaHidden = false,
  className,
}: Props) {
  const say = useMessage();
  const about = useAbout();
  const label = translatedText ?? (text ? say(text) : html && say(html.id, html.values));
  const look = {
    id,
    className: classes(
      'participant__icon',
      className,
      isSelectable && 'selectable',
      isActive ? 'participant__icon--active' : `participant__icon--${color}`,
    ),
    style: (rotate ? { '--turn': `${rotate}deg` } : undefined) as CSSProperties | undefined,
    ...pressable<HTMLElement>({
      disabled,
      onClick: (event: MouseEvent) => {
        event.stopPropagation();
        onClick?.();
      },
    }),
  };
  const glyph = <Icon name={iconName} size="small" space={space} />;
  return (
    <Tooltip
      className="tooltip-participant_icon"
      text={text}
      html={html}
      component={translatedText}
      placement={placement}
      ariaHidden
    >
      {ariaHidden ? (
        <span role="presentation" aria-hidden="true" {...look}>
          {glyph}
        </span>
      ) : (
        <button type="button" aria-label={label} aria-pressed={isActive || undefined} {...about} {...look}>
          {glyph}
        </button>
      )}
    </Tooltip>
  );
}
