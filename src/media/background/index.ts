export { CompanyBackgrounds } from './CompanyBackgrounds';
