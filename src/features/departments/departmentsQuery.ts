/*
 * Describes how the list of departments is fetched and cached. Its key is also the first part of
 * the workspace and notices keys, so prefix matching on it reaches those too.
 */
import { departments } from '@/client/endpoints/departments';
import type { DepartmentSubject } from './byName';

export interface SchoolDepartment {
  id: string;
  name: string;
  description: string | null;
  headUserId: string | null;
  head: { name: string } | null;
  subjects: DepartmentSubject[];
}

interface Departments {
  items: SchoolDepartment[];
  /** Those of no department. */
  unassigned: DepartmentSubject[];
}

export const departmentsQuery = {
  queryKey: ['departments'],
  queryFn: () => departments.list<Departments>(),
};
