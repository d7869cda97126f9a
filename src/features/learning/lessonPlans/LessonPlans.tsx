/*
 * Shows a form for the plan of one week above the list of the course's plans, where a plan can be
 * sent for review and then approved or sent back. The form is made of two layers: the school's
 * words from the query, and over them what is written in the draft, which lives outside this
 * component. Saving first checks the plan against a new reading, then sends all three texts and
 * settles the draft. Submitting saves first if that week has unsaved words. Each change names the
 * plans query as what it touches.
 */
import { useQuery } from '@tanstack/react-query';
import { useRef } from 'react';
import { learning, type LessonPlan } from '@/client/endpoints/learning';
import { ToldError } from '@/client/errorText';
import { fieldProblems } from '@/client/fieldProblems';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { standsIn } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { stillAsRead } from '@/ui/stillAsRead';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { mondayOf, wordsOf, type PlanDraft, type PlanWords } from './planDraft';
import { PlanRow } from './PlanRow';

const STEP = { paddingHorizontal: space.sm };

/**
 * Cuts a longer timestamp down to its day, so “2026-03-09T00:00:00Z” becomes “2026-03-09” and can
 * be compared with the weeks that the draft uses as keys.
 */
const weekIn = ({ weekOf }: LessonPlan) => weekOf.slice(0, 10);

/** Where the school has a text, only an empty one takes it out. */
const emptied = (stored: string) => (stored ? '' : undefined);

type LessonPlansProps = { courseId: string; draft: PlanDraft };

/** A teacher's plan of each week, which somebody reviews. */
export function LessonPlans({ courseId, draft }: LessonPlansProps) {
  // Decides only whether “Approve” and “Send back” are shown on a plan that waits for review.
  const mayReview = useCan()('lms:update', 'FULL');
  const plansQuery = {
    queryKey: ['learning', 'plans', courseId],
    queryFn: () => learning.lessonPlans(courseId),
  };
  const touches = [plansQuery.queryKey];
  const plans = useQuery(plansQuery);
  // Until the first answer there is an empty list, so no week has a plan and the form starts from
  // empty words. dataUpdatedAt tells the draft how old the reading is, and so whether saved words
  // still lie over it.
  const { data = { items: [] }, refetch, dataUpdatedAt } = plans;
  // Searches the reading on screen unless it is given another; the check in `store` passes in the
  // newer one.
  const planFor = (week: string, { items } = data) => items.find(each => weekIn(each) === week);
  const { weekOf } = draft;
  const stored = wordsOf(planFor(weekOf));
  const written = draft.writtenFor(weekOf, dataUpdatedAt);
  // Only the fields that were changed are in `written`. If the school has the title “Forces” and
  // only objectives were typed, the title still comes from the school, and a colleague's new title
  // would show here.
  const plan = { ...stored, ...written };
  // Hands over every written field, not just the one being typed, because the draft replaces its
  // entry for the week. It drops what equals the stored words, so typing a field back to the
  // school's text leaves nothing unsaved in it.
  const write = (part: Partial<PlanWords>) => draft.write({ ...written, ...part }, stored);
  const returning = useSheet<LessonPlan>();

  // The words that this page sent last, kept for the check before the next save so that they can
  // be told from a colleague's. They are set before the request goes out, so they are known even
  // if its answer is lost.
  const lastSent = useRef<PlanWords>(null);
  const store = async (week: string) => {
    // Has to come before the save: if it rejects, nothing is sent and the draft stays unsaved.
    // `of` narrows a reading to the three texts of this week's plan, so a change to its status or
    // to another week doesn't count.
    await stillAsRead(
      { data, refetch },
      'Somebody else has changed this plan. Look at it before you press again.',
      { of: now => wordsOf(planFor(week, now)), own: lastSent.current },
    );
    const before = wordsOf(planFor(week));
    // Starts from the school's words, so a field that nobody touched here is sent back as it was.
    const { title, objectives, activities } = { ...before, ...draft.writtenFor(week, dataUpdatedAt) };
    const sent = { title: title.trim(), objectives: objectives.trim(), activities: activities.trim() };
    lastSent.current = sent;
    // A cleared field is sent as an empty string only if the school has a text to take out. With
    // “Add fractions” stored, clearing the objectives sends ''; with nothing stored it sends
    // undefined.
    await learning.saveLessonPlan(courseId, {
      ...sent,
      weekOf: week,
      objectives: sent.objectives || emptied(before.objectives),
      activities: sent.activities || emptied(before.activities),
    });
    // Reached only when the save went through. It marks the words that the draft held when the
    // save began, and the fields are closed meanwhile so that none are typed in between.
    draft.settle(week);
  };
  const save = useChange(() => store(weekOf), { touches, done: 'Saved', failed: 'Not saved' });
  // The week comes from the row that was pressed and need not be the one in the form. Its unsaved
  // words go first, and if that fails the plan isn't submitted. An approved plan also passes the
  // test below, since it must have been submitted before.
  const submit = useChange(
    async ({ id, week }: { id: string; week: string }) => {
      // Nothing can be changed of a plan that waits for its review.
      if (draft.isUnsaved(week)) await store(week);
      return learning.submitLessonPlan(id);
    },
    {
      touches,
      done: 'Sent for review',
      failed: 'Not sent',
      // Names the plan by its id, the same value that the row asks about with isBusyWith, so only
      // that row's button looks busy.
      about: ({ id }) => id,
      waits: true,
      lookUp: standsIn(
        plansQuery,
        (each, { id }) => each.id === id && ['SUBMITTED', 'APPROVED'].includes(each.status),
      ),
    },
  );
  const approve = useChange((id: string) => learning.reviewLessonPlan(id, { status: 'APPROVED' }), {
    touches,
    done: ['Approved', 'The teacher has been told.'],
    failed: 'Not approved',
    waits: true,
    lookUp: standsIn(plansQuery, (each, id) => each.id === id && each.status === 'APPROVED'),
  });
  const sendBack = useChange(
    ({ id, reviewNote }: { id: string; reviewNote: string }) =>
      learning.reviewLessonPlan(id, { status: 'RETURNED', reviewNote }),
    {
      touches,
      done: ['Sent back', 'The teacher has your note.'],
      about: ({ id }) => id,
      waits: true,
      lookUp: standsIn(plansQuery, (each, { id }) => each.id === id && each.status === 'RETURNED'),
    },
  );
  // After a refusal with a ToldError, each field shows the school's text if there is one and it
  // differs from what stands in the field. With “Forces” stored and “Waves” typed both can be
  // read; where they agree there is no message.
  const isTold = [save, submit].some(({ failure }) => failure instanceof ToldError);
  /** What would go unread where somebody has written here, too. */
  const hidden = (field: keyof PlanWords) =>
    isTold && stored[field] && stored[field] !== plan[field] ? `The school has: “${stored[field]}”` : null;

  // The date field passes on the Monday of the chosen day and ignores an empty choice. In the
  // list, DRAFT and RETURNED plans can be sent for review, SUBMITTED ones can be judged by those
  // who may review, and a plan of any other status has no buttons.
  return (
    <>
      <Card>
        <Text variant="title3" role="heading">
          This week
        </Text>
        <Text variant="footnote" tone="secondary">
          Saved against the week, not filed anew.
        </Text>
        <Fields closed={save.busy || submit.busy} style={{ gap: space.sm }}>
          <DateField
            label="Week beginning"
            value={weekOf}
            onChange={day => day && draft.goTo(mondayOf(day), week => !!planFor(week))}
          />
          <Field
            label="Title"
            required
            problem={hidden('title') ?? fieldProblems(save.failure).title}
            placeholder="Fractions — equivalence"
            value={plan.title}
            onChangeText={title => write({ title })}
          />
          <Field
            label="Objectives (optional)"
            problem={hidden('objectives')}
            multiline
            value={plan.objectives}
            onChangeText={objectives => write({ objectives })}
          />
          <Field
            label="Activities (optional)"
            problem={hidden('activities')}
            multiline
            value={plan.activities}
            onChangeText={activities => write({ activities })}
          />
        </Fields>
        <Button label="Save the plan" disabled={!plan.title.trim()} busy={save.busy} onPress={save.run} />
      </Card>
      <Reading
        of={plans}
        loading={2}
        failed="No plans yet"
        empty={{ icon: 'calendar', title: 'No plans yet' }}
      >
        {({ items }) => (
          <Section title="Plans so far">
            <LongList items={items}>
              {each => (
                <PlanRow plan={each}>
                  {['DRAFT', 'RETURNED'].includes(each.status) && (
                    <Button
                      variant="plain"
                      style={STEP}
                      label="Send for review"
                      busy={submit.isBusyWith(each.id)}
                      onPress={() => submit.run({ id: each.id, week: weekIn(each) })}
                    />
                  )}
                  {each.status === 'SUBMITTED' && mayReview && (
                    <>
                      <Button
                        variant="plain"
                        style={STEP}
                        label="Send back"
                        onPress={() => returning.open(each)}
                      />
                      <Button
                        variant="plain"
                        style={STEP}
                        label="Approve"
                        busy={approve.isBusyWith(each.id)}
                        onPress={() => approve.run(each.id)}
                      />
                    </>
                  )}
                </PlanRow>
              )}
            </LongList>
          </Section>
        )}
      </Reading>
      {returning.show(({ id, title }, close) => (
        <ReasonSheet
          onClose={close}
          title="Send this plan back"
          about={title}
          description="The teacher sees your note beside the plan, changes it, and sends it again."
          confirmLabel="Send it back"
          placeholder="Add a check for understanding before the group work"
          onConfirm={reviewNote => sendBack.send({ id, reviewNote })}
        />
      ))}
    </>
  );
}
