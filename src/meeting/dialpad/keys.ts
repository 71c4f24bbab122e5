export interface Key {
  /** What is sent. */
  readonly digit: string;
  /** What stands on it, where that is another sign. */
  readonly sign?: string;
  readonly letters?: string;
}

/** The keys as on every telephone, row by row. */
export const KEYS: readonly (readonly Key[])[] = [
  [{ digit: '1' }, { digit: '2', letters: 'abc' }, { digit: '3', letters: 'def' }],
  [
    { digit: '4', letters: 'ghi' },
    { digit: '5', letters: 'jkl' },
    { digit: '6', letters: 'mno' },
  ],
  [
    { digit: '7', letters: 'pqrs' },
    { digit: '8', letters: 'tuv' },
    { digit: '9', letters: 'wxyz' },
  ],
  [{ digit: '*', sign: '∗' }, { digit: '0' }, { digit: '#' }],
];
