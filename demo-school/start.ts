/*
 * Starts a demo school on the given port and returns its address with a text that tells a visitor
 * how to sign in. It prints nothing itself, and as it doesn't hand on the school's stop function,
 * the server runs until the process ends.
 */
import { ROLE_DEFINITIONS } from '@/domain';
import { DEMO_PASSWORD } from './data/people';
import { startDemoSchool } from './school';

/** The people to try the app with. */
const PEOPLE = {
  teacher: 'a teacher with a class of 60',
  parent: 'a mother of three',
  student: 'her eldest, in grade 9; student10, student11 and student12 are older',
  principal: 'the principal',
  'school.admin': 'the school office',
  'finance.officer': 'the fees office',
  'platform.super.admin': 'an operator of the service',
};

/** Starts the school for somebody who wants to look around, and says how they get in. */
export async function openSchool(port: number) {
  const { url, records } = await startDemoSchool({ port });
  // The longest address here has 34 characters, so a width of 36 keeps the descriptions in one
  // column.
  const lines = Object.entries(PEOPLE).map(([name, who]) => `  ${`${name}@selam.example`.padEnd(36)}${who}`);
  // Turns a role such as SCHOOL_ADMIN into the name school.admin, and drops those already listed
  // above.
  const others = Object.keys(ROLE_DEFINITIONS)
    .map(role => role.toLowerCase().replaceAll('_', '.'))
    .filter(name => !(name in PEOPLE));
  const people = `
${records.school.name}, the demo school, answers at ${url}

Sign in with the password ${DEMO_PASSWORD} as
${lines.join('\n')}
or, in the same way, as ${others.join(', ')}.

Where a code of an authenticator app is asked for, 123456 is right.
Nothing is mailed here: for the link of an invitation, open the person under People and send it again.
`;
  return { url, people };
}
