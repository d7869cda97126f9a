/*
 * Lets the head write a notice to the department and lists those already sent, each of which can
 * be taken down. The text being written belongs to the parent's drafts, stored by department id,
 * so this component keeps none of it. Sending goes by that id too: the hook looks up the draft
 * itself and clears it once the notice is posted.
 */
import { useQuery } from '@tanstack/react-query';
import { departments, type Department } from '@/client/endpoints/departments';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatRelative } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { RowButton } from '@/ui/RowButton';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { counted } from './counted';
import { noticesQuery, type useNoticeDrafts } from './useNoticeDrafts';

/**
 * Counted in characters after trimming, and applied to title and message alike.
 */
const SHORTEST = 3;

/**
 * The drafts type is taken from the hook's return value, so a change to the hook shows up here
 * when types are checked.
 */
type NoticesProps = { department: Department; drafts: ReturnType<typeof useNoticeDrafts> };

/** What the head tells the teachers of the department. */
export function Notices({
  department: { id, name, teachers },
  drafts: { draftFor, write, sending },
}: NoticesProps) {
  // One description serves the list, the key touched by a removal and the lookup after it, which
  // keeps all three on the same department's notices.
  const sent = noticesQuery(id);
  const notices = useQuery(sent);
  // Writing replaces the whole draft, so each field spreads this one and changes its own part.
  // Leaving out the spread would lose the other field.
  const draft = draftFor(id);
  // One short text is enough to disable sending. A title of "Hi " trims to 2 characters, so it is
  // too short however long the message is.
  const isTooShort = [draft.title, draft.body].some(text => text.trim().length < SHORTEST);
  // Removal is tracked by notice id, so only the row being taken down shows as busy.
  const takeDown = useChange((noticeId: string) => departments.removeNotice(id, noticeId), {
    touches: [sent.queryKey],
    done: 'Notice taken down',
    failed: 'Not removed',
    waits: true,
    lookUp: goneFrom(sent),
  });

  return (
    <>
      <Card gap="md">
        <Text variant="headline">Write to the department</Text>
        <Text variant="footnote" tone="secondary">
          {`Every teacher in ${name} is told, and sees it on their home page.`}
        </Text>
        <Fields closed={sending.isBusyWith(id)} style={{ gap: space.md }}>
          <Field
            label="Title"
            required
            maxLength={160}
            placeholder="Department meeting this Thursday"
            value={draft.title}
            onChangeText={text => write(id, { ...draft, title: text })}
          />
          <Field
            label="Message"
            required
            multiline
            maxLength={4000}
            placeholder="After the last period, in the staff room. Please bring your mark books."
            value={draft.body}
            onChangeText={text => write(id, { ...draft, body: text })}
          />
        </Fields>
        <Button
          icon="send"
          label={`Send to ${counted(teachers.length, 'teacher')}`}
          disabled={isTooShort}
          busy={sending.isBusyWith(id)}
          onPress={() => sending.run(id)}
        />
      </Card>
      <Reading
        of={notices}
        loading={2}
        empty={{ icon: 'chat', title: 'Nothing sent yet', detail: 'Notices you send appear here.' }}
      >
        {({ items }) => (
          <Section title="Sent">
            <LongList items={items}>
              {notice => (
                <Row
                  icon="megaphone"
                  hue="indigo"
                  title={notice.title}
                  detail={`${notice.body}\n${notice.author.name} · ${formatRelative(notice.createdAt)}`}
                  sentences
                  below={
                    <RowButton
                      label="Take down"
                      busy={takeDown.isBusyWith(notice.id)}
                      onPress={() => takeDown.run(notice.id)}
                    />
                  }
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
    </>
  );
}
