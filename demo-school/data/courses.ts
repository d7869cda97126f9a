/*
 * Builds the year's teaching from the list of who teaches what: a syllabus per subject and grade,
 * a course per class, and the assignments and quizzes that hang on them. The first class of a
 * grade to come up for a subject fills the syllabus and its quiz, and later ones share it. Courses
 * point to syllabuses by id, assignments to courses, and quizzes to a syllabus and perhaps a
 * course. Other areas get the very arrays built here, so what they change is seen by all readers.
 * Generated ids depend on names, codes and places, which must stay distinct within their kind.
 */
import { schoolClock } from '@/domain';
import { chapterTitle } from '@/domain/courseMaterials';
import { find, may, type School } from '../area';
import { accountIdOf, type Account } from './accounts';
import type { Section } from './classes';
import { filesOf } from './files';
import { handout } from './handout';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';
import { PICTURES } from './pictures';
import { pupilsOf } from './pupils';
import { questionsOn } from './questions';
import type { GradeLevel, Subject } from './subjects';
import { CHAPTERS, HOMEWORK } from './syllabus';
import { SCHOOL_DAYS } from './timetable';
import { activeYear } from './years';

export interface Chapter {
  id: string;
  title: string;
  description: string | null;
  startsOn: string | null;
  endsOn: string | null;
  isPublished: boolean;
}

/**
 * Which of body, url and fileId is filled goes with kind: in the materials made below, TEXT has a
 * body, LINK a url and FILE a fileId, and the others stay null.
 */
export interface Material {
  id: string;
  /** Its chapter; none when it is for the whole subject. */
  unitId: string | null;
  kind: 'FILE' | 'VIDEO' | 'TEXT' | 'LINK';
  title: string;
  description: string | null;
  body: string | null;
  url: string | null;
  fileId: string | null;
  isPublished: boolean;
}

/** What a year group learns in a subject in one year. All its classes follow it. */
export interface Syllabus {
  id: string;
  subjectId: string;
  gradeId: string;
  academicYearId: string;
  description: string | null;
  /** The account of who writes it. */
  ownerId: string | null;
  isPublished: boolean;
  units: Chapter[];
  resources: Material[];
  /** None since the year began. */
  updatedAt: string | null;
}

/**
 * The leader is one of studentIds, not an extra person.
 */
export interface StudentGroup {
  id: string;
  name: string;
  leaderId: string;
  studentIds: string[];
}

/** A subject as one class is taught it. */
export interface Course {
  id: string;
  sectionId: string;
  subjectId: string;
  academicYearId: string;
  syllabusId: string;
  /** The account of who teaches it. */
  teacherId: string;
  description: string | null;
  isPublished: boolean;
  /** The chapters that the class has been through, each with the day. */
  coveredOn: Map<string, string>;
  groups: StudentGroup[];
}

export type ContentStatus = 'DRAFT' | 'PUBLISHED' | 'CLOSED' | 'ARCHIVED';

/**
 * In the hand-ins made below, score and feedback are null until the status is GRADED.
 */
export interface HandIn {
  id: string;
  /** Who handed it in; of a group, its leader. */
  studentId: string;
  status: 'SUBMITTED' | 'GRADED';
  score: number | null;
  feedback: string | null;
  submittedAt: string;
  isLate: boolean;
  body: string | null;
  linkUrl: string | null;
  fileIds: string[];
}

export interface Assignment {
  id: string;
  courseId: string;
  title: string;
  instructions: string | null;
  kind: 'HOMEWORK' | 'PROJECT' | 'ESSAY' | 'PRACTICAL' | 'PRESENTATION' | 'OTHER';
  maxScore: number;
  assignedOn: string;
  dueAt: string;
  allowsLate: boolean;
  isGroupWork: boolean;
  submissionKind: 'TEXT' | 'FILE' | 'TEXT_AND_FILE' | 'TEXT_OR_FILE' | 'LINK' | 'ON_PAPER';
  allowedFileTypes: string[];
  maxFiles: number;
  maxWords: number | null;
  status: ContentStatus;
  handIns: HandIn[];
}

/**
 * Choice questions carry options and leave acceptedAnswers empty. SHORT_ANSWER is the other way
 * round, and with no accepted answers either there is nothing to compare a reply with.
 */
export interface QuizQuestion {
  id: string;
  kind: 'MULTIPLE_CHOICE' | 'MULTIPLE_ANSWER' | 'TRUE_FALSE' | 'SHORT_ANSWER';
  prompt: string;
  points: number;
  sequence: number;
  explanation: string | null;
  imageFileId?: string | null;
  options: { id: string; label: string; isCorrect: boolean; sequence: number }[];
  acceptedAnswers: string[];
}

/**
 * A second try is a record of its own with the same studentId and the next attemptNumber. While
 * submittedAt is null the pupil is still at it.
 */
export interface QuizAttempt {
  id: string;
  studentId: string;
  attemptNumber: number;
  startedAt: string;
  submittedAt: string | null;
  answers: { questionId: string; selectedOptionIds: string[]; textAnswer?: string }[];
  /** None until it is marked. */
  score: number | null;
  needsMarking: boolean;
}

/**
 * syllabusId is set in both cases, so a class's own quiz can also be found through its year
 * group's syllabus.
 */
export interface Quiz {
  id: string;
  /** The class whose own quiz it is; none when the whole year group sits it. */
  courseId: string | null;
  syllabusId: string;
  title: string;
  instructions: string | null;
  timeLimitMinutes: number | null;
  maxAttempts: number;
  passMarkPercent: number;
  revealAnswers: 'NEVER' | 'AFTER_ATTEMPT' | 'AFTER_CLOSE';
  shuffleQuestions: boolean;
  opensAt: string | null;
  closesAt: string | null;
  status: ContentStatus;
  questions: QuizQuestion[];
  attempts: QuizAttempt[];
}

/** What is taught, set and handed in this year, for every area that reads or changes it. */
export const coursesOf = perSchool(school => {
  const syllabuses: Syllabus[] = [];
  const courses: Course[] = [];
  const assignments: Assignment[] = [];
  const quizzes: Quiz[] = [];
  const { records } = school;

  /** The syllabus of a subject in a year group; it begins empty when its first course is opened. */
  const syllabusFor = (subjectId: string, gradeId: string, academicYearId: string): Syllabus => {
    // All three ids have to match; subject and grade alone would mix the syllabuses of different
    // years.
    const known = syllabuses.find(
      each =>
        each.subjectId === subjectId && each.gradeId === gradeId && each.academicYearId === academicYearId,
    );
    if (known) return known;
    const syllabus: Syllabus = {
      id: idOf('syllabus', `${academicYearId} ${gradeId} ${subjectId}`),
      subjectId,
      gradeId,
      academicYearId,
      description: null,
      ownerId: null,
      isPublished: false,
      units: [],
      resources: [],
      updatedAt: null,
    };
    syllabuses.push(syllabus);
    return syllabus;
  };

  // Needs an active year. The loop below likewise needs a login for each member of staff who
  // teaches, because a course stores the account and not the person.
  const yearId = activeYear(records)!.id;
  for (const { sectionId, subjectId, staffId } of records.teaching) {
    const section = find(records.sections, sectionId);
    const subject = find(records.subjects, subjectId);
    const grade = find(records.grades, section.gradeId);
    const teacherId = accountIdOf(records, staffId)!;
    const syllabus = syllabusFor(subjectId, grade.id, yearId);
    // Empty units mark a syllabus that was only just opened. For a grade with classes A and B the
    // second one skips this block, so the content and the quiz are made once, and the teacher of
    // the first class becomes the owner.
    if (!syllabus.units.length) {
      // Fills the object in place because it is already in the syllabuses list; a new object would
      // leave the empty one there.
      Object.assign(syllabus, contentOf(school, subject, grade));
      // Nobody has taken on information technology in the last year yet.
      if (grade.sequence < 12 || subject.code !== 'ICT') Object.assign(syllabus, writtenBy(teacherId));
      quizzes.push(...gradeQuiz(school, syllabus, subject));
    }
    // The oldest class has no room for mathematics yet, so that somebody can open one.
    if (section.name === '12A' && subject.code === 'MAT') continue;
    // Sections 9A and 9B would each get a course of their own on one shared syllabus. The first
    // two chapters count as covered, 40 and 12 days ago (0 * 28 - 40 and 1 * 28 - 40). Mathematics
    // in 11A stays unpublished, and groups exist in mathematics only.
    const course: Course = {
      id: idOf('course', `${section.name} ${subject.code}`),
      sectionId,
      subjectId,
      academicYearId: yearId,
      syllabusId: syllabus.id,
      teacherId,
      description: null,
      isPublished: !(section.name === '11A' && subject.code === 'MAT'),
      coveredOn: new Map(
        syllabus.units.slice(0, 2).map(({ id }, index) => [id, daysAfter(school.now(), index * 28 - 40)]),
      ),
      groups: subject.code === 'MAT' ? groupsOf(school, section) : [],
    };
    courses.push(course);
    if (section.name === '9A' && subject.code === 'GEO') quizzes.push(classQuiz(school, course));
    assignments.push(...workFor(school, course, section, subject, grade));
  }

  // syllabusFor goes out together with the lists because it searches and extends that same
  // syllabuses array. A course opened later thus joins the syllabus its year group has, or starts
  // an empty one.
  return { syllabuses, courses, assignments, quizzes, syllabusFor };
});

/** Teachers have their own courses, the office has all of them. */
export function coursesOfAccount(school: School, account: Account): Course[] {
  // For those who have all courses this returns the school's own array, not a copy, so sorting or
  // changing the result would change it for everyone. The filtered list is a new array, but its
  // courses are the shared objects.
  const { courses } = coursesOf(school);
  const hasAll = !account.roles.includes('TEACHER') || may(account, 'lms:view', 'FULL');
  return hasAll ? courses : courses.filter(({ teacherId }) => teacherId === account.id);
}

/** The materials of a syllabus with what there is to say about their files. */
export function materialsIn(school: School, { resources }: Syllabus) {
  const files = filesOf(school);
  return resources.map(material => {
    // Without a fileId, or when the file can't be found, file is falsy and the spread below adds
    // nothing, so such a material has no file key at all.
    const file = material.fileId && files.find(material.fileId);
    return {
      ...material,
      ...(file && {
        file: {
          url: files.addressOf(file),
          name: file.name,
          mimeType: file.mimeType,
          sizeBytes: file.content.size,
        },
      }),
    };
  });
}

/**
 * Owner and publication go together: a syllabus that nobody has taken on stays a draft.
 */
const writtenBy = (ownerId: string) => ({ ownerId, isPublished: true });

/**
 * Makes the chapters and materials of one syllabus. The key, such as "9 GEO", goes into each id,
 * so the same title in another grade or subject gets a different one.
 */
function contentOf(school: School, { name, code }: Subject, grade: GradeLevel) {
  const files = filesOf(school);
  const key = `${grade.sequence} ${code}`;
  // The first four chapters are published and any after them are not.
  const units = (CHAPTERS[code] ?? []).map((title, index): Chapter => ({
    id: idOf('chapter', `${key} ${index + 1}`),
    title,
    description: null,
    startsOn: null,
    endsOn: null,
    isPublished: index < 4,
  }));
  // The id rests on key and title, so titles have to differ within a syllabus, even across
  // chapters.
  const material = (
    title: string,
    unitId: string | null,
    kind: Material['kind'],
    more: Partial<Material>,
  ) => ({
    id: idOf('material', `${key} ${title}`),
    unitId,
    kind,
    title,
    description: null,
    body: null,
    url: null,
    fileId: null,
    isPublished: true,
    ...more,
  });
  // Writes the lines into a PDF headed with subject and grade, keeps it among the school's files
  // and returns the file's id for use as fileId.
  const paper = (title: string, lines: readonly string[]) =>
    files.keep(`${title}.pdf`, handout(`${name}, ${grade.name}`, lines)).id;
  // The materials below hang on these three, so each subject that is taught needs at least three
  // titles in CHAPTERS. With fewer, reading the id fails and the courses can't be built.
  const [first, second, third] = units;
  const resources: Material[] = [
    material('What we learn this year', null, 'FILE', {
      description: 'The chapters and when we come to them',
      fileId: paper('What we learn this year', [
        'In this order:',
        ...units.map((_, index) => `Chapter ${index + 1}`),
      ]),
    }),
    material('Handout', first.id, 'FILE', {
      fileId: paper('Handout', ['Read this before the first lesson.', 'Bring your questions to class.']),
    }),
    material('What to remember', first.id, 'TEXT', {
      description: 'One page before the test',
      body: `${chapterTitle(first.title)}\n\nRead the chapter once more and say each paragraph in your own words. Write down the three words that are new to you, with an example for each.\n\nThen do the exercises at its end without the book. What you could not do is what you learn tomorrow.`,
    }),
    material('A lesson to watch', second.id, 'LINK', { url: 'https://www.youtube.com/watch?v=selam-lesson' }),
    material('The textbook online', second.id, 'LINK', { url: 'https://books.selam.example/textbooks' }),
    material('Answers to the exercises', third.id, 'FILE', {
      isPublished: false,
      fileId: paper('Answers to the exercises', ['1. b', '2. d', '3. a', '4. a']),
    }),
  ];
  return { units, resources };
}

/** Two groups of five; the rest of the class is in none yet. */
const groupsOf = ({ records }: School, section: Section): StudentGroup[] =>
  ['Group A — the water project', 'Group B — the school garden'].map((name, index) => {
    // Index 0 takes the pupils at places 0 to 4, index 1 those at 5 to 9, so nobody is in both
    // groups. The first of each five leads, which means that a class needs at least six pupils for
    // the second group to have a leader.
    const studentIds = pupilsOf(records, section.id)
      .slice(index * 5, index * 5 + 5)
      .map(({ id }) => id);
    return { id: idOf('group', `${section.name} ${index + 1}`), name, leaderId: studentIds[0], studentIds };
  });

/** Five in the afternoon, a number of school days from now. */
function inSchoolDays({ records, now }: School, count: number) {
  const day = new Date(now());
  // The day moves on each time round, but only a school day uses up the count. If the school week
  // runs from Monday to Friday, a count of 1 on a Friday passes over the weekend and ends on
  // Monday. A count of 0 stays on today, and the loop can end only if SCHOOL_DAYS holds at least
  // one day.
  for (let left = count; left > 0;) {
    day.setUTCDate(day.getUTCDate() + 1);
    if (SCHOOL_DAYS.includes(schoolClock(records.school.timezone, day).isoDay)) left--;
  }
  // The hour is fixed in UTC; 14:00 is five in the afternoon at three hours ahead of it. The
  // school's timezone matters above for the weekday, not for this hour.
  return `${daysAfter(day, 0)}T14:00:00.000Z`;
}

/** How homework reaches the teacher, where a subject has its own way. */
const HOW: Readonly<Record<string, Partial<Assignment>>> = {
  ENG: {
    kind: 'ESSAY',
    submissionKind: 'TEXT',
    maxWords: 150,
    instructions: 'Say what you think, give two reasons, and end with what should be done.',
  },
  HIS: { submissionKind: 'ON_PAPER' },
  GEO: { kind: 'PROJECT', submissionKind: 'FILE', allowedFileTypes: ['jpg', 'jpeg', 'png', 'pdf'] },
};

/** What the class has to do these days, and in mathematics also what it has handed in and what is to come. */
function workFor(
  school: School,
  { id: courseId }: Course,
  section: Section,
  { code }: Subject,
  grade: GradeLevel,
): Assignment[] {
  const now = school.now();
  // The defaults describe homework that is over, due two days ago at 17:00, and "Measure your
  // classroom" relies on that. Work that is still to be done has to pass its own dueAt.
  const work = (title: string, more: Partial<Assignment>): Assignment => ({
    id: idOf('assignment', `${section.name} ${code} ${title}`),
    courseId,
    title,
    instructions: null,
    kind: 'HOMEWORK',
    maxScore: 20,
    assignedOn: daysAfter(now, -1),
    dueAt: ago(now, '2d 17:00'),
    allowsLate: true,
    isGroupWork: false,
    submissionKind: 'TEXT_OR_FILE',
    allowedFileTypes: [],
    maxFiles: 3,
    maxWords: null,
    status: 'PUBLISHED',
    handIns: [],
    ...more,
  });
  // A row of HOMEWORK starts with the highest grade it is for, followed by its tasks. The first
  // row that reaches the grade wins, so the rows must go up in grade and the last must cover the
  // oldest class.
  const [, ...set] = HOMEWORK.find(([toGrade]) => grade.sequence <= toGrade)!;
  // The days are school days until the work is due. HOW is spread last and refines the defaults by
  // subject, so an English task becomes an essay of at most 150 words; a subject without an entry
  // adds nothing.
  const due = set
    .filter(([subject]) => subject === code)
    .map(([, title, days]) => work(title, { dueAt: inSchoolDays(school, days), ...HOW[code] }));
  if (code !== 'MAT') return due;
  return [
    ...due,
    work('Measure your classroom', {
      instructions: 'Measure the room and draw its plan to scale. Write down how you worked.',
      assignedOn: daysAfter(now, -9),
      handIns: handInsOf(school, section),
    }),
    work('Plan a water tank for the school', {
      kind: 'PROJECT',
      maxScore: 50,
      isGroupWork: true,
      dueAt: inSchoolDays(school, 15),
      status: 'DRAFT',
    }),
  ];
}

/** Nine of ten have handed in, a third of them is marked. */
const handInsOf = (school: School, section: Section): HandIn[] => {
  const { records, now } = school;
  // The plan is kept once for the class, and all hand-ins that have a file point to the same id.
  const plan = filesOf(school).keep(
    'Plan of our room.pdf',
    handout('Our classroom', ['Drawn at 1 : 50.']),
  ).id;
  // Leaves out places 4, 14, 24 and so on. The place in the map that follows is counted anew among
  // those who remain, so the pupil after the first gap is 4 there and not 5.
  return pupilsOf(records, section.id)
    .filter((_, place) => place % 10 !== 4)
    .map((pupil, place) => {
      // Places 0, 3, 6 and on are marked, with scores that alternate: place 0 gives 11, place 3
      // gives 11 + 15 % 10 = 16, place 6 gives 11 again, all within the 20 points of the
      // assignment.
      const isMarked = place % 3 === 0;
      // Places 5, 16, 27 and on are late: they hand in one day ago, after the due time two days
      // ago, while the others did so three days ago.
      const isLate = place % 11 === 5;
      // The id rests on the student number alone, which is enough while a pupil has one generated
      // hand-in. Using this for a second assignment would repeat the ids.
      return {
        id: idOf('hand-in', pupil.studentNumber),
        studentId: pupil.id,
        status: isMarked ? 'GRADED' : 'SUBMITTED',
        score: isMarked ? 11 + ((place * 5) % 10) : null,
        feedback: isMarked ? 'Good. Write the units next to each length.' : null,
        submittedAt: ago(now(), isLate ? '1d 19:20' : '3d 18:05'),
        isLate,
        body: `Our room is ${7 + (place % 3)} m long and ${5 + (place % 2)} m wide. I drew it at 1 : 50.`,
        linkUrl: place % 5 === 2 ? 'https://sites.selam.example/our-classroom' : null,
        fileIds: place % 2 ? [plan] : [],
      };
    });
};

/** What the whole year group sits, where the school has questions on the subject. */
function gradeQuiz(school: School, syllabus: Syllabus, { code }: Subject): Quiz[] {
  const { now } = school;
  const questions = questionsOn(code, 5);
  // An empty list lets the caller spread the result without a check, and no quiz appears for the
  // subject.
  if (!questions.length) return [];
  const id = idOf('quiz', syllabus.id);
  // The title needs the first chapter, so the syllabus must have been filled before. right is the
  // place of the correct option in the list. Mathematics gets a written question as well, whose
  // sequence is the number of questions before it: after 0 to 4 comes 5. Five questions at 1 point
  // and that one at 2 make 7 points.
  return [
    {
      id,
      courseId: null,
      syllabusId: syllabus.id,
      title: `${chapterTitle(syllabus.units[0].title)}: what do you know?`,
      instructions: null,
      timeLimitMinutes: 10,
      maxAttempts: 2,
      passMarkPercent: 50,
      revealAnswers: 'AFTER_ATTEMPT',
      shuffleQuestions: false,
      opensAt: ago(now(), '2d 08:00'),
      closesAt: `${daysAfter(now(), 7)}T14:00:00.000Z`,
      status: 'PUBLISHED',
      questions: [
        ...questions.map(({ ask, options, right }, sequence): QuizQuestion => ({
          id: idOf('quiz question', `${id} ${sequence}`),
          kind: 'MULTIPLE_CHOICE',
          prompt: ask,
          points: 1,
          sequence,
          explanation: null,
          options: options.map((label, place) => ({
            id: idOf('quiz option', `${id} ${sequence} ${place}`),
            label,
            isCorrect: place === right,
            sequence: place,
          })),
          acceptedAnswers: [],
        })),
        ...(code === 'MAT' ? [written(id, questions.length)] : []),
      ],
      attempts: code === 'MAT' ? attemptsAt(school, id, syllabus.gradeId) : [],
    },
  ];
}

/** A class's own quiz, without a clock, with a question of each kind. */
function classQuiz(school: School, { id: courseId, syllabusId }: Course): Quiz {
  const id = idOf('quiz', courseId);
  // PICTURES must contain one whose name starts with "map", because its name and content are used
  // below without a check.
  const map = PICTURES.find(({ name }) => name.startsWith('map'))!;
  // Sorting the labels mixes right and wrong ones, so that the right answers don't simply come
  // first: the true or false question lists False before True. Whether an option is correct is
  // looked up by its label afterwards, so no label may be in both lists.
  const choice = (
    kind: QuizQuestion['kind'],
    prompt: string,
    right: readonly string[],
    wrong: readonly string[],
  ) => ({
    kind,
    prompt,
    options: [...right, ...wrong].sort().map((label, sequence) => ({
      id: idOf('quiz option', `${id} ${prompt} ${label}`),
      label,
      isCorrect: right.includes(label),
      sequence,
    })),
  });
  // These are only the parts that differ; the ids, points and sequence are added when the quiz is
  // put together, from each question's place in this list.
  const questions: Pick<QuizQuestion, 'kind' | 'prompt' | 'options' | 'imageFileId'>[] = [
    {
      ...choice('TRUE_FALSE', 'The yellow line on this map is a road.', ['True'], ['False']),
      imageFileId: filesOf(school).keep(map.name, map.content).id,
    },
    choice(
      'MULTIPLE_ANSWER',
      'What does every map need?',
      ['A key to its signs', 'A scale'],
      ['A photograph', 'The name of a country'],
    ),
    { kind: 'SHORT_ANSWER', prompt: 'How do you find north without a compass?', options: [] },
  ];
  return {
    id,
    courseId,
    syllabusId,
    title: 'Maps in five minutes',
    instructions: 'You may use the map on the classroom wall.',
    timeLimitMinutes: null,
    maxAttempts: 1,
    passMarkPercent: 50,
    revealAnswers: 'NEVER',
    shuffleQuestions: false,
    opensAt: null,
    closesAt: null,
    status: 'PUBLISHED',
    questions: questions.map((question, sequence) => ({
      ...question,
      id: idOf('quiz question', `${id} ${sequence}`),
      points: 1,
      sequence,
      explanation: null,
      acceptedAnswers: [],
    })),
    attempts: [],
  };
}

/** A question that takes an answer in words; what it doesn't know, a person marks. */
const written = (quizId: string, sequence: number): QuizQuestion => ({
  id: idOf('quiz question', `${quizId} ${sequence}`),
  kind: 'SHORT_ANSWER',
  prompt: 'Write ¾ as a decimal.',
  points: 2,
  sequence,
  explanation: 'Three divided by four.',
  options: [],
  acceptedAnswers: ['0.75', '0,75'],
});

/** Some have sat it already, one twice, and one is at it. None of them are people that somebody signs in as. */
function attemptsAt({ records, now }: School, quizId: string, gradeId: string): QuizAttempt[] {
  // One entry is one attempt, out of the 7 points that mathematics can reach with five questions
  // and the written one. Null is the attempt still going on.
  const scores = [6, 2, 5, 3, 1, 7, null];
  // Passes over the first five pupils of the grade. The attempts reach up to index 6 of what is
  // left, so the grade needs at least 12 pupils.
  const pupils = records.pupils.filter(pupil => pupil.gradeId === gradeId).slice(5);
  return scores.map((score, place) => {
    // Place 5 is the second try of the pupil at place 4, who went from 1 point to 7. The pupil at
    // index 5 therefore has no attempt, and the open one belongs to index 6.
    const isSecond = place === 5;
    // Finished attempts began yesterday on the hour, from 10:00 for place 0 to 15:00 for place 5,
    // and took 8 minutes. The open one began 4 minutes ago. Both fit the quiz's limit of 10
    // minutes, so a shorter limit would need other times here.
    return {
      id: idOf('quiz attempt', `${quizId} ${place}`),
      studentId: pupils[isSecond ? 4 : place]!.id,
      attemptNumber: isSecond ? 2 : 1,
      startedAt: ago(now(), score === null ? '4m' : `1d ${10 + place}:00`),
      submittedAt: score === null ? null : ago(now(), `1d ${10 + place}:08`),
      answers: [],
      score,
      needsMarking: place === 3,
    };
  });
}
