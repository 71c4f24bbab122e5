import { type AnyAction, type Nothing, Store } from '@/core/dispatcher';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    TESTS_RESET: Nothing;
  }
}

/** What each test has come to. */
export interface TestState {
  readonly testing: boolean;
  readonly outcome?: 'failed' | 'successful' | undefined;
}

/** A store of the connection test. Resetting empties it without a word: the page that showed it has gone. */
export abstract class ResettableStore<S extends object> extends Store<S> {
  protected override receive(action: AnyAction): void {
    if (action.type === 'TESTS_RESET') this.state = this.initial;
    else super.receive(action);
  }
}

/** The store of one test. */
export abstract class TestStore<S extends TestState = TestState> extends ResettableStore<S> {
  isTesting = (): boolean => this.state.testing;
  isFailed = (): boolean => this.state.outcome === 'failed';
  isSuccessful = (): boolean => this.state.outcome === 'successful';
  isCompleted = (): boolean => this.state.outcome !== undefined;
}
