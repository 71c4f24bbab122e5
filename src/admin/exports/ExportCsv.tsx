import { type FormEvent, useState } from 'react';
import { QueryString, RequestHelper, settle } from '@/core/requests';
import { exportAddress } from '@/core/requests/exportAddress';
import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { TextField } from '@/ui/form/TextField';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Popover, PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { AdminUrls } from '../AdminUrls';
import './export-csv.css';

type Props = {
  /** The list's address, to which "/export_csv" belongs, or the export's own, which ends in "export_csv". */
  path: string;
  /** The filters of what is shown: `queryParams` of `useServerTable`. */
  queryParams: object;
  /** What the file is called until somebody says otherwise. */
  fileName: MessageId;
};

/** Has the service write what a list shows, all pages of it, into a file, which then lies among the 'Exported CSVs'. */
export function ExportCsv({ path, queryParams, fileName }: Props) {
  const say = useMessage();
  const [isOpen, setOpen] = useState(false);
  const [isAsking, setAsking] = useState(false);
  async function generate(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    if (isAsking) return;
    const typed = String(new FormData(event.currentTarget).get('file_name') ?? '').trim();
    const filename = typed || say(fileName);
    const query = QueryString.stringify(queryParams);
    setAsking(true);
    const { error } = await settle(() =>
      RequestHelper.postJSON(`${exportAddress(path)}${query && `?${query}`}`, { file_name: filename }),
    );
    setAsking(false);
    setOpen(false);
    // Toasts stand outside the console, which has texts of its own.
    if (error) Toasts.error(say('export_csv_drop_down.toaster.error', { filename }));
    else
      Toasts.success(
        <span>
          {say('export_csv_drop_down.toaster.successful', { filename })}{' '}
          <Link to={AdminUrls.buildCompanyUrl('/reports/exported-csvs')}>{say('csvreports.header')}</Link>
        </span>,
      );
  }
  return (
    <PopoverAnchor open={isOpen} onOpenChange={setOpen} placement="bottom end">
      <Button look="tertiary">
        <Text id="export_csv_drop_down.export_csv" />
        <Icon name="chevron-down" size="small" />
      </Button>
      <Popover size="auto" aria-label={say('export_csv_drop_down.export_csv')}>
        <form className="export-csv stack" onSubmit={(event) => void generate(event)}>
          <TextField
            name="file_name"
            label={<Text id="export_csv_drop_down.placeholder" />}
            defaultValue={say(fileName)}
            maxLength={200}
            autoComplete="off"
          />
          <div className="line">
            <LoadingButton
              text={<Text id="export_csv_drop_down.submit" />}
              loadingText={<Text id="export_csv_drop_down.submit" />}
              loading={isAsking}
            />
            <Button look="tertiary" onClick={() => setOpen(false)}>
              <Text id="export_csv_drop_down.clear" />
            </Button>
          </div>
        </form>
      </Popover>
    </PopoverAnchor>
  );
}
