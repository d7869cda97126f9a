import { path } from '@/client/adapter';

/** The route of a page about one child. */
export const childPage = (studentId: string, ...page: string[]) => path('/portal', studentId, ...page);

export const feesPage = (studentId: string) => path`/fees?student=${studentId}`;
