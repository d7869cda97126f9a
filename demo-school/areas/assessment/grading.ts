/*
 * Manages the grading scales and the rules that split a mark between coursework and examination.
 * Both lists live in the shared grading state and are replaced by new arrays on a change. Scales
 * are written through `keep`, which looks after their order and the default, and go out through
 * `describe`, which gives the bands their ids.
 */
import { randomUUID } from 'node:crypto';
import { assessmentPolicySchema, gradingScaleSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { gradingOf, nationalScale, type Scale, type SplitPolicy } from '../../data/grading';

/** What a mark is called, and how much of it is coursework. */
const gradingRules: Area = school => {
  const { records, get, post, patch } = school;
  const grading = gradingOf(school);

  const keep = (scale: Scale) => {
    // When the scale being kept is the default, the others lose that mark, so two defaults can't
    // stand side by side.
    const others = grading.scales
      .filter(({ id }) => id !== scale.id)
      .map(other => (scale.isDefault ? { ...other, isDefault: false } : other));
    // Looked up in the old list, yet it fits the shortened one: replacing B in A, B, C leaves A, C
    // and puts B back at 1. A new scale gives -1 and goes to the end.
    const place = grading.scales.findIndex(({ id }) => id === scale.id);
    // A scale becomes the default when no other is, whatever was asked. The first scale is
    // therefore the default, and the sole default can't be switched off, only replaced by another.
    grading.scales = others.toSpliced(place < 0 ? others.length : place, 0, {
      ...scale,
      isDefault: scale.isDefault || !others.some(({ isDefault }) => isDefault),
    });
    return describe(find(grading.scales, scale.id));
  };
  // Band ids are built from the scale's id and the letter, so they stay the same between calls as
  // long as letters differ within a scale.
  const describe = (scale: Scale) => ({
    ...scale,
    bands: scale.bands.map(band => ({ ...band, id: `${scale.id} ${band.letter}` })),
  });

  get('/assessment/scales', { can: 'assessment:view' }, () => ({ items: grading.scales.map(describe) }));

  post('/assessment/scales/seed', { can: 'academic:manage' }, () => {
    if (grading.scales.length) refuse('CONFLICT', 'The school has a grading scale already.');
    return keep(nationalScale());
  });
  post('/assessment/scales', { can: 'academic:manage', body: gradingScaleSchema }, ({ body }) =>
    keep({ ...body, id: randomUUID() }),
  );
  // The id comes from the stored scale, so an edit replaces that scale in its place and does not
  // add one.
  patch(
    '/assessment/scales/:id',
    { can: 'academic:manage', body: gradingScaleSchema, reason: true },
    ({ params, body }) => keep({ ...body, id: find(grading.scales, params.id, 'grading scale').id }),
  );

  get('/assessment/policies', { query: fields('academicYearId'), can: 'assessment:view' }, ({ query }) => ({
    items: grading.policies.filter(({ academicYearId }) => academicYearId === query.academicYearId),
  }));

  post('/assessment/policies', { can: 'academic:manage', body: assessmentPolicySchema }, ({ body }) => {
    const policy: SplitPolicy = {
      id: randomUUID(),
      academicYearId: find(records.years, body.academicYearId, 'year').id,
      gradeLevelId: body.gradeLevelId ?? null,
      subjectId: body.subjectId ?? null,
      continuousPercent: body.continuousPercent,
      examinationPercent: body.examinationPercent,
      scaleId: body.scaleId ?? null,
    };
    // One rule holds per year, year group and subject, and a new one takes the old one's place.
    // Missing values were turned into null above because undefined and null are not strictly
    // equal; that way a rule without year group or subject replaces its like.
    const isReplaced = (rule: SplitPolicy) =>
      rule.academicYearId === policy.academicYearId &&
      rule.gradeLevelId === policy.gradeLevelId &&
      rule.subjectId === policy.subjectId;
    grading.policies = [...grading.policies.filter(rule => !isReplaced(rule)), policy];
    return policy;
  });
};

export default gradingRules;
