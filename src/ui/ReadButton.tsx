import { useState } from 'react';
import { startReading } from '@/device/unread';
import { Button } from '@/ui/Button';

type ReadButtonProps = { label: string; onPress: () => void };

/** Closes what stands nowhere else. The impatient second tap on the button that has brought it must not take it away. */
export function ReadButton({ label, onPress }: ReadButtonProps) {
  const [canHaveBeenRead] = useState(startReading);
  return <Button label={label} onPress={() => canHaveBeenRead() && onPress()} />;
}
