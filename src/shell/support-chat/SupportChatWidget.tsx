/*
 * Puts the outside support chat on the page and keeps it informed, while React itself draws only
 * an empty element. Three conditions come one after another: a chat service outside the native
 * app, a place that is wide enough, and a token of the brand. After that the settings go to
 * `window.fcSettings`, where the outside script finds them, and a widget that already runs is told
 * of the person directly. The id of a talk makes a round: the widget gives it, a cookie and the
 * state keep it, and the next settings hand it back.
 */
import { useEffect, useRef, useState } from 'react';
import { AccountSubscriptionActions, AccountSubscriptionsStore } from '@/billing/own-subscriptions';
import { useStore } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { Site } from '@/session/site';
import { useElementSize } from '@/ui/layout/useElementSize';
import { useMessage } from '@/ui/text';
import { readCookie } from '../entry/readCookie';
import { type ChatService, type ChatSettings, loadChatScript, tellChatUser } from './chatService';

interface Props {
  email?: string | undefined;
  name?: string | undefined;
  accountId?: number | string | undefined;
  planName?: string | undefined;
}

const RESTORE_COOKIE = 'restoreId';
/**
 * A year, in the seconds that max-age counts: 31,536,000.
 */
const RESTORE_SECONDS = 365 * 24 * 3600;
/** Narrower places have no room for it. */
const WIDER_THAN = 768;
/** Above the page, below its dialogs. */
const LAYER = '115';

/** The outside chat with the brand's support team, where the page and the brand have one. It draws itself. */
export function SupportChatWidget(props: Props) {
  const service = Platform.deployment.supportChat;
  return service && !Platform.isNativeApp() ? <WideOnly service={service} {...props} /> : null;
}

/**
 * The `div` is drawn at any width because it is what gets measured; without it the chat could not
 * come back when the place grows. It is held in state, not in a ref, so that its arrival draws
 * again and the measuring gets the element. The limit itself is too narrow: 768 shows nothing, 769
 * does.
 */
function WideOnly(props: Props & { service: ChatService }) {
  const [place, setPlace] = useState<HTMLElement | null>(null);
  const { width } = useElementSize(place);
  return <div ref={setPlace}>{width > WIDER_THAN && <Widget {...props} />}</div>;
}

/** The plan of the signed-in person, for the support team to see. */
function useOwnPlan(isSignedIn: boolean) {
  // Asks only when the store has nothing yet, so plans that another part of the page has loaded
  // are not fetched again.
  useEffect(() => {
    if (isSignedIn && !AccountSubscriptionsStore.loaded()) void AccountSubscriptionActions.getAll();
  }, [isSignedIn]);
  return useStore(AccountSubscriptionsStore, () => AccountSubscriptionsStore.getValidPlan()?.product_slug);
}

function Widget({ service, email, name, accountId, planName: given }: Props & { service: ChatService }) {
  // A plan that the caller gives wins, and then no request is made for it. Nor is one made without
  // an account.
  const own = useOwnPlan(accountId !== undefined && given === undefined);
  const planName = given ?? own;
  const say = useMessage();
  const [token, color, displayName, domain, icon] = useStore(Site, () => [
    Site.getInfo('fresh_desk_token'),
    Site.getInfo('fresh_desk_widget_background_color'),
    Site.get('display_name'),
    Site.getDomain(),
    Site.get('image_icon'),
  ]);
  // The cookie is read once, on the first drawing. Later ids come from the widget itself, through
  // `setRestoreId`.
  const [restoreId, setRestoreId] = useState(() => readCookie(RESTORE_COOKIE) || undefined);
  // A ref, because the widget's listeners run long after the drawing that made them and must see
  // how things stand then.
  const isShown = useRef(false);
  const help = say('fresh_desk_widget.channel_response.minute');

  // The settings have to be on the window before the script is added, since it reads them when it
  // starts. The old ones go first, so that none remain when the token is gone.
  useEffect(() => {
    delete window.fcSettings;
    if (!token) return;

    const onInit = () => {
      // The widget may finish loading after this component has left the page. Nobody else would
      // hide it then, so the listener looks at `isShown` itself.
      window.fcWidget?.on('widget:loaded', () => {
        const frame = document.getElementById(service.frameId);
        if (frame) frame.style.zIndex = LAYER;
        if (!isShown.current) window.fcWidget?.hide();
      });
      // The cookie serves later loads of the page. The state runs this effect again, which puts
      // the new id into the settings; `loadChatScript` doesn't add its script a second time.
      window.fcWidget?.on('user:created', (answer) => {
        const id = answer?.data?.restoreId;
        if (!id) return;
        // biome-ignore lint/suspicious/noDocumentCookie: the asynchronous way is not there in every browser
        document.cookie = `${RESTORE_COOKIE}=${encodeURIComponent(id)}; path=/; max-age=${RESTORE_SECONDS}; samesite=lax; secure`;
        setRestoreId(id);
      });
    };
    const meta = { email, plan: planName };
    window.fcSettings = {
      token,
      host: service.host,
      siteId: displayName,
      restoreId,
      tags: [domain],
      externalId: accountId,
      firstName: name,
      meta,
      faqTags: { tags: [domain], filterType: 'category' },
      onInit,
      config: appearance({ help, displayName, icon, color }),
    } satisfies ChatSettings;
    // Does nothing until the script has started the widget; until then the settings above carry
    // the same data. A failure is only logged, because the page doesn't depend on the chat.
    tellChatUser({ firstName: name, email, meta }).catch((error) => Logger.warn('SupportChatWidget', error));
    loadChatScript(service);
  }, [service, token, color, displayName, domain, icon, help, restoreId, email, name, accountId, planName]);

  // Apart from the effect above, so that a new name or id doesn't hide the chat and show it again.
  // On the first run there is usually no widget to show yet; the flag then makes the loading
  // listener leave it visible.
  useEffect(() => {
    if (!token) return undefined;
    isShown.current = true;
    window.fcWidget?.show();
    return () => {
      isShown.current = false;
      window.fcWidget?.hide();
    };
  }, [token]);
  return null;
}

interface Look {
  help: string;
  displayName: string | undefined;
  icon: string | undefined;
  color: string | undefined;
}

/**
 * The same help text serves for one minute and for more. A brand without a colour gets no
 * `backgroundColor` key at all, instead of an undefined one.
 */
const appearance = ({ help, displayName, icon, color }: Look) => ({
  content: {
    actions: { csat_no: 'Ask a Question' },
    headers: {
      csat_question: 'Would you please provide us with your feedback?',
      csat_no_question: 'How may we help you?',
      channel_response: { online: { minutes: { one: help, more: help } } },
    },
  },
  headerProperty: {
    appName: displayName,
    appLogo: location.origin + (icon ?? ''),
    ...(color && { backgroundColor: color }),
  },
});
