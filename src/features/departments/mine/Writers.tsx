/*
 * Shows every syllabus of the department under its grade, with its writer and how far it has come,
 * below a banner counting those without a writer. Pressing a row opens the sheet that appoints
 * someone.
 */
import { departments, type Department, type DepartmentSyllabus } from '@/client/endpoints/departments';
import { Banner } from '@/ui/Banner';
import { formatRelative } from '@/ui/dates';
import { groupedBy } from '@/ui/lists';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { useSheet } from '@/ui/useSheet';
import { counted } from './counted';
import { WriterSheet } from './WriterSheet';

/** Who writes the syllabus of each subject in each grade. */
export function Writers({ department: { syllabuses } }: { department: Department }) {
  // Finds the row again by curriculum id in a newly fetched workspace, searching all the
  // departments in it. The result is undefined if the syllabus is no longer in any of them.
  const sheet = useSheet<DepartmentSyllabus>(async ({ curriculumId }) =>
    (await departments.workspace()).departments
      .flatMap(each => each.syllabuses)
      .find(each => each.curriculumId === curriculumId),
  );
  if (!syllabuses.length) {
    return (
      <StateView
        icon="book"
        title="No subjects in this department"
        detail="Ask the principal to add your department’s subjects under Departments."
      />
    );
  }
  // Counts syllabuses, not names: Physics without a writer in both Grade 9 and Grade 10 counts as
  // 2 subjects. Zero switches the banner to its settled tone and title.
  const unwritten = syllabuses.filter(({ writer }) => !writer).length;
  // Groups by grade id and orders the groups by sequence, since names would put "Grade 10" before
  // "Grade 9". Rows in a group share their grade, so the first one can speak for it.
  const grades = groupedBy(syllabuses, ({ subject }) => subject.gradeLevel.id).sort(
    ([a], [b]) => a.subject.gradeLevel.sequence - b.subject.gradeLevel.sequence,
  );
  return (
    <>
      <Banner
        icon="book"
        tone={unwritten ? 'caution' : 'accent'}
        title={
          unwritten
            ? `${counted(unwritten, 'subject')} with nobody to write it`
            : 'Every subject has a writer'
        }
        detail="Choose one teacher for each subject in each grade. Only that teacher can add the syllabus and learning materials, and every student in the grade sees them once published."
      />
      {grades.map(rows => (
        <Section key={rows[0].subject.gradeLevel.id} title={rows[0].subject.gradeLevel.name}>
          {rows.map(row => (
            <Row
              key={row.curriculumId}
              icon="book"
              hue={row.writer ? 'indigo' : 'amber'}
              title={row.subject.name}
              detail={standingOf(row)}
              note={<Standing row={row} />}
              onPress={() => sheet.open(row)}
            />
          ))}
        </Section>
      ))}
      {sheet.show((row, close) => (
        <WriterSheet row={row} onClose={close} />
      ))}
    </>
  );
}

/**
 * The time of the last update is added only when there is a chapter or a material, so an untouched
 * syllabus reads "Nobody appointed · 0 chapters · 0 materials".
 */
const standingOf = ({ writer, chapters, materials, updatedAt }: DepartmentSyllabus) =>
  [
    writer?.name ?? 'Nobody appointed',
    counted(chapters, 'chapter'),
    counted(materials, 'material'),
    ...(updatedAt && (chapters || materials) ? [`updated ${formatRelative(updatedAt)}`] : []),
  ].join(' · ');

/**
 * A missing writer is checked first, so even a published syllabus shows "Nobody" when no one is
 * appointed to it.
 */
function Standing({ row: { writer, isPublished } }: { row: DepartmentSyllabus }) {
  if (!writer) return <Pill label="Nobody" tone="caution" />;
  return isPublished ? <Pill label="Published" tone="positive" /> : <Pill label="Being written" />;
}
