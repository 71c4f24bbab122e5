/*
 * Checks that `TelephoneBridge` tells whether a gateway has come, and when it dials again. `rig`
 * builds a conference whose `dial` leads to one of three outcomes, and the test asks for the
 * bridge twice in a row on a fake clock.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Meeting } from '../../MeetingLink';
import type { ConferenceStay } from './ConferenceStay';
import { TelephoneBridge } from './TelephoneBridge';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Meeting, 'conference', 'get').mockReturnValue({
    getBridgeNumber: () => '7_1',
  } as unknown as typeof Meeting.conference);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A conference with a way into the telephone network, which a gateway answers or not. */
function rig(answer: 'arrives' | 'stays away' | 'refuses') {
  const gateways: { endpointId: string; getProperty(name: string): unknown }[] = [];
  const dial = vi.fn(async () => {
    if (answer === 'refuses') throw new Error('busy');
    // Dialling itself succeeds unless it is refused. The gateway follows 500 ms later, or not at
    // all.
    if (answer === 'arrives')
      setTimeout(() => {
        gateways.push({ endpointId: 'g', getProperty: (name) => name === 'features_sip_gateway' });
        bridge.gatewayArrived('g');
      }, 500);
  });
  const conference = {
    sipCallingSupported: true,
    moderator: true,
    setSubject: () => {},
    getParticipants: () => gateways,
    dial,
  };
  const bridge = new TelephoneBridge({ conference, participantId: 'me' } as unknown as ConferenceStay);
  const ask = async () => {
    const answered = bridge.createMediaBridge();
    // Ten seconds cover both the arrival after 500 ms and the bridge's giving up.
    await vi.advanceTimersByTimeAsync(10_000);
    return answered;
  };
  return { ask, dial };
}

// A gateway that has arrived serves the second request too, hence one call. After a failure the
// second request dials anew, hence two.
it.each([
  ['arrives', [true, true], 1],
  ['stays away', [false, false], 2],
  ['refuses', [false, false], 2],
] as const)('where the gateway %s, the bridge is there: %s', async (answer, answers, dialled) => {
  const { ask, dial } = rig(answer);
  expect([await ask(), await ask()]).toEqual(answers);
  expect(dial).toHaveBeenCalledTimes(dialled);
});
