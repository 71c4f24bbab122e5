/*
 * Lets a visitor into a meeting by a typed access code or a pasted link, or shows a brand's own
 * words in place of that form. A typed code goes out through CallActions, and its answer comes
 * back as a CallStore event; a pasted link needs no such request. Both ways meet in one function
 * that marks the form as redirecting and then opens the address. Failures of either way end that
 * state and put a notice at the field.
 */
import { type ClipboardEvent, useState } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { OrganizationAPI } from '@/session/organization';
import { Site } from '@/session/site';
import { Button, buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { useSite } from '@/ui/contexts';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Text, useMessage } from '@/ui/text';
import { EntryPage } from '../entry/EntryPage';
import { signsInByBrowser } from '../entry/signsInByBrowser';
import { useReturn } from '../entry/useReturn';
import { CallActions, CallStore } from './CallActions';
import { InstalledNote } from './InstalledNote';
import { isLink, meetingLink } from './meetingLink';

/** Into a meeting's room; the phone app asks the company's own service from then on. */
async function enter(url: string): Promise<void> {
  // In a browser the whole page goes to the address, and nothing below runs.
  if (!Platform.isPhoneShell()) return RequestHelper.goToUrl(url);
  // The order matters: the service's address is set first, so that the company is fetched from it,
  // and the room opens last. A failure in any of these steps rejects, and the form shows it as an
  // invalid link.
  await RequestHelper.setApiUrlWithUrl(url);
  await OrganizationAPI.get();
  const { pathname, search } = new URL(url);
  RequestHelper.navigate(pathname + search);
}

/** The first page where nobody has said yet which company they mean: into a meeting, or on to one's company. */
export function LandingPage() {
  const site = useSite();
  const isInstalled = Platform.isNativeApp() && Site.getNoDesktopLogin();
  const hasOwnWords = Object.keys(Site.getPartnerCopy()).length > 0;
  const signIn = Platform.isPhoneShell() ? Paths.LOGIN_SIGN_IN : Paths.SITE_ADDRESS;
  return (
    <EntryPage title="login_choose_method.button.access_code.title">
      {isInstalled && hasOwnWords ? <InstalledNote words={Site.getPartnerCopy()} /> : <JoinForm />}
      <UiMapElement id={UI_MAP_IDS.LANDING_BOX__HAVE_AN_ACCOUNT_BUTTON}>
        <div className="stack stack--tight">
          <Button
            id="haveAnAccountLink"
            look="tertiary"
            size="large"
            block
            onClick={() => RequestHelper.navigate(signIn)}
          >
            <Text
              id={
                Platform.isPhoneShell()
                  ? 'landing_page.landing.login'
                  : 'landing_page.landing.have_an_account'
              }
            />
          </Button>
          {signsInByBrowser(site.info) && (
            <p className="small quiet">
              <Text id="landing_page.landing.third_party" />
            </p>
          )}
        </div>
      </UiMapElement>
    </EntryPage>
  );
}

function JoinForm() {
  const say = useMessage();
  const { domain } = useSite();
  // Kept as text, so that leading zeros survive: "0123" is sent as "0123".
  const [number, setNumber] = useState('');
  const [notice, setNotice] = useState<FormNotice>();
  const [isRedirecting, setRedirecting] = useState(false);
  // A redirect that succeeds never resets the flag itself; besides a failure, this is the one
  // place that does.
  useReturn(() => setRedirecting(false));

  const fail = (content: FormNotice['content']) => {
    // "input" is the field's id, not its name, which is "pin".
    setNotice({ content, at: 'input' });
    setRedirecting(false);
  };
  const follow = (url: string) => {
    setRedirecting(true);
    enter(url).catch(() => fail('landing_page.landing.error_invalid_link'));
  };
  useStore(CallStore, null, {
    event: 'CREATE',
    onEvent: ({ in_call_page_url }) => follow(in_call_page_url),
  });
  // The cast relies on CallApi handing over a message id: a 404, for example, arrives as
  // "landing_page.landing.error_not_exists".
  useStore(CallStore, null, { event: 'ERROR', onEvent: (error) => fail(error as FormNotice['content']) });

  const paste = (event: ClipboardEvent) => {
    const text = event.clipboardData.getData('text');
    if (!isLink(text)) return;
    // From here on the link stays out of the field, even when it is refused below.
    event.preventDefault();
    // Without a known domain every link is refused.
    const link = meetingLink(text, domain);
    if (link) follow(link.href);
    else fail('landing_page.landing.error_invalid_link');
  };

  return (
    <GuidedForm notice={notice} onNotice={setNotice} onSubmit={() => void CallActions.create({ number })}>
      <h1>
        <Text id="landing_page.landing.description" />
      </h1>
      <TextField
        label={<span className="unseen">{say('landing_page.landing.enter_acces_code')}</span>}
        placeholder={say('landing_page.landing.enter_acces_code')}
        id="input"
        name="pin"
        type="tel"
        inputMode="numeric"
        pattern="[0-9]*"
        autoComplete="off"
        required
        autoFocus
        value={number}
        onChange={({ target }) => {
          setNumber(target.value);
          setNotice(undefined);
        }}
        onPaste={paste}
      />
      <LoadingButton
        className={buttonClasses({ size: 'large', block: true })}
        text={<Text id="landing_page.landing.join" />}
        loadingText={<Text id="buttons.loading" />}
        storeToWatch={CallStore}
        loadingEvent="CREATE_STARTING"
        loadingDoneEvent="CREATE_DONE"
        {...(isRedirecting && { loading: true })}
        disabled={!number && !isRedirecting}
      />
    </GuidedForm>
  );
}
