/*
 * Chooses among three pages for a browser that can't hold the meeting: the outdated page for
 * Chrome, one that points to another browser, and one that leads to the app. `useMeeting` supplies
 * the access code, the id and the streams; the stores for account, site, organization and features
 * supply the rest. All hooks run first, then `page()` takes the first branch that fits, and the
 * support chat stands beside whatever it returns. After a failure elsewhere the details of the
 * meeting are held back, whichever branch is taken.
 */
import { Suspense } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { ConferenceCall } from '@/meeting/state/conference';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { Site } from '@/session/site';
import { useSession } from '@/ui/contexts';
import { ErrorPage } from '@/ui/error/ErrorPage';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { Text } from '@/ui/text';
import { SupportChatWidget } from '../support-chat/SupportChatWidget';
import { ChromeCopyHint, CopyUrlHint } from './CopyHints';
import { OutdatedBrowserPage } from './OutdatedBrowserPage';
import { SharedStreamsList } from './SharedStreamsList';
import { UnsupportedBrowserButtons } from './UnsupportedBrowserButtons';

const ConferenceDetails = lazyScreen(() => import('@/meeting/access'), 'ConferenceDetails');
/**
 * One shared empty array, so that the state without streams has the same reference at each
 * reading.
 */
const NONE: readonly never[] = [];

/** The meeting that the page stands in for. After a failure elsewhere there is none, but perhaps a room of one's own. */
function useMeeting(isErrorBoundary: boolean) {
  // Read on the ordinary path too, though used only after a failure: hooks have to run in the same
  // order at each rendering, so the early return comes below both of them.
  const own = useStore(Account, () => (Account.isGuest() ? undefined : Account.getAccessCode()));
  // Both outcomes have three places, and the last is an array in either case, so the filter below
  // also works before the conference is loaded.
  const [accessCode, id, streams] = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded()
      ? [
          ConferenceCall.getAccessCode(),
          ConferenceCall.getPrimaryId(),
          // the addresses are set before and after, too: only now is there anything to see
          ConferenceCall.isStreaming() ? ConferenceCall.getSharedStreams() : NONE,
        ]
      : [undefined, undefined, NONE],
  );
  // Without an id the phone entry has no meeting to refer to, and without streams the list has
  // nothing to show, even if the conference store still holds both.
  if (isErrorBoundary) return { accessCode: own, id: undefined, sharedStreams: NONE };
  // A target may be set up without an address for viewers; such an entry is dropped here.
  return { accessCode, id, sharedStreams: streams.filter(({ share_url }) => share_url) };
}

/** Says how to take part all the same where this browser can't: by the app, another browser, phone, or watching. */
export function UnsupportedBrowserPage({ isErrorBoundary = false }: { isErrorBoundary?: boolean }) {
  const { accessCode, id, sharedStreams } = useMeeting(isErrorBoundary);
  // For a guest the empty array leaves all three values undefined, and the chat widget gets them
  // like that.
  const [email, name, accountId] = useStore(Account, () =>
    Account.isGuest() ? [] : [Account.getPersonEmail(), Account.getPersonName(), Account.get('id')],
  );
  const hasApp = useStore(Site, Site.hasApplicationForOs);
  const logo = useStore(Organization, () => (Organization.loaded() ? Organization.getLogo() : undefined));
  const downloadsPageEnabled = useStore(Features, () => Features.enabled('FEATURE_FLAG_DOWNLOADS_PAGE'));
  const { sso } = useSession();
  // Inside a frame or a session begun by another page, the reader is treated as that page's guest:
  // no streams and no app are offered. Only an `sso` of exactly true counts; a missing one
  // doesn't.
  const isGuestHere = Platform.isIframe() || sso === true;

  const isOnIos = Platform.isOnIos();
  const isDesktopShell = Platform.isDesktopShell();
  // This is false for such a guest, which React renders as nothing, so the branches can place it
  // without a check of their own.
  const streams = !isGuestHere && <SharedStreamsList sharedStreams={sharedStreams} />;
  // The logo's key is added only when there is a logo; otherwise the error page doesn't receive
  // the prop at all.
  const common = { className: 'error-page--screen', ...(logo && { imageLogo: logo }) };

  // A function of its own, so that a branch can return early without losing the chat widget that
  // is rendered next to it.
  const page = () => {
    // Stands before the question of the app, so Chrome gets the outdated page even where an app
    // exists. Chrome on iOS and the desktop shell are let through to the branches below, which
    // have words of their own for them.
    if (Platform.isChrome() && !isOnIos && !isDesktopShell)
      return <OutdatedBrowserPage conferenceId={id}>{streams}</OutdatedBrowserPage>;
    // Three different reasons lead to the same page. It passes on `hasApp={false}` whatever the
    // site says: with an app on offer and `sso` true, Firefox on Windows is still pointed to
    // Chrome and not to the app.
    if (!hasApp || isErrorBoundary || isGuestHere)
      return (
        <ErrorPage
          {...common}
          heading="unsupported_browser.body.heading.no_app"
          description={otherBrowser(isOnIos)}
          buttons={
            <UnsupportedBrowserButtons
              hasApp={false}
              isOnIos={isOnIos}
              isSafari={Platform.isSafari()}
              conferenceId={id}
            />
          }
        >
          {isOnIos ? <CopyUrlHint hasApp={false} /> : <ChromeCopyHint hasApp={false} />}
          {isOnIos && !isErrorBoundary && (
            <Suspense>
              <ConferenceDetails hideAccount unsupportedBrowser />
            </Suspense>
          )}
          {streams}
        </ErrorPage>
      );
    // Reached only with an app, without a failure and outside another page's session. The desktop
    // shell may end up here too, and then reads that it should update instead of install.
    return (
      <ErrorPage
        {...common}
        heading="unsupported_browser.body.heading"
        description={<AppSteps isUpdate={isDesktopShell} accessCode={accessCode} />}
        buttons={
          <UnsupportedBrowserButtons hasApp downloadsPageEnabled={downloadsPageEnabled} conferenceId={id} />
        }
      >
        {streams}
        {isOnIos && Platform.isChrome() ? <CopyUrlHint hasApp /> : <ChromeCopyHint hasApp />}
      </ErrorPage>
    );
  };
  return (
    <>
      {page()}
      <SupportChatWidget email={email} name={name} accountId={accountId} />
    </>
  );
}

/**
 * Returns a message id, not the text. Away from iOS one description serves all browsers; on iOS,
 * Chrome has a description of its own, and the others share the one for readers without an app.
 */
function otherBrowser(isOnIos: boolean) {
  if (!isOnIos) return 'unsupported_browser.body.description';
  return Platform.isChrome()
    ? 'unsupported_browser.ios.body.description'
    : 'unsupported_browser.body.description.no_app';
}

/**
 * The second step appears only with an access code, so before the conference is loaded the list
 * has a single step.
 */
function AppSteps({ isUpdate, accessCode }: { isUpdate: boolean; accessCode: string | undefined }) {
  return (
    <div className="prose">
      <ol>
        <li>
          <Text
            id={
              isUpdate
                ? 'unsupported_browser.body.instructions.update_desktop_app'
                : 'unsupported_browser.body.instructions.install'
            }
          />
        </li>
        {accessCode && (
          <li>
            <Text id="unsupported_browser.body.instructions.access_code" />
            <strong>{accessCode}</strong>
          </li>
        )}
      </ol>
    </div>
  );
}
