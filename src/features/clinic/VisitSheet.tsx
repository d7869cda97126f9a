/*
 * Shows a recorded clinic visit and offers two ways on: marking the family as told, and opening
 * the child's health record. Its facts come from the visit passed in, so nothing is fetched to
 * draw the sheet. Marking closes the sheet through onDone.
 */
import { router } from 'expo-router';
import { View } from 'react-native';
import { path } from '@/client/adapter';
import { wellbeing, type ClinicVisit } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { formatDateTime } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { Pill } from '@/ui/Pill';
import { standsIn } from '@/ui/schoolLists';
import { Sheet } from '@/ui/Sheet';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { dotted, humanise } from '@/ui/words';
import { isUntold, outcomeTone, patientOf, visitsQuery } from './clinic';

type VisitSheetProps = { visit: ClinicVisit; mayMark: boolean; onClose: () => void };

/** One visit, and the way to everything the clinic knows of the child. */
export function VisitSheet({ visit, mayMark, onClose }: VisitSheetProps) {
  const { id, student, visitedAt, kind, complaint, assessment, treatment, temperatureC, outcome } = visit;
  // The lookUp condition wants this very visit with guardianNotified set, as finding the visit
  // alone would not show that the mark was made.
  const mark = useChange<void>(() => wellbeing.markNotified(id), {
    touches: [['wellbeing']],
    lookUp: standsIn(visitsQuery, now => now.id === id && now.guardianNotified),
    done: 'Marked as told.',
    failed: 'Nothing changed',
    onDone: onClose,
  });
  // The mark button needs both the caller's mayMark and isUntold, which holds for SENT_HOME or
  // REFERRED without a notified guardian; a RESTED visit does not get it. Temperature is tested by
  // type rather than truth, so a reading of 0 would still be shown.
  return (
    <Sheet
      onClose={onClose}
      title={patientOf(visit)}
      subtitle={dotted(formatDateTime(visitedAt), humanise(kind), visit.isConfidential && 'confidential')}
      footer={
        <View style={{ gap: space.sm }}>
          {mayMark && isUntold(visit) && (
            <Button label="Mark the family as told" busy={mark.busy} onPress={mark.run} />
          )}
          <Button
            variant="outline"
            label="Open the health record"
            onPress={() => {
              // The caller is asked to close before the new page is pushed, so the sheet is not
              // left open over it or waiting on the way back.
              onClose();
              router.push(path('/wellbeing/health', student.id));
            }}
          />
        </View>
      }
    >
      <Pill tone={outcomeTone(outcome)} label={humanise(outcome)} />
      <FactGrid>
        <Fact wide label="Came in with" value={complaint} />
        {typeof temperatureC === 'number' && <Fact wide label="Temperature" value={`${temperatureC} °C`} />}
        {assessment && <Fact wide label="What was found" value={assessment} />}
        {treatment && <Fact wide label="What was done" value={treatment} />}
      </FactGrid>
    </Sheet>
  );
}
