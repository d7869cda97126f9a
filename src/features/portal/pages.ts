import type { Href } from 'expo-router';
import { path } from '@/client/adapter';

/** The route of a page about one child. */
export const childPage = (studentId: string, page: string) => `${path`/portal/${studentId}`}/${page}` as Href;

export const feesPage = (studentId: string) => path`/fees?student=${studentId}`;
