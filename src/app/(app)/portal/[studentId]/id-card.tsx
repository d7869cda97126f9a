import { ForChild } from '@/features/family/ForChild';
import { ChildIdCardScreen } from '@/features/idCards/ChildIdCardScreen';

export default function Page() {
  return (
    <ForChild>
      {(studentId, context) => <ChildIdCardScreen key={studentId} studentId={studentId} context={context} />}
    </ForChild>
  );
}
