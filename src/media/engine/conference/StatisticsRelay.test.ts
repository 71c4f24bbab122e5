/*
 * Checks that the relay drops the figures of a screen's connection and passes on those of the
 * camera, with the receiving action mocked.
 */
import { expect, test, vi } from 'vitest';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { StatisticsRelay } from './StatisticsRelay';

test('the connection that carries a screen says nothing about its owner’s own', () => {
  const told = vi.spyOn(VideoServerActions, 'receiveConferenceStats').mockImplementation(() => undefined);
  const names: Record<string, string[]> = { camera: ['8', '8'], screen: ['c8', '8'] };
  // The map holds the own endpoint 'me', which makes the relay count as joined; otherwise it would
  // emit nothing.
  const relay = new StatisticsRelay({
    participantId: 7,
    conference: { endpointId: 'me' },
    endpoints: { idMap: new Map([['me', {}]]), getParticipantIds: (endpoint: string) => names[endpoint] },
  } as unknown as ConstructorParameters<typeof StatisticsRelay>[0]);
  relay.show([8]);
  relay.takeRemote('screen', { rtt: 900 });
  relay.takeRemote('camera', { rtt: 20 });
  expect(told.mock.calls.map(([{ rtt }, participantId]) => [rtt, participantId])).toEqual([[20, '8']]);
});
