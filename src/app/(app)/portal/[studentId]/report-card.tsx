/*
 * Keeps the report card address working by redirecting to the same child's results page.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';
import { childPage } from '@/features/portal/pages';

export default function Page() {
  const { studentId } = useLocalSearchParams<{ studentId: string }>();
  return <Redirect href={childPage(studentId, 'results')} />;
}
