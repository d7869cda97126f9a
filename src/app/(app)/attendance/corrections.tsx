import { CorrectionsScreen } from '@/features/attendance/CorrectionsScreen';

export default function Corrections() {
  return <CorrectionsScreen />;
}
