import type { ReactNode } from 'react';
import { Reading, type ReadingState } from '@/ui/Reading';
import { StateView } from '@/ui/StateView';

interface PendingProps<Data> {
  query: ReadingState<Data>;
  children?: (data: Data) => ReactNode;
}

/** What a page about a child shows once it is there: until then a spinner, or why it did not come. */
export const Pending = <Data,>({ query, children }: PendingProps<Data>) => (
  <Reading of={query} loading={<StateView loading />}>
    {children}
  </Reading>
);
