/*
 * Serves the results that are out: the list by term, the report card, the year card and the
 * pictures of both. cardsOf is the common source: it asks the gradebook for a card in each term,
 * and cardOf and yearOf narrow its answer to one term or one finished year. Two collections live
 * as long as the area: the results already opened and the addresses of pictures already drawn.
 * Years and terms are compared by identity, so they must stay the objects from the records.
 */
import { fields, find, refuse, type Area, type Call } from '../../area';
import { appealsOf } from '../../data/appeals';
import { pictureOf, type PictureCard } from '../../data/cardPicture';
import { yearsOf } from '../../data/classes';
import { filesOf } from '../../data/files';
import { marksOf, type Work } from '../../data/marks';
import { childOf, type Pupil } from '../../data/pupils';
import type { Term } from '../../data/years';

/** The results that are out, as families see them. */
const results: Area = school => {
  const { records, get, post } = school;
  const marks = marksOf(school);
  const files = filesOf(school);
  // Fills up through the reveal route and is read by isSealed. It holds result ids without the
  // account, so a result opened by one guardian is open for the whole family.
  const opened = new Set<string>();

  /** The cards of a child with results that are out, the first term first. */
  const cardsOf = async ({ enrolmentId }: Pupil, ask: Call['ask']): Promise<PublishedCard[]> => {
    // The records keep the latest year first, and reversing them puts the earliest term at the
    // front. toReversed makes a copy; reverse would turn the shared records round for everyone.
    const terms = records.years.toReversed().flatMap(year => year.terms.map(term => ({ year, term })));
    const cards = await Promise.all(
      terms.map(async place => {
        // One question for each term, asked together; Promise.all still keeps the order of the
        // terms. An empty answer becomes an empty list, which flat removes below.
        const found = await ask(`/gradebook/cards/${enrolmentId}?termId=${place.term.id}`);
        // The place is spread last, so year and term are the records' own objects. The comparisons
        // with === further down depend on that.
        return found ? { ...found, ...place } : [];
      }),
    );
    return cards.flat();
  };

  /** The youngest and the middle child of a family have opened everything, the eldest is still about to. */
  const isSealed = (child: Pupil, id: string, place: number) =>
    place < 3 &&
    !opened.has(id) &&
    records.pupils.findLast(({ guardianIds }) => guardianIds[0] === child.guardianIds[0]) === child;

  /** What the family asked about a result, and what came of it. */
  const askedAbout = (resultId: string) => {
    const { appeals, corrections } = appealsOf(school);
    // A result can have an appeal that is open and one that is answered, so the two are looked up
    // apart. Of several answered ones the first in the list is shown.
    const own = appeals.filter(appeal => appeal.resultId === resultId);
    const answered = own.find(({ status }) => /UPHELD|DECLINED/.test(status));
    return {
      openAppealId: own.find(({ status }) => status === 'OPEN')?.id ?? null,
      appeal: answered
        ? {
            status: answered.status,
            response: answered.response,
            changes: corrections
              .filter(({ appealId }) => appealId === answered.id)
              .map(({ work: { title, maxScore }, fromScore, toScore, status }) => ({
                title,
                fromScore,
                toScore,
                maxScore,
                status,
              })),
          }
        : null,
    };
  };

  get('/portal/children/:id/results', { can: 'gradebook:view' }, async ({ account, params, ask }) => {
    const child = childOf(records, account, params.id);
    const cards = await cardsOf(child, ask);
    return {
      items: cards.map(({ year, term, card, subjects }) => {
        // Results can be out for some subjects before the card as a whole is published. Until then
        // the rank is held back as null.
        const isComplete = card.status === 'PUBLISHED';
        // The class is asked for by term and not taken from the child's present section, because
        // the breakdown below needs the mark book of the class that holds these results.
        const sectionId = marks.classWithResults(child, term.id)!;
        // A result is marked new only in the latest term, among its first three subjects, for the
        // last child listed of its family, and until it has been opened. The breakdown is keyed by
        // subjectId, while the reveal route takes result ids.
        return {
          id: card.id,
          academicYearId: year.id,
          term: { id: term.id, name: term.name, year: year.label, sequence: term.sequence },
          publishedAt: card.publishedAt,
          isComplete,
          subjectsPublished: subjects.length,
          subjectsExpected: card.subjectsTotal,
          averagePercent: card.averagePercent,
          gpa: card.gpa,
          subjectsFailed: card.subjectsFailed,
          classRank: isComplete ? card.classRank : null,
          classSize: card.classSize,
          subjects: subjects.map(({ id, subjectId, subject, ...result }, place) => ({
            id,
            isNew: term === cards.at(-1)!.term && isSealed(child, id, place),
            subject: { id: subjectId, name: subject.name },
            finalPercent: result.finalPercent.toFixed(2),
            letter: result.letter,
            isPassing: result.isPassing,
            teacherComment: commentOn(result.finalPercent),
            subjectRank: result.subjectRank,
            ...askedAbout(id),
          })),
          breakdown: Object.fromEntries(
            subjects.map(({ subjectId }) => [
              subjectId,
              componentsOf(marks.book(sectionId, subjectId, term.id).work, child),
            ]),
          ),
        };
      }),
      years: yearsOf(records, child).map(year => {
        // The figures cover the terms that are out so far. With two of three terms at 80 and 90
        // the average is "85.00" and isComplete is false; with none out both averages are null.
        const own = cards.filter(card => card.year === year);
        return {
          academicYearId: year.id,
          label: year.label,
          isComplete: own.length === year.terms.length,
          averagePercent: mean(own.map(({ card }) => Number(card.averagePercent)))?.toFixed(2) ?? null,
          gpa: mean(own.map(({ card }) => Number(card.gpa)))?.toFixed(2) ?? null,
        };
      }),
    };
  });

  post(
    '/portal/children/:id/results/reveal',
    { body: fields('subjectResultIds'), can: 'gradebook:view' },
    ({ account, params, body }) => {
      // Called only for its check that the child belongs to this account; the pupil it returns is
      // not used.
      childOf(records, account, params.id);
      // Opening the same result twice changes nothing, since the ids go into a set.
      for (const id of body.subjectResultIds) opened.add(id);
      return {};
    },
  );

  // Finds the one card for the term in the query. A term whose results are not out has no card in
  // cardsOf, so it is refused like an unknown term.
  const cardOf = async ({ account, params, query, ask }: Call) =>
    (await cardsOf(childOf(records, account, params.id), ask)).find(({ term }) => term.id === query.termId) ??
    refuse('NOT_FOUND', 'There is no report card for this term yet.');

  get('/portal/children/:id/report-card', { can: 'gradebook:view', query: fields('termId') }, async call => {
    const { account, params, query, ask } = call;
    // Without a term the page gets the list of terms it may ask for, and no card.
    if (!query.termId) {
      const cards = await cardsOf(childOf(records, account, params.id), ask);
      return { available: cards.map(({ term }) => ({ termId: term.id })) };
    }
    const { card, subjects } = await cardOf(call);
    // Each subject counts out of 100, so 80.4 and 71.3 give 151.7, shown as 152 of 200. The sum is
    // rounded once at the end, which keeps rounding errors from adding up.
    const scored = subjects.reduce((sum, { finalPercent }) => sum + finalPercent, 0);
    return {
      card: {
        remark: null,
        card,
        total: { scored: Math.round(scored), available: subjects.length * 100 },
        verification: { code: card.id.slice(0, 8).toUpperCase() },
      },
    };
  });

  // Shared by the term cards and the year cards. Their keys don't meet: one is a card's id, the
  // other a child's id and a year's id with a space between.
  const pictures = new Map<string, string>();
  /** Where the picture of a card lies; it is drawn once. */
  const drawn = (key: string, card: PictureCard) => {
    // pictureOf and keep run only when the key is new, so a second request stores no second file.
    // A key keeps its first picture, whatever figures come with a later request.
    const src = pictures.get(key) ?? files.addressOf(files.keep('card.svg', pictureOf(card)));
    pictures.set(key, src);
    return { pages: [{ src, width: 210, height: 297 }] };
  };

  get(
    '/portal/children/:id/report-card/image',
    { query: fields('termId'), can: 'gradebook:view' },
    async call => {
      const { term, year, card, subjects } = await cardOf(call);
      return drawn(card.id, {
        school: records.school.name,
        title: `Report card · ${term.name}, ${year.label}`,
        pupil: `${card.student.firstName} ${card.student.middleName} ${card.student.lastName}`,
        rows: subjects.map(({ subject, finalPercent, letter }) => [
          subject.name,
          finalPercent.toFixed(1),
          letter,
        ]),
        average: `${card.averagePercent}%`,
      });
    },
  );

  // Gathers a finished year for both the year card and its picture, so the two show the same
  // figures.
  const yearOf = async ({ account, params, query, ask }: Call) => {
    const child = childOf(records, account, params.id);
    const year = find(records.years, query.academicYearId, 'year');
    const cards = (await cardsOf(child, ask)).filter(card => card.year === year);
    // Each term must have its card before the year is summed up. This also guards cards[0] just
    // below, which would be undefined in a year without results.
    if (cards.length < year.terms.length) refuse('NOT_FOUND', 'The year is not over yet.');
    // The first term's card decides which subjects the year shows and in what order.
    const subjects = cards[0].subjects.map(({ subjectId, subject }) => {
      // One entry for each term, in order; a null keeps the place of a term without a result, so
      // the columns still line up.
      const perTerm = cards.map(
        card => card.subjects.find(result => result.subjectId === subjectId)?.finalPercent ?? null,
      );
      // Nulls are left out rather than counted as 0, and the first term's result is always there,
      // so the mean is never null. With 70, 84 and 92 it is 82; 84 lies nearest, so that term's
      // letter and pass are used. On a tie the earlier term wins, as sort keeps equal items in
      // order.
      const yearPercent = mean(perTerm.filter(percent => percent !== null));
      // Whoever is nearest to the year's mark lends it its letter.
      const nearest = cards
        .map(card => card.subjects.find(result => result.subjectId === subjectId)!)
        .sort((a, b) => Math.abs(a.finalPercent - yearPercent!) - Math.abs(b.finalPercent - yearPercent!))[0];
      return {
        id: subjectId,
        name: subject.name,
        perTerm,
        yearPercent,
        letter: nearest.letter,
        isPassing: nearest.isPassing,
      };
    });
    // The average is the mean of the terms' averages, so each term weighs the same, however many
    // subjects it had.
    return {
      child,
      year,
      cards,
      subjects,
      average: mean(cards.map(({ card }) => Number(card.averagePercent)))!,
    };
  };

  get(
    '/portal/children/:id/year-card',
    { can: 'gradebook:view', query: fields('academicYearId') },
    async call => {
      const { child, cards, subjects, average } = await yearOf(call);
      // Terms without a rank are dropped, so they don't pull the mean towards 0.
      const ranks = cards.flatMap(({ card }) => card.classRank ?? []);
      // The year's rank is the rounded mean of the term ranks and is not worked out against the
      // classmates: 2, 3 and 5 give 3.33, shown as 3. The class size is that of the first term.
      return {
        year: {
          averagePercent: average,
          gpa: mean(cards.map(({ card }) => Number(card.gpa))),
          rank: ranks.length ? Math.round(mean(ranks)!) : null,
          classSize: cards[0].card.classSize,
          attendancePercent: mean(cards.map(({ card }) => card.attendancePercent)),
        },
        promotion: { outcome: 'PROMOTED', nextGrade: find(records.grades, child.gradeId).name },
        terms: cards.map(({ term, card }) => ({
          name: term.name,
          averagePercent: Number(card.averagePercent),
          gpa: Number(card.gpa),
          classRank: card.classRank,
          classSize: card.classSize,
          attendancePercent: card.attendancePercent,
          conduct: card.conduct,
          classTeacherComment: card.classTeacherComment,
          principalComment: card.principalComment,
        })),
        subjects,
        remark: null,
      };
    },
  );

  get(
    '/portal/children/:id/year-card/image',
    { query: fields('academicYearId'), can: 'gradebook:view' },
    async call => {
      const { child, year, cards, subjects, average } = await yearOf(call);
      // The name is taken from the first term's card, so the picture writes it as a card does.
      const { student } = cards[0].card;
      return drawn(`${child.id} ${year.id}`, {
        school: records.school.name,
        title: `Annual report card · ${year.label}`,
        pupil: `${student.firstName} ${student.middleName} ${student.lastName}`,
        rows: subjects.map(({ name, yearPercent, letter }) => [name, yearPercent!.toFixed(1), letter]),
        average: `${average.toFixed(2)}%`,
      });
    },
  );
};

interface Subject {
  id: string;
  status: string;
  subjectId: string;
  subject: { name: string };
  finalPercent: number;
  letter: string;
  isPassing: boolean;
  subjectRank: number;
}

/**
 * The gradebook's answer for one term, with the year and term that cardsOf adds to it.
 */
interface PublishedCard {
  year: { id: string; label: string };
  term: Term;
  card: {
    id: string;
    status: string;
    publishedAt: string | null;
    student: { firstName: string; middleName: string; lastName: string };
    /**
     * This and the gpa arrive as text and must go through Number before they are added, or + would
     * join them as strings.
     */
    averagePercent: string;
    gpa: string;
    subjectsPassed: number;
    subjectsFailed: number;
    subjectsTotal: number;
    /**
     * Null while there is no rank; readers have to drop it before they take a mean.
     */
    classRank: number | null;
    classSize: number;
    attendancePercent: number;
    conduct: string | null;
    classTeacherComment: string | null;
    principalComment: string | null;
  };
  subjects: Subject[];
}

/**
 * An empty list gives null, where dividing by its length would give NaN. Callers then choose
 * between passing the null on and ruling it out beforehand.
 */
const mean = (figures: readonly number[]) =>
  figures.length ? figures.reduce((sum, figure) => sum + figure, 0) / figures.length : null;

/**
 * Both limits are sharp: 90 still earns the praise and 55 no longer gets the advice. Marks from 55
 * up to just under 90 get no comment.
 */
const commentOn = (percent: number) =>
  percent >= 90
    ? 'Careful work all term.'
    : percent < 55
      ? 'Ten minutes of practice every evening would help.'
      : null;

/** "FINAL_EXAM" reads "Final exam". */
const worded = (type: string) => type[0] + type.slice(1).toLowerCase().replaceAll('_', ' ');

/** The work behind a mark, kind by kind. */
function componentsOf(work: readonly Work[], { id }: Pupil) {
  // Work counts once it has been held and has an entry for this child, so planned tests stay out.
  // The entry is also what makes scores.get(id)! below hold.
  const given = work.filter(({ conductedOn, scores }) => conductedOn && scores.has(id));
  // The set removes repeated kinds and keeps the order in which they first appear in the mark
  // book.
  return [...new Set(given.map(({ type }) => type))].map(type => {
    const pieces = given.filter(piece => piece.type === type);
    // An entry without a number, as for a child who was absent, stays in count and items but adds
    // to neither sum. A score of 0 is a number and does count.
    const marked = pieces.filter(({ scores }) => typeof scores.get(id)!.score === 'number');
    const scored = marked.reduce((sum, { scores }) => sum + scores.get(id)!.score!, 0);
    const outOf = marked.reduce((sum, { maxScore }) => sum + maxScore, 0);
    // The percentage follows the points and is not a mean of percentages: 8 of 10 and 15 of 20
    // make 23 of 30, or about 76.7, where the mean would be 77.5. If nothing is marked yet, outOf
    // is 0 and the percentage is null.
    return {
      type,
      label: worded(type),
      count: pieces.length,
      scored,
      outOf,
      percent: outOf ? (scored / outOf) * 100 : null,
      items: pieces.map(({ id: assessmentId, title, conductedOn, maxScore, scores }) => ({
        assessmentId,
        title,
        date: conductedOn,
        isAbsent: scores.get(id)!.isAbsent,
        score: scores.get(id)!.score,
        maxScore,
      })),
    };
  });
}

export default results;
