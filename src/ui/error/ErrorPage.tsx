import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { AssetPath } from '@/core/platform';
import { errorText, type Message } from '@/locales';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { Text } from '../text';
import './error.css';

type Props = {
  id?: string;
  containsIcon?: boolean;
  /** A picture in place of the sign. */
  imageLogo?: string;
  heading?: Message;
  /** A text of the tables, or ready content, or what gives it. */
  description?: Message | ReactNode | (() => ReactNode);
  buttons?: ReactNode | (() => ReactNode);
  className?: string;
  children?: ReactNode;
};

const drawn = (content: ReactNode | (() => ReactNode)) =>
  typeof content === 'function' ? content() : content;

/** An error that comes before the flags are known must be shown all the same. */
const hasMascot = () => {
  try {
    return Features.enabled('FEATURE_FLAG_SHOW_TUFFLET');
  } catch {
    return false;
  }
};

/** Says what went wrong, and offers a way on. */
export function ErrorPage({
  id,
  containsIcon = true,
  imageLogo,
  heading = 'error_page.heading',
  description = 'error_page.description',
  buttons,
  className,
  children,
}: Props) {
  const mascot = useStore(Features, hasMascot);
  const said = typeof description === 'string' ? errorText(description) : description;
  const isText = said !== null && typeof said === 'object' && ('id' in said || 'text' in said);
  return (
    <div id={id} className={classes('error-page', className)}>
      <div className="error-page__inner">
        {containsIcon &&
          (mascot ? (
            <img src={AssetPath.getPath('/images/zeq/tufflet/tufflet-surprised.png')} width={175} alt="" />
          ) : (
            <p className="error-page__icon">
              {imageLogo ? <img src={imageLogo} alt="" /> : <Icon name="circle-alert" size="large" />}
            </p>
          ))}
        <h2 className="display">
          <Text id={heading} />
        </h2>
        {isText ? (
          <p className="lead">
            <Text id={said as Message} />
          </p>
        ) : (
          drawn(said as ReactNode)
        )}
        {buttons && <div className="error-page__buttons">{drawn(buttons)}</div>}
        {children}
      </div>
    </div>
  );
}
