import { Dispatcher } from '@/core/dispatcher';

let hasLeft = false;
Dispatcher.register(({ type }) => {
  if (type === 'MAYBE_AUTO_CLOSE') hasLeft = true;
  else if (type === 'ACCOUNT_SIGN_OUT') hasLeft = false;
});

/** Whether somebody comes from a meeting in this very page, and hasn't been asked outside how it was. */
export const comesFromCall = (): boolean => hasLeft;
export const wasAsked = (): void => {
  hasLeft = false;
};
