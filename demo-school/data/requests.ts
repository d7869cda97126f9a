/*
 * Makes up the requests that a school starts with. Each entry in the list names its kind, whom it
 * is about and whatever differs from a freshly submitted request; raise fills in the rest from the
 * entry's position. Dates are reckoned from the school's clock, so the requests look recent
 * whenever the school is started.
 */
import { requestDefinition, type RequestKind, type RequestStatus, type Role } from '@/domain';
import { accountIdOf } from './accounts';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';
import { fullName } from './people';
import type { Pupil } from './pupils';
import type { StaffMember } from './staff';

export interface RequestComment {
  id: string;
  authorName: string;
  createdAt: string;
  /** Only those who decide read it. */
  isInternal: boolean;
  kind: 'COMMENT' | 'DECISION' | 'ESCALATION' | 'RESOLUTION' | 'CANCELLATION';
  body: string;
}

export interface SchoolRequest {
  id: string;
  reference: string;
  kind: RequestKind;
  title: string;
  payload: Record<string, string | number>;
  status: RequestStatus;
  /** The account of whoever asked. */
  raisedById: string;
  studentId: string | null;
  staffId: string | null;
  /** Whose turn it is to decide; others who may decide see it, too. */
  assignedTo: Role;
  escalationCount: number;
  createdAt: string;
  submittedAt: string | null;
  decisionNote: string | null;
  resolutionNote: string | null;
  comments: RequestComment[];
}

/**
 * The person is needed to work out the title, the asker and the ids, and is taken off before the
 * rest is laid over the request.
 */
type Told = Partial<SchoolRequest> & { about: Pupil | StaffMember; payload: SchoolRequest['payload'] };

/** What pupils, families and staff have asked the school for, the newest first. */
export const requestsOf = perSchool(({ records, now }): SchoolRequest[] => {
  // Entries below pick people by fixed position, up to pupils[460] and staff[24]. Shorter lists
  // would make raise throw, because it tests a property of the person.
  const { pupils, staff, accounts } = records;
  const inDays = (count: number) => daysAfter(now(), count);
  // The defaults come first and the entry's own fields last, so an entry can override any of them,
  // as the approved ones do with status and decisionNote.
  const raise = (kind: RequestKind, { about, ...told }: Told, index: number): SchoolRequest => {
    // Only pupils have a student number, and this one test decides between studentId and staffId
    // and who asked.
    const isPupil = 'studentNumber' in about;
    // Each later entry is a day older, which keeps the list newest first: index 0 gives "1d
    // 08:10", index 4 gives "5d 08:26". The minutes stay valid up to index 12, which gives 58; the
    // next would give 62.
    const sentAt = ago(now(), `${index + 1}d 08:${10 + index * 4}` as const);
    return {
      id: idOf('request', 118 + index),
      reference: `REQ-${118 + index}`,
      kind,
      title: `${fullName(about)}: ${requestDefinition(kind)!.label.toLowerCase()}`,
      status: 'SUBMITTED',
      // A family's requests come from the mother.
      raisedById: accountIdOf(records, isPupil ? about.guardianIds[1] : about.id)!,
      studentId: isPupil ? about.id : null,
      staffId: isPupil ? null : about.id,
      assignedTo: requestDefinition(kind)!.routeTo[0],
      escalationCount: 0,
      createdAt: sentAt,
      submittedAt: sentAt,
      decisionNote: null,
      resolutionNote: null,
      comments: [],
      ...told,
    };
  };
  // The author is found by the part of the email before the @, and a name without an account
  // throws. The id comes from the text, so two comments need different words. The fixed time,
  // 16:30 a day ago, falls after even the newest request was sent.
  const said = (name: string, kind: RequestComment['kind'], body: string, isInternal = false) => ({
    id: idOf('comment', body),
    authorName: accounts.find(({ email }) => email.startsWith(`${name}@`))!.displayName,
    createdAt: ago(now(), '1d 16:30'),
    isInternal,
    kind,
    body,
  });

  const told: [RequestKind, Told][] = [
    [
      'STUDENT_LEAVE_OF_ABSENCE',
      {
        about: pupils[460],
        payload: {
          startsOn: inDays(6),
          endsOn: inDays(9),
          reason: 'የታላቅ ወንድም ሠርግ በጎንደር ስለሆነ መላው ቤተሰብ ይጓዛል።',
        },
      },
    ],
    [
      'STUDENT_TRANSFER',
      {
        about: pupils[288],
        payload: {
          transferType: 'CLASS',
          preferred: '',
          reason: 'The twin sister is in the other class; they share books.',
        },
        comments: [
          said('registrar', 'COMMENT', 'Both classes have room; I am asking the class teachers.', true),
        ],
      },
    ],
    [
      'STAFF_DOCUMENT',
      {
        about: staff[23],
        payload: {
          letterType: 'SALARY_CONFIRMATION',
          addressedTo: 'Bank of Addis',
          reason: 'The bank asks for it before it gives me a loan for our house.',
        },
      },
    ],
    [
      'STUDENT_TRANSFER',
      {
        about: pupils[0],
        payload: {
          transferType: 'BRANCH',
          preferred: 'Piassa campus',
          reason: 'We have moved, and the other campus is ten minutes on foot.',
        },
        status: 'APPROVED',
        decisionNote: 'There is a place in 1B from Monday.',
        comments: [said('registrar', 'DECISION', 'There is a place in 1B from Monday.')],
      },
    ],
    [
      'STAFF_DOCUMENT',
      {
        about: staff[24],
        payload: { letterType: 'EXPERIENCE', reason: 'For my application to the university.' },
        status: 'APPROVED',
        decisionNote: 'Four years with us, and gladly confirmed.',
        comments: [said('hr.manager', 'DECISION', 'Four years with us, and gladly confirmed.')],
      },
    ],
  ];
  // The index becomes number and age: the first entry is REQ-118, the fifth REQ-122. Inserting an
  // entry renumbers and ages all that follow it.
  return told.map(([kind, telling], index) => raise(kind, telling, index));
});
