import { Stack, useLocalSearchParams } from 'expo-router';
import type { ReactNode } from 'react';
import { useI18n } from '@/i18n/app';
import { Failed } from '@/ui/Failed';
import { StateView } from '@/ui/StateView';
import { useChild, type ChildContext } from './child';

interface ForChildProps {
  /** The route's parameter that holds the child. */
  param?: string;
  children: (studentId: string, context: ChildContext) => ReactNode;
}

/** Stands around every page about one child and opens it once it is known which. */
export function ForChild({ param = 'studentId', children }: ForChildProps) {
  const route = useLocalSearchParams()[param];
  const context = useChild(Array.isArray(route) ? route[0] : route);
  const { query, studentId, isLoading } = context;

  if (isLoading) {
    return (
      <>
        <Stack.Screen options={{ title: '' }} />
        <StateView loading />
      </>
    );
  }
  // A list that is still at hand keeps the page, and what is typed there, through a failed re-read.
  if (query.isError && !query.data) {
    return <Failed error={query.error} retry={query.refetch} />;
  }
  return studentId ? children(studentId, context) : <NoChildren />;
}

export function NoChildren() {
  const { t } = useI18n();
  return <StateView icon="people" title={t('home.yourChildren')} detail={t('home.noChildren')} />;
}
