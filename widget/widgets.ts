/*
 * Turns calls from the page into addresses and messages for the client, leaving transport to the
 * inherited `_load` and `_send`. Meetings and livestreams carry their settings in the address they
 * open, whereas the dashboard opens a fixed one and names its service by message once the client
 * is ready. Only the dashboard keeps state here: its last load request, which `_moved` sends
 * again.
 */
import { Widget } from './Widget';

export const Service = {
  None: '',
  Team: 'Team',
  Drive: 'Drive',
  Contacts: 'Contacts',
  Meet: 'Meet',
} as const;
export const LayoutOption = { full: 'full', list: 'list', main: 'main', none: 'none' } as const;
export const MeetingAction = { auto: 'auto', popup: 'popup', intercept: 'intercept' } as const;
export const ScheduleAction = { auto: 'auto', intercept: 'intercept' } as const;

/** Team chat, files, contacts and the planner. */
export class Dashboard extends Widget {
  /**
   * Stays undefined until `load` first runs, which is how `_moved` knows there is nothing to
   * repeat.
   */
  #loaded: [Velmora.Service | 'Loading', Velmora.LoadOptions] | undefined;

  constructor(
    options: Velmora.WidgetOptions,
    service: Velmora.Service = '',
    loadOptions: Velmora.LoadOptions = {},
  ) {
    super(options);
    // Before it is ready nobody there would hear it.
    if (service && Object.values(Service).includes(service))
      this.once('dashboard.READY', () => this.load(service, loadOptions));
    // Starts last, so the READY listener is already in place.
    this._load('/conf/loading');
  }

  load(service: Velmora.Service | 'Loading', options: Velmora.LoadOptions = {}): void {
    this.#loaded = [service, options];
    this._send('dashboard', 'load', { ...options, service });
  }
  override _moved(): void {
    if (this.#loaded) this.load(...this.#loaded);
  }
  go(delta: number): void {
    this._send('dashboard', 'go', { delta });
  }
  setHiddenElements(ids: readonly number[] | string): void {
    this._send('dashboard', 'setHiddenElements', { ids });
  }
}

/**
 * NaN is refused because comparisons with it are false and would slip through `checkRange`.
 */
const isNumber = (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value);

/**
 * Both ends are allowed, and a value that is no number passes, so an optional one needs no guard.
 */
function checkRange(name: string, value: unknown, least: number): void {
  if (isNumber(value) && (value < least || value > 1)) throw new RangeError(name);
}

class RoomWidget extends Widget {
  /**
   * Arrow fields keep their `this`, so a page can hand them over as bare callbacks.
   */
  setVideoInput = (deviceId: string) => this._send('device', 'setVideoInput', { deviceId });
  setAudioInput = (deviceId: string) => this._send('device', 'setAudioInput', { deviceId });
  setAudioOutput = (deviceId: string) => this._send('device', 'setAudioOutput', { deviceId });
  /**
   * Only a real `true` starts the camera; 'yes' or 1 stops it.
   */
  setCamera = (on: boolean) => this._send('conference', on === true ? 'startCamera' : 'stopCamera');
  setMute = (muted: boolean) => this._send('conference', muted === true ? 'mute' : 'unmute');
  setIncomingVideo = (on: boolean) =>
    this._send('conference', on === true ? 'enableIncomingVideo' : 'disableIncomingVideo');
  setVolume = (level: number) => {
    if (!isNumber(level)) throw new TypeError();
    checkRange('volume', level, 0);
    this._send('conference', 'setVolume', { volume: level });
  };
  muteParticipant = (id: number) => {
    if (id > 0) this._send('participant', 'mute', { id });
  };
  adjustParticipantAudio = (id: number, { volume, pan }: { volume?: number; pan?: number }) => {
    if (!isNumber(volume) && !isNumber(pan)) throw new TypeError();
    checkRange('volume', volume, 0);
    checkRange('pan', pan, -1);
    // Spreading `false` adds nothing, so a pan of -1 alone gives `{ pan: -1 }`, and a volume of 0
    // is kept.
    const sound = { ...(isNumber(volume) && { volume }), ...(isNumber(pan) && { pan }) };
    if (id > 0) this._send('participant', 'adjustAudio', { id, ...sound });
  };
}

export class Meeting extends RoomWidget {
  constructor(
    options: Velmora.WidgetOptions,
    accessCode: string | number,
    meeting: Velmora.MeetingOptions = {},
  ) {
    super(options);
    // Both set gives 'mic,camera'; neither gives an empty list, passed on as null so that no
    // `mute` appears in the address.
    const muted = [meeting.mute?.mic && 'mic', meeting.mute?.camera && 'camera'].filter(Boolean);
    this._load(`/conf/call/${encodeURIComponent(accessCode)}`, {
      name: meeting.name,
      skip_join: meeting.skipJoin,
      mute: muted.length > 0 ? muted.join(',') : null,
      observer: meeting.observer,
      moderator_token: meeting.moderatorToken,
      res: meeting.resolution,
      view: meeting.view,
      tiles: meeting.tiles,
      audio_level: meeting.audioLevel,
      strip_layout: meeting.stripLayout,
      auto_view: meeting.autoView,
      after_call_url: meeting.afterCallUrl,
      auto_close: options.target?.autoClose,
    });
  }
}

export class Livestream extends Widget {
  constructor(
    options: Velmora.WidgetOptions,
    liveStreamId: string | number,
    streamOptions: Record<string, unknown> = {},
  ) {
    super(options);
    // Options are passed on under the names given, with no renaming as in `Meeting`.
    this._load(`/livestream/${encodeURIComponent(liveStreamId)}`, streamOptions);
  }
}
