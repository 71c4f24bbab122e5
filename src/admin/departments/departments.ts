import { ResourceSlice } from '@/core/slices';

/** A part of a company, by which it tells its hosts apart in reports and invoices. */
export interface Department {
  readonly id: number;
  readonly label: string;
}

export const departments = new ResourceSlice<Department>('departments', { path: '/departments' });
