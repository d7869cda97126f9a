import { hr } from '@/client/endpoints/hr';
import type { SalaryComponent } from './components';
import { PAYROLL, type PayrollRun } from './payroll';

export const runsQuery = {
  queryKey: [...PAYROLL, 'runs'],
  queryFn: () => hr.runs<{ items: PayrollRun[] }>(),
};

/** For a `lookUp`: the run, if it has come this far. */
export const runAt = async (status: string, id: string) =>
  (await runsQuery.queryFn()).items.find(run => run.id === id && run.status === status);

export const componentsQuery = {
  queryKey: [...PAYROLL, 'components'],
  queryFn: () => hr.components<{ items: SalaryComponent[] }>(),
};
