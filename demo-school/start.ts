import { ROLE_DEFINITIONS } from '@/domain';
import { DEMO_PASSWORD } from './data/people';
import { startDemoSchool } from './school';

const [port, app] = process.argv.slice(2);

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

startDemoSchool({ port: Number(port ?? 4600) }).then(({ url, records }) => {
  const lines = Object.entries(PEOPLE).map(([name, who]) => `  ${`${name}@selam.example`.padEnd(36)}${who}`);
  const others = Object.keys(ROLE_DEFINITIONS)
    .map(role => role.toLowerCase().replaceAll('_', '.'))
    .filter(name => !(name in PEOPLE));
  console.log(`
${records.school.name}, the demo school, answers at ${url}
The app opens at ${app ?? 'the address that the app prints'}

Sign in with the password ${DEMO_PASSWORD} as
${lines.join('\n')}
or, in the same way, as ${others.join(', ')}.

Where a code of an authenticator app is asked for, 123456 is right.
`);
});
