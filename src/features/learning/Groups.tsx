/*
 * Shows the groups of a course, with ways to form, change and disband them, and names the pupils
 * who are in none. Two queries feed it: the groups of the course and the roster of the class,
 * which are compared to find who is left over. One `list` description is shared by the groups
 * query, the disband change and the sheet, so that they all speak of the same cached list.
 */
import { useQuery } from '@tanstack/react-query';
import { academic } from '@/client/endpoints/academic';
import { learning, type StudentGroup } from '@/client/endpoints/learning';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { fullName } from '@/ui/names';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { RowButton } from '@/ui/RowButton';
import { goneFrom, oneOf } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { GroupSheet } from './GroupSheet';

/**
 * Groups belong to the course, while the pupils come from the section; an empty `sectionId` means
 * that the roster is not requested.
 */
type GroupsProps = { courseId: string; sectionId: string };

/** Who works together. Only the leader of a group hands its work in. */
export function Groups({ courseId, sectionId }: GroupsProps) {
  // The key holds the course id, so each course has its own cache entry. Change the key here and
  // the refresh after disbanding or saving follows along.
  const list = { queryKey: ['learning', 'groups', courseId], queryFn: () => learning.groups(courseId) };
  const groups = useQuery(list);
  const roster = useQuery({
    queryKey: ['academic', 'roster', sectionId],
    // Runs only with a section id, because of `enabled` below. Until the roster is there, the
    // sheet gets an empty roll and nobody is listed as left over.
    queryFn: () => academic.roster(sectionId),
    enabled: !!sectionId,
  });
  // Null is a value of its own here: `open(null)` forms a new group, while `open(group)` changes
  // that one.
  const sheet = useSheet<StudentGroup | null>(oneOf(groups));
  // The id is passed to `run`, not fixed here, so a single change serves all the rows.
  // `isBusyWith(group.id)` then puts the busy state on the row whose group is being disbanded.
  const disband = useChange((id: string) => learning.removeGroup(courseId, id), {
    touches: [list.queryKey],
    done: 'Disbanded',
    failed: 'Nothing changed',
    lookUp: goneFrom(list),
    waits: true,
  });

  // Collects the ids of the members of all groups; a set makes the lookup below cheap and takes a
  // pupil who is in two groups once. Before the groups have loaded, `new Set(undefined)` is simply
  // empty.
  const grouped = new Set(
    groups.data?.items.flatMap(({ members }) => members.map(({ studentId }) => studentId)),
  );
  // With a, b and c on the roster and one group of a and b, this leaves c. While the groups are
  // loading it would hold the whole roster, which is why the banner is drawn inside `Reading`,
  // next to the loaded items.
  const alone = (roster.data?.students ?? []).filter(({ id }) => !grouped.has(id));
  return (
    <>
      <Button variant="tinted" icon="plus" label="Form a group" onPress={() => sheet.open(null)} />
      <Reading
        of={groups}
        loading={2}
        failed="No groups yet"
        empty={{
          icon: 'people',
          title: 'No groups yet',
          detail: 'Form groups here, then tick “group project” when you set the work.',
        }}
      >
        {({ items }) => (
          <>
            <Section
              title="Groups"
              footer="Only the leader hands the work in. Everyone in the group gets the mark."
            >
              {items.map(group => (
                <Row
                  key={group.id}
                  icon="people"
                  hue="teal"
                  title={group.name}
                  detail={group.members
                    .map(({ name, isLeader }) => (isLeader ? `${name} (leader)` : name))
                    .join(', ')}
                  sentences
                  below={
                    <RowButton
                      label="Disband"
                      busy={disband.isBusyWith(group.id)}
                      onPress={() => disband.run(group.id)}
                    />
                  }
                  onPress={() => sheet.open(group)}
                />
              ))}
            </Section>
            {alone.length > 0 && (
              <Banner
                tone="caution"
                title={`Not in any group: ${alone.map(fullName).join(', ')}.`}
                detail="They cannot hand in a group project until they are."
              />
            )}
          </>
        )}
      </Reading>
      {sheet.show((group, close) => (
        <GroupSheet
          courseId={courseId}
          roll={roster.data?.students ?? []}
          group={group}
          list={list}
          onClose={close}
        />
      ))}
    </>
  );
}
