import type { Data } from '../ground/area';

/** The studio tells its hosts apart by these. */
export const seedDepartments = (): Data['departments'] =>
  ['Product', 'Engineering', 'Sales'].map((label, index) => ({ id: index + 1, organization_id: 1, label }));
