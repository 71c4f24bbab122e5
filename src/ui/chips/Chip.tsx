import type { ReactNode } from 'react';
import { Avatar } from '../avatar/Avatar';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import './chips.css';

type Props = {
  name: string;
  src?: string | null;
  /** A sign behind the name. */
  children?: ReactNode;
  onRemove: () => void;
};

/** A name that was chosen, and can be taken away again. Stands in `chips`, before the place to name the next. */
export function Chip({ name, src, children, onRemove }: Props) {
  const say = useMessage();
  return (
    <span className="chip fs-exclude">
      <Avatar name={name} src={src} />
      <span className="chip__name">{name}</span>
      {children}
      <button type="button" aria-label={say('buttons.remove_named', { name })} onClick={onRemove}>
        <Icon name="remove" size="small" />
      </button>
    </span>
  );
}
