import { useQuery } from '@tanstack/react-query';
import { operations } from '@/client/endpoints/operations';
import { useSheet } from '@/ui/useSheet';
import { ActivitySheet } from './ActivitySheet';
import { AddGroupSheet } from './AddGroupSheet';
import { AddMemberSheet } from './AddMemberSheet';
import type { Club } from './club';
import { ClubFormSheet } from './ClubFormSheet';
import { ClubQuestionsSheet } from './ClubQuestionsSheet';
import { ClubSheet } from './ClubSheet';

/** What the club's sheet gives way to. */
export type ClubTask = 'one' | 'group' | 'activity' | 'change' | 'questions';

const TASKS = {
  one: AddMemberSheet,
  group: AddGroupSheet,
  activity: ActivitySheet,
  change: ClubFormSheet,
  questions: ClubQuestionsSheet,
};

/** One club and the sheets that it leads to; each of them rises above it and comes back to it. */
export function ClubDesk({ id, onClose }: { id: string; onClose: () => void }) {
  const read = () => operations.club<Club>(id);
  const reading = useQuery({ queryKey: ['operations', 'club', id], queryFn: read });
  const task = useSheet<Club & { task: ClubTask }>(async ({ task }) => ({ ...(await read()), task }));
  return (
    <ClubSheet
      reading={reading}
      onClose={onClose}
      onTask={(club, next) => task.open({ ...club, task: next })}
    >
      {task.show((club, close) => {
        const Task = TASKS[club.task];
        return <Task club={club} onClose={close} />;
      })}
    </ClubSheet>
  );
}
