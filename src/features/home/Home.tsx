/*
 * Looks up the home page for the signed-in person's experience in a table and renders it.
 */
import type { ReactNode } from 'react';
import { FamilyHome } from '@/features/portal/home/FamilyHome';
import { PlatformHome } from '@/features/platform/PlatformHome';
import { TutorHomeScreen } from '@/features/tutoring/TutorHomeScreen';
import { TutoringBrowseScreen } from '@/features/tutoring/TutoringBrowseScreen';
import type { Experience } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { StaffHome } from './StaffHome';

/**
 * Typed as a Record, so an experience without an entry here fails to compile. The entries are
 * functions, so an element is created just for the page chosen. Students and parents share one
 * home.
 */
const HOMES: Record<Experience, () => ReactNode> = {
  platform: () => <PlatformHome />,
  tutor: () => <TutorHomeScreen home />,
  'tutoring-family': () => <TutoringBrowseScreen home />,
  student: () => <FamilyHome />,
  parent: () => <FamilyHome />,
  staff: () => <StaffHome />,
};

/** The first tab: the home of the signed-in person's experience. */
export const Home = () => HOMES[useSignedIn().experience]();
