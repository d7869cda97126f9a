/*
 * Opens the register for the `section` in the address; without one, `sectionId` is undefined.
 */
import { useLocalSearchParams } from 'expo-router';
import { RegisterScreen } from '@/features/attendance/RegisterScreen';

export default function Attendance() {
  const { section } = useLocalSearchParams<{ section?: string }>();
  return <RegisterScreen sectionId={section} />;
}
