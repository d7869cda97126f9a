/*
 * Builds the list of tutors for a school, from applicants to approved and suspended ones, and
 * offers the small functions that show or check one. tutorsOf expands the rows of TUTORS into full
 * records, storing a portrait and papers for each, and adds an empty draft for a newcomer. Records
 * hold only the ids of files; fileOf turns such an id into something that can be opened. missingIn
 * reads the facts alone, so it can be asked again after each change.
 */
import { refuse, type School } from '../area';
import { accountNamed } from './accounts';
import { filesOf } from './files';
import { handout } from './handout';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { phoneOf } from './people';
import { perSchool } from './perSchool';

/** What tutors tell of themselves. They change it when they like. */
export interface TutorFacts {
  photoFileId: string | null;
  headline: string | null;
  bio: string | null;
  qualification: string | null;
  institution: string | null;
  fieldOfStudy: string | null;
  year: number | null;
  experienceYears: number;
  subjects: string[];
  gradeBands: string[];
  languages: string[];
  teachesHome: boolean;
  teachesOnline: boolean;
  city: string | null;
  area: string | null;
  availability: string[];
  hourlyRate: number | null;
  /**
   * This and the two ids after it are papers. Which of the other two an application needs depends
   * on the qualification: a student ID for STUDENT, a certificate otherwise.
   */
  nationalIdFileId: string | null;
  studentIdFileId: string | null;
  certificateFileId: string | null;
  payoutMethod: string | null;
  payoutBank: string | null;
  payoutAccountName: string | null;
  payoutAccount: string | null;
}

export interface Tutor {
  id: string;
  /** The account that the tutor signs in with; most of them never do here. */
  accountId: string | null;
  firstName: string;
  lastName: string;
  email: string;
  phone: string;
  status: 'DRAFT' | 'SUBMITTED' | 'INTERVIEW' | 'APPROVED' | 'REJECTED' | 'SUSPENDED';
  interview: { at: string; mode: string; place: string | null } | null;
  interviewNotes: string | null;
  reviewNote: string | null;
  facts: TutorFacts;
  /**
   * Kept apart from reviews, which holds at most two here, so the count cannot be taken from the
   * length of that list.
   */
  ratingCount: number;
  ratingAvg: number;
  reviews: { id: string; rating: number; by: string; comment: string | null; at: string; hidden: boolean }[];
}

/**
 * Spreading this copies the object but not the lists in it. Give a tutor a new list instead of
 * pushing to the old one, or the entry appears here and in other copies too.
 */
const NOTHING_YET: TutorFacts = {
  photoFileId: null,
  headline: null,
  bio: null,
  qualification: null,
  institution: null,
  fieldOfStudy: null,
  year: null,
  experienceYears: 0,
  subjects: [],
  gradeBands: [],
  languages: [],
  teachesHome: false,
  teachesOnline: false,
  city: null,
  area: null,
  availability: [],
  hourlyRate: null,
  nationalIdFileId: null,
  studentIdFileId: null,
  certificateFileId: null,
  payoutMethod: null,
  payoutBank: null,
  payoutAccountName: null,
  payoutAccount: null,
};

/**
 * The position has a meaning: it sets the id, the years of experience, the payout method and the
 * portrait, and the demo bookings choose tutors by it. The first row gets the account that can
 * sign in. Rows without a status are approved.
 */
const TUTORS: readonly (readonly [
  name: string,
  subjects: string[],
  rate: number | null,
  ratings: number,
  status?: Tutor['status'],
])[] = [
  ['Kaleb Girma', ['MATH', 'PHYSICS', 'HOMEWORK_HELP'], 250, 3],
  ['Hana Tadesse', ['ENGLISH', 'READING', 'AMHARIC', 'HOMEWORK_HELP'], 180, 12],
  ['Gemechu Bekele', ['CHEMISTRY', 'BIOLOGY'], 333, 0],
  ['Mahlet Alemu', ['AFAAN_OROMO', 'AMHARIC'], 200, 5],
  ['Mulugeta Gebre', ['MATH', 'ICT'], 300, 8],
  ['Selamawit Mamo', ['EXAM_PREP', 'MATH', 'ENGLISH', 'PHYSICS'], null, 0],
  ['Biruk Lema', ['MATH', 'CHEMISTRY'], 220, 0, 'SUBMITTED'],
  ['Eden Wolde', ['ENGLISH', 'FRENCH'], 260, 0, 'INTERVIEW'],
  ['Yared Fikadu', ['HISTORY', 'GEOGRAPHY'], 150, 2, 'SUSPENDED'],
];

/** Everybody who teaches through the service or has asked to. */
export const tutorsOf = perSchool(school => {
  const { records, now } = school;
  const files = filesOf(school);
  // Hyphens serve the file name and become spaces in the document. Only the id of the stored file
  // is returned.
  const paper = (name: string, holder: string) =>
    files.keep(`${name}.pdf`, handout(holder, [name.replaceAll('-', ' ')])).id;

  const tutors = TUTORS.map(
    ([name, subjects, hourlyRate, ratingCount, status = 'APPROVED'], index): Tutor => {
      // Needs exactly a first and a last name with one space between; a third word would be lost.
      const [firstName, lastName] = name.split(' ') as [string, string];
      // The one applicant with this status is set up as a student, which also decides the year,
      // the field of study and the kind of paper stored.
      const isStudent = status === 'SUBMITTED';
      // Most values follow from the position, so that cases differ: the second tutor teaches only
      // at home, the third only online, and the others both ways. Odd positions are paid through a
      // bank. The average is 4 plus thirds: position 0 gives 4 + 2/3, position 1 gives 4. With no
      // ratings it is 0, and there are no reviews.
      return {
        id: idOf('tutor', index + 1),
        accountId: index ? null : accountNamed(records, 'tutor').id,
        firstName,
        lastName,
        email: `${firstName.toLowerCase()}@tutors.example`,
        phone: phoneOf(9100 + index),
        status,
        interview:
          status === 'INTERVIEW'
            ? { at: `${daysAfter(now(), 2)}T07:00:00.000Z`, mode: 'IN_PERSON', place: 'Bole office' }
            : null,
        interviewNotes: status === 'APPROVED' ? 'Explains well, and asks before she helps.' : null,
        reviewNote: status === 'SUSPENDED' ? 'Two families waited for lessons that were not given.' : null,
        facts: {
          ...NOTHING_YET,
          headline: 'Patient, and never without an example',
          bio: 'I teach in small steps, with exercises from the national books. Every month you get a short report.',
          qualification: isStudent ? 'STUDENT' : 'GRADUATE',
          institution: 'Addis Ababa University',
          fieldOfStudy: isStudent ? 'Chemical engineering' : 'Education',
          year: isStudent ? 4 : null,
          experienceYears: index + 1,
          subjects: [...subjects],
          gradeBands: ['G5_8', 'G9_10', 'G11_12'],
          languages: ['am', 'en'],
          teachesHome: index !== 2,
          teachesOnline: index !== 1,
          area: 'Bole',
          city: 'Addis Ababa',
          availability: ['MON_EVENING', 'WED_EVENING', 'SAT_MORNING'],
          hourlyRate,
          photoFileId: files.keep(`${firstName}.svg`, portraitOf(index)).id,
          nationalIdFileId: paper('Fayda-ID', name),
          studentIdFileId: isStudent ? paper('Student-ID', name) : null,
          certificateFileId: isStudent ? null : paper('Degree', name),
          payoutMethod: index % 2 ? 'BANK' : 'TELEBIRR',
          payoutBank: index % 2 ? 'Bank of Abay' : null,
          payoutAccountName: name,
          payoutAccount: index % 2 ? '1000 3344 5566' : phoneOf(9100 + index),
        },
        ratingCount,
        ratingAvg: ratingCount && 4 + ((index + 2) % 3) / 3,
        reviews: ratingCount
          ? [
              {
                id: idOf('review', index),
                rating: 5,
                by: 'Almaz T.',
                comment: 'My daughter now likes fractions.',
                at: ago(now(), '12d 19:00'),
                hidden: false,
              },
              {
                id: idOf('review', `${index}b`),
                rating: 4,
                by: 'Dawit H.',
                comment: null,
                at: ago(now(), '40d 08:00'),
                hidden: false,
              },
            ]
          : [],
      };
    },
  );
  // Added last, so that the positions of the tutors before it do not move.
  const newcomer = accountNamed(records, 'new.tutor');
  const [firstName, lastName] = newcomer.displayName.split(' ') as [string, string];
  // With none of the facts filled in, missingIn reports all 14 points for this draft, among them a
  // certificate, as the qualification is not STUDENT.
  tutors.push({
    id: idOf('tutor', 'new'),
    accountId: newcomer.id,
    firstName,
    lastName,
    email: newcomer.email,
    phone: newcomer.phone,
    status: 'DRAFT',
    interview: null,
    interviewNotes: null,
    reviewNote: null,
    facts: { ...NOTHING_YET },
    ratingCount: 0,
    ratingAvg: 0,
    reviews: [],
  });
  return tutors;
});

/**
 * Each position turns the colours by 47 degrees, so a tutor keeps the same picture each time. Hues
 * above 360 wrap round: position 8 gives 376, which is 16.
 */
const portraitOf = (number: number) =>
  new Blob(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><path fill="hsl(${number * 47} 40% 82%)" d="M0 0h96v96H0z"/><path fill="hsl(${number * 47 + 150} 35% 40%)" d="M12 96c0-26 12-36 36-36s36 10 36 36z"/><circle cx="48" cy="42" r="19" fill="#8a5a3b"/><path fill="#231815" d="M28 42a20 20 0 0 1 40 0c-10-9-30-9-40 0z"/></svg>`,
    ],
    { type: 'image/svg+xml' },
  );

/** Families read the first name and one letter of the last. */
export const shownName = ({ firstName, lastName }: Tutor) => `${firstName} ${lastName[0]}.`;

/** A file as its tutor and the team get it. */
export function fileOf(school: School, id: string | null) {
  // Null passes straight through, so a fact that has no file yet can be handed over without a
  // check.
  if (!id) return null;
  const store = filesOf(school);
  const file = store.find(id);
  return { id, name: file.name, url: store.addressOf(file), thumbnailUrl: null };
}

/** What an application lacks before anybody can check it. */
export function missingIn({ facts }: Tutor): string[] {
  // Each entry counts as there if its value is truthy, so an empty text, an empty list or a rate
  // of 0 is missing. One way of teaching is enough. The city is needed in any case, the area only
  // by those who teach at home. A payout needs its method, name and account together.
  const needed: readonly [code: string, isThere: unknown][] = [
    ['photo', facts.photoFileId],
    ['headline', facts.headline],
    ['bio', facts.bio],
    ['qualification', facts.qualification],
    ['subjects', facts.subjects.length],
    ['grades', facts.gradeBands.length],
    ['languages', facts.languages.length],
    ['mode', facts.teachesHome || facts.teachesOnline],
    ['area', facts.city && (facts.area || !facts.teachesHome)],
    ['rate', facts.hourlyRate],
    ['availability', facts.availability.length],
    ['nationalId', facts.nationalIdFileId],
    facts.qualification === 'STUDENT'
      ? ['studentId', facts.studentIdFileId]
      : ['certificate', facts.certificateFileId],
    ['payout', facts.payoutMethod && facts.payoutAccountName && facts.payoutAccount],
  ];
  // The codes come out in the order of the table, and an empty list means that the application is
  // complete.
  return needed.flatMap(([code, isThere]) => (isThere ? [] : [code]));
}

/** The tutor whose account this is. */
export const tutorWith = (tutors: readonly Tutor[], accountId: string) =>
  tutors.find(tutor => tutor.accountId === accountId) ?? refuse('NOT_FOUND', 'You are no tutor here.');
