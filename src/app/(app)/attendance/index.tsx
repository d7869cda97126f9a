import { RegisterScreen } from '@/features/attendance/RegisterScreen';

export default function Attendance() {
  return <RegisterScreen />;
}
