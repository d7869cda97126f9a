/*
 * Shows the comments on a request and sends new ones. The text being written lives in a draft kept
 * by the request's id, together with a flag that says whether the remark is internal. Pressing
 * "Send" tells the draft first and then sends the comment; once that is through, the draft is told
 * which words were delivered. A sent comment is recognised in the thread by its author's name and
 * its text.
 */
import { StyleSheet, View } from 'react-native';
import { requests, type RequestComment, type SchoolRequest } from '@/client/endpoints/requests';
import { useSignedIn } from '@/shell/session';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatRelative } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useDraft } from '@/ui/useDraft';
import { useSave } from '@/ui/useSave';
import { humanise } from '@/ui/words';

/** What was said about a request, and a field to add to it. */
export function RequestThread({ request: { id, comments, canReview } }: { request: SchoolRequest }) {
  const ownName = useSignedIn().snapshot.user.displayName;
  // The reader's own remarks are handed to the draft, which can so compare its text with what the
  // thread already holds.
  const own = comments.filter(({ authorName }) => authorName === ownName).map(({ body }) => body);
  const draft = useDraft(id, own, false);
  // The draft's flag beside its text; here it is the "Internal" switch.
  const isInternal = draft.along;
  // The list has a key of its own below the request's: it caches an array of comments, and under
  // the request's key it would overwrite the whole request.
  const comment = useSave({
    list: {
      queryKey: ['requests', 'detail', id, 'comments'],
      queryFn: async () => (await requests.detail(id)).comments,
    },
    recurs: true,
    // Trimmed here because `isIt` compares with a trimmed body. The flag counts only for a
    // reviewer, since others have no switch to see or turn off.
    body: () => ({ text: draft.text.trim(), internal: canReview && isInternal }),
    add: ({ text, internal }) => requests.comment(id, text, internal),
    // A colleague may have written the same words.
    isIt: ({ authorName, body }, { text }) => authorName === ownName && body.trim() === text,
    // Other words are another remark.
    about: ({ text }) => text,
    touches: [['requests', 'detail', id]],
    // Worded by what was sent, not by the switch, which may have been moved meanwhile.
    done: (_, { internal }) => [
      'Sent',
      internal ? 'Visible only to the people deciding this.' : 'The other side has been told.',
    ],
    failed: 'Not sent',
    // Passes on the words that went out, as the field may hold others by now.
    onDone: (_, { text }) => draft.deliver(text),
  });
  return (
    <>
      <Section title="History">
        {comments.length ? (
          comments.map(entry => <Entry key={entry.id} {...entry} />)
        ) : (
          <Row title="Nothing said yet." />
        )}
      </Section>
      <Card>
        <Field
          label="Add to the thread"
          placeholder="Ask a question, or add something you forgot."
          multiline
          value={draft.text}
          onChangeText={draft.type}
        />
        {canReview && (
          <View style={styles.switch}>
            <View style={styles.unlined}>
              <SwitchRow
                title="Internal"
                detail="The person who asked will not see this."
                value={isInternal}
                onChange={now => draft.change(() => now)}
              />
            </View>
          </View>
        )}
        <Button
          variant="tinted"
          icon="send"
          label="Send"
          disabled={!draft.text.trim()}
          busy={comment.busy}
          onPress={() => {
            // The draft has to hear of the sending before the comment starts, as `deliver` follows
            // when it is done.
            draft.send();
            comment.run();
          }}
        />
      </Card>
    </>
  );
}

/**
 * One remark with its author and age. An ordinary comment has no label for its kind; others show
 * theirs, and an internal one is marked so that a reviewer doesn't take it for something both
 * sides can read.
 */
function Entry({ authorName, createdAt, isInternal, kind, body }: RequestComment) {
  const { separator } = usePalette();
  return (
    <View style={[styles.entry, { borderBottomColor: separator }]}>
      <View style={styles.head}>
        <Text variant="subhead" style={styles.author}>
          {authorName}
        </Text>
        <Text variant="footnote" tone="secondary">
          {formatRelative(createdAt)}
        </Text>
        {isInternal && <Pill tone="caution" label="Internal" />}
        {kind !== 'COMMENT' && <Pill label={humanise(kind)} />}
      </View>
      <Text selectable variant="callout">
        {body}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  entry: { gap: space.xs, padding: space.lg, borderBottomWidth: StyleSheet.hairlineWidth },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.sm, rowGap: 2 },
  author: { fontWeight: '600' },
  // The line that a row draws below itself has nothing to part here.
  switch: { marginHorizontal: -space.lg, overflow: 'hidden' },
  unlined: { marginBottom: -StyleSheet.hairlineWidth },
});
