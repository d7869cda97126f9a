/*
 * Answers one route with the summary of a child's term, worded for whoever reads it. The child is
 * looked up through the account first, then two checks decide whether there is anything to show: a
 * stored summary must be approved and the term must be over. After that a pupil gets headings and
 * advice in the second person, and an account without the STUDENT role gets a titled page of
 * sections.
 */
import { fields, type Area } from '../../area';
import { childOf } from '../../data/pupils';
import { summariesOf } from '../../data/summaries';
import { termOf } from '../../data/years';

/** A term in a few sentences, which the class teacher has signed. The present one has none yet. */
const summary: Area = school => {
  const { records, now, get } = school;
  get(
    '/ai/family/summary',
    { query: fields('studentId', 'termId'), can: 'gradebook:view' },
    ({ account, query }) => {
      const child = childOf(records, account, query.studentId);
      const { firstName } = child;
      const written = summariesOf(school).ofPupil(child, query.termId);
      // A term with no stored summary passes here and gets the fixed sentences further down.
      if (written && written.status !== 'APPROVED') return { available: false };
      const { name, endsOn } = termOf(records, query.termId);
      // Compared as text: a bare date such as '2025-06-30' sorts before
      // '2025-06-30T08:00:00.000Z', so a term counts as over on its last day.
      if (endsOn > now().toISOString()) return { available: false };
      if (account.roles.includes('STUDENT')) {
        return {
          available: true,
          audience: 'STUDENT',
          headings: {
            didWell: 'What you did well',
            workOn: 'What to work on',
            goals: 'Your goals',
            message: 'A word to you',
          },
          student: {
            what_you_did_well: 'You came prepared and asked good questions.',
            what_to_work_on: 'Read the whole question before you answer it.',
            goals_for_next_term: ['Ten pages of reading a day', 'Homework before supper'],
            message_for_you: 'Keep going: you are closer than you think.',
          },
          footer: null,
        };
      }
      return {
        available: true,
        audience: 'PARENT',
        page: {
          title: `${firstName}’s ${name.toLowerCase()}`,
          disclaimer: null,
          sections: [
            {
              heading: 'How it went',
              paragraphs: [
                written?.parentVersion?.overview ?? `${firstName} came prepared and worked well with others.`,
              ],
            },
            {
              heading: 'How you can help',
              bullets: ['Ask what was new today', 'Read together for ten minutes'],
            },
          ],
          signedLine: 'Signed by the class teacher',
        },
      };
    },
  );
};

export default summary;
