import { useLocalSearchParams } from 'expo-router';
import { Decision } from '@/features/approvals/Decision';
import type { DecisionKind } from '@/features/approvals/decisions';

export default function DecisionPage() {
  const { kind, id } = useLocalSearchParams<{ kind: DecisionKind; id: string }>();
  return <Decision key={`${kind} ${id}`} kind={kind} id={id} />;
}
