export { ContactUpload } from './ContactUpload';
