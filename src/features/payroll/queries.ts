/*
 * Pairs each payroll read with a cache key under PAYROLL, so that invalidating that prefix reaches
 * both lists.
 */
import { hr } from '@/client/endpoints/hr';
import type { SalaryComponent } from './components';
import { PAYROLL, type PayrollRun } from './payroll';

export const runsQuery = {
  queryKey: [...PAYROLL, 'runs'],
  queryFn: () => hr.runs<{ items: PayrollRun[] }>(),
};

export const componentsQuery = {
  queryKey: [...PAYROLL, 'components'],
  queryFn: () => hr.components<{ items: SalaryComponent[] }>(),
};
