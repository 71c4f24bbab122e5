declare global {
  interface Window {
    /** Web analytics that the page may carry, in its classic and its event form, and an advertising pixel. */
    ga?: (command: string, ...values: unknown[]) => void;
    gtag?: (command: 'event', name: string) => void;
    fbq?: (command: 'track', name: string) => void;
  }
}

const sendEvent = (name: string) => globalThis.window?.gtag?.('event', name);
const classic = (command: string, ...values: unknown[]) => globalThis.window?.ga?.(command, ...values);

/** Tells the page's own analytics what happened; without them nothing is sent. */
export const Analytics = {
  /** The path alone: a query may hold a token that opens an account or a meeting. */
  pageview(page?: string, title?: string): void {
    setTimeout(() =>
      classic('send', {
        hitType: 'pageview',
        page: (page ?? location.pathname).replace(/[?#].*/, ''),
        title: title ?? document.title,
      }),
    );
  },
  sendFormSubmit: (label: string) => classic('send', 'event', 'Form', 'Submit', label),
  sendSignup(): void {
    sendEvent('sign_up');
    globalThis.window?.fbq?.('track', 'CompleteRegistration');
  },
  sendLogin: () => sendEvent('login'),
  setUserId: (id: number | string) => classic('set', 'userId', String(id)),
  setUserType: (type: string) => classic('set', 'dimension1', type),
};
