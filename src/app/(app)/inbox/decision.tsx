/*
 * Opens one decision by kind and id. Both form the key, as two kinds could share an id.
 */
import { useLocalSearchParams } from 'expo-router';
import type { DecisionKind } from '@/features/approvals/decisions';
import { DecisionScreen } from '@/features/approvals/DecisionScreen';

export default function Decision() {
  const { kind, id } = useLocalSearchParams<{ kind: DecisionKind; id: string }>();
  return <DecisionScreen key={`${kind} ${id}`} kind={kind} id={id} />;
}
