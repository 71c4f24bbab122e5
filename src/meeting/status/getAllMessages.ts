import { buildStatusMessage, type StatusEntry, type StatusMessage, type StatusValues } from './StatusMessage';
import { type StatusKey, statusEntries } from './statusEntries';

/** The other forms that a message can take. */
const variants: { readonly [K in StatusKey]?: Readonly<Record<string, StatusValues>> } = {
  WEBRTC_PERMISSION_DENIED: {
    mobile: { isMobileApp: true },
    show_connection_test_link: { showConnectionTestLink: true },
  },
  SCREEN_SHARING_PERMISSION_DENIED: { mac: { helpUrl: 'mac_screen_sharing_support_url' } },
  VIDEO_DATA_CHANNEL_CLOSED: { manual_retry: { manualRetry: true } },
};

export interface ListedMessage {
  readonly message: StatusMessage;
  readonly variant?: string;
}

/** Everything that people can be told, in each form. `macHelp`: where the site explains screen sharing on a Mac. */
export const getAllMessages = (macHelp?: string): readonly ListedMessage[] =>
  statusEntries.flatMap((entry: StatusEntry) => [
    { message: buildStatusMessage(entry) },
    ...Object.entries(variants[entry.key as StatusKey] ?? {}).map(([variant, values]) => ({
      variant,
      message: buildStatusMessage(entry, {
        ...values,
        ...(values.helpUrl && macHelp && { helpUrl: macHelp }),
      }),
    })),
  ]);
