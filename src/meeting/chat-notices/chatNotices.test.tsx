// @vitest-environment jsdom
import { act, cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { ChatActions } from '@/chat';
import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { openMeeting } from '@/meeting/state/testMeeting';
import { Organization } from '@/session/organization';
import { InEnglish } from '@/ui/text/InEnglish';
import { ChatNotificationToasts } from './ChatNotificationToasts';

afterEach(cleanup);

it('announces the latest messages, however many came', async () => {
  vi.spyOn(Logger, 'error').mockReturnValue();
  vi.spyOn(Organization, 'getIcon').mockReturnValue('');
  window.matchMedia ??= () => ({ matches: false, addEventListener() {}, removeEventListener() {} }) as never;
  openMeeting({ main_chat_room_id: 5 });
  dispatch({ type: 'ENABLE_CHAT_NOTIFICATIONS', enable: true });
  ChatActions.clearViewingRoomID();
  render(
    <InEnglish>
      <ChatNotificationToasts inCall inWaitingRoom={false} />
    </InEnglish>,
  );
  for (let id = 1; id <= 60; id++)
    act(() =>
      dispatch({
        type: 'RECEIVE_CHAT_MESSAGE',
        message: {
          id,
          chat_room_id: 5,
          content: `Word ${id}`,
          name: 'Ada',
          timestamp: '2027-01-01T12:00:00Z',
        },
      }),
    );
  const shown = () =>
    screen.queryAllByRole('alert').map(({ textContent }) => /\d+/.exec(textContent ?? '')?.[0]);
  await waitFor(() => expect(shown().toSorted()).toEqual(['58', '59', '60']), { timeout: 15_000 });
}, 20_000);
