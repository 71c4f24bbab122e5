import { Dispatcher, Store, type StoreEvents } from '@/core/dispatcher';
import type { SubdomainValidity } from '@/session/organization';
import type { FormErrorValue } from '@/ui/form/FormError';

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
    SIGN_UP_REFUSED: { error: FormErrorValue };
  }
}

interface SignUpEvents extends StoreEvents {
  /** The values of a step were accepted. */
  STORED: [];
  GENERATE_SUBDOMAIN: [];
  SUBDOMAIN_VALIDITY: [validity: SubdomainValidity];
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
class SignUp extends Store<SignUpValues, SignUpEvents> {
  constructor(dispatcher = Dispatcher) {
    super(NOTHING, dispatcher);
  }

  protected override handlers = this.handle({
    SIGN_UP_ACCOUNT: (state, { company, name, email, auth_token }, emit) => {
      // An address made of the former name would be the wrong proposal.
      const subdomain = company === state.company ? state.subdomain : '';
      Object.assign(state, { company, name, email, auth_token, subdomain });
      emit('STORED');
    },
    SIGN_UP_PASSWORD: (state, { password }, emit) => {
      state.password = password;
      emit('STORED');
    },
    SIGN_UP_SUBDOMAIN: (state, { subdomain }) => {
      state.subdomain = subdomain;
    },
    SIGN_UP_REFUSED: (_, { error }, emit) => emit('ERROR', error),
    GENERATE_SUBDOMAIN: (state, { subdomain }, emit) => {
      // Whoever has typed meanwhile keeps what they typed.
      state.subdomain ||= subdomain;
      emit('GENERATE_SUBDOMAIN');
    },
    SUBDOMAIN_VALIDITY: (state, { type: _, ...validity }, emit) => {
      if (validity.subdomain === state.subdomain) emit('SUBDOMAIN_VALIDITY', validity);
    },
    GENERATE_SUBDOMAIN_ERROR: (_, { error }, emit) => emit('ERROR', error),
    SUBDOMAIN_VALIDITY_ERROR: (_, { error }, emit) => emit('ERROR', error),
  });

  getAll = (): SignUpValues => this.state;
  get = <K extends keyof SignUpValues>(key: K): SignUpValues[K] => this.state[key];
  /** Whether all of these have been entered. */
  contains = (...keys: (keyof SignUpValues)[]): boolean => keys.every((key) => this.state[key] !== '');
}

export const SignUpStore = new SignUp();
