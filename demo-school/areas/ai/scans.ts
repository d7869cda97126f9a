/*
 * Lets teachers turn photographed mark sheets into marks. A scan is created for one piece of work,
 * gets pages, is sent to be read, then has its rows checked and submitted into the scores of that
 * work. Reading happens inside the route that fetches the scan: a request that finds it PROCESSING
 * fills the rows. Scans are held in an array inside the area and are reached through helpers that
 * check both the owner and the teacher's right to the work.
 */
import { randomUUID } from 'node:crypto';
import { fields, find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { filesOf } from '../../data/files';
import { marksOf, type Book, type Work } from '../../data/marks';
import { fullName } from '../../data/people';
import { escaped } from '../../data/printedCard';
import { pupilsOf, type Pupil } from '../../data/pupils';
import { teachingOf } from '../../data/timetable';
import { presentTerm } from '../../data/years';

/**
 * One line of the sheet. The written and parsed fields hold what was read, and the final ones what
 * the teacher decided. A null finalStatus means that no decision was sent, in which case
 * submitting falls back to parsedScore.
 */
interface Row {
  id: string;
  flag: 'RED' | 'YELLOW' | 'GREY' | 'GREEN';
  acknowledged: boolean;
  page: number | null;
  rowNumber: number;
  studentId: string | null;
  nameAsWritten: string | null;
  scoreAsWritten: string | null;
  parsedScore: number | null;
  absentMarked: boolean;
  finalStatus: 'SCORED' | 'ABSENT' | 'BLANK' | null;
  finalScore: number | null;
  conflictResolution: 'REPLACE' | 'KEEP_EXISTING' | null;
  issues: { message: string }[];
}

/**
 * The status goes from UPLOADED to PROCESSING, READY_FOR_VERIFICATION and VERIFIED_AND_SUBMITTED,
 * or to CANCELLED. Rows stay empty until the sheet is read.
 */
interface Scan {
  id: string;
  status: string;
  workId: string;
  createdAt: string;
  pages: { id: string; pageNumber: number; url: string }[];
  rows: Row[];
}

/** Photographed mark sheets. Whatever the photo shows, the same made-up marks are read from it. */
const scans: Area = school => {
  const { records, now, get, post, patch, remove } = school;
  const marks = marksOf(school);
  const files = filesOf(school);
  // Newest first. The accountId is added here for the ownership check and is removed again before
  // a scan is sent out. Inside this function the name hides the outer area of the same name.
  const scans: (Scan & { accountId: string })[] = [];
  const can = { can: 'gradebook:update' } as const;

  /** What somebody may enter marks into this term. */
  const workOf = ({ personId }: Account): { book: Book; work: Work }[] => {
    const term = presentTerm(school);
    // With no present term the filter lets nothing through, so term! further down is never reached
    // without a term. Locked work is dropped here, which shuts it out of the routes that use
    // placeOf.
    return teachingOf(school)
      .filter(({ staffId }) => term && staffId === personId)
      .map(({ sectionId, subjectId }) => marks.book(sectionId, subjectId, term!.id))
      .flatMap(book => book.work.filter(({ status }) => status !== 'LOCKED').map(work => ({ book, work })));
  };
  // Searches only what this teacher may mark now. A scan whose work has since been locked, or
  // whose term is over, is therefore refused too.
  const placeOf = (account: Account, workId: string) =>
    workOf(account).find(({ work }) => work.id === workId) ??
    refuse('FORBIDDEN', 'Only the teacher who set it can enter its marks.');
  const nameWork = ({ book, work }: { book: Book; work: Work }) => ({
    className: find(records.sections, book.sectionId).name,
    subject: find(records.subjects, book.subjectId).name,
    title: work.title,
    maxScore: work.maxScore,
  });
  // Filters by owner before searching, so the id of somebody else's scan is treated just like an
  // unknown one.
  const own = (account: Account, id: string) =>
    find(
      scans.filter(({ accountId }) => accountId === account.id),
      id,
      'scan',
    );

  // Builds a row from the pupil's position alone, so the same class gives the same marks.
  // Positions 1, 3, 4 and 6, counted from 0, show the special cases a teacher has to deal with.
  const readRow = ({ id, firstName }: Pupil, index: number, maxScore: number): Row => {
    // Gives between 55 and 95 percent of the highest mark. With a maximum of 20, index 0 gives 20
    // * 0.55 = 11, and index 1 gives 7 % 9 = 7, so 20 * 0.9 = 18.
    const score = Math.round(maxScore * (0.55 + ((index * 7) % 9) / 20));
    const row: Row = {
      id: randomUUID(),
      flag: 'GREEN',
      acknowledged: false,
      page: 1,
      rowNumber: index + 1,
      studentId: id,
      nameAsWritten: firstName,
      scoreAsWritten: String(score),
      parsedScore: score,
      absentMarked: false,
      finalStatus: null,
      finalScore: null,
      conflictResolution: null,
      issues: [],
    };
    // The mark still stands, but YELLOW means the row must be acknowledged before submitting.
    if (index === 1) {
      return { ...row, flag: 'YELLOW', issues: [{ message: 'The mark was written over.' }] };
    }
    // Neither pupil nor mark is usable here: with a maximum of 20 the sheet reads "200". Unless
    // the teacher supplies both, submitting skips the row.
    if (index === 3) {
      return {
        ...row,
        flag: 'RED',
        studentId: null,
        scoreAsWritten: `${maxScore}0`,
        parsedScore: null,
        issues: [
          { message: 'No pupil of the class is called so.' },
          { message: 'The mark is above the highest.' },
        ],
      };
    }
    // Has no mark but is still saved, because absentMarked tells it apart from an empty row.
    if (index === 4) return { ...row, scoreAsWritten: 'abs', parsedScore: null, absentMarked: true };
    // A pupil not found on any page. GREY does not hold up submitting, and the row is skipped for
    // lack of a mark.
    if (index === 6) return { ...row, flag: 'GREY', page: null, scoreAsWritten: null, parsedScore: null };
    return row;
  };

  get('/ai/scans/assessments', can, ({ account }) =>
    workOf(account).map(place => ({ id: place.work.id, ...nameWork(place) })),
  );

  get('/ai/scans/sheet/:id', can, ({ account, params }) => {
    const place = placeOf(account, params.id);
    const { className, subject, title, maxScore } = nameWork(place);
    // Names go through escaped because they are put into HTML, where a < or & would otherwise be
    // read as markup.
    const rows = pupilsOf(records, place.book.sectionId).map(
      (pupil, index) =>
        `<tr><td>${index + 1}</td><td>${escaped(fullName(pupil))}</td><td>${pupil.studentNumber}</td><td></td></tr>`,
    );
    const heading = escaped(`${className} · ${subject} · ${title}`);
    return {
      templateId: `sheet-${params.id}`,
      html: `<!doctype html><meta charset="utf-8"><title>${heading}</title>
<style>body{font:14px sans-serif}table{width:100%;border-collapse:collapse}td,th{border:1px solid;padding:6px;text-align:left}td:last-child{width:22%}</style>
<h1>${heading}</h1><table><tr><th>#</th><th>Name</th><th>Number</th><th>Mark out of ${maxScore}</th></tr>${rows.join('')}</table>`,
    };
  });

  get('/ai/scans', can, ({ account }) =>
    scans
      .filter(({ accountId }) => accountId === account.id)
      .map(({ id, status, workId, createdAt, pages }) => {
        // The work may have been locked since. The list then shows the scan without its
        // assessment, where placeOf would refuse the whole request.
        const place = workOf(account).find(({ work }) => work.id === workId);
        return { id, status, assessment: place ? nameWork(place) : null, createdAt, pages: pages.length };
      }),
  );

  post('/ai/scans', { ...can, body: fields('assessmentId', 'templateId') }, ({ account, body }) => {
    // Called only for its refusal: nobody can open a scan for work that is not theirs to mark.
    placeOf(account, body.assessmentId);
    const scan = {
      id: randomUUID(),
      accountId: account.id,
      status: 'UPLOADED',
      workId: body.assessmentId,
      createdAt: now().toISOString(),
      pages: [],
      rows: [],
    };
    scans.unshift(scan);
    return { id: scan.id, status: scan.status };
  });

  get('/ai/scans/:id', can, ({ account, params }) => {
    const scan = own(account, params.id);
    const place = placeOf(account, scan.workId);
    const pupils = pupilsOf(records, place.book.sectionId);
    const { accountId: _, workId: __, ...told } = scan;
    // Built before the reading below, so the request that triggers it still answers PROCESSING
    // with the old rows. The next request shows the result.
    const answer = {
      ...told,
      assessment: nameWork(place),
      roster: pupils.map(pupil => ({
        studentId: pupil.id,
        name: fullName(pupil),
        studentNumber: pupil.studentNumber,
      })),
      rows: scan.rows.map(row => {
        const pupil = pupils.find(({ id }) => id === row.studentId);
        return {
          ...row,
          studentName: pupil ? fullName(pupil) : null,
          existingScore: place.work.scores.get(row.studentId ?? '')?.score ?? null,
        };
      }),
    };
    // Read while the teacher waits.
    if (scan.status === 'PROCESSING') {
      // Takes the first twelve pupils at most. The rows are replaced, so reading again discards
      // decisions made on the earlier ones.
      scan.rows = pupils.slice(0, 12).map((pupil, index) => readRow(pupil, index, place.work.maxScore));
      scan.status = 'READY_FOR_VERIFICATION';
    }
    return answer;
  });

  post('/ai/scans/:id/pages', can, ({ account, params, form }) => {
    const { pages } = own(account, params.id);
    const file = files.receive(form);
    const kept = files.keep(file.name, file);
    // Takes the highest number plus one, not the count: after page 2 of 3 is removed, the next is
    // 4 and no number repeats. The 0 covers an empty list, where Math.max alone would give
    // -Infinity.
    const pageNumber = Math.max(0, ...pages.map(page => page.pageNumber)) + 1;
    // The page shares its id with the stored file, which lets the remove route forget the file by
    // the page id.
    pages.push({ id: kept.id, pageNumber, url: files.addressOf(kept) });
    return { pageNumber, warnings: file.size < 20_000 ? ['The photo is small: check the marks well.'] : [] };
  });
  remove('/ai/scans/:id/pages/:page', can, ({ account, params }) => {
    const { pages } = own(account, params.id);
    // find must stop on an unknown page first: indexOf would give -1, and splice would then cut
    // off the last page.
    pages.splice(pages.indexOf(find(pages, params.page, 'page')), 1);
    files.forget(params.page);
  });

  post('/ai/scans/:id/read', can, ({ account, params }) => {
    const scan = own(account, params.id);
    if (!scan.pages.length) refuse('CONFLICT', 'Add a photo first.');
    scan.status = 'PROCESSING';
  });
  post('/ai/scans/:id/cancel', can, ({ account, params }) => {
    own(account, params.id).status = 'CANCELLED';
  });

  patch(
    '/ai/scans/:id/rows/:row',
    { ...can, body: fields('studentId', 'status', 'score', 'conflictResolution') },
    ({ account, params, body }) => {
      const row = find(own(account, params.id).rows, params.row, 'row');
      // Overwrites the whole decision at once, so a field left out of the body loses its earlier
      // value. Send the full row each time.
      Object.assign(row, {
        acknowledged: true,
        studentId: body.studentId,
        absentMarked: body.status === 'ABSENT',
        finalStatus: body.status,
        finalScore: body.score,
        conflictResolution: body.conflictResolution,
      });
    },
  );

  post('/ai/scans/:id/submit', { ...can, body: fields('confirmed') }, ({ account, params, body }) => {
    const scan = own(account, params.id);
    const { work } = placeOf(account, scan.workId);
    // Only RED and YELLOW rows need to be acknowledged; GREEN and GREY ones pass untouched.
    if (!body.confirmed || scan.rows.some(row => !row.acknowledged && ['RED', 'YELLOW'].includes(row.flag))) {
      refuse('CONFLICT', 'Check the highlighted rows first.');
    }
    let saved = 0;
    for (const row of scan.rows) {
      const isAbsent = row.absentMarked;
      // Absence wins, then the teacher's decision, then the mark as read. A row read as 18 saves
      // 18 when untouched and 16 when the teacher entered 16; a row decided as BLANK with a null
      // score is skipped below.
      const score = isAbsent ? null : row.finalStatus ? row.finalScore : row.parsedScore;
      const keeps = row.conflictResolution === 'KEEP_EXISTING';
      // Compares with null on purpose, since a mark of 0 is a real mark and has to be saved.
      if (!row.studentId || keeps || (score === null && !isAbsent)) continue;
      // Replaces any mark the pupil already had. If two rows name the same pupil, the later one
      // stays.
      work.scores.set(row.studentId, { score, isAbsent, isExempt: false });
      saved += 1;
    }
    work.status = 'GRADED';
    scan.status = 'VERIFIED_AND_SUBMITTED';
    // A row counts as corrected when it was acknowledged and its final mark differs from the one
    // read, so confirming 18 as 18 does not count.
    return {
      saved,
      corrected: scan.rows.filter(row => row.acknowledged && row.finalScore !== row.parsedScore).length,
    };
  });
};

export default scans;
