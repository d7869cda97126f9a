/*
 * Leads through a promotion in two steps, choosing the cohort and reviewing the preview, and then
 * shows the result. The choice, the overrides and the reason live in this component, so going back
 * from the review keeps them. Each change to the overrides gives the preview query a new key, and
 * the plan is worked out again with them. Running the promotion first checks that the list is
 * still as it was read, then remembers the plan and sends the request. That remembered plan lets
 * lookUp rebuild the result from a pupil's history.
 */
import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { View } from 'react-native';
import type { Form } from '@/client/adapter';
import { students } from '@/client/endpoints/students';
import type { PromotionOverride, PromotionPlan, PromotionPolicy, PromotionVerdict } from '@/domain/promotion';
import { ROLL } from '@/features/years/roll';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { ReadButton } from '@/ui/ReadButton';
import { Sheet } from '@/ui/Sheet';
import { SkeletonList } from '@/ui/Skeleton';
import { Stat, StatRow } from '@/ui/Stat';
import { stillAsRead } from '@/ui/stillAsRead';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { isMuch } from '@/ui/written';
import type { YearOnTheRoll } from '../YearsOnTheRoll';
import { ChooseCohort } from './ChooseCohort';
import { DecideSheet } from './DecideSheet';
import { Outcome, resultOf, type PromotionResult } from './Outcome';
import { isReason, LONGEST_REASON, reasonProblem } from './reason';
import { describeRule } from './rule';
import { RuleSheet } from './RuleSheet';
import { useCohort } from './useCohort';
import { Verdicts } from './Verdicts';

interface PromotionPreview {
  /**
   * Holds the verdicts and counts that are shown, and is also what gets remembered when the
   * promotion is sent.
   */
  plan: PromotionPlan;
  policy: PromotionPolicy;
  gradeLevel: { name: string };
  /** None for the oldest, who graduate. */
  nextGradeLevel: { name: string } | null;
}

/** Moves a whole year group into the next year, once somebody has read what becomes of each pupil. */
export function PromoteSheet({ onClose }: { onClose: () => void }) {
  // The final view is no step of its own: it appears as soon as result is set, whatever the step
  // is.
  const [step, setStep] = useState<'choose' | 'review'>('choose');
  const cohort = useCohort();
  const { from, fromId, toId, gradeId } = cohort;
  // Holds at most one entry per enrollment, because onDecide removes an earlier one before it adds
  // the new one.
  const [overrides, setOverrides] = useState<readonly PromotionOverride[]>([]);
  const [why, setWhy] = useState('');
  const [result, setResult] = useState<PromotionResult>();
  const deciding = useSheet<PromotionVerdict>();

  // The preview and the promotion share this body, so both speak of the same pupils and overrides.
  // The target year is added only when the promotion runs. Without overrides the key is left out
  // altogether, since spreading false adds nothing.
  const body = {
    fromAcademicYearId: fromId,
    gradeLevelId: gradeId,
    ...(overrides.length > 0 && { overrides: [...overrides] }),
  };
  // The order of the key matters: placeholderData reads fromId at index 2 and gradeId at index 3.
  // Old data stands in only when both match, so a new override keeps the list on screen, dimmed,
  // while another year group starts without the previous one's pupils.
  const preview = useQuery({
    queryKey: ['students', 'promotion-preview', fromId, gradeId, overrides],
    queryFn: () => students.promotionPreview<PromotionPreview>(body),
    enabled: step === 'review' && !result,
    // The list stays in its place while one decision is worked into it.
    placeholderData: (before, query) =>
      query?.queryKey[2] === fromId && query.queryKey[3] === gradeId ? before : undefined,
  });
  const { data } = preview;
  // Reads the preview again so that the rule is edited from its current values; a failed read
  // rejects instead of yielding the policy already in hand.
  const changingRule = useSheet(async () => (await preview.refetch({ throwOnError: true })).data?.policy);
  /** The plans that were sent: once the school has carried one out, the preview no longer speaks of those who moved. */
  const sent = useRef(new Map<string, PromotionPlan>());
  const promote = useChange(
    async ({ reason, ...cohort }: Form<'promoteCohort'> & { reason: string }) => {
      // Has to come before the two lines below: when this rejects, no plan is remembered and no
      // request goes out.
      await stillAsRead(preview, 'The list has changed since you read it. Please look at it again.');
      // Stored before the request, so the plan is at hand even if the answer never arrives. A
      // later attempt for the same year group replaces it.
      if (data) sent.current.set(gradeId, data.plan);
      return students.promote<PromotionResult>(cohort, reason);
    },
    {
      touches: ROLL,
      // The same id is the key into sent, which ties the lookup to the plan of this year group.
      about: () => gradeId,
      // They go up together: what one pupil's record says of the year is true of all.
      lookUp: async () => {
        const plan = sent.current.get(gradeId);
        // Undecidable pupils are passed over because nothing is written against them, so their
        // history could not show whether the promotion went through.
        const decided = plan?.verdicts.find(({ undecidable }) => !undecidable);
        // Undefined means that nothing can be told: either no plan was sent for this year group or
        // it decided about nobody.
        if (!plan || !decided) return undefined;
        const { items } = await students.history<{ items: YearOnTheRoll[] }>(decided.studentId);
        // Counts as done once the pupil's entry for the ending year carries an outcome; an entry
        // for that year without one does not.
        const isDone = items.some(year => year.ethiopianYear === from?.ethiopianYear && year.outcome);
        // Gives false when the outcome is not there yet, otherwise the result as the remembered
        // plan foretold it.
        return isDone && resultOf(plan);
      },
      failed: 'Nothing was moved',
      onDone: setResult,
    },
  );

  // Returns a new array and leaves the state untouched. Both undoing a decision and replacing one
  // build on it.
  const without = (enrollmentId: string) =>
    overrides.filter(override => override.enrollmentId !== enrollmentId);
  const pick = (verdict: PromotionVerdict) => {
    const others = without(verdict.enrollmentId);
    // A shorter list means that this pupil had an override, so the tap undoes it; otherwise the
    // tap opens DecideSheet. With overrides for A and B, tapping A leaves B, and tapping C changes
    // nothing until a decision is recorded.
    if (others.length < overrides.length) setOverrides(others);
    else deciding.open(verdict);
  };

  // What is decided of single pupils stands in no field, nor does the reason while somebody looks at the choice again.
  const holds = overrides.length > 0 || isMuch(why);

  // Checked before the step, which is still 'review' when the promotion finishes.
  if (result) {
    return (
      <Sheet
        part="done"
        onClose={onClose}
        title="Year group moved up"
        footer={<ReadButton label="Done" onPress={onClose} />}
      >
        <Outcome result={result} />
      </Sheet>
    );
  }

  if (step === 'choose') {
    return (
      <Sheet
        part={step}
        holds={holds}
        onClose={onClose}
        title="Promote a year group"
        subtitle="Applies the school's promotion policy. You see who goes up and who does not before anything changes."
        footer={
          <Button
            label="See who goes up"
            disabled={!fromId || !toId || !gradeId || fromId === toId}
            onPress={() => setStep('review')}
          />
        }
      >
        <ChooseCohort cohort={cohort} />
      </Sheet>
    );
  }

  return (
    <Sheet
      part={step}
      holds={holds}
      onClose={onClose}
      // What became of everybody is shown only here.
      stays={promote.busy}
      title={`Promote ${data?.gradeLevel.name ?? 'the year group'}`}
      subtitle={
        data &&
        (data.nextGradeLevel
          ? `Into ${data.nextGradeLevel.name}. Read the list before running it.`
          : 'There is no year above this one, so those who meet the policy graduate.')
      }
      footer={
        <ButtonPair>
          <Button variant="outline" label="Back" onPress={() => setStep('choose')} />
          <Button
            label="Move them up"
            disabled={!data || preview.isFetching || preview.isError || !isReason(why)}
            busy={promote.busy}
            onPress={() => promote.run({ ...body, toAcademicYearId: toId, reason: why.trim() })}
          />
        </ButtonPair>
      }
    >
      <FormProblem
        error={preview.isFetching ? null : preview.error}
        action={{ label: 'Try again', onPress: () => void preview.refetch() }}
      />
      {!data && preview.isFetching && <SkeletonList rows={6} />}
      {data && (
        <>
          <StatRow>
            <Stat
              icon="arrowUp"
              tone="positive"
              label="Go up"
              value={data.plan.promoted + data.plan.graduated}
              detail={data.plan.graduated > 0 ? `${data.plan.graduated} graduate` : undefined}
            />
            <Stat
              icon="hourglass"
              tone="caution"
              label="Stay"
              value={data.plan.retained}
              detail={data.plan.undecidable > 0 ? `${data.plan.undecidable} undecided` : undefined}
            />
          </StatRow>
          <Banner
            title={describeRule(data.policy)}
            detail={
              data.policy.requirePublishedResults
                ? 'Results must be published first.'
                : 'Results do not have to be published first.'
            }
            action={{
              label: 'Change the rule',
              // Passes the policy on screen, while the callback given to useSheet above fetches a
              // newer one.
              onPress: () => changingRule.open(data.policy),
            }}
          />
          <Field
            required
            label="Why you are running this"
            hint="Recorded against every pupil in the year group."
            placeholder="End-of-year promotion, approved by the academic board on…"
            multiline
            maxLength={LONGEST_REASON}
            value={why}
            problem={reasonProblem(why)}
            onChangeText={setWhy}
          />
          <Text variant="footnote" tone="secondary">
            Tap a pupil to decide differently; tap an overruled one to undo it.
          </Text>
          <View style={{ gap: space.xl, opacity: preview.isPlaceholderData ? 0.5 : 1 }}>
            <Verdicts plan={data.plan} onPick={pick} />
          </View>
        </>
      )}
      {changingRule.show((policy, close) => (
        <RuleSheet policy={policy} onClose={close} />
      ))}
      {deciding.show((verdict, close) => (
        <DecideSheet
          verdict={verdict}
          onDecide={override => setOverrides([...without(override.enrollmentId), override])}
          onClose={close}
        />
      ))}
    </Sheet>
  );
}
