/*
 * Lets a teacher mark the pupils of one register, keep it as a draft, or submit it after a
 * confirmation. The marks live in a store fetched by session id, not in this component's state;
 * rows, tally and counter each read their part of it through `useMarks`. A tap or a choice writes
 * to the store, and both ways of saving hand that same store to `save`. While a submission runs,
 * the rows and the buttons that change or save marks are disabled.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import type { AttendanceStatus } from '@/domain/attendance';
import { marksOf, useMarks, type MarksOnScreen } from '@/features/attendance/marksOnScreen';
import { PupilRow, type PupilRowProps } from '@/features/attendance/PupilRow';
import {
  afterTap,
  recordedMarks,
  tallyOf,
  type ClassRegister,
  type RosterEntry,
} from '@/features/attendance/register';
import { Tally } from '@/features/attendance/Tally';
import type { useRegister } from '@/features/attendance/useRegister';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { HeaderAction } from '@/ui/HeaderAction';
import { LongList } from '@/ui/LongList';
import { Section } from '@/ui/Section';
import { dropSecondTap } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

/**
 * Takes whatever `useRegister` returns apart from `opened`, which the caller has already unwrapped
 * into `register`.
 */
type OpenRegisterProps = { register: ClassRegister } & Omit<ReturnType<typeof useRegister>, 'opened'>;

/** A register that is being marked. */
export function OpenRegister({ register, save, isSubmitting, isKeeping }: OpenRegisterProps) {
  const { t } = useI18n();
  const { roster, section, session } = register;
  // The initialiser runs when the component mounts, not on each render, so `begin` is not called
  // again with the recorded marks while somebody is marking. `ClassRegister` keys this component
  // by session id, so a different session mounts anew and gets its own store.
  const [marks] = useState(() => {
    const kept = marksOf(session.id);
    kept.begin(recordedMarks(roster));
    return kept;
  });
  // An empty roster also counts as none marked, since `some` finds nothing in it; submitting is
  // then disabled.
  const noneMarked = useMarks(marks, now => !roster.some(({ studentId }) => now[studentId]));
  const [openId, setOpenId] = useState<string>();

  const mark = ({ studentId }: RosterEntry, status: AttendanceStatus) => marks.set({ [studentId]: status });
  /** A choice has closed its row: the next pupils have moved up, maybe under a finger that taps twice. */
  const haveMovedUp = useRef(false);
  // The second-tap check applies only after a choice has closed a row. Ordinary taps skip it, so
  // marking pupils in quick succession loses none. A dropped tap leaves the flag set, and the
  // first one let through clears it. The current mark is read from the store at the moment of the
  // tap, so the next one follows from what is there now and not from an earlier render.
  const press = (pupil: RosterEntry) => {
    if (haveMovedUp.current && dropSecondTap()) return;
    haveMovedUp.current = false;
    mark(pupil, afterTap(marks.now()[pupil.studentId]));
  };
  // One id is held for the whole list, so opening a row closes the one open before it, and asking
  // again for the same pupil closes that row.
  const showMore = ({ studentId }: RosterEntry) =>
    setOpenId(open => (open === studentId ? undefined : studentId));
  const choose = (pupil: RosterEntry, status: AttendanceStatus) => {
    mark(pupil, status);
    setOpenId(undefined);
    haveMovedUp.current = true;
  };

  const submit = async () => {
    const title = t('register.submit');
    const { unmarked } = tallyOf(roster, marks.now());
    // With 2 pupils unmarked the question gains a line saying so; with none, the falsy value is
    // filtered out and only the class and the question remain. Unmarked pupils are a warning here
    // and do not prevent submitting.
    const left = unmarked && t('register.unmarked', { count: unmarked });
    const message = [section.name, left, t('register.submitConfirm')].filter(Boolean).join('\n');
    if (!(await confirm(title, title, t('common.cancel'), message))) return;
    save({ register, marks, submit: true });
  };

  // Submit is offered in the header and below the list, and both stay disabled while nobody is
  // marked. Saving a draft has no such condition and waits only for a running submission.
  return (
    <>
      <HeaderAction
        label={t('register.submit')}
        tone={noneMarked ? 'tertiary' : 'accent'}
        disabled={isSubmitting || isKeeping || noneMarked}
        onPress={submit}
      />
      <OpenTally roster={roster} marks={marks} />
      <Button
        variant="tinted"
        label={t('register.allPresent')}
        disabled={isSubmitting}
        onPress={() =>
          marks.set(Object.fromEntries(roster.map(({ studentId }) => [studentId, 'PRESENT'])), true)
        }
      />
      <Section title={section.name} footer={t('register.hint')}>
        <LongList items={roster} keyOf={({ studentId }) => studentId}>
          {(pupil, index) => (
            <OpenRow
              marks={marks}
              pupil={pupil}
              place={index + 1}
              disabled={isSubmitting}
              isOpen={pupil.studentId === openId}
              onPress={press}
              onMore={showMore}
              onChoose={choose}
            />
          )}
        </LongList>
      </Section>
      <View style={{ gap: space.sm }}>
        <Unmarked roster={roster} marks={marks} />
        <Button
          label={t('register.submit')}
          busy={isSubmitting}
          disabled={isKeeping || noneMarked}
          onPress={submit}
        />
        <Button
          variant="plain"
          label={t('register.saveDraft')}
          busy={isKeeping}
          disabled={isSubmitting}
          onPress={() => save({ register, marks, submit: false })}
        />
      </View>
    </>
  );
}

/**
 * Reads the mark in the row itself, so the selector yields one pupil's mark and the list above
 * does not have to read them all to pass them down.
 */
function OpenRow({ marks, ...row }: { marks: MarksOnScreen } & PupilRowProps) {
  return <PupilRow {...row} mark={useMarks(marks, now => now[row.pupil.studentId])} />;
}

type OverviewProps = { roster: RosterEntry[]; marks: MarksOnScreen };

const OpenTally = ({ roster, marks }: OverviewProps) => (
  <Tally
    tally={tallyOf(
      roster,
      useMarks(marks, now => now),
    )}
  />
);

/**
 * Counts from the same `tallyOf` as the confirmation, so the two agree on who is still unmarked. A
 * tally without an `unmarked` entry is taken as 0 and shows the positive message.
 */
function Unmarked({ roster, marks }: OverviewProps) {
  const { t } = useI18n();
  const count = useMarks(marks, now => tallyOf(roster, now).unmarked ?? 0);
  return (
    <Text variant="footnote" tone={count ? 'caution' : 'positive'} style={{ textAlign: 'center' }}>
      {count ? t('register.unmarked', { count }) : t('register.everyoneMarked')}
    </Text>
  );
}
