/*
 * Opens a new request form, for a given student where the query names one; another student empties
 * the form.
 */
import { useLocalSearchParams } from 'expo-router';
import { RequestFormScreen } from '@/features/requests/RequestFormScreen';

export default function NewRequest() {
  const { student } = useLocalSearchParams<{ student?: string }>();
  return <RequestFormScreen key={student} studentId={student} />;
}
