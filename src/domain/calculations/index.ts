export * from './attendance-tally';
export * from './ethiopian-calendar';
export * from './grading';
export * from './invoices';
export * from './money';
export * from './payroll';
export * from './weighting';
