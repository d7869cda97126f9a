import { useQueryClient } from '@tanstack/react-query';
import { reloadAppAsync } from 'expo';
import type { ErrorBoundaryProps } from 'expo-router';
import { useState } from 'react';
import { patiently } from '@/client/patiently';
import { Failed } from '@/ui/Failed';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';

/** In the browser a page's own file, or what the pages share, may not have arrived; each is asked for only once. */
const isFileMissing = ({ name, message }: Error) =>
  name === 'AsyncRequireError' || message.startsWith('Requiring unknown module');

/** Stands in for a page that could not be drawn, as when the school's answer is not what the page expects. */
export function PageFailed({ error, retry }: ErrorBoundaryProps) {
  const cache = useQueryClient();
  const [isReading, setReading] = useState(false);

  /** The same answers would only fail again, so the page gets new ones. */
  const readAgain = async () => {
    if (isFileMissing(error)) return reloadAppAsync();
    setReading(true);
    cache.removeQueries({ predicate: query => !query.getObserversCount() });
    // Some may be shown elsewhere too. What stays as it was opened, such as a register, is being worked on there.
    const isFixed = ({ options }: { options: { staleTime?: unknown } }) => options.staleTime === Infinity;
    await patiently(
      cache.refetchQueries({ type: 'active', predicate: query => !query.observers.some(isFixed) }),
    );
    await retry();
  };

  return (
    <Screen>
      {isReading ? <StateView loading /> : <Failed error={error} retry={() => void readAgain()} />}
    </Screen>
  );
}
