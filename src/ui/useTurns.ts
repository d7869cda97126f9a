import { useRef } from 'react';

/** Steps that must not overtake each other: each begins when the one before it has ended, however it ended. */
export function useTurns() {
  const last = useRef<Promise<unknown>>(Promise.resolve());
  return <Answer>(step: () => Promise<Answer>): Promise<Answer> => {
    const turn = last.current.then(step, step);
    last.current = turn;
    return turn;
  };
}
