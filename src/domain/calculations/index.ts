export * from './attendanceTally';
export * from './ethiopianCalendar';
export * from './grading';
export * from './invoices';
export * from './money';
export * from './payroll';
export * from './weighting';
