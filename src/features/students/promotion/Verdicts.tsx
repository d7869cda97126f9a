/*
 * Lists the pupils of a plan under the headings of GROUPS, in that order, with a pill for the
 * outcome and the reasons below the name. It changes nothing itself: a tap passes the verdict to
 * onPick, and PromoteSheet decides whether that opens or undoes a decision.
 */
import type { PromotionPlan, PromotionVerdict } from '@/domain/promotion';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { dotted } from '@/ui/words';
import { GROUPS, verdictPill } from './outcomes';

type VerdictsProps = { plan: PromotionPlan; onPick: (verdict: PromotionVerdict) => void };

/** What becomes of every pupil of the year group, and why. */
export const Verdicts = ({ plan, onPick }: VerdictsProps) =>
  GROUPS.map(({ title, footer, holds }) => {
    const verdicts = plan.verdicts.filter(holds);
    // A heading without pupils is left out, so a plan in which nobody stays begins with the next
    // group.
    if (!verdicts.length) return null;
    return (
      <Section key={title} title={`${title} (${verdicts.length})`} footer={footer}>
        <LongList items={verdicts} keyOf={({ enrollmentId }) => enrollmentId}>
          {verdict => (
            <PersonRow
              name={verdict.studentName}
              detail={detailOf(verdict)}
              pill={<Pill {...verdictPill(verdict)} />}
              onPress={() => onPick(verdict)}
            />
          )}
        </LongList>
      </Section>
    );
  });

function detailOf({ studentNumber, sectionName, averagePercent, reasons }: PromotionVerdict): string {
  // A pupil without an average contributes false here, which avoids calling toFixed on null. An
  // average of 70 reads "70.0%".
  const facts = [studentNumber, sectionName, averagePercent !== null && `${averagePercent.toFixed(1)}%`];
  // Facts and reasons stand on separate lines; filtering out empty text avoids a stray line break
  // when there are no reasons.
  return [dotted(...facts), reasons.join('; ')].filter(Boolean).join('\n');
}
