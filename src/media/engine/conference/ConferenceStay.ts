import type { ChannelInfo } from '../../actions/enginePayloads';
import type { ConferencingConference } from '../../conferencing';
import type { Engine } from '../Engine';
import type { ConferencePropertyKey } from './ConferencePropertyKey';

/** One stay in a conference, as far as all of its parts know it. What else a part needs, its constructor names. */
export interface ConferenceStay {
  readonly api: Engine;
  /** The library's side of it, for as long as it lasts. */
  readonly conference: ConferencingConference | undefined;
  readonly participantId: number | undefined;
  /** Whether the stay carries a shared screen, and not camera and microphone. */
  readonly isContentChannel: boolean;
  readonly channelInfo: Required<ChannelInfo>;
  /** True when the property had another value. */
  updateLocalProperty(key: ConferencePropertyKey, value: string | boolean): boolean;
}
