import type { Deployment } from '@/core/platform';

/** What the outside widget reads when its script starts. */
export interface ChatSettings {
  token: string;
  host: string;
  siteId: string | undefined;
  restoreId: string | undefined;
  tags: (string | undefined)[];
  externalId: number | string | undefined;
  firstName: string | undefined;
  meta: { email: string | undefined; plan: string | undefined };
  faqTags: { tags: (string | undefined)[]; filterType: 'category' };
  onInit: () => void;
  config: object;
}

interface ChatUser {
  firstName: string | undefined;
  email: string | undefined;
  meta: ChatSettings['meta'];
}

/** The outside widget, once its script runs. */
interface ChatWidget {
  isInitialized(): boolean;
  show(): void;
  hide(): void;
  on(
    event: 'widget:loaded' | 'user:created',
    listener: (answer?: { data?: { restoreId?: string } }) => void,
  ): void;
  user: {
    isExists(): Promise<{ data?: unknown } | undefined>;
    create(user: ChatUser): unknown;
    update(user: ChatUser): unknown;
  };
}

declare global {
  interface Window {
    fcSettings?: ChatSettings;
    fcWidget?: ChatWidget;
  }
}

export type ChatService = NonNullable<Deployment['supportChat']>;

let isRequested = false;

/** Once in a page's life. */
export function loadChatScript({ scriptUrl }: ChatService): void {
  if (isRequested) return;
  isRequested = true;
  const script = document.createElement('script');
  script.src = scriptUrl;
  script.async = true;
  document.head.append(script);
}

/** The widget that runs already hears of a person who has signed in since. */
export async function tellChatUser(user: ChatUser): Promise<void> {
  const widget = window.fcWidget;
  if (!widget?.isInitialized()) return;
  const known = await widget.user.isExists();
  if (known?.data) widget.user.update(user);
  else widget.user.create(user);
}
