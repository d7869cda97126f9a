/*
 * Shows a child's ID card and passes on the whole context of `ForChild`, where other pages take
 * single fields.
 */
import { ForChild } from '@/features/portal/ForChild';
import { ChildIdCardScreen } from '@/features/idCards/ChildIdCardScreen';

export default function Page() {
  return (
    <ForChild>
      {(studentId, context) => <ChildIdCardScreen key={studentId} studentId={studentId} context={context} />}
    </ForChild>
  );
}
