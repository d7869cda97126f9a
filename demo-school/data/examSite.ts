/*
 * Builds the exam site's data for one school: three exams, three alerts about the first of them,
 * and empty stores for tickets, tokens and consents. Times are worked out from the school's clock
 * while the object is built and stay fixed afterwards. The exams have to exist before the alerts,
 * since an alert takes its exam id from that list.
 */
import { randomUUID } from 'node:crypto';
import type { School } from '../area';
import type { Account } from './accounts';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';

interface SiteExam {
  id: string;
  title: string;
  /** The only year group that sits it. */
  gradeSequence: number;
  status: string;
  metadataOnly: boolean;
  windowOpenAt: string | null;
  windowCloseAt: string | null;
  durationMin: number;
  candidates: number;
}

interface Alert {
  id: string;
  examId: string;
  label: string;
  severity: string;
  status: string;
  lastAt: string;
  count: number;
  /** Why it was settled as it was. */
  reason: string | null;
}

/** What the exam site holds of this school: it has exams, alerts, tickets and tokens of its own. */
export const examSiteOf = perSchool((school: School) => {
  const { now } = school;
  // Fields in more win over the defaults because they are spread last. An exam given no window,
  // such as the English one, keeps null at both ends.
  const exam = (title: string, gradeSequence: number, more: Partial<SiteExam>): SiteExam => ({
    id: idOf('site exam', title),
    title,
    gradeSequence,
    status: 'PUBLISHED',
    metadataOnly: false,
    windowOpenAt: null,
    windowCloseAt: null,
    durationMin: 60,
    candidates: 78,
    ...more,
  });
  // Ends in T so that a clock time can be added straight after it.
  const today = `${daysAfter(now(), 0)}T`;
  const exams = [
    exam('Physics, first term', 9, {
      status: 'OPEN',
      windowOpenAt: ago(now(), '20m'),
      windowCloseAt: `${today}14:00:00.000Z`,
    }),
    exam('Mathematics, first term', 9, {
      windowOpenAt: `${daysAfter(now(), 3)}T06:00:00.000Z`,
      windowCloseAt: `${daysAfter(now(), 3)}T09:00:00.000Z`,
      durationMin: 90,
    }),
    exam('English, trial exam', 12, { candidates: 41 }),
  ];
  const alert = (label: string, severity: string, minutes: number, more: Partial<Alert> = {}): Alert => ({
    id: idOf('exam alert', label),
    examId: exams[0]!.id,
    label,
    severity,
    status: 'NEW',
    lastAt: ago(now(), `${minutes}m`),
    count: 1,
    reason: null,
    ...more,
  });
  return {
    exams,
    alerts: [
      alert('Another face beside the candidate', 'HIGH', 2, { count: 3 }),
      alert('The candidate looked away for long', 'MEDIUM', 6, { status: 'ACKNOWLEDGED' }),
      alert('The room is dark', 'LOW', 11),
    ],
    /** Each signs its person in once. */
    tickets: new Map<string, Account>(),
    tokens: new Map<string, Account>(),
    consents: new Set<string>(),
    // Reaches the map through this, so call it on the returned object. Asking twice leaves two
    // tickets for the same account.
    ticketFor(account: Account) {
      const ticket = randomUUID();
      this.tickets.set(ticket, account);
      return ticket;
    },
  };
});
