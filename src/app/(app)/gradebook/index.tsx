/*
 * The gradebook's entry route, which passes MarksClasses no parameters.
 */
import { MarksClasses } from '@/features/gradebook/MarksClasses';

export default function MarksClassesRoute() {
  return <MarksClasses />;
}
