/*
 * Shows and changes the promotion policy, previews what would become of a year group, and carries
 * the promotion out. Preview and promotion call the same `plan` with the same kinds of input, so
 * the preview shows the verdicts that the real run would reach on unchanged data. Only the last
 * route moves pupils.
 */
import { promoteCohortSchema, promotionPolicySchema, promotionPreviewSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { promotionOf } from '../../data/promotion';

const mayPromote = { can: ['student:manage', 'FULL'] } as const;

/** A year group goes up. */
const promotion: Area = school => {
  const { records, get, post, put } = school;
  const { policy, setPolicy, plan, move } = promotionOf(school);

  get('/students/promotion/policy', { ...mayPromote, query: fields('branchId') }, () => policy());
  put(
    '/students/promotion/policy',
    { query: fields('branchId'), ...mayPromote, reason: true, body: promotionPolicySchema },
    ({ body }) => setPolicy(body),
  );

  post('/students/promotion/preview', { ...mayPromote, body: promotionPreviewSchema }, ({ body }) => {
    const { grade, next, plan: planned } = plan(body.fromAcademicYearId, body.gradeLevelId, body.overrides);
    return {
      plan: planned,
      policy: policy(),
      gradeLevel: { name: grade.name },
      nextGradeLevel: next && { name: next.name },
    };
  });

  post('/students/promote', { ...mayPromote, reason: true, body: promoteCohortSchema }, ({ body }) => {
    const { fromAcademicYearId: fromId, toAcademicYearId: toId, gradeLevelId, overrides } = body;
    // Equal start dates are refused as well, so a year cannot be promoted into itself.
    if (find(records.years, toId, 'year').startsOn <= find(records.years, fromId, 'year').startsOn) {
      refuse('CONFLICT', 'They can only go into a later year.');
    }
    // All verdicts are worked out before the first `move`, so no move can influence the verdict on
    // a later pupil.
    const { verdicts, promoted, retained, graduated, overridden } = plan(
      fromId,
      gradeLevelId,
      overrides,
    ).plan;
    // Pupils without a clear verdict stay where they are and are reported back with their reasons,
    // for somebody to settle by hand.
    const skipped = verdicts.filter(({ undecidable }) => undecidable);
    for (const { undecidable, studentId, outcome } of verdicts) {
      if (!undecidable) move(studentId, fromId, toId, outcome);
    }
    return {
      ...{ promoted, retained, graduated, overridden, skipped: skipped.length },
      skippedStudents: skipped.map(({ studentNumber, studentName, reasons }) => ({
        ...{ studentNumber, studentName },
        why: reasons.join(' '),
      })),
    };
  });
};

export default promotion;
