// @vitest-environment jsdom
import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { type Message, messageFor, serverText } from '@/locales';
import { InLanguage } from './InEnglish';
import { Text } from './Text';
import { useMessage } from './useMessage';

/**
 * `vi.mock` is moved above the imports, so the spy that its factory uses has to be made in
 * `vi.hoisted` to exist by then.
 */
const { sendError } = vi.hoisted(() => ({ sendError: vi.fn() }));
vi.mock('@/core/errors', () => ({ sendError, Logger: { error: vi.fn() } }));

const messages = {
  'stats.region.ny': 'US East',
  'waiting_room.header': 'Hello <strong>{name}</strong>!{br}Welcome',
};

/**
 * Says one message both ways in one render: through `Text` in the `p`, as a string in the
 * `output`.
 */
function Said({ id, values }: { id: Message; values?: Record<string, string> }) {
  const say = useMessage();
  return (
    <>
      <p>
        <Text id={id} values={values} />
      </p>
      <output>{say(id, values)}</output>
    </>
  );
}

/**
 * Gives the markup of the `p`, then the words of the `output`, whose implicit role is `status`. It
 * unmounts, since `getByRole` throws when an earlier call has left a second one.
 */
const show = (id: Message, values?: Record<string, string>) => {
  const { container, unmount } = render(
    <InLanguage messages={messages}>
      <Said id={id} values={values} />
    </InLanguage>,
  );
  const said = [container.querySelector('p')?.innerHTML, screen.getByRole('status').textContent];
  unmount();
  return said;
};

test('says a text with its marks on the screen, and as bare words elsewhere', () => {
  expect(show('waiting_room.header', { name: 'Ana' })).toEqual([
    'Hello <strong>Ana</strong>!<br>Welcome',
    'Hello Ana!\nWelcome',
  ]);
});

test('says the service’s words as they stand, and what stands in for an unknown value', () => {
  expect(show(serverText('<b>{x}</b>'))).toEqual(['&lt;b&gt;{x}&lt;/b&gt;', '<b>{x}</b>']);
  expect(show(messageFor('stats.region.', 'ny', serverText('ny')))).toEqual(['US East', 'US East']);
  expect(show(messageFor('stats.region.', 'zz', serverText('zz')))).toEqual(['zz', 'zz']);
  expect(sendError).not.toHaveBeenCalled();
});

test('never shows an id: a missing text is reported, one without its values says the rest', () => {
  expect(show('buttons.save')).toEqual(['', '']);
  // `miss` remembers the ids it has reported, so asking again or redrawing adds no second report.
  expect(sendError).toHaveBeenCalledExactlyOnceWith(
    'IntlProvider#onError',
    new Error('Missing message: buttons.save'),
  );
  // Filling without `name` throws and is reported too, so this has to come after the count above.
  expect(show('waiting_room.header')).not.toContain('waiting_room.header');
});
