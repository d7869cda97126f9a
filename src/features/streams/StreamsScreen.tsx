/*
 * Runs the choice of streams for one year and one year group, from asking the pupils to giving
 * them their places. The year and the grade picked lead to a cohort; its window decides what is
 * shown, either an invitation to ask or the demand, the suggestion and the pupils. The suggestion
 * is fetched once a window is known. Decisions reach the school through one shared change,
 * `assign`, whether they come from the suggestion in bulk or from the sheet of a single pupil, and
 * `from` keeps the two apart.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import {
  streams,
  type StreamDecision,
  type StreamPreference,
  type StreamWindow,
} from '@/client/endpoints/streams';
import { ROLL } from '@/features/years/roll';
import { Banner } from '@/ui/Banner';
import { ChipPick } from '@/ui/Chip';
import { confirm } from '@/ui/confirm';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { optionsOf } from '@/ui/lists';
import { plural } from '@/ui/numbers';
import { Reading, together } from '@/ui/Reading';
import { oneOf } from '@/ui/schoolLists';
import { useCurriculum, useYears } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { stillAsRead } from '@/ui/stillAsRead';
import { isCurrentYear } from '@/ui/terms';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useChosen } from '@/ui/useChosen';
import { useSheet } from '@/ui/useSheet';
import { YearChips } from '@/ui/YearChips';
import { DecideStream } from './DecideStream';
import { Demand } from './Demand';
import { OpenStreams } from './OpenStreams';
import { Pupils } from './Pupils';
import { Suggestion } from './Suggestion';

/**
 * Shared by closing and assigning. It is the first part of the keys of both the cohort and the
 * suggestion below.
 */
const touches = [['streams']];

/**
 * What one run of `assign` needs. `from` decides whether the suggestion is checked again first,
 * and `onDone` lets a pupil's sheet close itself once nothing was refused.
 */
interface Assignment {
  decisions: StreamDecision[];
  from: 'suggestion' | 'pupil';
  onDone?: () => void;
}

/** Which pupils of the upper years go into which stream: what they asked for, and what they get. */
export function StreamsScreen() {
  const toast = useToast();
  // Empty until somebody picks a year, and the current year stands in meanwhile.
  const [chosenYear, setChosenYear] = useState('');
  // Opened from two places: the empty state, when the year group has no window, and the floating
  // button, when its window is no longer open. While one is open, neither is shown.
  const asking = useSheet();

  const years = useYears();
  const curriculum = useCurriculum();
  // Empty while the curriculum is loading as well as when no grade is streamed. The banner below
  // therefore waits for an answer before it says that none is marked.
  const streamed = (curriculum.data?.gradeLevels ?? []).filter(({ hasStreams }) => hasStreams);
  // Stays empty until the years are read, or if none of them is current. The cohort is not asked
  // for without it.
  const yearId = chosenYear || years.data?.items.find(isCurrentYear)?.id || '';
  const [grade, chooseGrade] = useChosen(streamed);
  const gradeId = grade?.id ?? '';

  const cohort = useQuery({
    queryKey: ['streams', 'cohort', yearId, gradeId],
    // Runs only with both ids at hand, so the empty strings above never reach the school.
    queryFn: () => streams.cohort(yearId, gradeId),
    enabled: !!yearId && !!gradeId,
  });
  const deciding = useSheet<StreamPreference>(oneOf(cohort));
  // Hides the browser's global of the same name throughout this component. It is undefined until
  // the cohort has been read.
  const window = cohort.data?.window;
  const suggestion = useQuery({
    queryKey: ['streams', 'suggest', yearId, gradeId],
    // There is nothing to suggest before the pupils were asked, so this waits for the window and
    // not just for the two ids.
    queryFn: () => streams.suggest(yearId, gradeId),
    enabled: !!window,
  });

  const close = useChange((id: string) => streams.close(id), {
    touches,
    // Counts as closed only if it is the same window and it is no longer open. A window with
    // another id proves nothing about the one that was to be closed.
    lookUp: async id => {
      const now = (await streams.cohort(yearId, gradeId)).window;
      return now?.id === id && now.status !== 'OPEN' && now;
    },
    done: ['Closed', 'Pupils can no longer change their answers.'],
    failed: 'Still open',
    waits: true,
  });
  // A bulk assignment rests on choices that may have changed since they were read, so the
  // suggestion is checked before anything is sent; if that check throws, nothing is assigned. A
  // decision on one pupil was made by hand and skips it.
  const checkAndAssign = async ({ decisions, from }: Assignment) => {
    const words = 'Pupils have chosen again since this page was read. Look at the new suggestion first.';
    if (from === 'suggestion') await stillAsRead(suggestion, words);
    return streams.assign(decisions);
  };
  // A decision can carry a class as well as a stream, so `ROLL` is touched along with the streams.
  const assign = useChange(checkAndAssign, {
    touches: [...touches, ...ROLL],
    // Marks a run by where it came from. The suggestion's button asks for its own mark, so
    // deciding on a single pupil does not make it look busy.
    about: ({ from }) => from,
    // Works out the result from the pupils themselves: those asked for who are now ASSIGNED went
    // through, and the others are listed as failures. Of 5 decisions with 3 pupils assigned, it
    // reports 3 assigned and 2 failures.
    lookUp: async ({ decisions }) => {
      const { items } = await streams.cohort(yearId, gradeId);
      const asked = items.filter(({ id }) => decisions.some(({ preferenceId }) => preferenceId === id));
      const left = asked.filter(({ status }) => status !== 'ASSIGNED');
      // Not one of them has a stream, so there is no result to report. The same holds if none of
      // them is in the cohort any more, as 0 equals 0.
      if (left.length === asked.length) return undefined;
      const failures = left.map(({ studentName: name }) => ({ name, reason: 'Has no stream yet.' }));
      return { assigned: asked.length - left.length, failures };
    },
    // Gives no message when some were refused, since `onDone` then raises its own with the names.
    done: ({ assigned, failures }) =>
      failures.length
        ? undefined
        : [
            `${assigned} assigned`,
            'Each pupil has been told, with the reason where it was not their first choice.',
          ],
    failed: 'Nothing changed',
    // The second argument is the assignment that was run, and its `onDone` closes the pupil's
    // sheet. A bulk run brings none, hence the optional call.
    onDone: ({ assigned, failures }, { onDone }) => {
      // What is written to a pupil stays where the school has refused it.
      if (!failures.length) return onDone?.();
      // Names three at most to keep the message short. The title still counts them all, so 5
      // refused show as "5 refused" with three reasons.
      const reasons = failures.slice(0, 3).map(({ name, reason }) => `${name}: ${reason}`);
      toast.error(`${assigned} assigned, ${failures.length} refused`, reasons.join(' · '));
    },
  });

  return (
    <>
      <Screen title="Streams" shows={[years, curriculum, cohort, suggestion]} gap="xl">
        <Reading of={together(years, curriculum)}>
          {([{ items }, answer]) => (
            <>
              <View style={{ gap: space.md }}>
                <YearChips years={items} selected={yearId} onChange={setChosenYear} />
                {streamed.length > 1 && (
                  <ChipPick options={optionsOf(streamed)} value={gradeId} onChange={chooseGrade} />
                )}
              </View>
              {answer && !streamed.length && (
                <Banner
                  tone="caution"
                  title="No year group is marked as streamed"
                  detail="Mark one in the curriculum first — streams normally start at Grade 11."
                />
              )}
            </>
          )}
        </Reading>
        {cohort.isEnabled && (
          <Reading of={cohort}>
            {({ items, demand, ...answer }) =>
              answer.window ? (
                <>
                  <WindowBanner
                    window={answer.window}
                    preferences={items}
                    isClosing={close.busy}
                    onClose={close.run}
                  />
                  <Demand demand={demand} />
                  {!!suggestion.data?.allocations.length && (
                    <Suggestion
                      suggestion={suggestion.data}
                      // Until there is another, this one speaks of pupils who have their streams already.
                      busy={assign.isBusyWith('suggestion') || suggestion.isFetching}
                      onApply={async decisions => {
                        // The question comes before the run, so answering "Not yet" leaves
                        // everything as it was. The count is that of the decisions handed over,
                        // which may be fewer than the suggestion holds.
                        if (await mayAssign(decisions.length, window)) {
                          assign.run({ decisions, from: 'suggestion' });
                        }
                      }}
                    />
                  )}
                  <Pupils preferences={items} streams={answer.streams} onPress={deciding.open} />
                </>
              ) : (
                <StateView
                  icon="layers"
                  title="This year group has not been asked yet"
                  detail="Opening the choice invites every pupil and gives them a deadline."
                  action={{ label: 'Ask them to choose', onPress: asking.open }}
                />
              )
            }
          </Reading>
        )}
      </Screen>
      {window && window.status !== 'OPEN' && <Fab label="Ask again" onPress={asking.open} />}

      {asking.show((_, close) => (
        <OpenStreams academicYearId={yearId} gradeLevelId={gradeId} onClose={close} />
      ))}
      {deciding.show((row, close) => (
        <DecideStream
          row={row}
          options={cohort.data?.streams ?? []}
          sections={cohort.data?.sections ?? []}
          pending={assign.busy}
          onClose={close}
          onDecide={decision => assign.run({ decisions: [decision], from: 'pupil', onDone: close })}
        />
      ))}
    </>
  );
}

/**
 * Asks only while the window is open, because assigning then takes away the pupils' right to
 * change their answer. With a closed window, or none, it resolves to true without a dialog. The
 * order matters: past the first test the window is known to exist, so its deadline can be read.
 */
const mayAssign = async (pupils: number, window?: StreamWindow | null) =>
  window?.status !== 'OPEN' ||
  confirm(
    'Assign them before the deadline?',
    'Assign',
    'Not yet',
    `${plural(pupils, 'pupil')} can still change their answers until ${formatDate(window.closesOn)}. Once they have a stream, they no longer can.`,
  );

/**
 * Closing needs just the id of the window. `isClosing` comes from the change that the screen runs.
 */
type WindowBannerProps = {
  window: StreamWindow;
  preferences: readonly StreamPreference[];
  isClosing: boolean;
  onClose: (id: string) => void;
};

/**
 * Sums up the window and how far the pupils have got. The button to close it disappears while
 * closing is under way, so it cannot be pressed twice.
 */
function WindowBanner({ window, preferences, isClosing, onClose }: WindowBannerProps) {
  const isOpen = window.status === 'OPEN';
  // Counts one status at a time. Pupils in a status other than the three asked for below are left
  // out, so the figures need not add up to the whole list.
  const count = (status: StreamPreference['status']) =>
    preferences.filter(preference => preference.status === status).length;
  return (
    <Banner
      title={`${isOpen ? 'Open until' : 'Closed. It ran until'} ${formatDate(window.closesOn)}`}
      detail={`${count('SUBMITTED')} answered and waiting · ${count('NOT_STARTED')} have not answered · ${count('ASSIGNED')} assigned.`}
      action={
        isOpen && !isClosing ? { label: 'Close the choice', onPress: () => onClose(window.id) } : undefined
      }
    />
  );
}
