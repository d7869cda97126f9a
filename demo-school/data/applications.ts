/*
 * Makes up the demo's intakes and the applications to them, and holds both for other code to read
 * and change. Each row of COME sets a status and a grade, and the other values follow largely from
 * the row's index, so that a later row was sent earlier and has a lower number. Other code changes
 * the application objects in place and reports it through note. Free places are counted from the
 * current statuses, so no separate tally has to be kept up to date.
 */
import type { ApplicationDocumentType, ApplicationStatus } from '@/client/endpoints/admissions';
import type { GuardianRelationship } from '@/domain';
import type { School } from '../area';
import { filesOf } from './files';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { BOYS, GIRLS } from './names';
import { phoneOf, pick } from './people';
import { perSchool } from './perSchool';

/** A period in which families apply for places. */
export interface Intake {
  id: string;
  academicYearId: string;
  branchId: string | null;
  name: string;
  description?: string;
  status: 'DRAFT' | 'OPEN' | 'CLOSED' | 'ARCHIVED';
  opensOn: string;
  closesOn: string;
  applicationFee: string;
  instructions?: string;
  seats: { gradeLevelId: string; capacity: number }[];
  requirements: {
    documentType: ApplicationDocumentType;
    label: string;
    description?: string;
    isRequired: boolean;
    sequence: number;
  }[];
}

/** What a family writes into the form, each field once it has one. */
export interface Answers {
  firstName: string;
  middleName?: string;
  lastName: string;
  gender: string;
  dateOfBirth: string;
  placeOfBirth?: string;
  contactPhone: string;
  contactEmail?: string;
  alternatePhone?: string;
  fatherName?: string;
  motherName?: string;
  guardianName?: string;
  guardianRelationship?: GuardianRelationship;
  previousSchool?: string;
  previousGrade?: string;
  address?: string;
  bloodGroup?: string;
  hasSpecialNeeds?: boolean;
  [field: string]: unknown;
}

export interface Application {
  id: string;
  trackingCode: string;
  cycleId: string;
  gradeLevelId: string;
  status: ApplicationStatus;
  /** How many of the six steps the family has saved. */
  completedStep: number;
  answers: Answers;
  applicationNumber: string | null;
  submittedAt: string | null;
  /**
   * Stays ACCEPT after the child is enrolled, when only the status moves on to ENROLLED.
   */
  decision: 'ACCEPT' | 'WAITLIST' | 'REJECT' | null;
  decidedAt: string | null;
  decisionReason: string | null;
  offerExpiresOn: string | null;
  interviewAt: string | null;
  /** The pupil that the child became. */
  studentId: string | null;
  documents: {
    id: string;
    documentType: ApplicationDocumentType;
    status: 'PENDING' | 'VERIFIED' | 'REJECTED';
    fileId: string;
    rejectionReason: string | null;
    verifiedAt: string | null;
  }[];
  timeline: { type: string; note?: string; at: string }[];
}

/** What a family has photographed for its application. */
function papers(school: School, number: string, status: ApplicationStatus): Application['documents'] {
  const files = filesOf(school);
  return (['BIRTH_CERTIFICATE', 'REPORT_CARD'] as const).map(documentType => {
    // Only the report card of an application in DOCUMENTS_REQUIRED is rejected, which gives that
    // status its reason; the other papers wait as PENDING.
    const isBlurred = status === 'DOCUMENTS_REQUIRED' && documentType === 'REPORT_CARD';
    return {
      id: idOf(documentType, number),
      documentType,
      status: isBlurred ? 'REJECTED' : 'PENDING',
      fileId: files.keep(`${documentType}-${number}.svg`, paper(documentType)).id,
      rejectionReason: isBlurred ? 'The photograph is too blurred to read the marks.' : null,
      verifiedAt: null,
    };
  });
}

/**
 * Only the first underscore is replaced, which is enough for BIRTH_CERTIFICATE and REPORT_CARD; a
 * type of three words would keep its second.
 */
const paper = (title: string) =>
  new Blob(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 400"><path fill="#fffdf5" d="M0 0h300v400H0z"/>
<text x="150" y="60" font-family="serif" font-size="18" text-anchor="middle">${title.replace('_', ' ')}</text>
<path stroke="#999" d="M40 120h220M40 160h220M40 200h220M40 240h140"/></svg>`,
    ],
    { type: 'image/svg+xml' },
  );

/** The codes that the families of the demo were given, the newest application's first. */
export const trackingCodeOf = (index: number) => `SEL${idOf('code', index).replace(/\D/g, '').slice(0, 6)}`;

/** How far the applications of the demo have come, with the grade applied for. */
const COME: readonly [ApplicationStatus, grade: number][] = [
  ['SUBMITTED', 1],
  ['SUBMITTED', 5],
  ['SUBMITTED', 1],
  ['UNDER_REVIEW', 1],
  ['UNDER_REVIEW', 11],
  ['DOCUMENTS_REQUIRED', 1],
  ['INTERVIEW_SCHEDULED', 11],
  ['ACCEPTED', 1],
  ['ACCEPTED', 1],
  ['ACCEPTED', 7],
  ['ACCEPTED', 7],
  ['WAITLISTED', 7],
  ['REJECTED', 11],
  ['WITHDRAWN', 5],
  ['DRAFT', 1],
];

/**
 * Statuses left out, such as SUBMITTED or WITHDRAWN, carry no decision; the lookup further down
 * turns them into null.
 */
const DECISIONS: Partial<Record<ApplicationStatus, Application['decision']>> = {
  ACCEPTED: 'ACCEPT',
  WAITLISTED: 'WAITLIST',
  REJECTED: 'REJECT',
};

/** The intakes and the families' applications to them, the newest first. */
export const applicationsOf = perSchool(school => {
  const { records, now } = school;
  const { years, grades } = records;
  // Counts on the grades standing in order from 1 without a gap: gradeId(7) is the seventh entry,
  // whatever its own sequence says.
  const gradeId = (sequence: number) => grades[sequence - 1].id;
  const intakes: Intake[] = [
    {
      id: idOf('intake', 'next'),
      academicYearId: years[0].id,
      branchId: null,
      name: 'Joining this year',
      description: 'We have a few places left. Apply in ten minutes, from your phone.',
      status: 'OPEN',
      opensOn: daysAfter(now(), -30),
      closesOn: daysAfter(now(), 45),
      applicationFee: '300.00',
      seats: [
        { gradeLevelId: gradeId(1), capacity: 20 },
        { gradeLevelId: gradeId(5), capacity: 12 },
        { gradeLevelId: gradeId(7), capacity: 2 },
        { gradeLevelId: gradeId(11), capacity: 8 },
      ],
      requirements: [
        { documentType: 'BIRTH_CERTIFICATE', label: 'Birth certificate', isRequired: true, sequence: 0 },
        { documentType: 'REPORT_CARD', label: 'Last report card', isRequired: true, sequence: 1 },
        { documentType: 'VACCINATION_RECORD', label: 'Vaccination card', isRequired: false, sequence: 2 },
      ],
    },
    {
      id: idOf('intake', 'last'),
      academicYearId: years[1].id,
      branchId: null,
      name: 'Last year',
      status: 'CLOSED',
      opensOn: daysAfter(now(), -400),
      closesOn: daysAfter(now(), -330),
      applicationFee: '0',
      seats: [{ gradeLevelId: gradeId(1), capacity: 60 }],
      requirements: [],
    },
  ];

  // The family that people sign in to has begun to ask for a place for its youngest.
  const mother = records.guardians[1]!;
  // Needs a second guardian with at least one pupil in the records; the draft takes its family
  // names and phone from these two.
  const sibling = records.pupils.find(({ guardianIds }) => guardianIds.includes(mother.id))!;

  const applications = COME.map(([status, grade], index): Application => {
    const isGirl = index % 2 === 0;
    // Picked once, because the father's first name is also the child's middle name and the two
    // must agree.
    const father = pick(BOYS, index * 3 + 4);
    // Each row lies a day further back: index 0 gives '1d 10:20' and index 13 '14d 15:21', all
    // within the thirty days that the intake has been open. The remainders keep the hour between
    // 10 and 17 and the minute at two digits.
    const sentAt =
      status === 'DRAFT' ? null : ago(now(), `${index + 1}d 1${index % 8}:2${index % 6}` as const);
    const decision = DECISIONS[status] ?? null;
    // With 15 rows, index 0 becomes APP-0015 and index 13 APP-0002; the draft has no sentAt and so
    // no number. A child applying for grade 1 is born seven years before the current year, and
    // index % 9 keeps the month to one digit after the 0. The draft's own values are spread last
    // in answers, so that they replace the picked ones.
    return {
      id: idOf('application', index + 1),
      trackingCode: trackingCodeOf(index),
      cycleId: intakes[0].id,
      gradeLevelId: gradeId(grade),
      status,
      completedStep: sentAt ? 6 : 2,
      answers: {
        firstName: pick(isGirl ? GIRLS : BOYS, index * 7 + 5)[0],
        middleName: father[0],
        lastName: pick(BOYS, index * 5 + 9)[0],
        gender: isGirl ? 'FEMALE' : 'MALE',
        dateOfBirth: `${now().getUTCFullYear() - grade - 6}-0${1 + (index % 9)}-14`,
        contactPhone: phoneOf(7000 + index),
        fatherName: father[0],
        guardianRelationship: 'FATHER',
        previousSchool: grade > 1 ? 'Fana Primary School' : undefined,
        ...(status === 'DRAFT' && {
          middleName: sibling.middleName,
          lastName: sibling.lastName,
          fatherName: sibling.middleName,
          contactPhone: mother.phone,
        }),
      },
      applicationNumber: sentAt && `APP-${String(COME.length - index).padStart(4, '0')}`,
      submittedAt: sentAt,
      decision,
      decidedAt: decision && sentAt,
      decisionReason: decision && 'Decided by the admissions committee.',
      offerExpiresOn: decision === 'ACCEPT' ? daysAfter(now(), 14) : null,
      interviewAt: status === 'INTERVIEW_SCHEDULED' ? `${daysAfter(now(), 3)}T06:30:00.000Z` : null,
      studentId: null,
      documents: sentAt ? papers(school, `${index + 1}`, status) : [],
      timeline: sentAt ? [{ type: 'SUBMITTED', at: sentAt }] : [],
    };
  });

  return {
    intakes,
    applications,
    /** Notes what happened to an application, as its family and the office read it. */
    note: (application: Application, type: string, note?: string) => {
      // Appending keeps the timeline oldest first. The status is not touched here; callers set it
      // themselves.
      application.timeline.push({ type, note, at: now().toISOString() });
    },
    /** How many places of a year group nobody has been offered yet. */
    placesLeft: ({ id, seats }: Intake, gradeLevelId: string) => {
      // ENROLLED counts beside ACCEPTED, or a seat would come free as soon as the child joined. At
      // the start grade 7 has two accepted for two seats, so none is left; grade 1 has two of 20
      // taken, so 18 are.
      const taken = applications.filter(
        application =>
          application.cycleId === id &&
          application.gradeLevelId === gradeLevelId &&
          ['ACCEPTED', 'ENROLLED'].includes(application.status),
      ).length;
      // The intake must have seats for this grade; without an entry the destructuring throws.
      const { capacity } = seats.find(seat => seat.gradeLevelId === gradeLevelId)!;
      // More offers than seats give 0, not a negative number.
      return Math.max(0, capacity - taken);
    },
  };
});

/**
 * A missing or empty middle name is dropped, so no double space appears.
 */
export const childNameOf = ({ answers: { firstName, middleName, lastName } }: Application) =>
  [firstName, middleName, lastName].filter(Boolean).join(' ');
