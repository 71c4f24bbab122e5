import { type ButtonHTMLAttributes, type ReactNode, useEffect, useState } from 'react';
import { classes } from '../classes';
import { type AnyStore, type EventOf, follow } from '../data/storeEvents';
import { Loading } from '../loading/Loading';
import { type ButtonType, buttonClasses } from './Button';
import { pressable } from './pressable';

/** The request that a button starts: it is busy from one event of the store to the other. */
export interface WatchedRequest<S extends AnyStore> {
  storeToWatch?: S;
  loadingEvent?: EventOf<S>;
  loadingDoneEvent?: EventOf<S>;
}

export interface LoadingButtonProps<S extends AnyStore>
  extends WatchedRequest<S>,
    Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'children'> {
  text: ReactNode;
  loadingText?: ReactNode;
  /** Says by itself whether the button is busy, whatever the store tells. */
  loading?: boolean;
  buttonStyle?: ButtonType;
  /** Takes the place of the button's own classes. */
  className?: string;
}

/** A button that shows that its work is under way. In a form it sends it. */
export function LoadingButton<S extends AnyStore>({
  text,
  loadingText = text,
  loading,
  storeToWatch,
  loadingEvent,
  loadingDoneEvent,
  buttonStyle = 'primary',
  className = buttonClasses({ look: buttonStyle }),
  disabled,
  onClick,
  ...rest
}: LoadingButtonProps<S>) {
  const [isBusy, setBusy] = useState(false);
  useEffect(() => {
    if (!storeToWatch) return;
    const ends = [
      follow(storeToWatch, loadingEvent, () => setBusy(true)),
      follow(storeToWatch, loadingDoneEvent, () => setBusy(false)),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [storeToWatch, loadingEvent, loadingDoneEvent]);

  const isLoading = loading ?? isBusy;
  return (
    <button
      type="submit"
      {...rest}
      className={classes(className, isLoading && 'button--loading')}
      {...pressable({ disabled: disabled || isLoading, onClick })}
    >
      {isLoading && <Loading wrapper={false} size="small" style="simple" />}
      {isLoading ? loadingText : text}
    </button>
  );
}
