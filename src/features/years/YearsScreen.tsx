/*
 * Lists the school's years with their terms and, for people who hold academic:manage, offers to
 * open a year, make one current, lock a term's marks, allow a correction or reopen a term. The
 * list comes from useYears. Activating and locking start straight from their buttons, while
 * reopening first goes through a sheet that asks for a reason. Each sheet hook is opened with the
 * item it is about and hands that item to the sheet drawn after the screen. The three changes
 * share one list of what they touch and look for their outcome in the same years query.
 */
import { academic, type AcademicTerm, type AcademicYear } from '@/client/endpoints/academic';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Fab } from '@/ui/Fab';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { standsIn } from '@/ui/schoolLists';
import { useYears, yearsQuery } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { ButtonPair } from '@/ui/ButtonPair';
import { isCurrentYear } from '@/ui/terms';
import { TermExceptions } from './TermExceptions';
import { TermLine, YearCard } from './YearCard';
import { YearSheet } from './YearSheet';

const touches = [['academic']];

/**
 * Gives undefined both for a year without terms and for a term of another year, so the look-ups
 * below can put the question to one year after another without knowing which of them holds the
 * term.
 */
const termIn = ({ terms }: AcademicYear, id: string) => terms?.find(term => term.id === id);

/** The school's years with their terms, against which all marks are locked. */
export function YearsScreen() {
  // Decides only what is drawn. The sheets at the end have no check of their own, because each
  // button that opens one is drawn under this flag.
  const mayManage = useCan()('academic:manage');
  const years = useYears();
  // The button of the empty list opens it with true and the floating one with false. The floating
  // one needs at least one year in the list, so the answer follows from which button was there to
  // press.
  const newYear = useSheet<{ isFirst: boolean }>();
  const exceptions = useSheet<AcademicTerm>();
  // Keeps the term while the reason is being typed: its name goes into the title, and its id is
  // sent together with the reason.
  const reopening = useSheet<AcademicTerm>();

  // The look-up asks for the id and for being current. The id alone would match before anything
  // had happened, since the year is in the list already.
  const activate = useChange((id: string) => academic.activateYear<AcademicYear>(id), {
    lookUp: standsIn(yearsQuery, (year, id) => year.id === id && isCurrentYear(year)),
    touches,
    done: ({ label }) => `${label} is now the current year`,
    failed: 'Could not activate the year',
    waits: true,
  });
  // Once isLocked is true the row swaps this button for "Allow a correction" and "Reopen", so a
  // locked term offers no second lock.
  const lock = useChange((id: string) => academic.lockTerm(id), {
    lookUp: standsIn(yearsQuery, (year, id) => termIn(year, id)?.isLocked),
    touches,
    done: ['Term locked', 'Marks for this term can no longer be changed.'],
    failed: 'Could not lock the term',
    waits: true,
  });
  // Takes an object where the other two take a bare id, because the reason has to travel with it.
  // It is started by send from the sheet, whose onConfirm returns what send returns.
  const reopen = useChange(
    ({ id, reason }: { id: string; reason: string }) => academic.unlockTerm(id, reason),
    {
      // Reduces { id: 't1', reason: 'typo' } to 't1', the term that the change is about. The
      // look-up compares with false strictly: a year that lacks the term gives undefined, which a
      // plain negation would take for a reopened term.
      about: ({ id }) => id,
      lookUp: standsIn(yearsQuery, (year, { id }) => termIn(year, id)?.isLocked === false),
      touches,
      done: ['Term reopened', 'The reason has been recorded.'],
    },
  );

  // The sheets stand beside Screen and not inside Reading, so the one opened from the empty list
  // does not depend on the list staying empty. The !! before the item count matters: a bare 0
  // would be rendered as a child, and React Native does not accept text outside a Text element.
  return (
    <>
      <Screen title="Academic years" shows={[years]}>
        <Reading
          of={years}
          empty={{
            icon: 'calendar',
            title: 'No academic year yet',
            detail: 'Classes, enrolment, timetables and marks all hang from a year.',
            action: mayManage
              ? { label: 'Open the first year', onPress: () => newYear.open({ isFirst: true }) }
              : undefined,
          }}
        >
          {({ items }) =>
            items.map(year => (
              <YearCard
                key={year.id}
                year={year}
                action={
                  mayManage &&
                  !['ACTIVE', 'ARCHIVED'].includes(year.status) && (
                    <Button
                      variant="tinted"
                      label="Make current"
                      busy={activate.isBusyWith(year.id)}
                      onPress={() => activate.run(year.id)}
                    />
                  )
                }
              >
                {year.terms?.map(term => (
                  <TermLine key={term.id} term={term}>
                    {!mayManage ? null : term.isLocked ? (
                      <ButtonPair>
                        <Button
                          variant="tinted"
                          label="Allow a correction"
                          onPress={() => exceptions.open(term)}
                        />
                        <Button variant="plain" label="Reopen" onPress={() => reopening.open(term)} />
                      </ButtonPair>
                    ) : (
                      <Button
                        variant="outline"
                        icon="lock"
                        label="Lock marks"
                        busy={lock.isBusyWith(term.id)}
                        onPress={() => lock.run(term.id)}
                      />
                    )}
                  </TermLine>
                ))}
              </YearCard>
            ))
          }
        </Reading>
      </Screen>
      {mayManage && !!years.data?.items.length && (
        <Fab label="Open a year" onPress={() => newYear.open({ isFirst: false })} />
      )}

      {newYear.show(({ isFirst }, close) => (
        <YearSheet isFirst={isFirst} onClose={close} />
      ))}
      {exceptions.show((term, close) => (
        <TermExceptions term={term} onClose={close} />
      ))}
      {reopening.show(({ id, name }, close) => (
        <ReasonSheet
          onClose={close}
          title={`Reopen ${name}`}
          description="Every mark in the term becomes editable again. Anyone who has seen a report card may see different numbers. A correction for one person is almost always the better answer."
          confirmLabel="Reopen term"
          destructive
          placeholder="Correcting a transcription error in Grade 9 mathematics"
          onConfirm={reason => reopen.send({ id, reason })}
        />
      ))}
    </>
  );
}
