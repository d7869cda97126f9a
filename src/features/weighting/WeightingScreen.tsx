/*
 * Brings together the present academic year, the year groups a teacher has and the schemes already
 * set, and opens the editor on one year group at a time. The year comes first, because the other
 * two queries wait for its id. Unsaved edits are held here and not in the editor, so that both
 * leaving the page and switching the year group can ask about them. Those with full approval
 * rights also get the list for the whole school below.
 */
import { useQuery } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { useCan } from '@/shell/access';
import { ChipPick } from '@/ui/Chip';
import { Reading, together } from '@/ui/Reading';
import { usePresentYear } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useChosen } from '@/ui/useChosen';
import { useEdits } from '@/ui/useEdits';
import { useHeldPage } from '@/ui/useHeldPage';
import type { WeightingDraft } from './draft';
import { Editor } from './Editor';
import { SchoolWide } from './SchoolWide';
import { weightingsQuery } from './weightingsQuery';

/** Which kinds of work count for a teacher's results, and how much: one answer for each year group. */
export function WeightingScreen({ gradeLevelId }: { gradeLevelId?: string }) {
  const seesAll = useCan()('gradebook:approve', 'FULL');
  const changes = useEdits<WeightingDraft>();
  // Leaving settles whatever has been edited. There is one set of edits for the whole screen, so
  // any left over would be laid over the scheme of the next year group.
  const mayLeave = useHeldPage(changes.isEdited, { onLeave: () => changes.settle(changes.edits) });
  const years = usePresentYear();
  // Undefined while the year is loading and also when there is none. The two are told apart
  // further down, where null alone brings up the request to open a year.
  const academicYearId = years.data?.id;
  const levels = useQuery({
    queryKey: ['weighting', 'levels', academicYearId],
    queryFn: () => gradebook.weightingLevels<{ items: { id: string; name: string }[] }>({ academicYearId }),
    enabled: !!academicYearId,
  });
  // The year group named in the props is put forward as the choice if it is among those loaded; an
  // id that isn't found puts forward nothing.
  const [level, choose] = useChosen(
    levels.data?.items,
    levels.data?.items.find(({ id }) => id === gradeLevelId),
  );
  // Asks only when something is unsaved. If the answer is no, choose isn't called, so the year
  // group and its edits stay as they are.
  const changeLevel = async (levelId: string) => {
    if (!changes.isEdited || (await mayLeave())) choose(levelId);
  };
  // Shares its query key with the editor, which writes a saved scheme straight into this entry;
  // the check mark and the editor's existing scheme follow from it.
  const mine = useQuery({ ...weightingsQuery(academicYearId), enabled: !!academicYearId });

  return (
    <Screen title="How my marks are weighed" shows={[years, levels, mine]} gap="lg">
      {years.data === null ? (
        <StateView icon="calendar" title="Open an academic year first." />
      ) : (
        <Reading of={together(years, levels, mine)} loading={<StateView loading />}>
          {([year, { items: grades }, { items: schemes }]) => {
            // Undefined for a year group without a scheme: its chip then has no check mark, and
            // the editor starts with no lines and offers no removal.
            const schemeOf = (id: string) => schemes.find(({ gradeLevel }) => gradeLevel.id === id);
            // The editor is keyed by year group, so switching mounts a new one and its own state,
            // such as an open sheet or a running save, isn't carried across.
            return (
              <>
                <Text variant="subhead" tone="secondary">
                  Choose the kinds of work you set and what each is worth. They have to come to 100.
                </Text>
                {!level ? (
                  <StateView
                    icon="chart"
                    title="You are not timetabled to a year group yet"
                    detail="A weighting belongs to a year group you teach. Once your classes are on the timetable, they will appear here."
                  />
                ) : (
                  <>
                    <Text variant="footnote" tone="secondary">
                      One weighting each. Grade 9 and Grade 7 can be entirely different; Grade 9A and Grade 9B
                      cannot.
                    </Text>
                    <ChipPick
                      options={grades.map(({ id, name }) => ({
                        value: id,
                        label: name,
                        icon: schemeOf(id) && 'check',
                      }))}
                      value={level.id}
                      onChange={changeLevel}
                    />
                    <Editor
                      key={level.id}
                      yearId={year?.id ?? ''}
                      gradeLevelId={level.id}
                      levelName={level.name || 'Year group'}
                      existing={schemeOf(level.id)}
                      changes={changes}
                    />
                  </>
                )}
              </>
            );
          }}
        </Reading>
      )}
      {seesAll && academicYearId && <SchoolWide academicYearId={academicYearId} />}
    </Screen>
  );
}
