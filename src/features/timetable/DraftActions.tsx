/*
 * Has a draft's week generated and offers its publication. A press on the generate button first
 * asks whether standing lessons may go, then `stillAsRead` is given the check and its lesson
 * count, and the request goes out last. The chosen strategy is held by the caller: it comes in as
 * a value and goes back through `onStrategy`. What the server reports of the run becomes the
 * message that the change shows when done.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { View } from 'react-native';
import type { Form } from '@/client/adapter';
import { timetable } from '@/client/endpoints/timetable';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { confirm } from '@/ui/confirm';
import { plural } from '@/ui/numbers';
import { Segmented } from '@/ui/Segmented';
import { stillAsRead } from '@/ui/stillAsRead';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import type { TimetableCheck } from './Readiness';
import type { TeacherDaysSummary } from './TeacherWeek';
import type { TimetableVersion } from './week';

/**
 * Taken from the request form itself, so a strategy that the endpoint does not know fails to
 * compile. `NonNullable` strips the "not given" case, since one of the two is chosen at any time
 * here.
 */
export type Strategy = NonNullable<Form<'generateTimetable'>['teacherDays']>;
const STRATEGIES: { value: Strategy; label: string }[] = [
  { value: 'COMPACT', label: 'Fewest days' },
  { value: 'SPREAD', label: 'Spread out' },
];

interface Generated {
  report: { lessonsPlaced: number; lessonsRequested: number };
  week: TeacherDaysSummary;
}

type DraftActionsProps = {
  draft: TimetableVersion;
  check: UseQueryResult<TimetableCheck>;
  strategy: Strategy;
  onStrategy: (strategy: Strategy) => void;
  /** Absent while clashes stand in the way. */
  onPublish?: () => void;
};

/** Has the week of a draft made, and leads to its publication. */
export function DraftActions({
  draft: { id, name },
  check,
  strategy,
  onStrategy,
  onPublish,
}: DraftActionsProps) {
  const lessons = check.data?.lessons;
  const generate = useChange(
    async (teacherDays: Strategy) => {
      const words = 'Lessons were placed or removed meanwhile. Look at them before you press again.';
      // Has to come before the request, because `replaceExisting` clears what is there. A
      // rejection here ends the function, and nothing is generated. `of` picks the figure that
      // matters, the number of lessons.
      await stillAsRead(check, words, { of: now => now.lessons });
      return timetable.generate<Generated>(id, { replaceExisting: true, teacherDays });
    },
    {
      touches: [['timetable']],
      done: ({ report, week: { teacherDays, teacherDaysIfSpread } }) => {
        // With 18 teacher days against 25 when spread, 7 are saved and the second line says so. At
        // zero or below there is no gain to tell, and the line speaks of unplaced lessons instead.
        const saved = teacherDaysIfSpread - teacherDays;
        return [
          `Placed ${report.lessonsPlaced} of ${report.lessonsRequested} lessons`,
          saved > 0
            ? `Teachers come in on ${teacherDays} days a week instead of ${teacherDaysIfSpread} — ${saved} days saved.`
            : 'Anything unplaced is listed with a reason.',
        ];
      },
      failed: 'Generation failed',
      // Until the page knows of the new lessons, or they would pass for a colleague’s.
      waits: true,
    },
  );
  return (
    <View style={{ gap: space.md }}>
      <Segmented options={STRATEGIES} value={strategy} onChange={onStrategy} />
      <ButtonPair>
        <Button
          variant="outline"
          icon="sparkles"
          label="Generate the week"
          busy={generate.busy}
          onPress={async () => {
            // Zero lessons, or a count not read yet, skips the question, as there is nothing known
            // to lose. With 30 lessons the run starts only once the question is answered with yes.
            if (!lessons || (await mayReplace(name, lessons))) generate.run(strategy);
          }}
        />
        <Button label="Publish" disabled={!onPublish} onPress={onPublish} />
      </ButtonPair>
    </View>
  );
}

/** Nothing tells which of them were placed by hand. */
const mayReplace = (name: string, lessons: number) =>
  confirm(
    'Replace the whole week?',
    'Replace it',
    'Keep it',
    `${name} holds ${plural(lessons, 'lesson')}. All of them make room for new ones, also those that were placed by hand.`,
  );
