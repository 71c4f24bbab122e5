/*
 * Answers what is being recorded and streamed, and in which layout, from the fields of the
 * meeting's record. It keeps no copy of the meeting: the questions read the record when asked, and
 * the two that build lists or maps go through derived with the field they depend on. The overall
 * status and the single entries are checked together where one alone wouldn't tell a recording
 * from a stream.
 */
import {
  PublishingState,
  RecordDefaultType,
  RecordingStatus,
  RecordPresentationType,
  RecordType,
  StreamingTarget,
} from '@/core/constants';
import { derived } from '../derived';
import { ConferenceCallReader } from './ConferenceCallReader';

const NONE: readonly never[] = [];

/** What is recorded and streamed, and how. */
export abstract class RecordingReader extends ConferenceCallReader {
  /**
   * Null and absent lists count as empty, so the questions below needn't check.
   */
  #recordings = () => this.get('current_recordings') ?? NONE;
  #targets = () => this.get('streaming_targets') ?? NONE;
  #isShared = (name: StreamingTarget) =>
    (this.get('shared_streams') ?? NONE).some(({ target }) => target === name);

  /**
   * INITIALIZING is shared with streams that are starting; only an entry in preparation shows that
   * it is a recording.
   */
  isInitializingRecording = () =>
    this.get('recording_status') === RecordingStatus.INITIALIZING &&
    this.#recordings().some(({ publishing_state }) => publishing_state === PublishingState.PREPARE_RECORDING);
  /**
   * Only an explicit null counts as starting; an entry without started_at doesn't.
   */
  isInitializingStreaming = () =>
    this.get('recording_status') === RecordingStatus.INITIALIZING &&
    this.#targets().some(
      ({ name, started_at }) => name !== StreamingTarget.ORVIK_BROADCAST && started_at === null,
    );
  isInitRecordFailed = () => this.get('recording_status') === RecordingStatus.INIT_RECORD_FAILED;
  /**
   * An entry that already has an end time doesn't count, even if it still says that it is
   * recording.
   */
  isRecording = () =>
    this.get('recording_status') === RecordingStatus.RECORDING &&
    this.#recordings().some(
      ({ publishing_state, end_time }) => publishing_state === PublishingState.RECORDING && !end_time,
    );
  /**
   * Asks the entries alone, whatever the overall status is, since processing can go on beside it.
   */
  isVideoProcessing = () =>
    this.#recordings().some(
      ({ publishing_state, record_type }) =>
        publishing_state === PublishingState.PROCESSING && record_type === RecordType.BOTH,
    );
  isAutoRecordOn = () => Boolean(this.get('auto_record'));
  getAutoRecordType = () => this.get('auto_record_type') || RecordType.BOTH;

  /** The broadcast to the own network runs beside the streams, and counts only when asked for. */
  isStreaming = (includeBroadcast = false) =>
    this.#targets().some(
      ({ name, started_at }) =>
        Boolean(started_at) && (includeBroadcast || name !== StreamingTarget.ORVIK_BROADCAST),
    );
  isStreamingOnOrvik = () => this.isStreaming() && this.isOrvikStreamingEnabled();
  /**
   * Has to pass true, or the broadcast target would be left out of the count.
   */
  isBroadcastingOnOrvik = () => this.isStreaming(true) && this.isOrvikBroadcastingEnabled();
  isOrvikStreamingEnabled = () => this.#isShared(StreamingTarget.ORVIK);
  isOrvikBroadcastingEnabled = () => this.#isShared(StreamingTarget.ORVIK_BROADCAST);
  isYTStreamingEnabled = () => this.#isShared(StreamingTarget.YOUTUBE);
  isRtmpStreamingEnabled = () => this.#isShared(StreamingTarget.CUSTOM);
  /**
   * Counts entries without a share address too, so this can be true while getSharedStreams is
   * empty.
   */
  isStreamingEnabled = () => (this.get('shared_streams') ?? NONE).length > 0;

  #sharedStreams = derived(
    () => [this.get('shared_streams')],
    (streams) => (streams ?? NONE).filter(({ share_url }) => Boolean(share_url)),
  );
  getSharedStreams = () => this.#sharedStreams();

  /**
   * The stream address wins over the share address, and a target with neither is left out. If a
   * name occurs twice, the later entry stays.
   */
  #streamUrls = derived(
    () => [this.get('streaming_targets')],
    (targets): Readonly<Partial<Record<StreamingTarget, string>>> =>
      Object.fromEntries(
        (targets ?? NONE)
          .map(({ name, stream_url, share_url }) => [name, stream_url || share_url])
          .filter(([, url]) => url),
      ),
  );
  /** Where each target can be watched, by its name. */
  getStreamUrlMap = () => this.#streamUrls();
  getStreamPreview = () => this.get('stream_preview');

  isRecordInGalleryModeEnabled = () => Boolean(this.get('record_gallery_mode_enabled'));
  isRecordSpeakerModeTilesEnabled = () => Boolean(this.get('record_speaker_mode_tiles'));
  isRecordStageViewEnabled = () => Boolean(this.get('record_stage_view'));
  /**
   * Gallery wins over tiles, and speaker is left when both are off.
   */
  getRecordDefaultType() {
    if (this.isRecordInGalleryModeEnabled()) return RecordDefaultType.GALLERY;
    return this.isRecordSpeakerModeTilesEnabled() ? RecordDefaultType.TILES : RecordDefaultType.SPEAKER;
  }
  /**
   * The gallery setting has no say here: with gallery and tiles on and stage off, this gives TILES
   * while getRecordDefaultType gives GALLERY.
   */
  getRecordPresentationType() {
    if (this.isRecordStageViewEnabled()) return RecordPresentationType.STAGE;
    return this.isRecordSpeakerModeTilesEnabled()
      ? RecordPresentationType.TILES
      : RecordPresentationType.CONTENT;
  }
}
