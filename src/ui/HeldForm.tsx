import type { ReactNode } from 'react';
import { useHeldPage } from '@/ui/useHeldPage';
import { useMuchWritten, WrittenContext } from '@/ui/written';

type HeldFormProps = {
  /** What is written is on its way, or there already. */
  isSent?: boolean;
  children: ReactNode;
};

/** A form on a page, which is not left without a question where somebody has written more than a line or two. */
export function HeldForm({ isSent = false, children }: HeldFormProps) {
  const { hasMuch, tell } = useMuchWritten();
  useHeldPage(hasMuch && !isSent);
  return <WrittenContext value={tell}>{children}</WrittenContext>;
}
