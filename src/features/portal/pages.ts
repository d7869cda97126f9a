import type { Href } from 'expo-router';

/** The route of a page about one child. */
export const childPage = (studentId: string, page: string) =>
  `/portal/${encodeURIComponent(studentId)}/${page}` as Href;

export const feesPage = (studentId: string) => `/fees?student=${encodeURIComponent(studentId)}` as Href;
