import type { Ref, SelectHTMLAttributes } from 'react';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import './field.css';
import './native-select.css';

type Props = SelectHTMLAttributes<HTMLSelectElement> & { ref?: Ref<HTMLSelectElement> };

/** A short list to choose from, opened by the device's own menu: right for cameras, hours and the like. */
export function NativeSelect({ className, children, ...rest }: Props) {
  return (
    <span className="select">
      <select className={classes('field__input', className)} {...rest}>
        {children}
      </select>
      <Icon name="chevron-down" size="small" />
    </span>
  );
}
