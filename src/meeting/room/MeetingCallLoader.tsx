import { useCallback, useEffect, useRef, useState } from 'react';
import { useLocation, useParams } from 'react-router';
import { HttpStatus, Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import { isRequestError, QueryString, RequestHelper } from '@/core/requests';
import { Video } from '@/media';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { buttonClasses } from '@/ui/button/Button';
import { ErrorScreen } from '@/ui/error/ErrorScreen';
import { LoadingOrAway } from '@/ui/error/LoadingOrAway';
import { DoorPage } from '@/ui/frames/DoorPage';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';
import { Text } from '@/ui/text';
import { useCallPage } from './callPage';
import { connectMedia } from './connectMedia';
import { MeetingApp } from './MeetingApp';

type Phase = 'loading' | 'away' | 'loaded' | 'notFound' | 'failed';

/** How often a meeting is asked for again while the service can't be reached. */
const AGAIN_MS = 3_000;

const EarlyGuest = late(async () => (await import('./EarlyGuest')).EarlyGuest, {
  meanwhile: <Loading centered />,
});

connectMedia();

/** What takes people into a meeting without a question, with whatever they usually have switched on. */
const ENTERS_AT_ONCE = ['skipJoin', 'computerAudio', 'joinViewOnly', 'joinScreenShare'] as const;

/** Anybody can write a link: it puts nobody on air. */
function dropStrangersWishes(): void {
  const { history } = RequestHelper;
  if (!RequestHelper.takeLead()) QueryString.parseAndRemove(history.location, ENTERS_AT_ONCE, history);
}

/** Takes the keys of an invitation out of the address, where others could read them. */
function takeTokens(): { moderatorToken?: string } {
  dropStrangersWishes();
  const { history } = RequestHelper;
  const { moderatorToken, joinToken } = QueryString.parseAndRemove(
    history.location,
    ['moderatorToken', 'joinToken'],
    history,
    true,
  );
  RequestHelper.setJoinToken(joinToken);
  return { moderatorToken };
}

/** The viewer waits for it to open. */
function isAwaited(): boolean {
  if (!ConferenceCall.isLoaded()) return false;
  const { is_active, is_past, has_exited, breakout_closed } = ConferenceCall.get();
  return !(is_active || is_past || has_exited || breakout_closed);
}

/** Loads the meeting of the address, and again whenever somebody asks for that. */
function useMeeting(pin: string | undefined, id: string | undefined) {
  const [phase, setPhase] = useState<Phase>(pin || id ? 'loading' : 'failed');
  const [reloads, setReloads] = useState(0);
  const tokens = useRef<ReturnType<typeof takeTokens>>(undefined);

  const load = useCallback(() => {
    tokens.current ??= takeTokens();
    if (pin) {
      Video.setRoom(pin);
      return ConferenceCallActions.getByPin(pin, tokens.current);
    }
    if (!id) return undefined;
    Video.setRoom(`id-${id}`);
    return ConferenceCallActions.getById(id);
  }, [pin, id]);
  useEffect(() => void load(), [load]);
  useEffect(() => {
    if (phase !== 'away') return undefined;
    const timer = setInterval(load, AGAIN_MS);
    return () => clearInterval(timer);
  }, [phase, load]);

  useStore(ConferenceCall, null, {
    event: 'RELOAD_CONFERENCE_CALL',
    onEvent: async () => {
      const wasOpen = ConferenceCall.isLoaded() && ConferenceCall.get('is_active');
      await load();
      // An open meeting that is fetched anew begins anew, its channels included.
      if (wasOpen) setReloads((times) => times + 1);
    },
  });
  useStore(ConferenceCall, null, {
    event: 'RECEIVE_CONFERENCE_CALL',
    onEvent: () => {
      Video.setRoom(`id-${ConferenceCall.get('id')}`);
      setPhase((before) => (['loading', 'away'].includes(before) ? 'loaded' : before));
    },
  });
  useStore(ConferenceCall, null, {
    event: 'RECEIVE_CONFERENCE_CALL_ERROR',
    onEvent: (error) => {
      // the second answer is for what can't be an access code at all
      const isWrongCode = [HttpStatus.NOT_FOUND, HttpStatus.BAD_REQUEST].some((status) =>
        isRequestError(error, status),
      );
      // it was called off: whoever goes on waiting does so for nothing
      const isGone = isWrongCode && isAwaited();
      // Once somebody is in a meeting, a request that fails doesn't throw them out.
      const outcome = isWrongCode ? 'notFound' : isRequestError(error) ? 'failed' : 'away';
      setPhase((before) => (['loading', 'away'].includes(before) || isGone ? outcome : before));
    },
  });
  return { phase, reloads };
}

type Props = {
  isLoggedIn?: boolean;
  isBreakout?: boolean;
};

/** Opens the meeting of the address, by its access code or its id. */
export function MeetingCallLoader(props: Props) {
  const { pin, conferenceCallId } = useParams();
  const { invitation } = QueryString.parse(useLocation().search);
  if (pin && typeof invitation === 'string') return <EarlyGuest invitation={invitation} />;
  return <LoadedMeeting key={pin ?? conferenceCallId} pin={pin} id={conferenceCallId} {...props} />;
}

function LoadedMeeting({
  pin,
  id,
  isLoggedIn = false,
  isBreakout = false,
}: Props & { pin?: string; id?: string }) {
  useCallPage();
  const { phase, reloads } = useMeeting(pin, id);
  const [isLoaded, subject] = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded() ? [true, ConferenceCall.get('subject')] : [false],
  );
  useEffect(() => {
    if (!isLoggedIn || isBreakout) return undefined;
    // Outside the meeting, the account's own features hold again.
    return () => void setTimeout(() => FeatureActions.index());
  }, [isLoggedIn, isBreakout]);

  if (phase === 'notFound')
    return (
      <DoorPage
        id="invalidAccessCodeErrorPage"
        title={<Text id={`error_page.${pin ? 'access_code_invalid' : 'not_found'}.heading`} />}
        description={
          pin ? (
            <Text id="error_page.access_code_invalid.description" values={{ accessCode: pin }} />
          ) : (
            <Text id="error_page.not_found.description" />
          )
        }
      >
        <Link to={Paths.LOGIN_ACCESS_CODE} className={buttonClasses({ size: 'large' })}>
          <Text id="error_page.reload" />
        </Link>
      </DoorPage>
    );
  if (phase === 'failed') return <ErrorScreen reloadMsgId="error_page.rejoin_meeting" />;
  if (phase === 'loading' || phase === 'away' || !isLoaded) return <LoadingOrAway />;
  return (
    <>
      <title>{subject}</title>
      <MeetingApp key={reloads} />
    </>
  );
}
