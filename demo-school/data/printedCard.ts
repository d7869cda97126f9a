/*
 * Draws a pupil's report card as one complete HTML document, returned as a string with its styles
 * and pictures inside. drawCard lays out the data, while lookOf joins the common style sheet with
 * the rules that the chosen design adds. The two colours of the design reach the page as the CSS
 * variables --main and --second. Background pictures are documents of their own that cannot read
 * those variables, so the functions that draw them take the colours as values.
 */
import type { ReportCardDesign } from '@/schemas';

/**
 * Averages and ranks arrive worked out; drawing only formats them.
 */
export interface PrintableCard {
  card: {
    student: {
      firstName: string;
      middleName: string;
      lastName: string;
      fullNameAmharic: string;
      studentNumber: string;
      dateOfBirth: string;
    };
    section: { name: string };
    /**
     * Already formatted text, printed as it comes with a percent sign, unlike attendancePercent,
     * which is rounded here.
     */
    averagePercent: string;
    /** What the school says about such a result. */
    remark: string | null;
    /** The letters of the scale that it was graded on, and where each begins. */
    grades: { letter: string; minScore: number }[];
    gpa: string;
    /**
     * Null means that the class is not ranked: the table then loses its last column and the
     * position shows a dash.
     */
    classRank: number | null;
    classSize: number;
    /**
     * Zero means that no attendance was taken, and a dash is printed instead of a percentage.
     */
    attendanceTotal: number;
    attendancePercent: number;
    conduct: string | null;
    classTeacherComment: string | null;
    principalComment: string | null;
    publishedAt: string | null;
  };
  subjects: {
    subject: { name: string };
    /**
     * Null when there is no such part to show, which prints as a dash; a real zero prints as 0.0.
     */
    continuousPercent: number | null;
    examinationPercent: number | null;
    finalPercent: number;
    letter: string;
    isPassing: boolean;
    subjectRank: number;
  }[];
  term: { name: string; startsOn: string; endsOn: string; academicYear: { label: string } };
  school: { name: string };
}

/**
 * The ampersand has to go first, or the ones that the other two replacements bring in would be
 * escaped again and "<" would end up as "&amp;lt;". Quotes stay as they are, so the result is
 * meant for text between tags.
 */
export const escaped = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
const figure = (percent: number | null) => (percent === null ? '—' : percent.toFixed(1));
const day = (date: string) => new Date(date).toLocaleDateString('en-GB', { dateStyle: 'medium' });
/** "VERY_GOOD" reads "Very good". */
const worded = (value: string) => value[0] + value.slice(1).toLowerCase().replaceAll('_', ' ');

/** One A4 page, 820 pixels wide on a screen; its heights follow its width, so that it fits on paper too. */
const LOOK = `
@page { size: A4; margin: 0 }
* { box-sizing: border-box; -webkit-print-color-adjust: exact; print-color-adjust: exact }
body { margin: 0; background: #fff; color: #17231d; --line: #d9dccf }
main { position: relative; min-height: 141vw; padding: 58px 54px 40px; display: flex; flex-direction: column; gap: 16px }
main::before, main::after { position: absolute; left: 0; right: 0 }
header { display: flex; align-items: center; gap: 22px; padding-bottom: 14px; border-bottom: 2px solid var(--main) }
header svg { width: 84px; height: 84px; flex: none }
h1 { margin: 0; font-size: 35px; line-height: 1.1; color: var(--main) }
h2 { margin: 6px 0 0; font-size: 17px; font-weight: 400; letter-spacing: .04em }
header p { margin: 4px 0 0; font-style: italic; color: var(--second) }
dl { margin: 0; display: grid; grid-template-columns: 1fr 1fr 1fr; gap: 10px 24px }
dt { font-size: 12px; color: #5d675f } dd { margin: 0; font-weight: 700 }
table { width: 100%; border-collapse: collapse; font-variant-numeric: tabular-nums }
th { border-bottom: 2px solid var(--main); font-size: 13px } th, td { padding: 6px 10px; text-align: right }
td { border-bottom: 1px solid var(--line) } th:first-child, td:first-child { text-align: left }
td:nth-child(4), td:nth-child(5) { font-weight: 700 } .failed td:nth-child(n + 4) { color: #9e2a35 }
.sums { grid-template-columns: repeat(5, 1fr); border: 1px solid var(--second); padding: 10px 14px; gap: 12px }
.sums dd { font-size: 17px }
.remark { margin: -4px 0 0; text-align: center; font-style: italic }
.remarks { grid-template-columns: 1fr 1fr } .remarks dd { font-weight: 400; font-style: italic; min-height: 63px; border-bottom: 1px dotted #8b938c; overflow-wrap: anywhere }
.signed { display: flex; align-items: end; gap: 32px; margin-top: auto; text-align: center; font-size: 13px }
.signed span { flex: 1; border-top: 1px solid #17231d; padding-top: 5px } .signed svg { width: 104px; flex: none; margin-bottom: -8px }
footer { font-size: 11.5px; color: #5d675f; text-align: center; padding-bottom: 12px } footer p { margin: 0 0 4px; font-size: 13px }
.copy { position: absolute; inset: 0; overflow: hidden; display: grid; place-content: center }
.copy span { font: 700 210px/1 Arial, sans-serif; letter-spacing: .05em; color: #9e2a35; opacity: .11; transform: rotate(-35deg) }
`;

/**
 * Packs a drawing into a CSS url, so the page needs no other file. The encoding matters: a bare #
 * of a colour would start a fragment and cut the picture short, and a double quote would end the
 * url.
 */
const picture = (width: number, height: number, drawing: string) =>
  `url("data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`)}")`;

/** In the two colours of whatever it stands on, or in those given. */
export const crest = (main = 'var(--main)', second = 'var(--second)') =>
  `<path fill="${main}" d="M42 2l34 10v30c0 20-14 33-34 40C22 75 8 62 8 42V12z"/><circle cx="42" cy="30" r="10" fill="${second}"/><path fill="#fff" d="M42 46c-7-5-15-6-22-5v19c7-1 15 0 22 5 7-5 15-6 22-5V41c-7-1-15 0-22 5z"/><path stroke="${main}" stroke-width="2" d="M42 46v19"/>`;

/**
 * Draws on main::before, which the common styles already place absolutely. Without a content
 * property a pseudo-element does not appear at all, so NONE needs no rule. Clicks pass through the
 * frame, although it covers the page.
 */
const lined = (border: string) =>
  `main::before { content: ""; inset: 18px; border: ${border}; pointer-events: none }`;

/**
 * Each entry is a function because the woven border needs the real colours for its picture; the
 * plain lines manage with the page's variables. The Record type demands an entry for every frame
 * that a design may choose.
 */
const FRAMES: Record<ReportCardDesign['frame'], (colours: Colours) => string> = {
  NONE: () => '',
  THIN: () => lined('1px solid var(--main)'),
  DOUBLE: () => lined('5px double var(--main)'),
  // The second line uses main::after and sits 7 pixels further in than the first, with round
  // corners.
  ORNATE: () =>
    `${lined('2px solid var(--second)')} main::after { content: ""; inset: 25px; border: 1px solid var(--main); border-radius: 26px; pointer-events: none }`,
  // A woven border: a row of diamonds.
  TIBEB: ({ primary, accent }) =>
    `main::before, main::after { content: ""; height: 22px; background: ${picture(44, 22, `<path fill="${primary}" d="M0 0h44v2H0zM0 20h44v2H0z"/><path fill="${accent}" d="M11 3l9 8-9 8-9-8z"/><path fill="#9e2a35" d="M33 3l9 8-9 8-9-8z"/><path fill="#fff" d="M11 8l3 3-3 3-3-3zM33 8l3 3-3 3-3-3z"/>`)} center / 44px 22px } main::before { top: 14px } main::after { bottom: 14px }`,
};

/**
 * Takes anything the background shorthand accepts: a colour, a picture to repeat, or a picture
 * with its place and size.
 */
const ground = (background: string) => `main { background: ${background} }`;

const PAPERS: Record<ReportCardDesign['paper'], (colours: Colours) => string> = {
  WHITE: () => '',
  CREAM: () => ground('#fbf7ea'),
  // Both ends of each wave lie at height 20 of the tile, so the lines run on without a break when
  // it repeats.
  GUILLOCHE: ({ accent }) =>
    ground(
      picture(
        80,
        40,
        `<g fill="none" stroke="${accent}" stroke-width=".6" opacity=".28"><path d="M0 20q20-36 40 0t40 0"/><path d="M0 20q20 36 40 0t40 0"/><path d="M0 20q20-18 40 0t40 0"/><path d="M0 20q20 18 40 0t40 0"/></g>`,
      ),
    ),
  DOTS: ({ primary }) =>
    ground(picture(16, 16, `<circle cx="8" cy="8" r="1" fill="${primary}" opacity=".18"/>`)),
  // Gives crest both colours, since its default variables would mean nothing inside a background
  // picture. The mark is drawn once, 520 pixels wide, in the middle of the page.
  CREST: ({ primary, accent }) =>
    ground(`${picture(84, 84, `<g opacity=".07">${crest(primary, accent)}</g>`)} center / 520px no-repeat`),
};

/**
 * These stand in the page's own style sheet and can use its variables, so plain strings are
 * enough. LEFT is what the common styles do already.
 */
const HEADERS: Record<ReportCardDesign['header'], string> = {
  LEFT: '',
  CENTERED: 'header { flex-direction: column; gap: 8px; text-align: center }',
  BANNER:
    'header { margin: -14px -10px 0; padding: 16px 20px; border: 0; background: var(--main) } header :is(h1, h2, p) { color: #fff } header svg { background: #fff; border-radius: 50%; padding: 10px }',
};

/**
 * Each list names an Ethiopic font too, because the card prints Amharic beside English.
 */
const FONTS: Record<ReportCardDesign['font'], string> = {
  SANS: 'Arial, "Noto Sans", "Noto Sans Ethiopic", sans-serif',
  SERIF: 'Georgia, "Noto Serif", "Noto Serif Ethiopic", serif',
};

type Colours = Pick<ReportCardDesign, 'primary' | 'accent'>;

/**
 * Order counts: among equally specific rules the later one wins, so the design's rules follow the
 * common ones. Options that are off yield false or an empty string and are filtered out. The
 * heading row counts as the first child for the stripes, so the second, fourth and sixth subjects
 * are shaded.
 */
const lookOf = (design: ReportCardDesign) =>
  [
    LOOK,
    `body { --main: ${design.primary}; --second: ${design.accent}; font: 15px/1.4 ${FONTS[design.font]} }`,
    FRAMES[design.frame](design),
    PAPERS[design.paper](design),
    HEADERS[design.header],
    design.tintedTable && 'th { background: var(--main); color: #fff }',
    design.zebraRows && 'tr:nth-child(odd) td { background: rgba(0, 0, 0, .045) }',
  ]
    .filter(Boolean)
    .join('\n');

/**
 * Expects a name that is already escaped. The ring starts at the bottom and runs clockwise, so an
 * offset of 50% centres the writing at the top. It stops a tenth of a unit short, because an arc
 * that ends where it starts is not drawn. Its id is what the text refers to, so a page should hold
 * one seal.
 */
const seal = (name: string) =>
  `<svg viewBox="0 0 104 104" fill="none" stroke="#2b4c9b" opacity=".75"><g transform="rotate(-12 52 52)"><circle cx="52" cy="52" r="49" stroke-width="2.5"/><circle cx="52" cy="52" r="32"/><path id="ring" stroke="none" d="M52 90a38 38 0 1 1 .1 0"/><text fill="#2b4c9b" stroke="none" font-size="11.5" letter-spacing="1.5"><textPath href="#ring" startOffset="50%" text-anchor="middle">${name.toUpperCase()} · ADDIS ABABA</textPath></text><path fill="#2b4c9b" stroke="none" d="M52 34l5 12 13 1-10 8 3 13-11-7-11 7 3-13-10-8 13-1z"/></g></svg>`;

/**
 * Values are escaped here, so callers pass them raw; escaping them earlier would print
 * "&amp;amp;". Labels go in unchanged and must be fixed text. The kind becomes the class that the
 * style sheet uses for the number of columns.
 */
const facts = (kind: string, entries: [label: string, value: string][]) =>
  `<dl class="${kind}">${entries.map(([label, value]) => `<div><dt>${label}</dt><dd>${escaped(value)}</dd></div>`).join('')}</dl>`;

/** The page that goes home on paper. Everybody but those who keep the originals gets it marked as a copy. */
export function drawCard(
  { card, subjects, term, school }: PrintableCard,
  original: boolean,
  design: ReportCardDesign,
): string {
  const { student } = card;
  // One flag decides the heading, the cells and the position, so that they agree.
  const isRanked = card.classRank !== null;
  // Escaped once for both the heading and the seal.
  const name = escaped(school.name);
  // The style sheet picks columns by number: the fourth and fifth, Final and Grade, are bold. A
  // new column before them would shift that.
  const columns = ['Subject', 'Coursework', 'Exam', 'Final', 'Grade', ...(isRanked ? ['Rank'] : [])];
  const rows = subjects.map(result => {
    // Same order as the headings, with the rank last so that leaving it out moves nothing else.
    const cells = [
      escaped(result.subject.name),
      figure(result.continuousPercent),
      figure(result.examinationPercent),
      figure(result.finalPercent),
      result.letter,
      ...(isRanked ? [result.subjectRank] : []),
    ];
    // A failed subject turns red from the fourth cell on, so the coursework and exam figures keep
    // their colour.
    return `<tr${result.isPassing ? '' : ' class="failed"'}>${cells.map(cell => `<td>${cell}</td>`).join('')}</tr>`;
  });
  // A scale with A from 90 and B from 80 reads "A 90 · B 80". It is escaped later, in the footer.
  const grades = card.grades.map(({ letter, minScore }) => `${letter} ${minScore}`).join(' · ');
  // The flag original works in two places: it adds the seal between the signatures, or else lays
  // COPY across the page. Missing comments become empty strings instead of being dropped, so their
  // boxes keep a height of 63 pixels for writing by hand.
  return `<!DOCTYPE html><html lang="en"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Report card</title><style>${lookOf(design)}</style></head><body><main>
<header><svg viewBox="0 0 84 84">${crest()}</svg><div><h1>${name}</h1>${design.motto ? `<p>${escaped(design.motto)}</p>` : ''}<h2>Report card · የተማሪ ውጤት ካርድ · ${term.name}, ${term.academicYear.label}</h2></div></header>
${facts('pupil', [
  ['Student', `${student.firstName} ${student.middleName} ${student.lastName}`],
  ['ስም', student.fullNameAmharic],
  ['Student number', student.studentNumber],
  ['Class', card.section.name],
  ['Date of birth', day(student.dateOfBirth)],
  ['Term', `${day(term.startsOn)} – ${day(term.endsOn)}`],
])}
<table><tr>${columns.map(column => `<th>${column}</th>`).join('')}</tr>${rows.join('')}</table>
${facts('sums', [
  ['Average', `${card.averagePercent}%`],
  ['GPA', card.gpa],
  ['Position', isRanked ? `${card.classRank} of ${card.classSize}` : '—'],
  ['Attendance', card.attendanceTotal ? `${card.attendancePercent.toFixed(1)}%` : '—'],
  ['Conduct', card.conduct ? worded(card.conduct) : '—'],
])}
${card.remark ? `<p class="remark">${escaped(card.remark)}</p>` : ''}
${facts('remarks', [
  ['Class teacher', card.classTeacherComment ?? ''],
  ['Principal', card.principalComment ?? ''],
])}
<div class="signed"><span>Class teacher</span>${original ? seal(name) : ''}<span>Principal</span><span>Parent or guardian</span></div>
<footer>${design.footerNote ? `<p>${escaped(design.footerNote)}</p>` : ''}${card.publishedAt ? `Issued ${day(card.publishedAt)}` : 'Not yet issued'} · Grades from: ${escaped(grades)}</footer>
${original ? '' : '<div class="copy"><span>COPY</span></div>'}</main></body></html>`;
}
