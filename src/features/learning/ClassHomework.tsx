/*
 * Lists a class's homework and offers the next step for each piece: a draft can be set, and a
 * published one closed. A press on the button goes through take, which asks for consent before
 * closing and then runs the shared status change. A press on the row itself opens the assignment.
 * With no homework, an explanation takes the place of the list.
 */
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import { learning, type ContentStatus, type ListedAssignment } from '@/client/endpoints/learning';
import { formatDateTime } from '@/ui/dates';
import { Row } from '@/ui/Row';
import { RowButton } from '@/ui/RowButton';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import type { HueName } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { humanise } from '@/ui/words';
import { ContentStatusPill } from './contentStatus';
import { mayCloseHomework } from './mayClose';

const HUES: Partial<Record<ContentStatus, HueName>> = { PUBLISHED: 'green', CLOSED: 'orange' };

/** What can be done next with a piece of homework. */
const STEPS: Partial<Record<ContentStatus, { label: string; status: ContentStatus }>> = {
  DRAFT: { label: 'Set it', status: 'PUBLISHED' },
  PUBLISHED: { label: 'Close', status: 'CLOSED' },
};

export function ClassHomework({ assignments }: { assignments: readonly ListedAssignment[] }) {
  // One change serves every row, and about names the assignment, so only the button of the piece
  // being changed shows as busy.
  const change = useChange(
    ({ id, status }: { id: string; status: ContentStatus }) => learning.setAssignmentStatus(id, status),
    {
      touches: [['learning']],
      done: ['Updated', 'The class has been told.'],
      failed: 'Nothing changed',
      about: ({ id }) => id,
      waits: true,
      // The assignment is read again and its status compared with the one asked for, which tells
      // whether the change took effect.
      lookUp: async ({ id, status }) => (await learning.assignment(id)).status === status,
    },
  );
  const take = async (assignment: ListedAssignment, status: ContentStatus) => {
    // Closing waits for mayCloseHomework, and a refusal ends here with nothing sent. Setting a
    // draft skips the question.
    if (status === 'CLOSED' && !(await mayCloseHomework(assignment))) return;
    change.run({ id: assignment.id, status });
  };
  if (!assignments.length) {
    return (
      <StateView
        icon="edit"
        title="Nothing set"
        detail="Homework you set here appears in the class's own screen and in their families' portals."
      />
    );
  }
  return (
    <Section title="Homework">
      {assignments.map(assignment => {
        const { id, title, kind, dueAt, maxScore, submissionCount, status } = assignment;
        // A closed piece has no entry in STEPS, so step is undefined and its row gets no button.
        const step = STEPS[status];
        return (
          <Row
            key={id}
            icon="pencil"
            hue={HUES[status] ?? 'slate'}
            title={title}
            sentences
            detail={`${humanise(kind)} · due ${formatDateTime(dueAt)}\nOut of ${maxScore} · ${submissionCount} handed in`}
            note={<ContentStatusPill status={status} />}
            below={
              step && (
                <RowButton
                  label={step.label}
                  busy={change.isBusyWith(id)}
                  onPress={() => take(assignment, step.status)}
                />
              )
            }
            onPress={() => router.push(path('/learning/assignments', id))}
          />
        );
      })}
    </Section>
  );
}
