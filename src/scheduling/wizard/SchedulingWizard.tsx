import { useEffect, useRef, useState } from 'react';
import { ContactStore } from '@/addressbook';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Analytics } from '@/session/analytics';
import { Button } from '@/ui/button/Button';
import { Page } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { SchedulingDetailsActions, SchedulingDetailsStore, useSchedulingForm } from '../details';
import { Complete } from './Complete';
import { SettingList } from './SettingList';
import type { QuestionId, SettingId } from './Step';
import { questions, settings } from './steps';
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

const leave = () => RequestHelper.navigate(Paths.AGENDA);
const showPage = (step: string) =>
  Analytics.pageview(
    `${location.pathname.replace('upcoming', 'create')}#schedule-${step.replaceAll('_', '-')}`,
  );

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
  const sayNow = useRef(say);
  sayNow.current = say;
  useSchedulingForm();
  const [step, setStep] = useState<QuestionId | 'complete'>('date');
  const [setting, setSetting] = useState<SettingId>();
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
    setStep('date');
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
    onEvent: () => goTo('complete'),
  });

  function goTo(next: QuestionId | 'complete') {
    setStep(next);
    setSetting(undefined);
    setPressed(false);
    showPage(next);
  }
  function open(id: SettingId | undefined) {
    setSetting(id);
    showPage(id ?? step);
  }

  if (!isLoaded) return <LoadingScreen />;
  if (step === 'complete') return <Complete close={leave} />;

  const asked = questions.filter(({ isAsked }) => isAsked?.() ?? true);
  const place = asked.findIndex(({ id }) => id === step);
  const current = asked[place]!;
  const Edit = settings.find(({ id }) => id === setting)?.Edit;
  const next = () => {
    const following = asked[place + 1];
    if (!current.isAnswered()) setPressed(true);
    else if (following) goTo(following.id);
  };
  return (
    <Page className={Edit ? 'plan plan--setting' : 'plan'}>
      <div>
        {asked.map(({ id, title, Ask, Answer }, index) => {
          if (index > place)
            return (
              <section key={id} className="ask ask--next">
                <h2 className="title">
                  <Text id={title()} />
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
            <section key={id} className="ask" aria-label={say(title())}>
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
            <SettingList open={open} />
          </>
        )}
      </aside>
    </Page>
  );
}
