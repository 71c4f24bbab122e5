/*
 * Keeps the departments of each company: lists, creates, renames and deletes them in
 * data.departments. Listing and creating take their company from administeredCompany, while
 * changes to one department go through find, which checks the rights to it. New and changed labels
 * pass through checked before anything is stored, so a refusal leaves the data as it was.
 */
import { z } from 'zod';
import type { Department } from '../../../src/admin/departments/departments';
import { plainLine } from '../../../src/core/validation';
import { defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';
import { administeredCompany, administration } from './console/administration';

declare module '../../ground/area' {
  interface Data {
    /** Departments, by which a company tells its hosts apart in reports and invoices. */
    departments: (Department & { organization_id: number })[];
  }
}

/**
 * The length is measured on what plainLine returns, so a label that it leaves empty is refused as
 * well.
 */
const Changes = z.object({
  label: z.string().transform(plainLine).pipe(z.string().min(1, 'Name is required.').max(100)),
});
const MOST = 500;
type ById = { Params: { id: string } };

export default defineArea({
  name: 'departments',
  seed: () => [],
  start(service) {
    const { http, data, newId } = service;
    const document = ({ id, label }: Department): Department => ({ id, label });

    // Labels are unique within a company whatever their case: "Sales" and "sales" clash, but two
    // companies may both have one. On a change, id leaves out the department itself, so it can
    // keep its label or alter just the case.
    function checked(body: unknown, organizationId: number, id?: number) {
      const { label } = Changes.parse(body);
      const isTaken = data.departments.some(
        (other) =>
          other.id !== id &&
          other.organization_id === organizationId &&
          other.label.toLowerCase() === label.toLowerCase(),
      );
      if (isTaken) throw new Refusal(422, { label: ['There is a department with this name already.'] });
      return label;
    }
    /** One of a company that whoever asks administers; all others don't exist for them. */
    function find(request: Parameters<typeof administration>[1] & { params: { id: string } }) {
      const found = data.departments.find(({ id }) => String(id) === request.params.id);
      // Passing undefined lets administration read the company from the request, as it does by
      // default.
      const { isReseller, company } = administration(service, request, undefined);
      // Another company's department gets the same 404 as one that doesn't exist, so the answer
      // doesn't tell them apart.
      if (!found || (!isReseller && found.organization_id !== company?.id))
        throw new Refusal(404, 'There is no such department.');
      return found;
    }

    http.get('/departments', (request) => {
      const { id } = administeredCompany(service, request);
      return data.departments.filter(({ organization_id }) => organization_id === id).map(document);
    });
    http.post('/departments', (request) => {
      const { id: organization_id } = administeredCompany(service, request);
      // With 499 departments one more goes in; with 500 the next is refused, before its label is
      // looked at.
      if (data.departments.filter((one) => one.organization_id === organization_id).length >= MOST)
        throw new Refusal(422, { label: [`There is room for ${MOST} departments.`] });
      const created = { id: newId(), organization_id, label: checked(request.body, organization_id) };
      data.departments.push(created);
      return document(created);
    });
    http.put<ById>('/departments/:id', (request) => {
      const held = find(request);
      // find returns the stored object itself, so assigning to it is the change. checked runs
      // first, as an argument, and throws before the label is touched.
      return document(Object.assign(held, { label: checked(request.body, held.organization_id, held.id) }));
    });
    http.delete<ById>('/departments/:id', (request) => {
      const held = find(request);
      // Deleted accounts don't count, so a department that only they still refer to can go.
      if (data.accounts.some(({ department_id, deleted_at }) => department_id === held.id && !deleted_at))
        throw new Refusal(422, 'There are still hosts in this department. Move them to another one first.');
      data.departments = data.departments.filter((one) => one !== held);
      return document(held);
    });
  },
});
