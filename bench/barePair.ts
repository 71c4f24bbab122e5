import type { Browser } from 'playwright-core';
import { pause } from './bench';

declare global {
  interface Window {
    /** Calls the other page, and says after how many ms its first picture was there. */
    callOther(): Promise<number>;
  }
}

/** Runs in both pages. Their cameras are open already, and what they say to each other arrives at once. */
async function takePart(): Promise<void> {
  const camera = await navigator.mediaDevices.getUserMedia({ audio: true, video: { height: 360 } });
  const other = new BroadcastChannel('pair');
  const open = () => {
    const peer = new RTCPeerConnection({ bundlePolicy: 'max-bundle' });
    for (const track of camera.getTracks()) peer.addTrack(track, camera);
    peer.onicecandidate = ({ candidate }) => other.postMessage({ candidate: candidate?.toJSON() });
    return peer;
  };
  const describe = async (peer: RTCPeerConnection) => {
    await peer.setLocalDescription();
    other.postMessage({ description: peer.localDescription!.toJSON() });
  };
  let peer: RTCPeerConnection | undefined;
  let heard = Promise.resolve();
  other.onmessage = ({ data: { description, candidate } }) => {
    heard = heard.then(async () => {
      peer ??= open();
      if (candidate) await peer.addIceCandidate(candidate);
      if (description) await peer.setRemoteDescription(description);
      if (description?.type === 'offer') await describe(peer);
    });
  };
  window.callOther = async () => {
    const start = performance.now();
    peer = open();
    await describe(peer);
    for (;;) {
      for (const report of (await peer.getStats()).values())
        if (report.type === 'inbound-rtp' && report.kind === 'video' && report.framesDecoded > 0)
          return performance.now() - start;
      await new Promise((resolve) => setTimeout(resolve, 5));
    }
  };
}

/** How long two pages need that do nothing else: the least that a browser takes to show one the other's picture. */
export async function measureBarePair(browser: Browser, baseURL: string): Promise<number> {
  const context = await browser.newContext({ baseURL });
  try {
    await context.route('/bare', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
    // what the script above was translated with expects it
    await context.addInitScript('window.__name = (value) => value');
    const pages = [await context.newPage(), await context.newPage()];
    for (const page of pages) {
      await page.goto('/bare');
      await page.evaluate(takePart);
    }
    await pause(500);
    return await pages[0]!.evaluate(() => window.callOther());
  } finally {
    await context.close();
  }
}
