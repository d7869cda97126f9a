import { lazy, Suspense } from 'react';
import { useSignedIn } from '@/shell/session';

// Each person needs one of these only.
const StaffHome = lazy(() => import('./StaffHome').then(module => ({ default: module.StaffHome })));
const FamilyHome = lazy(() =>
  import('@/features/family/FamilyHome').then(module => ({ default: module.FamilyHome })),
);
const Explore = lazy(() => import('@/shell/Explore').then(module => ({ default: module.Explore })));

/** The first tab: the home of the signed-in person's experience. Operators and tutoring start from their menu. */
export function Home() {
  const { experience } = useSignedIn();
  const Screen =
    experience === 'staff'
      ? StaffHome
      : experience === 'student' || experience === 'parent'
        ? FamilyHome
        : Explore;
  return (
    <Suspense>
      <Screen />
    </Suspense>
  );
}
