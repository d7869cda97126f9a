/*
 * Links the school to its exam site: it tells each account what it may do there, switches the link
 * on and off, and issues the address that signs somebody in. Whether the link is on and when the
 * lists were last sent are kept in two variables shared by the routes. Exams, tickets and consents
 * come from the exam site's own data, while the deliveries and results are fixed samples whose
 * times move with the clock.
 */
import { fields, find, may, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { examSiteOf } from '../data/examSite';
import { ago } from '../data/moments';
import { childOf, childrenOf } from '../data/pupils';
import { presentClasses } from '../data/classes';

/** The link to the exam site: who goes there, what pupils have ahead, and what came back. */
const onlineExams: Area = school => {
  const { records, now, address, get, post } = school;
  const book = () => examSiteOf(school);
  let isOn = true;
  let lastRosterSync: string | null = ago(now(), '12d 08:15');

  const isStaff = ({ personId }: Account) => records.staff.some(({ id }) => id === personId);
  // Being a student is looked at first and decides alone. Anybody else needs both a staff record
  // and the right to view assessments, so a parent gets null.
  const roleOf = (account: Account) => {
    if (account.roles.includes('STUDENT')) return 'student';
    return isStaff(account) && may(account, 'assessment:view') ? 'proctor' : null;
  };
  const manages = (account: Account) => may(account, 'lms:manage', 'FULL');

  get('/online-exams/status', ({ account }) => {
    const examRole = roleOf(account);
    // The role is not enough: without a child in the records there is nothing to show.
    const isParent = account.roles.includes('PARENT') && childrenOf(records, account).length > 0;
    // Managers keep the menu while the link is off, since they need it to switch the link on
    // again. A parent sees the menu but cannot open the site, because opening takes an exam role.
    return {
      installed: true,
      enabled: isOn,
      canManage: manages(account),
      canOpen: isOn && !!examRole,
      isParent,
      examRole,
      lastRosterSync,
      menu: manages(account) || (isOn && (isParent || !!examRole)),
    };
  });

  const sendLists = () => {
    lastRosterSync = now().toISOString();
    const classes = presentClasses(records);
    // Pupils whose class is not a present one are left out of the count of people; staff are
    // counted in full.
    const places = new Set(classes.map(({ id }) => id));
    const pupils = records.pupils.filter(({ sectionId }) => places.has(sectionId));
    return { classes: classes.length, people: pupils.length + records.staff.length };
  };
  const office = { can: ['lms:manage', 'FULL'] } as const;
  // Switching on sends the lists at once, so the answer is the same as that of a sync.
  post('/online-exams/enable', office, () => {
    isOn = true;
    return sendLists();
  });
  post('/online-exams/sync', office, sendLists);
  // The time of the last sync is kept and still shown while the link is off.
  post('/online-exams/disable', office, () => {
    isOn = false;
  });

  get('/online-exams/deliveries', office, () => [
    {
      id: 'delivery-3',
      examTitle: 'Biology, trial exam',
      percent: 71.5,
      receivedAt: ago(now(), '1d 16:20'),
      status: 'PROCESSED',
    },
    {
      id: 'delivery-2',
      examTitle: 'Biology, trial exam',
      percent: 64,
      note: 'This pupil has left the class.',
      receivedAt: ago(now(), '1d 16:20'),
      status: 'PROCESSED',
    },
    { id: 'delivery-1', percent: 40, receivedAt: ago(now(), '9d 11:05'), status: 'FAILED' },
  ]);

  post('/online-exams/sso', { body: fields('examId', 'to') }, ({ account, body }) => {
    if (!isOn || !roleOf(account)) refuse('FORBIDDEN', 'You have no account on the exam site.');
    // The exam found is not used; the call is there to check that the id exists.
    if (body?.examId) find(book().exams, body.examId, 'exam');
    // Another name for this computer, and so another site to the browser.
    const site = address().replace('localhost', '127.0.0.1');
    // The ticket stands after the #, a part of the address that browsers do not send to the
    // server, so the page itself has to read it.
    return { url: `${site}/exam-site#t=${book().ticketFor(account)}` };
  });

  get('/online-exams/summary', { query: fields('studentId') }, ({ account, query }) => {
    // A given id is looked up as a child of this account. Without one the account's own person is
    // searched for, which is how a pupil asks about themselves.
    const child = query.studentId
      ? childOf(records, account, query.studentId)
      : find(childrenOf(records, account), account.personId ?? '');
    const { sequence } = find(records.grades, child.gradeId);
    // Exams are matched by the sequence of the child's grade, not by its id. The results are the
    // same whichever child is asked about, and the second has null for grade and passed.
    return {
      unavailable: false,
      upcoming: book()
        .exams.filter(({ gradeSequence }) => gradeSequence === sequence)
        .map(({ id, title, windowOpenAt, windowCloseAt, durationMin }) => ({
          id,
          title,
          windowOpenAt,
          windowCloseAt,
          durationMin,
        })),
      results: [
        {
          resultId: 'result-2',
          examTitle: 'Biology, trial exam',
          releasedAt: ago(now(), '1d 16:20'),
          percent: 71.5,
          grade: 'B',
          passed: true,
        },
        {
          resultId: 'result-1',
          examTitle: 'How it works',
          releasedAt: ago(now(), '20d 10:00'),
          percent: 40,
          grade: null,
          passed: null,
        },
      ],
    };
  });

  post('/online-exams/consent', { body: fields('studentId') }, ({ account, body }) => {
    // The child is looked up through the account first, and the consent is stored under the id of
    // the record found.
    book().consents.add(childOf(records, account, body.studentId).id);
  });
};

export default onlineExams;
