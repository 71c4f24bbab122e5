import { RequestHelper } from '@/core/requests';

/** How somebody comes into a meeting: the call page reads these out of its address. */
export interface JoinOptions {
  /** At once, without the join screen. */
  readonly skipJoin?: true;
  readonly computerAudio?: true;
  /** Without audio. */
  readonly joinViewOnly?: true;
  readonly observer?: true;
  /** Only to show a screen. */
  readonly joinScreenShare?: true;
}

/** On the audio dashboard meetings are led from here while one talks by phone, unless the computer has the audio. */
export const joinByAudioDashboard = (connectAudio: boolean): JoinOptions =>
  connectAudio ? { computerAudio: true, skipJoin: true } : { joinViewOnly: true, observer: true };

export const goToMeeting = (accessCode: string | undefined, options: JoinOptions) =>
  RequestHelper.goToCall(accessCode ?? '', options);
