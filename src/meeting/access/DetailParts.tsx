/*
 * Gives the panel's rows and links a common shape. Both kinds of row render a `dt` and `dd` pair
 * inside a `div`, so they belong directly in a `dl` that the caller provides.
 */
import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { classes } from '@/ui/classes';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import './conference-details.css';

/**
 * `className` goes to the whole row, `contentClass` to the value alone.
 */
type RowProps = { labelId: MessageId; className?: string; contentClass?: string; children: ReactNode };

/** A code or number under its name. */
export const DetailRow = ({ labelId, className, contentClass, children }: RowProps) => (
  <div className={classes('detail-row', className)}>
    <dt className="quiet">
      <Text id={labelId} />
    </dt>
    <dd className={classes('detail-row__value fs-exclude', contentClass)}>{children}</dd>
  </div>
);

/** A fact about the meeting. */
export const SummaryRow = ({ nameId, children }: { nameId: MessageId; children: ReactNode }) => (
  <div className="summary-row">
    <dt className="strong">
      <Text id={nameId} />
    </dt>
    <dd className="fs-exclude">{children}</dd>
  </div>
);

/**
 * `messageId` is taken out for the label; `id` and `onClick` pass on to `Link` as they are.
 */
type LinkProps = { id?: string; messageId: MessageId; onClick: () => void };

/** What else there is to know. */
export const DetailsLink = ({ messageId, ...rest }: LinkProps) => (
  <Link {...rest}>
    <Text id={messageId} />
  </Link>
);
