/** Names that clients and the conferencing service agree on. */
export const ConferencePropertyKey = {
  /** On an endpoint that carries a screen, and on its tracks: whose screen it is. */
  SOURCE_PARTICIPANT_ID: 'source-participant-id',
  /** "audioOnly" while what is shared has no picture. */
  MEDIA_SHARE: 'media-share',
  /** On a remote track: which participant it belongs to. */
  QUENZO_ID: 'quenzo-id',
  MULTI_CAMERA: 'multiCamera',
  REGION: 'region',
  SIP_GATEWAY: 'features_sip_gateway',
  E2EE_ENABLED: 'e2ee.enabled',
  E2EE_SUPPORTED: 'features_e2ee',
  REQUESTING_TRANSCRIPTION: 'requestingTranscription',
  TRANSCRIPTION_LANGUAGE: 'transcription_language',
  TRANSLATION_LANGUAGE: 'translation_language',
} as const;
export type ConferencePropertyKey = (typeof ConferencePropertyKey)[keyof typeof ConferencePropertyKey];

/** The player of the telephone bridge's sound, which belongs to nobody. */
export const MEDIA_BRIDGE = 'MediaBridge';
