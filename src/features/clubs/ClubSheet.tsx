/*
 * Shows one club in a sheet: the tasks for whoever runs it, the applications, the members and the
 * activities. The reading comes from the caller, and rights are worked out once the record is
 * there, then handed down as plain props. Tasks aren't carried out here but passed up through
 * onTask together with the record, and the sheets they open come back in as children. Removing a
 * member is the one change made in this code itself.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { operations } from '@/client/endpoints/operations';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { nameOf } from '@/ui/names';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import { meetingLine, membersQuery, touchedBy, type Club, type Member } from './club';
import { ClubApplications } from './ClubApplications';
import type { ClubTask } from './ClubDesk';

type ClubSheetProps = {
  reading: ReadingState<Club>;
  onClose: () => void;
  /**
   * Gets the record on display along with the task, so the caller knows which club the next sheet
   * is about without looking it up.
   */
  onTask: (club: Club, task: ClubTask) => void;
  /** The sheets above this one. */
  children: ReactNode;
};

/** One club: who asks to join, who is in it, and what it has done. */
export function ClubSheet({ reading, onClose, onTask, children }: ClubSheetProps) {
  const can = useCan();
  const { id: ownId } = useSignedIn().snapshot.user;
  // Undefined until the club has been read. The sheet opens at once with a plain title and no
  // subtitle, and takes on the club's own when they arrive.
  const club = reading.data;
  return (
    <Sheet onClose={onClose} title={club?.name ?? 'Club'} subtitle={club && meetingLine(club)}>
      <Reading of={reading} tellsFailure>
        {record => {
          // Full rights to update are enough for any club; lesser ones count just for the club
          // that the user supervises. Someone with the lesser right and the id u1 runs a club
          // whose supervisorUserId is u1, but for one supervised by u2 sees neither the tasks nor
          // the Remove buttons. The applications have a second way in, through full rights to
          // view.
          const runsIt =
            can('club:update', 'FULL') || (can('club:update') && record.supervisorUserId === ownId);
          return (
            <>
              {runsIt && <Tasks isFull={record.placesLeft === 0} onTask={task => onTask(record, task)} />}
              {(runsIt || can('club:view', 'FULL')) && <ClubApplications clubId={record.id} />}
              <Members club={record} mayRemove={runsIt} />
              <Activities club={record} />
            </>
          );
        }}
      </Reading>
      {children}
    </Sheet>
  );
}

/**
 * A full club disables the two buttons that add members and leaves the other three alone, so
 * activities, details and questions can still be changed. Full means that placesLeft is exactly 0.
 */
const Tasks = ({ isFull, onTask }: { isFull: boolean; onTask: (task: ClubTask) => void }) => (
  <View style={{ gap: space.md }}>
    <ButtonPair>
      <Button compact icon="students" label="Add a group" disabled={isFull} onPress={() => onTask('group')} />
      <Button
        compact
        variant="tinted"
        icon="person"
        label="Add one"
        disabled={isFull}
        onPress={() => onTask('one')}
      />
    </ButtonPair>
    <ButtonPair>
      <Button
        compact
        variant="tinted"
        icon="calendar"
        label="Record an activity"
        onPress={() => onTask('activity')}
      />
      <Button
        compact
        variant="outline"
        icon="pencil"
        label="Change the club"
        onPress={() => onTask('change')}
      />
    </ButtonPair>
    <Button
      compact
      variant="plain"
      icon="chat"
      label="What we ask applicants"
      onPress={() => onTask('questions')}
    />
  </View>
);

/**
 * Lists the members and, where allowed, removes them one at a time. The change is keyed by the
 * membership's id, not the student's, and isBusyWith has to be asked with that same id. While one
 * removal runs, its own button shows as busy and those of the other rows are disabled, so a second
 * can't be started. Afterwards the queries named by touchedBy are refreshed, which brings the new
 * list and count.
 */
function Members({ club: { id, memberships }, mayRemove }: { club: Club; mayRemove: boolean }) {
  const remove = useChange((membershipId: string) => operations.leaveClub<unknown>(membershipId), {
    touches: touchedBy(id),
    lookUp: goneFrom(membersQuery(id)),
    done: 'Taken off the list',
    failed: 'Still a member',
    waits: true,
  });
  return (
    <Section title={`Members · ${memberships.length}`}>
      {memberships.length === 0 && <Row title="Nobody has joined yet." />}
      <LongList items={memberships}>
        {member => (
          <Row
            icon="person"
            hue="indigo"
            title={nameOf(member.student)}
            detail={describe(member)}
            accessory={
              mayRemove && (
                <Button
                  compact
                  variant="plain"
                  label="Remove"
                  busy={remove.isBusyWith(member.id)}
                  disabled={remove.busy && !remove.isBusyWith(member.id)}
                  onPress={() => remove.run(member.id)}
                />
              )
            }
          />
        )}
      </LongList>
    </Section>
  );
}

/**
 * The role is added for anyone who isn't an ordinary member; for MEMBER the last part is false.
 * The joining date is kept in one piece so that a narrow row doesn't break it in the middle.
 */
const describe = ({ student, joinedOn, role }: Member) =>
  dotted(
    student.studentNumber,
    `joined ${inOnePiece(formatDate(joinedOn))}`,
    role !== 'MEMBER' && humanise(role),
  );

/**
 * The outcome goes on a line of its own below the kind, date and place, and without one no line
 * break is added. The footer explaining what the records are for shows while the list is empty and
 * goes away with the first activity.
 */
const Activities = ({ club: { activities } }: { club: Club }) => (
  <Section
    title="What the club has done"
    footer={
      activities.length
        ? undefined
        : 'Nothing recorded. An activity here is what a leaving certificate quotes years later.'
    }
  >
    {activities.length === 0 && <Row title="Nothing recorded yet." />}
    <LongList items={activities}>
      {({ title, kind, heldOn, place, outcome }) => (
        <Row
          sentences
          icon="calendar"
          hue="pink"
          title={title}
          detail={dotted(humanise(kind), formatDate(heldOn), place) + (outcome ? `\n${outcome}` : '')}
        />
      )}
    </LongList>
  </Section>
);
