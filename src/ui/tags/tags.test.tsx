// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, it } from 'vitest';
import en from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { TagsList } from './TagsList';

/**
 * Three give t0, t1 and t2 with the weights 0, 0.5 and 1.
 */
const words = (count: number) =>
  Array.from({ length: count }, (_, at) => ({ label: `t${at}`, weight: at / 2 }));
/**
 * The text of each list item in order, with a plain "+5" in place of the real wording for the
 * rest.
 */
const drawn = (list: React.ReactElement) => {
  const { container } = render(
    <InLanguage messages={{ ...en, 'more_suffix.compact': '+{count}' }}>{list}</InLanguage>,
  );
  return [...container.querySelectorAll('li')].map((item) => item.textContent);
};

it('shows as many tags as it may, and how many more there are', () => {
  expect(drawn(<TagsList tags={words(15)} limit={10} />).slice(-2)).toEqual(['#t9', '+5']);
  // Only the number is checked, as the order is random; an item for the rest would make it eleven.
  expect(drawn(<TagsList tags={words(15)} limit={10} hideMoreCount randomize />)).toHaveLength(10);
  expect(drawn(<TagsList tags={[{ text: 'Lisbon' }]} labelType="text" prefix="" />)).toEqual(['Lisbon']);
});

it('puts matches first, and none twice', () => {
  const tags = [{ label: 'budget' }, { label: 'plan' }, { label: 'team' }];
  // The match fills the only place, so no tag follows, and its marks don't keep it from being
  // recognised as "budget".
  expect(drawn(<TagsList tags={tags} limit={1} hideMoreCount highlighted={['<b>budget</b>']} />)).toEqual([
    '#budget',
  ]);
  // One place remains beside the match, and "plan" takes it.
  expect(drawn(<TagsList tags={tags} limit={2} hideMoreCount highlighted={['budget']} />)).toEqual([
    '#budget',
    '#plan',
  ]);
});
