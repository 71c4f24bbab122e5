import type { Nothing } from '@/core/dispatcher';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    VIDEO_TEST_TESTING: Nothing;
    /** No picture came back, as the person says or as we know. */
    VIDEO_TEST_FAILED: Nothing;
    VIDEO_TEST_SUCCESSFUL: Nothing;
    /** Without a relay the picture finds its way back inside this computer, and says nothing about the network. */
    VIDEO_TEST_REACH: { isLocal: boolean };
    /** The browser asks whether the page may use the camera. */
    VIDEO_WEBRTC_PERMISSION_REQUEST: Nothing;
  }
}
