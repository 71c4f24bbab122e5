import type {
  ConferenceCallSettings,
  StreamingTargetSettings,
} from '../../../src/session/account/AccountRecord';

/** Where meetings can be streamed to, each with the texts that it needs. */
const TARGETS: readonly StreamingTargetSettings[] = [
  { target: 'ORVIK', enabled: false },
  { target: 'YOUTUBE', enabled: false, key: '', share_url: '' },
  { target: 'CUSTOM', enabled: false, key: '', url: '' },
];

/** All targets, with what the account's owner has filled in. */
export const streamingTargets = ({ recorder_settings }: ConferenceCallSettings) =>
  TARGETS.map((empty) => ({
    ...empty,
    ...recorder_settings?.streaming?.find(({ target }) => target === empty.target),
  }));
