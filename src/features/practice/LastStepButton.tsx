import { useEffect, useState } from 'react';
import { Button, type ButtonProps } from '@/ui/Button';

const FIRST_MOMENT_MS = 1000;

/**
 * For a step that cannot be taken back, at the foot of a sheet. The sheet rises under the finger that has opened it,
 * so a tap too many would fall on this button: in its first moment it takes none.
 */
export function LastStepButton(button: Omit<ButtonProps, 'disabled'>) {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const wait = setTimeout(() => setReady(true), FIRST_MOMENT_MS);
    return () => clearTimeout(wait);
  }, []);
  return <Button {...button} disabled={!isReady} />;
}
