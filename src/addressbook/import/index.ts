export { ContactUpload } from './ContactUpload';
export { LeftOut } from './LeftOut';
