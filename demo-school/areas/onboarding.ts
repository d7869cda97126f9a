/*
 * Tracks the six steps of setting up a school and carries out the work behind them. Branding goes
 * into the website's settings, while the year, campuses and people are created by asking the
 * routes that own them. A step is marked as completed only at the very end, so one that is refused
 * on the way stays open.
 */
import { canAssignRole } from '@/domain';
import { proposeTerms } from '@/features/years/newYear';
import { onboardingStepSchema } from '@/schemas';
import { change, refuse, type Area } from '../area';
import { websiteOf } from '../data/website';

const STEPS = ['Branding', 'Year and grading', 'Campuses', 'Team', 'Your data', 'Go live'];
/**
 * Step numbers, which count from 1, not places in STEPS. The fifth step may be left out.
 */
const NEEDED = [1, 2, 3, 4];

/** How far the school has been set up. */
const onboarding: Area = school => {
  const { records, get, post } = school;
  const { settings } = websiteOf(school);
  const completed = new Set([1]);

  // The current step is the first one not completed: with 1 and 3 done it is 2. When none is left,
  // findIndex gives -1, the sum is 0, and the last step is used instead.
  get('/onboarding', { can: 'school:update' }, () => ({
    currentStep: STEPS.findIndex((_, index) => !completed.has(index + 1)) + 1 || STEPS.length,
    completedSteps: [...completed].sort(),
    steps: STEPS.map((title, index) => ({ step: index + 1, title })),
    isComplete: completed.has(STEPS.length),
  }));

  post(
    '/onboarding/step',
    { can: 'school:update', body: onboardingStepSchema },
    async ({ body, account, ask }) => {
      if (body.step === 1) {
        const { tagline, primaryColor } = body.branding;
        change(settings, { tagline, primaryColor });
      }
      if (body.step === 2) {
        // The Ethiopian year begins in September and then runs seven behind, so a start in
        // September 2025 gives 2018.
        const { academicYearStartsOn, academicYearEndsOn, termStructure } = body.academic;
        // Cuts the dates down to their day in UTC.
        const [startsOn, endsOn] = [academicYearStartsOn, academicYearEndsOn].map(day =>
          day.toISOString().slice(0, 10),
        );
        // One that is open already is refused, and stays as it is.
        await ask('/academic/years', {
          ethiopianYear: academicYearStartsOn.getUTCFullYear() - 7,
          ...{ startsOn, endsOn, terms: proposeTerms(termStructure, startsOn, endsOn) },
        });
      }
      if (body.step === 3) {
        // All the codes are checked before the first campus is created, so a clash does not leave
        // half of them behind.
        const taken = body.branches.find(({ code }) => records.campuses.some(campus => campus.code === code));
        if (taken) refuse('CONFLICT', `Another campus has the code ${taken.code} already.`);
        for (const campus of body.branches) await ask('/branches', campus);
      }
      if (body.step === 4) {
        // Again everything is checked first: one address in use or one role out of reach stops the
        // step before anybody is added. It is enough that one of the account's own roles may
        // assign the role.
        for (const { email, role } of body.users) {
          if (records.accounts.some(known => known.email === email)) {
            refuse('CONFLICT', `Somebody already signs in with ${email}.`);
          }
          if (!account.roles.some(own => canAssignRole(own, role))) {
            refuse('FORBIDDEN', 'You can only invite people to roles below your own.');
          }
        }
        // A person can hold several roles, so the single one from the form is passed on as a list.
        for (const { role, ...person } of body.users) await ask('/people', { ...person, roles: [role] });
      }
      if (body.step === STEPS.length && !NEEDED.every(step => completed.has(step))) {
        refuse('CONFLICT', 'Steps one to four have to be done first.');
      }
      completed.add(body.step);
    },
  );
};

export default onboarding;
