/*
 * Sets up a school's clubs with memberships, entry questions, applications and activities, all
 * held in one ClubBooks object that also decides who may join. Records refer to each other by ids
 * that idOf derives from a club's code and a further key, so the helpers can link to a club or
 * question without looking it up. The starting memberships are written straight into the list and
 * skip the checks in join. Pupils and some staff are chosen by their place in the school's
 * records, which ties the result to the order of those lists.
 */
import { randomUUID } from 'node:crypto';
import type { ClubActivity, ClubCategory, ClubRole } from '@/client/endpoints/operations';
import { refuse, type School } from '../area';
import { filesOf } from './files';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { fullName } from './people';
import { perSchool } from './perSchool';
import { coverPicture } from './clubPicture';

export interface Club {
  id: string;
  code: string;
  name: string;
  category: ClubCategory;
  description: string | null;
  meetingSchedule: string | null;
  meetingPlace: string | null;
  capacity: number | null;
  /**
   * An amount as decimal text, such as '320.50'; a club that states none gets '0'.
   */
  feePerTerm: string;
  isActive: boolean;
  /** The member of staff who runs it. */
  staffId: string | null;
}

export interface Membership {
  id: string;
  clubId: string;
  pupilId: string;
  role: ClubRole;
  joinedOn: string;
}

/**
 * The questions a club puts to applicants, numbered from 1 within the club by sequence.
 */
export interface Question {
  id: string;
  clubId: string;
  prompt: string;
  isRequired: boolean;
  sequence: number;
}

/**
 * Each answer carries the wording of its question beside the id, so it can be read even where
 * questionId is null.
 */
export interface Application {
  id: string;
  clubId: string;
  pupilId: string;
  status: 'PENDING' | 'ACCEPTED' | 'DECLINED' | 'WITHDRAWN';
  createdAt: string;
  answers: { questionId: string | null; prompt: string; answer: string }[];
  decisionNote: string | null;
}

/**
 * Photos are held as ids of kept files in place of the photos of ClubActivity.
 */
export interface Activity extends Omit<ClubActivity, 'photos'> {
  clubId: string;
  photoFileIds: string[];
}

/** The clubs with their members, who asks to join, and what they do. */
export class ClubBooks {
  readonly clubs: Club[] = [];
  /**
   * Not readonly like clubs, because the setup below replaces the whole array when it filters a
   * pupil out. Read it through the object each time, since a reference kept from before would go
   * stale.
   */
  memberships: Membership[] = [];
  questions: Question[] = [];
  readonly applications: Application[] = [];
  readonly activities: Activity[] = [];

  membersOf = (clubId: string) => this.memberships.filter(member => member.clubId === clubId);
  /**
   * Null means no limit, which is different from 0, a full club. With 24 places and 21 members it
   * gives 3; the floor at 0 covers a club whose capacity is below its number of members.
   */
  placesLeft = ({ id, capacity }: Club) =>
    capacity === null ? null : Math.max(0, capacity - this.membersOf(id).length);

  /** Lets a pupil in, or says why not: a club never takes more than it has places. */
  join(club: Club, pupilId: string, role: ClubRole, joinedOn: string) {
    // Membership is checked before places, so a member of a full club hears that they are in
    // already. Both checks count on refuse to end the call, as nothing else stops the push below.
    if (this.membersOf(club.id).some(member => member.pupilId === pupilId)) {
      refuse('CONFLICT', 'Is a member already.');
    }
    if (this.placesLeft(club) === 0) refuse('CONFLICT', `${club.name} is full.`);
    this.memberships.push({ id: randomUUID(), clubId: club.id, pupilId, role, joinedOn });
  }
}

/**
 * members is the number of memberships to generate, not a field of Club. Whatever else an entry
 * leaves out gets its default in clubsOf.
 */
const CLUBS: readonly (Partial<Club> & Pick<Club, 'code' | 'name' | 'category'> & { members: number })[] = [
  {
    code: 'DEBATE',
    name: 'Debate society',
    category: 'ACADEMIC',
    description: 'We argue about everything, politely, and go to the city’s finals in spring.',
    meetingSchedule: 'Thursdays, after lessons',
    meetingPlace: 'Room 12',
    capacity: 24,
    members: 21,
  },
  {
    code: 'FOOT',
    name: 'Football',
    category: 'SPORT',
    description: 'Training for the league of the schools of Bole.',
    meetingSchedule: 'Mondays and Wednesdays, 16:00',
    meetingPlace: 'The field',
    capacity: 22,
    feePerTerm: '150',
    members: 22,
  },
  {
    code: 'CHOIR',
    name: 'Choir',
    category: 'ARTS',
    meetingSchedule: 'Fridays, second break',
    meetingPlace: 'The hall',
    members: 34,
  },
  {
    code: 'ROBOT',
    name: 'Robotics',
    category: 'TECHNOLOGY',
    description: 'Small machines that find their own way out of the room.',
    meetingSchedule: 'Tuesdays, 16:00',
    capacity: 12,
    feePerTerm: '320.50',
    members: 9,
  },
  { code: 'GREEN', name: 'Green yard', category: 'SERVICE', isActive: false, members: 1 },
];

export const clubsOf = perSchool((school: School) => {
  const { records, now } = school;
  const { pupils, staff } = records;
  const books = new ClubBooks();
  const teacher = staff.find(({ jobTitle }) => jobTitle === 'Teacher')!;
  const clubNamed = (code: string) => idOf('club', code);

  // Splits members off so that it doesn't end up in the club. The entry is spread over the
  // defaults, and id comes last. Where index % 3 is 0, here DEBATE and ROBOT, the first teacher
  // runs the club; the others take staff from place 22 + index, so FOOT gets place 23.
  CLUBS.forEach(({ members, ...club }, index) => {
    const id = clubNamed(club.code);
    books.clubs.push({
      description: null,
      meetingSchedule: null,
      meetingPlace: null,
      capacity: null,
      feePerTerm: '0',
      isActive: true,
      staffId: index % 3 ? staff[22 + index].id : teacher.id,
      ...club,
      id,
    });
    // Members come from places 300 to 589 of the pupils, active ones only. The loop steps through
    // them by 7 from a start of index * 31: football begins at 31, 38, 45. Within a club nobody
    // repeats as long as this list has more than 231 pupils, the distance to the choir's 34th
    // member (33 * 7). The first member leads the club and joined 60 days ago, each later one a
    // day after the one before.
    const older = pupils.slice(300, 590).filter(({ status }) => status === 'ACTIVE');
    for (let place = 0; place < members; place++) {
      books.memberships.push({
        id: idOf('club member', `${club.code} ${place}`),
        clubId: id,
        pupilId: older[(index * 31 + place * 7) % older.length].id,
        role: place === 0 ? (club.category === 'SPORT' ? 'CAPTAIN' : 'PRESIDENT') : 'MEMBER',
        joinedOn: daysAfter(now(), -60 + place),
      });
    }
  });

  // The pupil people sign in as sings, and would like to debate.
  const pupil = pupils[460];
  // The loop above may have put this pupil into any club. Removing those rows first keeps the
  // choir membership added below from being a second one, and keeps the pupil out of the debate
  // society.
  books.memberships = books.memberships.filter(({ pupilId }) => pupilId !== pupil.id);
  books.memberships.push({
    id: idOf('club member', 'CHOIR student'),
    clubId: clubNamed('CHOIR'),
    pupilId: pupil.id,
    role: 'SECRETARY',
    joinedOn: daysAfter(now(), -40),
  });

  // The id is made of code and sequence, so a sequence may be used once per club.
  const ask = (code: string, prompt: string, sequence: number, isRequired = true) =>
    books.questions.push({
      id: idOf('club question', `${code} ${sequence}`),
      clubId: clubNamed(code),
      prompt,
      isRequired,
      sequence,
    });
  ask('ROBOT', 'What would you like to build?', 1);
  ask('ROBOT', 'Have you written a program before?', 2, false);
  ask('DEBATE', 'Why do you want to join?', 1);

  const wish = (code: string, place: number, more: Partial<Application>) =>
    books.applications.push({
      id: idOf('club application', `${code} ${place}`),
      clubId: clubNamed(code),
      pupilId: pupils[place].id,
      status: 'PENDING',
      createdAt: ago(now(), '2d 13:10'),
      answers: [],
      decisionNote: null,
      ...more,
    });
  // Rebuilds the id that ask gave the debate question with sequence 1. If that number or the
  // wording changes there, it has to change here too.
  const why = { questionId: idOf('club question', 'DEBATE 1'), prompt: 'Why do you want to join?' };
  wish('DEBATE', 471, { answers: [{ ...why, answer: 'My sister says I argue all day anyway.' }] });
  wish('DEBATE', 503, { answers: [{ ...why, answer: '' }] });
  wish('FOOT', 460, {
    status: 'DECLINED',
    createdAt: ago(now(), '30d 10:00'),
    decisionNote: 'We are full this term — do ask again in February.',
  });

  // Keeps a drawn picture among the school's files and hands back its id, which is what
  // photoFileIds needs.
  const picture = (name: string, hue: number) =>
    filesOf(school).keep(`${name}.svg`, coverPicture(hue), { purpose: 'photo' }).id;
  // inDays counts from today, negative for the past: 9 is a concert to come, -33 a festival that
  // is over. The id is made of code and title, so a club can't use a title twice here.
  const post = (code: string, title: string, inDays: number, more: Partial<Activity>) =>
    books.activities.push({
      id: idOf('club activity', `${code} ${title}`),
      clubId: clubNamed(code),
      title,
      kind: 'MEETING',
      heldOn: daysAfter(now(), inDays),
      startsAt: null,
      endsAt: null,
      place: null,
      description: null,
      outcome: null,
      photoFileIds: [],
      ...more,
    });
  post('CHOIR', 'Concert for the families', 9, {
    kind: 'PERFORMANCE',
    startsAt: '17:30',
    endsAt: '19:00',
    place: 'The hall',
    description: 'White shirts, and be there an hour before.',
  });
  post('CHOIR', 'Rehearsal with the drums', 3, { kind: 'TRAINING', startsAt: '10:40' });
  post('CHOIR', 'Singing at the hospital', -12, {
    kind: 'SERVICE',
    place: 'Bole hospital',
    outcome: 'Two wards, eleven songs, and an invitation for next year.',
    photoFileIds: [picture('ward', 150)],
  });
  post('CHOIR', 'City festival', -33, {
    kind: 'COMPETITION',
    outcome: 'Second of fourteen choirs.',
    photoFileIds: [picture('stage', 20), picture('medal', 45), picture('bus', 210)],
  });
  post('DEBATE', 'Should homework be abolished?', -5, { outcome: 'The house said yes, 14 to 7.' });
  return books;
});

/** The pupil as a club's staff read of them. */
export function applicantOf({ records }: School, pupilId: string) {
  // The pupil must exist, while a grade or class that can't be found becomes null.
  const pupil = records.pupils.find(({ id }) => id === pupilId)!;
  return {
    name: fullName(pupil),
    studentNumber: pupil.studentNumber,
    gradeLevel: records.grades.find(({ id }) => id === pupil.gradeId)?.name ?? null,
    section: records.sections.find(({ id }) => id === pupil.sectionId)?.name ?? null,
  };
}
