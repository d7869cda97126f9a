/*
 * Takes the student from ForChild and mounts a fresh FeesScreen whenever that student changes.
 */
import { ForChild } from '@/features/portal/ForChild';
import { FeesScreen } from '@/features/fees/pay/FeesScreen';

export default function Page() {
  return (
    <ForChild param="student">{studentId => <FeesScreen key={studentId} studentId={studentId} />}</ForChild>
  );
}
