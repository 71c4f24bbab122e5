import { Site } from '@/session/site';
import { Organization } from './OrganizationStore';

/** Whose product this is to people: the company's, else the brand's. */
export const productName = () =>
  (Organization.loaded() && Organization.get('name')) || Site.get('display_name');
