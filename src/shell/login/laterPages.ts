/** What follows on the first sign-in page, in one chunk. */
export { CreatePasswordForm } from '../create-password/CreatePasswordForm';
export { OtpForm } from '../one-time-code/OtpForm';
export { SignUpForm } from '../sign-up/SignUpForm';
export { AccessCodeForm } from './AccessCodeForm';
export { NoAccountLink } from './NoAccountLink';
export { NotHere } from './NotHere';
export { ResetPasswordRequestForm } from './ResetPasswordRequestForm';
export { SignInByEmailForm } from './SignInByEmailForm';
