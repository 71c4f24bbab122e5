// @vitest-environment jsdom
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { HiddenElementsContext } from '@/ui/contexts';
import { UI_MAP_IDS, UiMapElement } from './index';

afterEach(cleanup);
const { LANDING_BOX__HAVE_AN_ACCOUNT_BUTTON: button } = UI_MAP_IDS;

// The second row also turns the map on: hiding is decided first, so not even the marker is drawn.
// In the third, includes compares strictly, so the text form hides nothing. The first row runs on
// the context's default.
it.each([
  ['a part that nobody hides', undefined, 'part', 0],
  ['a hidden part', { hiddenElements: [15, button], showUiMap: true }, '', 0],
  ['a number that came as text', { hiddenElements: [String(button) as never], showUiMap: false }, 'part', 0],
  ['the map of parts', { hiddenElements: [], showUiMap: true }, 'part', 1],
])('draws %s', (_case, context, text, markers) => {
  const part = <UiMapElement id={button}>part</UiMapElement>;
  const { container } = render(
    context ? <HiddenElementsContext value={context}>{part}</HiddenElementsContext> : part,
  );
  // The selector repeats the number behind the button's id, so the two must change together.
  expect([container.textContent, container.querySelectorAll('[data-id="38"]').length]).toEqual([
    text,
    markers,
  ]);
});
