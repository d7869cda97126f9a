/*
 * Keyed by the student from ForChild, so a payment begun for one child isn't carried to another.
 */
import { ForChild } from '@/features/portal/ForChild';
import { PayScreen } from '@/features/fees/pay/PayScreen';

export default function PayPage() {
  return (
    <ForChild param="student">{studentId => <PayScreen key={studentId} studentId={studentId} />}</ForChild>
  );
}
