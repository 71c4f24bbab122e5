/*
 * Runs the list helpers on small literal lists and compares whole results, so order and ties count
 * as much as content. No test shares data with another.
 */
import { expect, it } from 'vitest';
import { ListUtils } from './index';

const { findDeep, findIdOfSmallest, moveElement, rightJoin, sort, swapPositions, walk } = ListUtils;

it('lets the truthy lead, path by path, and keeps the order within a group', () => {
  const people = [
    { id: 1, call: { hand: 0 }, isModerator: true },
    { id: 2, call: { hand: 7 } },
    { id: 3, call: { hand: 0 } },
    { id: 4, call: { hand: 9 }, isModerator: true },
    { id: 5, call: { hand: 8 } },
  ];
  // Each falsy value adds a binary digit 1, the first path weighing most: the ranks of ids 1 to 5
  // are 2, 1, 3, 0, 1. Ids 2 and 5 tie and keep their order.
  expect(sort(people, [['call', 'hand'], ['isModerator']]).map(({ id }) => id)).toEqual([4, 2, 5, 1, 3]);
  expect(sort(people, [])).toBe(people);
});

it('finds what holds a term, however deep', () => {
  const people = [
    { name: 'Bo', tags: [] },
    { name: 'Ada', tags: [{ label: 'HOST' }] },
  ];
  expect([findDeep(people, ['guest', 'host'])?.name, findDeep(people, ['x'])]).toEqual(['Ada', undefined]);
});

it('keeps places while people come, go and speak', () => {
  expect(rightJoin([3, 1, 2], new Set([2, 4, 3]))).toEqual([3, 2, 4]);
  const spoke = [
    { id: 1, ts: 5 },
    { id: 2, ts: 3 },
    { id: 3, ts: 3 },
  ];
  // Ids 2 and 3 tie at 3, and the later one wins.
  expect([findIdOfSmallest(spoke, 'ts'), findIdOfSmallest([], 'ts')]).toEqual([3, undefined]);
  expect(findIdOfSmallest([{ id: 1, ts: 5 }, { id: 2 }, { id: 3 }], 'ts')).toBe(2);
  // The comparison is strict: 5 isn't below 5, so the first hit is index 1.
  expect([walk(spoke, 'ts', 5), walk(spoke, 'ts', 3), walk(spoke, 'ts', 9, 2)]).toEqual([1, -1, 2]);
  expect(swapPositions(['a', 'b', 'c'], 0, 2)).toEqual(['c', 'b', 'a']);
});

// For 0 to 2, taking out "a" shifts the target "c" to index 1, which gives "bacd".
it.each([
  [0, 2, 'bacd'],
  [3, 1, 'adbc'],
  [0, -1, 'bcad'],
  [0, 9, 'bcad'],
  [1, 1, 'abcd'],
  [9, 0, 'abcd'],
])('moves the entry at %i before the one at %i', (from, to, expected) =>
  expect(moveElement([...'abcd'], from, to).join('')).toBe(expected),
);
