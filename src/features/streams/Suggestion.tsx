import type { StreamDecision, StreamSuggestion } from '@/client/endpoints/streams';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';

/** The school takes no more decisions at once. What is left over stands in the next suggestion. */
const MOST = 500;

type SuggestionProps = {
  suggestion: StreamSuggestion;
  busy: boolean;
  onApply: (decisions: StreamDecision[]) => void;
};

/** What would come of the choices, and a button that makes it so. */
export function Suggestion({ suggestion, busy, onApply }: SuggestionProps) {
  const { allocations, firstChoiceCount, secondChoiceCount, unplaced } = suggestion;
  const left = unplaced.length ? `, ${unplaced.length} cannot be placed` : '';
  return (
    <Card gap="md">
      <Text variant="headline" role="heading">
        What honouring the choices would do
      </Text>
      <Text variant="callout">
        {`${firstChoiceCount} get their first choice, ${secondChoiceCount} their second${left}.`}
      </Text>
      {unplaced.map(({ preferenceId, studentName, why }) => (
        <Text key={preferenceId} variant="footnote" tone="secondary">
          {`${studentName} — ${why}`}
        </Text>
      ))}
      <Button
        label={`Apply all ${allocations.length}`}
        busy={busy}
        onPress={() =>
          onApply(
            allocations.slice(0, MOST).map(({ preferenceId, stream, reason }) => ({
              preferenceId,
              stream,
              ...(reason && { note: reason }),
            })),
          )
        }
      />
    </Card>
  );
}
