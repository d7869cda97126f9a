import { FamilyHome } from '@/features/family/FamilyHome';
import { TutoringBrowseScreen } from '@/features/tutoring/TutoringBrowseScreen';
import { Explore } from '@/shell/Explore';
import { useSignedIn } from '@/shell/session';
import { StaffHome } from './StaffHome';

/** The first tab: the home of the signed-in person's experience. Operators and tutors start from their menu. */
export function Home() {
  const { experience } = useSignedIn();
  if (experience === 'tutoring-family') return <TutoringBrowseScreen home />;
  const Screen =
    experience === 'staff'
      ? StaffHome
      : experience === 'student' || experience === 'parent'
        ? FamilyHome
        : Explore;
  return <Screen />;
}
