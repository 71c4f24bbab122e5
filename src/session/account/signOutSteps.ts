const LONGEST_WAIT_MS = 2000;

/**
 * What must still be done while the session stands: cancelling this device's push registration, for one. Whoever
 * made such a registration adds its end here. A step that hangs or fails keeps nobody signed in.
 */
class SignOutSteps {
  readonly #steps = new Set<() => Promise<unknown>>();

  /** Gives the function that takes the step away again. */
  add(step: () => Promise<unknown>): () => void {
    this.#steps.add(step);
    return () => void this.#steps.delete(step);
  }

  async run(): Promise<void> {
    if (this.#steps.size === 0) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const limit = new Promise((resolve) => {
      timer = setTimeout(resolve, LONGEST_WAIT_MS);
    });
    const steps = [...this.#steps].map(async (step) => step());
    await Promise.race([Promise.allSettled(steps), limit]);
    clearTimeout(timer);
  }
}

export const signOutSteps = new SignOutSteps();
