import { ForChild } from '@/features/family/ForChild';
import { HomeworkScreen } from '@/features/portal/HomeworkScreen';

export default function Page() {
  return <ForChild>{studentId => <HomeworkScreen key={studentId} studentId={studentId} />}</ForChild>;
}
