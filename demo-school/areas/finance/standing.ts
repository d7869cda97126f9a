/*
 * Works out for each active pupil whether something is overdue, being checked, paid up or not
 * billed, and notes reminders to the families concerned. standingOf does the reckoning from the
 * pupil's periods and describe turns its result into the answer; the list and the reminder route
 * both go through this pair. A reminder is noted in a map that the list reads back as the time of
 * the last one.
 */
import { daysOverdue } from '@/domain/calculations';
import { remindFamiliesSchema } from '@/schemas';
import { fields, find, matches, type Area } from '../../area';
import { accountIdOf } from '../../data/accounts';
import { birr, feesOf, payerOf, totalOf } from '../../data/fees';
import { ago, daysAfter } from '../../data/moments';
import type { Pupil } from '../../data/pupils';
import { activeYear } from '../../data/years';

/** Who has paid and who has not, and the reminders for those who have not. */
const standing: Area = school => {
  const { records, now, get, post } = school;
  const can = ['finance:view', 'FULL'] as const;
  // Pupil id to the time of the last reminder. It is held in memory for this school only, so it
  // begins empty whenever the routes are set up.
  const reminded = new Map<string, string>();

  const standingOf = (pupil: Pupil) => {
    const today = daysAfter(now(), 0);
    const periods = feesOf(school).periodsOf(pupil.id);
    const unpaid = periods.filter(({ status }) => status === 'UNPAID').map(({ period }) => period);
    // A period due today already counts as due. Periods under PENDING are not in unpaid, so a
    // family whose payment is being checked is not said to owe them.
    const due = unpaid.filter(({ dueDate }) => dueDate <= today);
    const next = unpaid.find(({ dueDate }) => dueDate > today);
    // The order of the tests decides the standing. One due period outweighs a pending one, so a
    // pupil with both is UNPAID. PAID means that nothing is due or pending now: a pupil whose only
    // open periods lie in the future is PAID too, with next showing what is coming.
    return {
      pupil,
      due,
      next,
      paid: periods.filter(({ status }) => status === 'PAID').length,
      all: periods.length,
      standing: !periods.length
        ? 'NOT_BILLED'
        : due.length
          ? 'UNPAID'
          : periods.some(({ status }) => status === 'PENDING')
            ? 'PENDING'
            : 'PAID',
    };
  };

  const describe = ({ pupil, due, next, paid, all, standing }: ReturnType<typeof standingOf>) => {
    const { student, section, gradeLevel } = payerOf(school, pupil.id);
    // A noted reminder wins; without one, a pupil with two or more due periods gets a time
    // reckoned back from now, and others get null. The days overdue are those of the first due
    // period in the order the books list them, never below 0. familyAccounts counts the guardians
    // who have a login, which is also the number of messages a reminder makes.
    return {
      student: { id: student.id, fullName: student.name, studentNumber: student.studentNumber },
      section: section ? { name: section } : null,
      gradeLevel: { name: gradeLevel },
      standing,
      periodsPaid: paid,
      periodsTotal: all,
      owedPeriods: due.map(({ label }) => label),
      daysOverdue: due[0]
        ? Math.max(0, daysOverdue(new Date(due[0].dueDate), new Date(daysAfter(now(), 0))))
        : 0,
      lastRemindedAt: reminded.get(pupil.id) ?? (due.length > 1 ? ago(now(), '9d 10:00') : null),
      familyAccounts: pupil.guardianIds.filter(id => accountIdOf(records, id)).length,
      owedNow: birr(totalOf(due)),
      next: next ? { amount: birr(next.amount) } : null,
    };
  };

  get(
    '/finance/standing',
    { query: fields('status', 'gradeLevelId', 'search'), can },
    ({ query: { status, gradeLevelId, search } }) => {
      // Everybody is kept apart from asked because the figures by grade must not change when one
      // grade is picked.
      const everybody = records.pupils.filter(pupil => pupil.status === 'ACTIVE').map(standingOf);
      const asked = everybody.filter(({ pupil }) => !gradeLevelId || pupil.gradeId === gradeLevelId);
      const count = (some: typeof everybody, wanted: string) =>
        some.filter(each => each.standing === wanted).length;
      // Counts and owedTotal follow the grade filter but not the status or search, so the columns
      // stay put while the list is narrowed. The search runs after describe, which supplies the
      // name and number it looks at.
      return {
        academicYear: { label: activeYear(records)?.label ?? '' },
        counts: Object.fromEntries(
          ['UNPAID', 'PENDING', 'PAID', 'NOT_BILLED'].map(column => [column, count(asked, column)]),
        ),
        owedTotal: birr(totalOf(asked.flatMap(({ due }) => due))),
        byGrade: records.grades.map(({ id, name }) => ({
          gradeLevel: { id, name },
          counts: {
            UNPAID: count(
              everybody.filter(({ pupil }) => pupil.gradeId === id),
              'UNPAID',
            ),
          },
        })),
        items: asked
          .filter(each => !status || each.standing === status)
          .map(describe)
          .filter(({ student }) => matches(search, student.fullName, student.studentNumber)),
      };
    },
  );

  post(
    '/finance/standing/remind',
    { can: ['finance:update', 'FULL'], body: remindFamiliesSchema },
    ({ body }) => {
      const skipped: { name: string; reason: string }[] = [];
      let messages = 0;
      for (const id of body.studentIds) {
        const one = standingOf(find(records.pupils, id, 'student'));
        const { student, familyAccounts } = describe(one);
        // Having nothing due is tested first, so a pupil who owes nothing is skipped for that
        // reason even if no guardian has a login.
        const reason = !one.due.length ? 'nothing is due' : !familyAccounts ? 'no family login' : null;
        if (reason) skipped.push({ name: student.fullName, reason });
        else {
          // Noted only for those not skipped, so the list does not show a reminder that reached
          // nobody.
          reminded.set(id, now().toISOString());
          messages += familyAccounts;
        }
      }
      // Reminded counts pupils and messages counts logins: of three pupils with one skipped and
      // two logins in each other family, reminded is 2 and messages is 4.
      return { reminded: body.studentIds.length - skipped.length, skipped, messages };
    },
  );
};

export default standing;
