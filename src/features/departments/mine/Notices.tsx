import { useQuery } from '@tanstack/react-query';
import { departments, type Department } from '@/client/endpoints/departments';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { formatRelative } from '@/ui/format';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { useAddOnce } from '@/ui/useAddOnce';
import { useChange } from '@/ui/useChange';
import { counted } from './counted';

export const NO_NOTICE = {
  title: '',
  body: '',
  /** Also while another tab is open: nobody is to be told twice. */
  isUnderWay: false,
};
export type NoticeDraft = typeof NO_NOTICE;

const SHORTEST = 3;

type NoticesProps = { department: Department; draft: NoticeDraft; onDraft: (draft: NoticeDraft) => void };

/** What the head tells the teachers of the department. */
export function Notices({ department: { id, name, teachers }, draft, onDraft }: NoticesProps) {
  const queryKey = ['departments', id, 'notices'];
  const sent = { queryKey, queryFn: () => departments.notices(id) };
  const notices = useQuery(sent);
  const postOnce = useAddOnce(sent);
  const title = draft.title.trim();
  const body = draft.body.trim();

  const post = async () => {
    onDraft({ ...draft, isUnderWay: true });
    try {
      return await postOnce(
        () => departments.postNotice(id, { title, body }),
        notice => notice.title === title && notice.body === body,
      );
    } catch (failure) {
      onDraft(draft);
      throw failure;
    }
  };
  const send = useChange(post, {
    touches: [queryKey],
    done: posted => [
      'Notice sent',
      'told' in posted ? `${counted(posted.told, 'teacher')} told.` : undefined,
    ],
    failed: 'Not sent',
    onDone: () => onDraft(NO_NOTICE),
  });
  const takeDown = useChange((noticeId: string) => departments.removeNotice(id, noticeId), {
    touches: [queryKey],
    done: 'Notice taken down',
    failed: 'Not removed',
    waits: true,
  });

  return (
    <>
      <Card gap="md">
        <Text variant="headline">Write to the department</Text>
        <Text variant="footnote" tone="secondary">
          {`Every teacher in ${name} is told, and sees it on their home page.`}
        </Text>
        <Field
          label="Title"
          maxLength={160}
          placeholder="Department meeting this Thursday"
          editable={!draft.isUnderWay}
          value={draft.title}
          onChangeText={text => onDraft({ ...draft, title: text })}
        />
        <Field
          label="Message"
          multiline
          maxLength={4000}
          placeholder="After the last period, in the staff room. Please bring your mark books."
          editable={!draft.isUnderWay}
          value={draft.body}
          onChangeText={text => onDraft({ ...draft, body: text })}
        />
        <Button
          icon="send"
          label={`Send to ${counted(teachers.length, 'teacher')}`}
          disabled={title.length < SHORTEST || body.length < SHORTEST}
          busy={draft.isUnderWay}
          onPress={send.run}
        />
      </Card>
      <Reading
        of={notices}
        loading={2}
        empty={{ icon: 'chat', title: 'Nothing sent yet', detail: 'Notices you send appear here.' }}
      >
        {({ items }) => (
          <Section title="Sent">
            {items.map(notice => (
              <Row
                key={notice.id}
                icon="megaphone"
                hue="indigo"
                title={notice.title}
                detail={`${notice.body}\n${notice.author.name} · ${formatRelative(notice.createdAt)}`}
                sentences
                below={
                  <Button
                    variant="plain"
                    compact
                    style={{ alignSelf: 'flex-end' }}
                    label="Take down"
                    busy={takeDown.isBusyWith(notice.id)}
                    onPress={() => takeDown.run(notice.id)}
                  />
                }
              />
            ))}
          </Section>
        )}
      </Reading>
    </>
  );
}
