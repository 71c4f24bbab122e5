export { OrganizationSetupWizard } from './OrganizationSetupWizard';
