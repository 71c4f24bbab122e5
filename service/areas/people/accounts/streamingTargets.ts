import type {
  ConferenceCallSettings,
  StreamingTargetSettings,
} from '../../../../src/session/account/AccountRecord';
import { Refusal } from '../../../ground/Refusal';

/** Where meetings can be streamed to, each with the texts that it needs. */
const TARGETS: readonly StreamingTargetSettings[] = [
  { target: 'ORVIK', enabled: true },
  { target: 'YOUTUBE', enabled: false, key: '', share_url: '' },
  { target: 'CUSTOM', enabled: false, key: '', url: '' },
];

/** All targets, with what the account's owner has filled in. */
export const streamingTargets = ({ recorder_settings }: ConferenceCallSettings) =>
  TARGETS.map((empty) => ({
    ...empty,
    ...recorder_settings?.streaming?.find(({ target }) => target === empty.target),
  }));

/** What a target can't be reached without, and what people read when it is missing. */
const NEEDS: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  YOUTUBE: { key: 'Enter the stream key.' },
  CUSTOM: { key: 'Enter the stream key.', url: 'Enter the address to stream to.' },
};

/** Refuses targets that are on and can't be reached: their owner would believe that meetings are streamed. */
export function checkStreamingTargets(settings: readonly StreamingTargetSettings[]): void {
  for (const { target, enabled, ...texts } of settings)
    for (const [name, message] of Object.entries(NEEDS[target] ?? {}))
      if (enabled && !texts[name]) throw new Refusal(422, { [`${target}.${name}`]: [message] });
}
