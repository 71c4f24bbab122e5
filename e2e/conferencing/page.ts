/*
 * Installs the conferencing library in a bare page and puts it on `window` beside a ready client,
 * so that tests can drive both through `page.evaluate`. `join` connects, creates the conference,
 * listens, adds local tracks and enters the room. From then on events are noted in a list, and
 * remote videos are put in the document and counted frame by frame for `pictures`. `draw` and
 * `leave` use the conference that `join` sets, so they can't come before it.
 */
import { captureCanvas } from '@/media/captureCanvas';
import type {
  ConferencingConference,
  ConferencingConnection,
  ConferencingTrack,
  LocalTrack,
  RemoteTrack,
} from '@/media/conferencing';
import { installConferencingLibrary } from '@/media/conferencing/library';

/** A client as small as can be: it joins, shows and plays what comes, and notes what happens. */
export class Call {
  /**
   * `at` is in ms since this client was made, not a time of day.
   */
  readonly events: { name: string; at: number; detail: unknown }[] = [];
  readonly started = performance.now();
  readonly remote = new Set<RemoteTrack>();
  local: LocalTrack[] = [];
  /**
   * Despite the `!` both are unset at first: the connection comes early in `join`, the conference
   * only once the connection stands and `choosesFor` has passed.
   */
  connection!: ConferencingConnection;
  conference!: ConferencingConference;

  async join({ room, name, video, isBlind = false, choosesFor = 0, ...options }: JoinOptions) {
    // Set before any track can arrive, because `add` reads it to decide whether to create an
    // element.
    this.isBlind = isBlind;
    library.setLogLevel('info');
    library.init();
    const serviceUrl = `${video.bosh}?room=${room}`;
    this.connection = library.createConnection(null, null, { ...video, serviceUrl });
    // Listeners are registered before `connect`, so no early answer is missed. A failure after the
    // connection was established is still noted, but the promise is settled by then and the reject
    // does nothing.
    await new Promise<void>((resolve, reject) => {
      this.connection.on('connection.established', resolve);
      this.connection.on('connection.failed', (error) => {
        this.note('connection.failed', error.name);
        reject(error);
      });
      this.connection.on('connection.disconnected', () => this.note('connection.disconnected'));
      this.connection.signalling.on('xmpp.callended.jingle', (_, __, reason) => this.note('ended', reason));
      this.connection.connect();
    });
    this.note('connected');
    if (choosesFor) await new Promise((resolve) => setTimeout(resolve, choosesFor));
    const conference = this.connection.createConference(room, { ...video, ...options });
    this.conference = conference;
    conference.setDisplayName(name);
    conference.setDefaultReceiveHeight(180);
    // Comes before the tracks and the join, so that events raised by either are caught.
    this.listen(conference);
    if (options.devices?.length)
      this.local = await library.createLocalTracks({
        devices: options.devices,
        constraints: {
          video: isBlind
            ? { height: { ideal: 180 }, width: { ideal: 320 }, frameRate: { ideal: 15 } }
            : { height: { ideal: 720 }, width: { ideal: 1280 }, frameRate: { ideal: 30 } },
        },
      });
    // Tracks are added one after another and before `conference.join()`, so they are already in
    // place when the room is entered.
    for (const track of this.local) await conference.addTrack(track);
    this.note('tracks');
    await new Promise<void>((resolve, reject) => {
      conference.on('conference.joined', resolve);
      conference.on('conference.failed', reject);
      conference.join();
    });
    this.note('joined');
  }

  private listen(conference: ConferencingConference) {
    conference.on('conference.trackAdded', (track) => this.add(track));
    // The element that `add` created isn't taken out here, so the number of videos in the document
    // doesn't tell who is still sending.
    conference.on('conference.trackRemoved', (track) => {
      this.remote.delete(track as RemoteTrack);
      this.note('trackRemoved', [track.endpointId, track.kind]);
    });
    conference.on('conference.userJoined', (_id, { displayName }) => this.note('userJoined', displayName));
    conference.on('conference.userLeft', (_id, { displayName }) => this.note('userLeft', displayName));
    conference.on('conference.participantPropertyChanged', ({ displayName }, key, _, value) =>
      this.note('property', [displayName, key, value]),
    );
    conference.on('conference.dominantSpeakerChanged', (id) => this.note('speaker', id));
    conference.on('conference.forwardedSourcesChanged', (leaving, entering) =>
      this.note('forwarded', { leaving, entering }),
    );
    conference.on('conference.endpointMessageReceived', ({ displayName }, payload) =>
      this.note('message', [displayName, payload]),
    );
    conference.on('conference.dataChannelOpened', () => this.note('channelOpened'));
    conference.on('conference.dataChannelClosed', () => this.note('channelClosed'));
    conference.on('conference.connectionInterrupted', () => this.note('interrupted'));
    conference.on('conference.connectionRestored', () => this.note('restored'));
    conference.on('conference.talkWhileMuted', () => this.note('talkWhileMuted'));
    conference.on('conference.left', () => this.note('left'));
    // Only the latest statistics are kept, here and per participant below; they don't appear in
    // `events`.
    conference.on('conference.localStatsUpdated', (statistics) => {
      this.statistics = statistics;
    });
    conference.on('conference.remoteStatsUpdated', (id, statistics) => {
      this.remoteStatistics[id] = statistics;
    });
  }
  private isBlind = false;
  statistics: unknown;
  remoteStatistics: Record<string, unknown> = {};

  private add(track: ConferencingTrack) {
    // Own tracks are left out, so `remote` and the document hold only what other participants
    // send.
    if (track.local) return;
    this.remote.add(track);
    this.note('trackAdded', [track.endpointId, track.kind, track.videoType]);
    track.on('track.streamingStatusChanged', (_, status) => this.note('status', [track.endpointId, status]));
    track.on('track.muteChanged', () => this.note('muted', [track.endpointId, track.kind, track.muted]));
    track.on('track.videoTypeChanged', (type) => this.note('videoType', [track.endpointId, type]));
    // A blind client still notes tracks and their changes, but has no elements and therefore no
    // frames to count.
    if (this.isBlind) return;
    const element = document.createElement(track.kind);
    element.autoplay = true;
    // Ties the picture to its sender: `pictures` hands this id out, and the tests turn it into a
    // name.
    element.dataset.endpoint = track.endpointId;
    document.body.append(element);
    track.attach(element);
    if (element instanceof HTMLVideoElement) this.count(element);
  }

  /** Sends a picture that this page draws: its left half has one colour, its right half another. */
  async draw(colours: readonly [string, string]) {
    const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 });
    const context = canvas.getContext('2d', { alpha: false })!;
    // The colours stay the same, but painting again every 100 ms keeps giving the capture
    // something new. The first starts at x = 0, the second at 1 * 320 = 320, and together they
    // fill the width of 640.
    setInterval(() => {
      for (const [at, colour] of colours.entries()) {
        context.fillStyle = colour;
        context.fillRect(at * 320, 0, 320, 360);
      }
    }, 100);
    const drawn = { stream: captureCanvas(canvas), mediaType: 'video', videoType: 'camera' } as const;
    // Replaces the list instead of adding to it, and `leave` releases only what is in it, so this
    // suits a client that joined without devices.
    this.local = library.createLocalTracksFromStreams([{ ...drawn, sourceType: 'orvik' }]);
    for (const track of this.local) await this.conference.addTrack(track);
  }

  /** Counts the pictures that come. Firefox does it for films alone. */
  private count(video: HTMLVideoElement) {
    // The browser calls back once per request, so each callback asks for the next frame. The stack
    // doesn't grow, since every round starts from the browser.
    video.requestVideoFrameCallback(() => {
      const before = this.frames.get(video) ?? 0;
      if (!before) this.note('firstFrame', video.dataset.endpoint);
      this.frames.set(video, before + 1);
      this.count(video);
    });
  }
  /**
   * Held weakly, so a count doesn't keep a discarded element alive.
   */
  private readonly frames = new WeakMap<HTMLVideoElement, number>();

  note(name: string, detail?: unknown) {
    this.events.push({ name, at: performance.now() - this.started, detail });
  }

  /** What comes in now: pictures by height and frames so far, sounds by level. */
  pictures() {
    // Searches the whole document, which two clients in one page share. The frame counts belong to
    // one client, so a video of the other is listed with 0 frames.
    return [...document.querySelectorAll('video')].map((video) => ({
      endpoint: video.dataset.endpoint,
      height: video.videoHeight,
      frames: this.frames.get(video) ?? 0,
    }));
  }

  async leave() {
    // A track that fails to be disposed of must not keep the others, the conference or the
    // connection from being closed, so its rejection is swallowed.
    for (const track of this.local) await track.dispose().catch(() => undefined);
    await this.conference.leave('done');
    await this.connection.disconnect();
  }
}

interface JoinOptions {
  room: string;
  name: string;
  video: { bosh: string; mediaToken: string };
  devices?: ('audio' | 'video' | 'desktop')[];
  /** Sends a small picture, and neither shows nor plays anything: so that one machine can be many people. */
  isBlind?: boolean;
  /** How long it stands at the door, in ms. */
  choosesFor?: number;
  /**
   * Whatever is given here is spread over the media configuration when the conference is created,
   * and wins over an entry of the same name.
   */
  [option: string]: unknown;
}

/**
 * The class above uses this constant only inside its methods, which run after this line.
 */
const library = installConferencingLibrary();
// The class is put there beside the ready client so that one page can hold a second participant.
Object.assign(window, { library, call: new Call(), Call });

declare global {
  interface Window {
    library: typeof library;
    call: Call;
    Call: typeof Call;
  }
}
