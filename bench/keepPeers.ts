declare global {
  interface Window {
    peers: RTCPeerConnection[];
  }
}

/** Runs in a page before its own code: what its connections count can be read from outside. */
export function keepPeers(): void {
  window.peers = [];
  const { RTCPeerConnection: Peer } = window;
  window.RTCPeerConnection = class extends Peer {
    constructor(configuration?: RTCConfiguration) {
      super(configuration);
      // a list of closed ones would hold their memory
      window.peers = [...window.peers.filter((peer) => peer.connectionState !== 'closed'), this];
    }
  };
}
