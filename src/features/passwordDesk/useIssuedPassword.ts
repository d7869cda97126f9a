import type { QueryKey } from '@tanstack/react-query';
import { useChange } from '@/ui/useChange';
import { useIsOpen } from '@/ui/useIsOpen';

interface Options<Issued> {
  /** Whose password it is. */
  name: string;
  touches?: readonly QueryKey[];
  failed?: string;
  onClose: () => void;
  /** Shows it, once: the school keeps no readable copy. */
  onIssued: (issued: Issued) => void;
}

/**
 * Has the school make up a password. Who has closed the sheet meanwhile hears that nobody has seen it: it must not be
 * taken for that of the next person at the desk, and the one before has stopped working.
 */
export function useIssuedPassword<Issued, Given = void>(
  issue: (given: Given) => Promise<Issued>,
  { name, onClose, onIssued, ...options }: Options<Issued>,
) {
  const isOpen = useIsOpen();
  return useChange(issue, {
    ...options,
    done: () =>
      isOpen.current
        ? undefined
        : [`Nobody has seen ${name}’s new password`, 'An earlier one no longer works. Please issue another.'],
    onDone: issued => {
      if (!isOpen.current) return;
      onClose();
      onIssued(issued);
    },
  });
}
