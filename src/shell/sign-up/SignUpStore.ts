import { Dispatcher, Store } from '@/core/dispatcher';
import { keepPageWhile, RequestHelper } from '@/core/requests';

export interface AccountStep {
  readonly company: string;
  readonly name: string;
  readonly email: string;
  /** An outside provider has vouched for the person: no password is asked for. */
  readonly auth_token: string;
}

interface SignUpValues extends AccountStep {
  readonly password: string;
  /** The company's address: proposed, or typed since. */
  readonly subdomain: string;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    SIGN_UP_ACCOUNT: AccountStep;
    SIGN_UP_PASSWORD: { password: string };
    SIGN_UP_SUBDOMAIN: { subdomain: string };
  }
}

const NOTHING: SignUpValues = {
  company: '',
  name: '',
  email: '',
  auth_token: '',
  password: '',
  subdomain: '',
};

/** Keeps what a new customer has entered for the page's life, so that steps can be left and entered again. */
class SignUp extends Store<SignUpValues> {
  constructor(dispatcher = Dispatcher) {
    super(NOTHING, dispatcher);
  }

  protected override handlers = this.handle({
    SIGN_UP_ACCOUNT: (state, { company, name, email, auth_token }) => {
      // An address made of the former name would be the wrong proposal.
      const subdomain = company === state.company ? state.subdomain : '';
      Object.assign(state, { company, name, email, auth_token, subdomain });
    },
    SIGN_UP_PASSWORD: (state, { password }) => {
      state.password = password;
    },
    SIGN_UP_SUBDOMAIN: (state, { subdomain }) => {
      state.subdomain = subdomain;
    },
    GENERATE_SUBDOMAIN: (state, { subdomain }) => {
      // Whoever has typed meanwhile keeps what they typed.
      state.subdomain ||= subdomain;
    },
  });

  getAll = (): SignUpValues => this.state;
  get = <K extends keyof SignUpValues>(key: K): SignUpValues[K] => this.state[key];
  /** Whether all of these have been entered. */
  contains = (...keys: (keyof SignUpValues)[]): boolean => keys.every((key) => this.state[key] !== '');
}

export const SignUpStore = new SignUp();
keepPageWhile(() => RequestHelper.pathMatch('/sign-up') && SignUpStore.contains('company'));
