// @vitest-environment jsdom
import { act, cleanup, render } from '@testing-library/react';
import { Profiler } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { Logger } from '@/core/errors';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { ChatPanelProvider } from './ChatPanelProvider';

afterEach(cleanup);

it('draws nothing anew while others speak, mute themselves and raise their hands', async () => {
  vi.spyOn(Logger, 'error').mockReturnValue();
  window.matchMedia ??= () => ({ matches: false, addEventListener() {}, removeEventListener() {} }) as never;
  openMeeting({ main_chat_room_id: 5 });
  receive(person(1), person(2), person(3));
  const drawn = vi.fn();
  render(
    <MemoryRouter>
      <InEnglish>
        <Profiler id="chat" onRender={drawn}>
          <ChatPanelProvider />
        </Profiler>
      </InEnglish>
    </MemoryRouter>,
  );
  await act(async () => {});
  drawn.mockClear();
  for (let turn = 1; turn <= 20; turn++)
    act(() =>
      update({ id: 1 + (turn % 3), msg_type: 'partial', muted: turn % 2 ? 1 : 0, hand_raised: turn }),
    );
  expect(drawn).toHaveBeenCalledTimes(0);
});
