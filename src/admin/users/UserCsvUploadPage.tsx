/*
 * Takes a CSV file of new hosts, previews it with `faultOf` checking its lines, sends it, and
 * follows the import until it is done. The page moves from drop zone to preview to progress:
 * `file` decides between the first two, and the `job` from `useImport` brings the last.
 * `useImport` asks the service by itself, so an import that is still running when the page opens
 * is picked up too. After a successful upload the answer is put into `job`, which starts the
 * polling, and the drop zone returns.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { type Failure, RequestHelper } from '@/core/requests';
import { isValidEmail } from '@/core/validation';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { DropZone } from '@/ui/drop/DropZone';
import { PageHead } from '@/ui/frames/Page';
import { scrollToTop } from '@/ui/layout/scrolling';
import { ProgressBar } from '@/ui/progress/ProgressBar';
import { Text, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { useCompanyInView } from '../company/companyInView';
import { CsvFilePreview } from './CsvFilePreview';
import { OrganizationUsersStore, User, UserActions, type UserImport } from './data';

/** What the service looks at in each line of the whole file; the first lines tell at once. */
function faultOf(titles: readonly string[], cells: readonly string[]) {
  // Finds the two columns whatever their order, case or outer spaces: titles "Email" and " Name "
  // give places [1, 0]. A title that is lacking gives -1, and `cells[-1]` is undefined.
  const places = ['name', 'email'].map((wanted) =>
    titles.findIndex((title) => title.trim().toLowerCase() === wanted),
  );
  const [name, email] = places.map((place) => cells[place]?.trim());
  // A name is demanded only where the file has a column for it; an empty cell or one of mere
  // spaces counts as lacking.
  if (places[0] !== -1 && !name) return <Text id="errors.validation.required.name" />;
  // Without an e-mail column no line is faulted for its address. This has to come before the next
  // check, which would otherwise fault every line.
  if (places[1] === -1) return undefined;
  if (!email) return <Text id="errors.validation.required.email" />;
  return isValidEmail(email) ? undefined : <Text id="errors.validation.invalid.email" />;
}

/**
 * The pause between one answer and the next question, not a fixed beat: the timer is set only
 * after the answer is in, so questions don't pile up.
 */
const LOOK_MS = 500;

/** How far the company's last file has got, as long as it is being worked on. */
function useImport(organizationId: number) {
  const [job, setJob] = useState<UserImport>();
  // False both while no job is known and once it is done.
  const isRunning = job?.isDone === false;
  // Runs again whenever `isRunning` flips. Say an import is under way when the page opens: the
  // first look sets `job`, `isRunning` turns true, and a new run looks at once and then every 500
  // ms. When the job is done, `isRunning` turns false and one last look finds a finished import,
  // which is no news by then, so the result stays on show.
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isWanted = true;
    const look = async () => {
      const { data } = await User.getImport(organizationId);
      // An answer may arrive after the cleanup. It must not set the job of another company or
      // start a timer that nobody would clear.
      if (!isWanted) return;
      // One that was done before this page opened is no news.
      const news = data?.filename && (isRunning || data.isDone === false) ? (data as UserImport) : undefined;
      if (news) setJob(news);
      // The finished import has added hosts, so they are fetched without `page_only`, which lets
      // the store renew its names and with them the count. While the job runs, a look that brings
      // no news still sets the next timer.
      if (news?.isDone) void UserActions.getAll({ organization_id: organizationId });
      else if (isRunning) timer = setTimeout(look, LOOK_MS);
    };
    void look();
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [organizationId, isRunning]);
  return [job, setJob] as const;
}

/** Many new hosts at once: the file is shown, then looked at as a whole, and only then anybody is added. */
export function UserCsvUploadPage() {
  const say = useMessage();
  const company = useCompanyInView();
  const id = company?.id ?? 0;
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  const count = useStore(OrganizationUsersStore, () => OrganizationUsersStore.getOrganizationUserCount(id));
  const [file, setFile] = useState<File>();
  const [isReplacing, setReplacing] = useState(false);
  const [job, setJob] = useImport(id);
  const [isSending, setSending] = useState(false);
  const [error, setError] = useState<Failure>();
  const limit = company?.organizer_limit ?? undefined;
  // Full only if the limit is locked and known. A count not yet received is taken as 0, so with a
  // limit of 10 the form shows until the count arrives.
  const isFull = company?.organizer_limit_locked && limit !== undefined && (count ?? 0) >= limit;
  const isRunning = job?.isDone === false;

  async function upload() {
    // Without a file there is nothing to send, and a second press while sending is ignored.
    if (!file || isSending) return;
    setSending(true);
    setError(undefined);
    const outcome = await UserActions.uploadCSV(id, file);
    setSending(false);
    // After a failure the file is kept, so it can be sent again without being chosen anew.
    if (outcome.error) setError(outcome.error);
    else {
      // `isDone: false` in this answer makes `useImport` start polling.
      setJob(outcome.data);
      setFile(undefined);
    }
    // Both outcomes are told near the top of the page, while the button is at its end.
    scrollToTop();
  }

  const title = <PageHead title={<Text id="users.upload_csv.title" />} />;
  // An import that has just filled the last place makes the company full; with a job at hand its
  // progress and result are shown instead of this notice.
  if (isFull && !job)
    return (
      <>
        {title}
        <Alert
          open
          id="OrganizerLimitLockedCrossed"
          type="error"
          message={<Text id="add_usage.organizer_limit_locked_crossed" />}
        />
      </>
    );
  const template = isReseller ? '/csv_templates/reseller_people.csv' : '/csv_templates/people.csv';
  return (
    <div className="stack">
      {title}
      <p className="page__form quiet">
        {Platform.isPhoneShell() ? (
          <Text id="users.upload_csv.description_no_download" />
        ) : (
          <Text
            id="users.upload_csv.description"
            values={{
              exampleTemplate: (
                <a id="exampleLink" href={template} download>
                  <Text id="users.upload_csv.example_template_link" />
                </a>
              ),
            }}
          />
        )}
      </p>
      <Alert
        open={error !== undefined}
        type="error"
        message={
          typeof error === 'object' && 'message' in error ? (
            error.message
          ) : (
            <Text id="users.csv_upload.upload_error" />
          )
        }
        closable
        onClosed={() => setError(undefined)}
      />
      {job && (
        <>
          <Alert
            open
            type="success"
            message={
              job.isDone ? (
                <Text
                  id="users.upload_csv.done"
                  values={{ filename: <b>{job.filename}</b>, added: job.added, known: job.known ?? 0 }}
                />
              ) : (
                <Text id="users.upload_csv.csv_uploaded" values={{ filename: <b>{job.filename}</b> }} />
              )
            }
          />
          {isRunning && (
            <ProgressBar
              animate
              amount={job.done}
              total={job.total}
              label={<Text id="users.upload_csv.progress" values={{ done: job.done, total: job.total }} />}
            />
          )}
        </>
      )}
      {file ? (
        <CsvFilePreview file={file} faultOf={faultOf} />
      ) : (
        <DropZone
          className="page__form"
          accept=".csv"
          isAsked={isReplacing}
          icon="file"
          title={<Text id="users.upload_csv.drop_here" />}
          note={<Text id="users.upload_csv.csv_format_only" />}
          browse={say('buttons.select_file')}
          onDrop={([chosen]) => {
            setError(undefined);
            setFile(chosen);
            // Otherwise the drop zone that comes back after the upload would still have `isAsked`
            // set.
            setReplacing(false);
          }}
        />
      )}
      <div className="line line--wrap">
        <LoadingButton
          type="button"
          text={<Text id="users.upload_csv.add_people" />}
          loading={isSending}
          disabled={!file || isRunning}
          onClick={() => void upload()}
        />
        {file && (
          <Button
            look="tertiary"
            disabled={isSending}
            onClick={() => {
              // Without a file the drop zone takes the preview's place, and it appears with
              // `isAsked` already true.
              setFile(undefined);
              setReplacing(true);
            }}
          >
            <Text id="users.upload_csv.replace_file" />
          </Button>
        )}
        <Button
          id="back"
          look="tertiary"
          onClick={() => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/users'))}
        >
          <Text id="buttons.back" />
        </Button>
      </div>
    </div>
  );
}
