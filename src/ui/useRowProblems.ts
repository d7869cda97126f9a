import { useState } from 'react';
import { fieldProblems } from '@/client/fieldProblems';

type Keyed = { key: number };

/**
 * What the school found wrong first with each row of a form. It counts the rows as they were sent, so they are
 * remembered then: those that are taken out or added afterwards move no problem to another row. The `labels` are those
 * of the fields that the form calls otherwise than the school.
 */
export function useRowProblems(
  failure: Error | null,
  list: string,
  labels: Partial<Record<string, string>> = {},
) {
  const [sent, setSent] = useState<readonly Keyed[]>([]);
  const problemOf = ({ key }: Keyed) => {
    const place = sent.findIndex(row => row.key === key);
    return Object.values(fieldProblems(failure, `${list}.${place}`, field => labels[field] ?? field))[0];
  };
  return [problemOf, setSent] as const;
}
