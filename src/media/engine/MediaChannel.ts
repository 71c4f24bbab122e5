import { MediaChannelType } from '@/core/constants';
import { Logger } from '@/core/errors';
import type { ConnectionOptions } from '../conferencing';
import { Meeting } from '../MeetingLink';
import type { Joining, VideoConference } from './conference/VideoConference';
import { VideoConnection } from './conference/VideoConnection';
import type { Engine } from './Engine';
import { VideoConfiguration } from './VideoConfiguration';

/** The call itself, or the viewer's shared screen: each has a connection and a conference of its own. */
export class MediaChannel {
  readonly channelType: MediaChannelType;
  connection: VideoConnection | undefined;
  conference: VideoConference | undefined;
  #ready: VideoConnection | undefined;
  /** The media token that the ready connection was made with. */
  #readyToken: string | undefined;
  readonly #api: Engine;

  constructor(api: Engine, channelType: MediaChannelType) {
    this.#api = api;
    this.channelType = channelType;
  }

  /** Connects ahead of time, and keeps quiet about it. */
  async prepare(): Promise<void> {
    const connection = this.#createConnection();
    this.#ready = connection;
    this.#readyToken = VideoConfiguration.connection.mediaToken;
    try {
      await connection.connect({ quiet: true });
    } catch (error) {
      Logger.info('prepare', error);
    }
  }

  /** Connects anew, or takes the connection that is ready. */
  async start(): Promise<void> {
    const ready = this.#ready;
    // who has signed in since comes in as somebody else
    if (ready?.isEstablished && this.#readyToken === VideoConfiguration.connection.mediaToken) {
      this.#ready = undefined;
      this.connection = ready;
      ready.announce();
      return;
    }
    await this.stop();
    const connection = this.#createConnection();
    this.connection = connection;
    try {
      await connection.connect();
    } catch (error) {
      if (this.connection === connection) this.connection = undefined;
      throw error;
    }
  }

  /** Joins the room. Fails when another attempt on a new connection makes sense. */
  async joinConference(joining: Joining): Promise<void> {
    const participantId = Meeting.conference.getParticipantId();
    const { connection } = this;
    if (!connection || participantId === undefined) throw new Error('Not connected');
    const conference = await connection.connectConference();
    this.conference = conference;
    const isContent = this.channelType === MediaChannelType.CONTENT;
    const { totalTiles } = this.#api.selection;
    // before the stage has said what it shows, a little of everybody is better than nothing
    if (!isContent && totalTiles > 0) conference.selection.selectParticipants(this.#api.selection);
    await conference.join(
      this.#api.getRoom(),
      participantId,
      { ...VideoConfiguration.connection, channelLastN: isContent ? 0 : -1 },
      joining,
    );
  }

  async stop(): Promise<void> {
    const connections = [this.connection, this.#ready];
    this.connection = undefined;
    this.conference = undefined;
    this.#ready = undefined;
    await Promise.all(connections.map((connection) => connection?.disconnect()));
  }

  #createConnection(): VideoConnection {
    const room = `?room=${encodeURIComponent(this.#api.getRoom())}`;
    const { serviceUrl, keepAliveUrl } = VideoConfiguration.connection;
    const options: ConnectionOptions = {
      ...VideoConfiguration.connection,
      serviceUrl: `${serviceUrl}${room}`,
      keepAliveUrl: keepAliveUrl && `${keepAliveUrl}${room}`,
      get mediaToken() {
        return VideoConfiguration.connection.mediaToken;
      },
    };
    return new VideoConnection(this.#api, options, this.channelType);
  }
}
