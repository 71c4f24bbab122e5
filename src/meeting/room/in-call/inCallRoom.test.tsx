// @vitest-environment jsdom
import { act, render } from '@testing-library/react';
import { Suspense } from 'react';
import { expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { ParticipantActions, QuenzoWebsocketStore } from '@/meeting/state';
import { InEnglish } from '@/ui/text/InEnglish';
import { TextsUnderWay } from '@/ui/text/underWay';
import { InCallRoom } from './InCallRoom';

// InCallRoom calls connectInside while it is being imported. Vitest lifts these mocks above the
// imports, so they are in place by then.
vi.mock('./connectInside', () => ({ connectInside: () => undefined }));
vi.mock('./speakerEvents', () => ({
  subscribeSpeakerEvents: () => undefined,
  unsubscribeSpeakerEvents: () => undefined,
}));
// A plain text that can only appear once the room has got past both the texts and the connection.
vi.mock('./CallPage', () => ({ CallPage: () => 'The call' }));

it('begins a call with all its texts: one that is lost would end it', async () => {
  applyDefaultFeatureFlags();
  dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall: { id: 1 } });
  // With the connection ready, the texts are the only thing left to wait for.
  vi.spyOn(QuenzoWebsocketStore, 'isReady').mockReturnValue(true);
  vi.spyOn(ParticipantActions, 'subscribeToViewingParticipantsChannel').mockReturnValue(undefined);
  // Never settles, so the texts stay under way until the second render.
  const more = new Promise<void>(() => {});
  const room = (underWay?: () => Promise<void>) => (
    <InEnglish>
      <TextsUnderWay value={underWay}>
        <Suspense fallback="Loading">
          <InCallRoom />
        </Suspense>
      </TextsUnderWay>
    </InEnglish>
  );
  // The fallback shows that the room suspends as a whole, before any part of the call is there.
  const { container, rerender } = await act(async () => render(room(() => more)));
  expect(container.textContent).toBe('Loading');
  // Now no texts are under way, and the call takes the place of the fallback.
  await act(async () => rerender(room()));
  expect(container.textContent).toBe('The call');
});
