import { dayjs } from '@/core/formats';
import type { Message } from '@/locales';
import { classes } from '@/ui/classes';
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import type { DialInNumber } from './DialInNumber';
import { PhoneNumberLink } from './PhoneNumberLink';

export interface PremiumMinutes {
  readonly minutesUsed?: number;
  /** Minutes that the plan includes. */
  readonly totalMinutes?: number;
  /** Whether the included minutes are used up. */
  readonly overage?: boolean;
  /** The billing groups whose numbers they are for: all, when nothing is said. */
  readonly includedGroups?: readonly (number | null)[];
}

type Props = PremiumMinutes & {
  dialIn: DialInNumber;
  showPricing?: boolean;
  selectable?: boolean;
  selected?: boolean;
  onSelect?: (id: number) => void;
  onUnselect?: (id: number) => void;
  onRowClick?: (dialIn: DialInNumber) => void;
};

/** What a minute costs now, and why. Rates are in cents. */
function priceOf(
  { rate, grouped_billing_id = null }: DialInNumber,
  minutes: PremiumMinutes,
): { price: Message; why?: Message } {
  if (rate === null || rate === undefined || rate === 0 || rate === '')
    return { price: 'dial_in_picker.price.free' };
  const { minutesUsed = 0, totalMinutes = 0, overage, includedGroups } = minutes;
  const price = Number(rate).toLocaleString(dayjs.locale());
  const cents: Message = { id: 'dial_in_picker.price.cent_per_caller', values: { price } };
  if (totalMinutes === 0 || includedGroups?.includes(grouped_billing_id) === false)
    return { price: cents, why: 'dial_in_picker.price.tooltip.not_included_in_the_bundle' };
  const used: Message = {
    id: 'dial_in_picker.price.tooltip.minutes_used',
    values: { minutesUsed: String(minutesUsed), totalMinutes: String(totalMinutes) },
  };
  return { price: overage ? cents : 'dial_in_picker.price.included', why: used };
}

function Price({ dialIn, ...minutes }: PremiumMinutes & { dialIn: DialInNumber }) {
  const { price, why } = priceOf(dialIn, minutes);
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
  ...minutes
}: Props) {
  const { id, formatted_location_and_country: place, international_format, third_party_rate } = dialIn;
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
          <Price dialIn={dialIn} {...minutes} />
        </span>
      )}
    </div>
  );
}
