export { UserPresencePinger } from './UserPresencePinger';
