/*
 * Mounts one part of the scheduling pages at a time, times its opening, and then types into its
 * search field. Both benches go through the same two helpers: one mounts, times and cleans up, and
 * the other is handed the field as soon as it exists. They differ in what is drawn and in how long
 * they rest between keys.
 */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { ParticipantsStep } from '@/scheduling/steps/participants/ParticipantsStep';
import { TimeZoneChoice } from '@/scheduling/time-zones';
import '@/ui/base.css';
import { InEnglish } from '@/ui/text/InEnglish';
import { type Bench, frame, median, ms, pause } from './bench';

const CONTACTS = 5000;
const ROUNDS = 5;
const TEXTS = ['a', 'an', 'ann', 'an', 'b', 'ba', 'bar', 'l', 'li', 'lis'];

const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;

/** How long the page is busy with each key, until the list that it asks for was laid out. */
async function type(field: HTMLInputElement, wait: number) {
  // Kept by position and not by text, since 'an' comes twice: once after a letter is added and
  // once after one is deleted. Infinity lets the first round set each figure.
  const best = TEXTS.map(() => Number.POSITIVE_INFINITY);
  // other programs only ever make it slower
  for (let round = 0; round < ROUNDS; round++)
    for (const [key, text] of TEXTS.entries()) {
      const start = performance.now();
      flushSync(() => {
        setValue?.call(field, text);
        // React listens at the root of the tree, so the event has to bubble to reach it.
        field.dispatchEvent(new Event('input', { bubbles: true }));
      });
      document.body.getBoundingClientRect();
      best[key] = Math.min(best[key] ?? 0, performance.now() - start);
      // Work that a key puts off until later runs in this rest, outside the measured time, and
      // doesn't weigh on the next key.
      await pause(wait);
      await frame();
    }
  return { 'a key, median': ms(median(best)), 'a key, longest': ms(Math.max(...best)) };
}

async function drawn(content: ReactNode, measure: (place: HTMLElement) => Promise<Record<string, string>>) {
  applyDefaultFeatureFlags();
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  const start = performance.now();
  flushSync(() =>
    root.render(
      <MemoryRouter>
        <InEnglish>{content}</InEnglish>
      </MemoryRouter>,
    ),
  );
  await frame();
  // Taken before the typing begins, and after one more frame, so the wait for that frame is part
  // of the figure.
  const opened = performance.now() - start;
  const figures = await measure(place);
  root.unmount();
  place.remove();
  return { 'opened after': ms(opened), ...figures };
}

export default {
  [`guests among ${CONTACTS} contacts`]: () => {
    // 7919 shares no factor with 5000, so the numbers are all different but out of order: the
    // second contact is Bart Person 2919, the third Lisa Person 838.
    const contacts = Array.from({ length: CONTACTS }, (_, place) => ({
      id: place + 1,
      name: `${['Anna', 'Bart', 'Lisa', 'Joan'][place % 4]} Person ${(place * 7919) % CONTACTS}`,
      email: `person${place}@northwind.example`,
    }));
    dispatch({ type: 'RECEIVE_CONTACTS', contacts });
    return drawn(<ParticipantsStep wasPressed={false} open={() => undefined} />, (place) =>
      type(place.querySelector('input') as HTMLInputElement, 250),
    );
  },
  'a city among all there are': () =>
    drawn(<TimeZoneChoice />, async (place) => {
      place.querySelector<HTMLElement>('#add-timezone')?.click();
      // Looked for in the whole document, frame by frame, as the field may appear only some time
      // after the click.
      let field = document.querySelector<HTMLInputElement>('.combo__input');
      for (; !field; field = document.querySelector('.combo__input')) await frame();
      return type(field, 50);
    }),
} satisfies Bench;
