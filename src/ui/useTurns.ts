import { useRef } from 'react';
import { accountGuard } from '@/client/http';

/** Steps that must not overtake each other: each begins when the one before it has ended, however it ended. */
export function useTurns() {
  const last = useRef<Promise<unknown>>(Promise.resolve());
  return <Answer>(step: () => Promise<Answer>): Promise<Answer> => {
    const stopIfAccountChanged = accountGuard();
    const begin = () => {
      stopIfAccountChanged();
      return step();
    };
    const turn = last.current.then(begin, begin);
    last.current = turn;
    return turn;
  };
}
