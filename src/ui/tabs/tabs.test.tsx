// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { InLanguage } from '@/ui/text/InEnglish';
import { Tab, Tabs } from '.';

const onChange = vi.fn();
/**
 * Without `active`, "c" follows the strip's choice. The `null` stands for a tab left out by a
 * condition.
 */
const strip = (initialTab: string, active?: boolean) => (
  <InLanguage>
    <Tabs initialTab={initialTab} onChange={onChange}>
      <Tab name="a">a</Tab>
      {null}
      <Tab name="b">b</Tab>
      <Tab name="c" active={active}>
        c
      </Tab>
    </Tabs>
  </InLanguage>
);
const current = () => screen.getAllByRole('tab', { selected: true }).map((tab) => tab.textContent);

it('keeps its own choice until the owner makes another one', () => {
  const { rerender } = render(strip('b'));
  expect(current()).toEqual(['b']);
  fireEvent.click(screen.getByText('c'));
  // The same `initialTab` again is no new choice by the owner, so "c" stays.
  rerender(strip('b'));
  expect([current(), onChange.mock.lastCall]).toEqual([['c'], ['c']]);
  rerender(strip('a'));
  expect(current()).toEqual(['a']);
  // Left from the first tab wraps round to the last, and focus moves along with the choice.
  fireEvent.keyDown(screen.getByText('a'), { key: 'ArrowLeft' });
  expect([current(), document.activeElement?.textContent]).toEqual([['c'], 'c']);
  // `active` marks "c" whatever the strip holds, so two tabs are selected.
  rerender(strip('b', true));
  expect(current()).toEqual(['b', 'c']);
});

it('lets the keyboard go on from the only tab', () => {
  render(
    <InLanguage>
      <Tabs initialTab="alone">
        <Tab name="alone">alone</Tab>
      </Tabs>
    </InLanguage>,
  );
  // `fireEvent` returns false if a handler prevented the default, so true means the key still
  // moves the focus on.
  const isLeft = fireEvent.keyDown(screen.getByText('alone'), { key: 'Tab' });
  expect(isLeft).toBe(true);
});
