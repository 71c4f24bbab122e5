import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { PageHead } from '@/ui/frames/Page';
import { Text, useMessage } from '@/ui/text';
import { ExportCsv } from '../exports/ExportCsv';
import './reports.css';

type Props = {
  title: MessageId;
  /** The answer that the report gives, beside its title. */
  figure?: ReactNode;
  /** What its file holds. */
  exportProps?: { readonly path: string; readonly queryParams: object; readonly fileName: MessageId };
  /** The zone in which the report writes its times, where people can choose it. */
  timeZone?: string;
  onTimeZoneChange?: (zone: string) => void;
  onRefresh?: () => void;
  /** Another choice of the report: a month. */
  extraOption?: ReactNode;
  children: ReactNode;
};

/** Every report: its heading with the answer, what can be chosen for all of it, and the rows below. */
export function ReportFrame({
  title,
  figure,
  exportProps,
  timeZone,
  onTimeZoneChange,
  onRefresh,
  extraOption,
  children,
}: Props) {
  return (
    <div className="report">
      <PageHead title={<Text id={title} />} figure={figure}>
        {timeZone && onTimeZoneChange && <TimeZoneSelect value={timeZone} onChange={onTimeZoneChange} />}
        {extraOption}
        {onRefresh && (
          <Button look="tertiary" icon="refresh" onClick={onRefresh}>
            <Text id="reports.refresh_button" />
          </Button>
        )}
        {exportProps && <ExportCsv {...exportProps} />}
      </PageHead>
      {children}
    </div>
  );
}

function TimeZoneSelect({ value, onChange }: { value: string; onChange: (zone: string) => void }) {
  const say = useMessage();
  const zones = new Set(['UTC', value, ...Intl.supportedValuesOf('timeZone')]);
  return (
    <NativeSelect
      className="report__zone"
      aria-label={say('reports.change_time_zone')}
      value={value}
      onChange={(event) => onChange(event.target.value)}
    >
      {[...zones].sort().map((zone) => (
        <option key={zone}>{zone}</option>
      ))}
    </NativeSelect>
  );
}
