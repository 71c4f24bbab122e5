/*
 * Renders one dial-in number as a row, with a checkbox and a price if its owner wants them. It
 * keeps no state: the owner says whether the row is selected and hears of clicks through
 * callbacks. `priceOf` works out the price and its reason as messages, which `Price` shows as text
 * and tooltip.
 */
import type { Message } from '@/locales';
import { classes } from '@/ui/classes';
import { Checkbox } from '@/ui/form/Checkbox';
import { formatAmount } from '@/ui/money/amounts';
import { Text, useIntl } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import type { DialInNumber } from './DialInNumber';
import { PhoneNumberLink } from './PhoneNumberLink';

type Props = {
  dialIn: DialInNumber;
  showPricing?: boolean;
  selectable?: boolean;
  /**
   * Set by the owner. A click on the checkbox only reports: it calls `onUnselect` if this is true
   * and `onSelect` if not, and the tick changes when the owner passes a new value.
   */
  selected?: boolean;
  onSelect?: (id: number) => void;
  onUnselect?: (id: number) => void;
  onRowClick?: (dialIn: DialInNumber) => void;
};

/** What a minute costs now, and why. */
function priceOf({ rate, billingGroup }: DialInNumber, locale: string): { price: Message; why?: Message } {
  // A missing rate and a rate of zero both mean free, and no reason is given, so `why` stays
  // undefined for the tooltip.
  if (rate === null || rate === undefined || rate === 0 || rate === '')
    return { price: 'dial_in_picker.price.free' };
  // A number with a rate but no billing group is priced in US dollars with no free minutes, and so
  // ends at the "not included" reason below. The defaults replace only undefined fields.
  const { currency: code = 'usd', free_usage = 0, used = 0 } = billingGroup ?? {};
  // The rate may arrive as a string, hence the conversion before formatting.
  const amount = formatAmount(Number(rate), { locale, code, addedDecimalDigits: 1 });
  const price: Message = { id: 'dial_in_picker.price.per_caller', values: { price: amount } };
  if (free_usage === 0) return { price, why: 'dial_in_picker.price.tooltip.not_included_in_the_bundle' };
  // The order of the pair must match the names: used minutes first, then the total, each written
  // in the reader's locale.
  const [minutesUsed, totalMinutes] = [used, free_usage].map((minutes) => minutes.toLocaleString(locale));
  // With 40 of 100 free minutes used the row says "included"; at 100 of 100 the comparison fails
  // and the price per caller appears. The tooltip tells the minutes in both cases.
  return {
    price: used < free_usage ? 'dial_in_picker.price.included' : price,
    why: { id: 'dial_in_picker.price.tooltip.minutes_used', values: { minutesUsed, totalMinutes } },
  };
}

function Price({ dialIn }: { dialIn: DialInNumber }) {
  const { locale } = useIntl();
  const { price, why } = priceOf(dialIn, locale);
  return (
    <Tooltip text={why} enableOnMobile>
      <span>
        <Text id={price} />
      </span>
    </Tooltip>
  );
}

/** One number: where it is, how it is dialled, and what it costs. */
export function DialInNumberRow({
  dialIn,
  showPricing,
  selectable,
  selected = false,
  onSelect,
  onUnselect,
  onRowClick,
}: Props) {
  const { id, formatted_location_and_country: place, international_format, third_party_rate } = dialIn;
  // The row reacts to clicks only if its owner passed `onRowClick`, which gets the whole number,
  // while the checkbox callbacks get just its id.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: its owner may follow the clicks; what can be done has controls of its own
    <div
      className={classes('dial-ins__row', showPricing && 'dial-ins__row--priced')}
      onClick={onRowClick && (() => onRowClick(dialIn))}
    >
      <span className="dial-ins__place">
        {selectable ? (
          <Checkbox checked={selected} onChange={() => (selected ? onUnselect?.(id) : onSelect?.(id))}>
            {place}
          </Checkbox>
        ) : (
          place
        )}
      </span>
      <span>
        <PhoneNumberLink number={international_format} />
        {third_party_rate && <span className="small quiet"> {third_party_rate}</span>}
      </span>
      {showPricing && (
        <span className="dial-ins__price">
          <Price dialIn={dialIn} />
        </span>
      )}
    </div>
  );
}
