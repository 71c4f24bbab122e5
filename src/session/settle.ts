interface Outcome<T> {
  succeed?: (answer: T) => void;
  fail: (error: unknown) => void;
}

/** Hands on how a request went: one or the other, also when a listener throws. */
export async function settle<T>(request: Promise<T>, { succeed, fail }: Outcome<T>): Promise<void> {
  let outcome: () => void;
  try {
    const answer = await request;
    outcome = () => succeed?.(answer);
  } catch (error) {
    outcome = () => fail(error);
  }
  outcome();
}
