import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { ContactStore } from '@/addressbook';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { Page } from '@/ui/frames/Page';
import { scrollToTop } from '@/ui/layout/scrolling';
import { ready } from '@/ui/layout/startOfScreen';
import { Link } from '@/ui/link/Link';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { late } from '@/ui/loading/late';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { SchedulingDetailsActions, SchedulingDetailsStore, useSchedulingForm } from '../details';
import { SettingList } from './SettingList';
import type { SettingId } from './Step';
import { questions, settings } from './steps';
import { showPage, useStep } from './useStep';
import './plan.css';

export interface WizardProps {
  conferenceCallId?: string | undefined;
  copyMeeting?: boolean;
  showSlug?: string | undefined;
  isWebinar?: boolean;
  isPormielStudio?: boolean;
  /** Ids of contacts and of hosts, with "," or "~" between them. */
  invitedContacts?: string;
  invitedHosts?: string;
}

const idsOf = (text: string) =>
  text
    .split(/[,~]/)
    .map((id) => Number.parseInt(id, 10))
    .filter(Boolean);

const Complete = late(async () => (await import('./Complete')).Complete, { meanwhile: <LoadingScreen /> });

const leave = () => RequestHelper.navigate(Paths.AGENDA);

/** Plans a meeting, or changes one: three questions, and beside them what is set already. */
export function SchedulingWizard({
  conferenceCallId,
  copyMeeting = false,
  showSlug,
  isWebinar = false,
  isPormielStudio = false,
  invitedContacts = '',
  invitedHosts = '',
}: WizardProps) {
  const say = useMessage();
  /** A live stream is found on its podcast's page, the next time too. */
  const end = () =>
    showSlug
      ? RequestHelper.navigate(`${Paths.SHOW}/${encodeURIComponent(showSlug)}?tab=live_event`)
      : leave();
  // There before the meeting is planned: whoever has planned one must hear of it.
  useEffect(() => void Complete.fetch().catch(() => {}), []);
  const sayNow = useRef(say);
  sayNow.current = say;
  const form = useSchedulingForm();
  const [step, goTo] = useStep();
  const [setting, setSetting] = useState<SettingId>();
  /** The setting that was open last: the focus goes back to its line. */
  const seen = useRef<SettingId>(undefined);
  const question = useRef<HTMLElement>(null);
  const [wasPressed, setPressed] = useState(false);
  const [isLoaded, setLoaded] = useState(false);

  // Only another meeting fills the form anew: a change of language keeps what people have written.
  useEffect(() => {
    const init = { conferenceCallId, isCopy: copyMeeting, showSlug, isWebinar, isPormielStudio };
    const invited = new Set([
      ...idsOf(invitedContacts),
      ...idsOf(invitedHosts).flatMap((id) => ContactStore.findByHostId(id)?.id ?? []),
    ]);
    let isWanted = true;
    setLoaded(false);
    showPage('date');
    void SchedulingDetailsActions.initSchedulingDetails({ ...init, say: sayNow.current }).then((isThere) => {
      if (!isWanted) return;
      if (!isThere) {
        Toasts.error(sayNow.current('schedule.loading.failed'));
        leave();
        return;
      }
      if (invited.size > 0) SchedulingDetailsActions.setParticipants([...invited]);
      setLoaded(true);
    });
    return () => {
      isWanted = false;
    };
  }, [conferenceCallId, copyMeeting, showSlug, isWebinar, isPormielStudio, invitedContacts, invitedHosts]);
  // While people think about the first question, the code of the next ones arrives.
  useEffect(() => {
    if (isLoaded) for (const { Ask } of questions) void Ask.fetch?.().catch(() => undefined);
  }, [isLoaded]);
  useStore(SchedulingDetailsStore, null, {
    event: 'CONFERENCE_CALL_SCHEDULED',
    onEvent: () => showPage('complete'),
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each question begins at the top, with nothing open beside it
  useEffect(() => {
    setSetting(undefined);
    seen.current = undefined;
    setPressed(false);
    scrollToTop();
    // also for the keyboard: what led here may have become "Schedule"
    const { current: section } = question;
    if (!section?.contains(document.activeElement))
      ready(section ?? undefined)?.focus({ preventScroll: true });
  }, [step]);
  function open(id: SettingId | undefined) {
    seen.current = setting;
    setSetting(id);
    showPage(id ?? step);
  }

  if (!isLoaded) return <LoadingScreen />;
  // One step back from there must not plan it once more.
  if (form.get('scheduledConference')) return <Complete close={end} />;

  const asked = questions.filter(({ isAsked }) => isAsked?.() ?? true);
  // A question may have gone away while it was open.
  const order = questions.findIndex(({ id }) => id === step);
  const place = asked.findIndex((question) => questions.indexOf(question) >= order);
  const current = asked[place]!;
  const Edit = settings.find(({ id }) => id === setting)?.Edit;
  const next = () => {
    const following = asked[place + 1];
    if (!current.isAnswered()) {
      flushSync(() => setPressed(true));
      document.querySelector<HTMLElement>('.ask [aria-invalid="true"]')?.focus();
    } else if (following) goTo(following.id);
  };
  return (
    <Page className={Edit ? 'plan plan--setting' : 'plan'}>
      <title>{say(current.title())}</title>
      <div>
        {asked.map(({ id, title, Ask, Answer }, index) => {
          if (index > place)
            return (
              <section key={id} className="ask ask--next">
                <h2 className="title">
                  {index === place + 1 ? (
                    <button type="button" onClick={next}>
                      <Text id={title()} />
                    </button>
                  ) : (
                    <Text id={title()} />
                  )}
                </h2>
              </section>
            );
          if (index < place)
            return (
              <section key={id} className="ask ask--said">
                {Answer ? <Answer /> : <Text id={title()} />}
                <Link onClick={() => goTo(id)} aria-label={`${say('buttons.change')}: ${say(title())}`}>
                  <Text id="buttons.change" />
                </Link>
              </section>
            );
          return (
            <section key={id} ref={question} className="ask" aria-label={say(title())}>
              <Ask wasPressed={wasPressed} open={open} />
            </section>
          );
        })}
      </div>
      <aside className="plan__side">
        {Edit ? (
          <Edit close={() => open(undefined)} />
        ) : (
          <>
            {current.Button ? (
              <current.Button />
            ) : (
              <Button size="large" block onClick={next}>
                <Text id="buttons.next" />
              </Button>
            )}
            <SettingList open={open} seen={seen.current} />
          </>
        )}
      </aside>
    </Page>
  );
}
