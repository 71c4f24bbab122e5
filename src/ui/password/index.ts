export { NewPasswordInput } from './NewPasswordInput';
export { PasswordComplexity } from './PasswordComplexity';
export { PasswordInput } from './PasswordInput';
