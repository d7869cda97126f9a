/*
 * Keeps weekly lesson plans in an array that lives as long as this area does and is shared by its
 * routes. Reading or writing a course's plans goes through plansOf, which puts two sample plans
 * there if the course has none. A plan then moves from DRAFT or RETURNED to SUBMITTED, and a
 * review settles it.
 */
import { randomUUID } from 'node:crypto';
import { lessonPlanSchema, reviewLessonPlanSchema } from '@/schemas';
import { find, refuse, type Area } from '../../area';
import { coursesOf } from '../../data/courses';
import { daysAfter } from '../../data/moments';

interface Plan {
  id: string;
  courseId: string;
  title: string;
  weekOf: string;
  status: 'DRAFT' | 'SUBMITTED' | 'APPROVED' | 'RETURNED';
  reviewNote: string | null;
  objectives?: string;
  activities?: string;
}

/** What teachers plan for each week, and what the school office says to it. */
const lessonPlans: Area = school => {
  const { now, get, post } = school;
  const plans: Plan[] = [];
  // getUTCDay counts from Sunday as 0, so adding 6 modulo 7 gives the days since Monday: Wednesday
  // is 3, (3 + 6) % 7 = 2 days back, and Sunday goes 6 back.
  const monday = () => daysAfter(now(), -((new Date(daysAfter(now(), 0)).getUTCDay() + 6) % 7));

  /** The plans of a course; the first who asks finds those of the last weeks. */
  const plansOf = (id: string) => {
    const courseId = find(coursesOf(school).courses, id, 'course').id;
    if (!plans.some(plan => plan.courseId === courseId)) {
      plans.push(
        {
          id: randomUUID(),
          courseId,
          title: 'Practice and a short test',
          weekOf: daysAfter(monday(), -7),
          status: 'RETURNED',
          reviewNote: 'Say what those do who finish early.',
          activities: 'Ten exercises in pairs, then a test of five questions.',
        },
        {
          id: randomUUID(),
          courseId,
          title: 'A first look at the chapter',
          weekOf: daysAfter(monday(), -14),
          status: 'APPROVED',
          reviewNote: null,
        },
      );
    }
    return plans.filter(plan => plan.courseId === courseId);
  };

  get('/learning/courses/:id/plans', { can: 'lms:view' }, ({ params }) => ({
    items: plansOf(params.id).sort((a, b) => (a.weekOf < b.weekOf ? 1 : -1)),
  }));

  post('/learning/courses/:id/plans', { can: 'lms:update', body: lessonPlanSchema }, ({ params, body }) => {
    const { title, objectives, activities } = body;
    const weekOf = body.weekOf.slice(0, 10);
    // The filtered list is new but holds the stored plans themselves, so the assignment below
    // changes the plan in place. A returned plan keeps its status and its note until it is
    // submitted again, and a field left out of the body overwrites the old text with undefined.
    const known = plansOf(params.id).find(plan => plan.weekOf === weekOf);
    if (known && ['SUBMITTED', 'APPROVED'].includes(known.status)) {
      refuse('CONFLICT', 'The plan of this week has been sent for review already.');
    }
    if (known) Object.assign(known, { title, objectives, activities });
    else {
      plans.push({
        id: randomUUID(),
        courseId: params.id,
        title,
        weekOf,
        status: 'DRAFT',
        reviewNote: null,
        objectives,
        activities,
      });
    }
  });

  post('/learning/plans/:id/submit', { can: 'lms:update' }, ({ params }) => {
    find(plans, params.id, 'plan').status = 'SUBMITTED';
  });

  post(
    '/learning/plans/:id/review',
    { can: ['lms:update', 'FULL'], body: reviewLessonPlanSchema },
    ({ params, body }) => {
      const plan = find(plans, params.id, 'plan');
      if (plan.status !== 'SUBMITTED') refuse('CONFLICT', 'This plan does not wait for a review.');
      // A review without a note clears the earlier one.
      Object.assign(plan, { status: body.status, reviewNote: body.reviewNote ?? null });
    },
  );
};

export default lessonPlans;
