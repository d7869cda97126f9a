/*
 * Follows one scan through its stages and shows what belongs to the present one: photos while
 * UPLOADED, a waiting view while PROCESSING, the rows when READY_FOR_VERIFICATION, or a notice on
 * FAILED. The status on the server drives everything. The children change the scan, the query
 * brings the new status, and the view switches without any stage being kept in local state.
 */
import { useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { scanStatusLabel } from './scan';
import { ScanPhotos } from './ScanPhotos';
import { scanQuery } from './scanQuery';
import { ScanRows } from './ScanRows';

const ASK_EVERY_MS = 3000;

/** One mark sheet on its way from the camera to the gradebook. */
export function ScanView({ id, onClose }: { id: string; onClose: () => void }) {
  // The query is enabled only while the screen has focus, which also stops the repeated asking
  // when the user has moved to another screen.
  const scan = useQuery({
    ...scanQuery(id),
    enabled: useIsFocused(),
    // Gives 3000 while the sheet is being read and false otherwise, also before the first answer.
    // The asking therefore ends by itself with the first answer that has another status.
    refetchInterval: ({ state }) => state.data?.status === 'PROCESSING' && ASK_EVERY_MS,
  });
  return (
    <Screen title="Marks scan" shows={[scan]} part={scan.data?.status} gap="xl">
      <Button
        compact
        variant="plain"
        icon="chevronLeft"
        label="All scans"
        onPress={onClose}
        style={{ alignSelf: 'flex-start' }}
      />
      <Reading of={scan} loading={<StateView loading />}>
        {current => {
          // The stage is taken from the same answer that is handed to the children, so the two
          // cannot disagree. A status without a branch below, such as CANCELLED, shows just the
          // card with its label.
          const { status, assessment } = current;
          return (
            <>
              <Card>
                <Text variant="headline" role="heading">
                  {`${assessment.className} · ${assessment.subject}`}
                </Text>
                <Text variant="callout" tone="secondary">
                  {`${assessment.title} · out of ${assessment.maxScore}`}
                </Text>
                <Pill label={scanStatusLabel(status)} />
              </Card>
              {status === 'UPLOADED' && <ScanPhotos scan={current} onClose={onClose} />}
              {status === 'PROCESSING' && (
                <StateView loading title="Reading" detail="Usually under a minute a page." />
              )}
              {status === 'FAILED' && (
                <Banner
                  tone="critical"
                  title="The photos could not be read"
                  detail="Take them again in better light, or enter the marks in the gradebook."
                />
              )}
              {status === 'READY_FOR_VERIFICATION' && <ScanRows scan={current} onClose={onClose} />}
            </>
          );
        }}
      </Reading>
    </Screen>
  );
}
