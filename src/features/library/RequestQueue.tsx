/*
 * Lets the librarian go through the requests for books and either put a copy aside or refuse with
 * a reason. Approval is sent straight from the card; a refusal first opens a sheet, where the
 * reason has to be typed. Both go through one change, which carries the reason as typed and, for a
 * refusal, the way to close its sheet, so that success can tidy up after the right decision. When
 * an outcome is looked up, a request that has left the queue counts as settled.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { library, type LibraryHoldRequest } from '@/client/endpoints/library';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { goneFrom } from '@/ui/schoolLists';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';

/**
 * Shared with the library desk, which counts the same cached items for its chip.
 */
export const queueQuery = { queryKey: ['library', 'requests'], queryFn: library.requestQueue };

interface Decision {
  id: string;
  decision: 'APPROVED' | 'DECLINED';
  /**
   * Sent with a refusal; an approval carries none.
   */
  note?: string;
  /** The reason as it stood when the decision was sent. */
  typed: string;
  /** Closes the sheet that asked for it. */
  close?: () => void;
}

/** Who has asked for a book, until the librarian puts one aside or says why not. */
export function RequestQueue() {
  const requests = useQuery(queueQuery);
  const refusing = useSheet<LibraryHoldRequest>();
  // It outlives the sheet: what was typed for one request is there for the next, until a decision went through.
  const [reason, setReason] = useState('');
  // The busy checks below build the same text as about, the decision and then the id: 'APPROVED 7'
  // marks the button of request 7 and leaves the other cards and the refusal sheet alone. If one
  // format changes, the other has to follow.
  const decide = useChange(({ id, decision, note }: Decision) => library.decideRequest(id, decision, note), {
    touches: [['library']],
    // A settled request leaves the queue, which doesn't tell how: the school itself has to refuse another decision.
    about: ({ id, decision }) => `${decision} ${id}`,
    lookUp: goneFrom(queueQuery),
    done: (_, { decision }) => [
      decision === 'APPROVED' ? 'On the hold shelf' : 'Refused',
      'The borrower has been told, along with anything you wrote.',
    ],
    failed: 'Nothing changed',
    // An approval has no sheet to close, hence the optional call. typed is the untrimmed reason,
    // because it is compared with the field's own state: trimmed, a text ending in a space would
    // not match and would stay in the field.
    onDone: (_, { typed, close }) => {
      close?.();
      // What is being written for another request by now stays.
      setReason(now => (now === typed ? '' : now));
    },
    waits: true,
  });

  // The refusal button counts the trimmed reason, so ' no ' has 2 characters and leaves it
  // disabled, in step with atLeast on the field.
  return (
    <>
      <Reading
        of={requests}
        strict
        empty={{
          icon: 'books',
          title: 'Nobody waiting',
          detail: 'Borrowers who ask for a title appear here, with the dates they want it.',
        }}
      >
        {({ items }) => (
          <LongList items={items}>
            {request => (
              <View style={styles.request}>
                <Card>
                  <View style={styles.head}>
                    <Text variant="headline" style={styles.title}>
                      {request.item.title}
                    </Text>
                    {request.item.isOnLoan && <Pill tone="caution" label="All copies out" />}
                  </View>
                  <Text variant="footnote" tone="secondary">
                    {describe(request)}
                  </Text>
                  {request.note && <Text variant="callout">{request.note}</Text>}
                  <ButtonPair>
                    <Button compact variant="outline" label="Refuse" onPress={() => refusing.open(request)} />
                    <Button
                      compact
                      label="Put one aside"
                      busy={decide.isBusyWith(`APPROVED ${request.id}`)}
                      onPress={() => decide.run({ id: request.id, decision: 'APPROVED', typed: reason })}
                    />
                  </ButtonPair>
                </Card>
              </View>
            )}
          </LongList>
        )}
      </Reading>
      {refusing.show(({ id, item, student }, close) => (
        <Sheet
          onClose={close}
          // What is typed outlives it.
          holds={false}
          title="Refuse this request"
          subtitle={`${dotted(item.title, student?.name)}\nThe borrower is shown what you write. A refusal with no reason is what stops somebody asking for the next book.`}
          footer={
            <Button
              variant="destructive"
              label="Refuse it"
              disabled={reason.trim().length < 3}
              busy={decide.isBusyWith(`DECLINED ${id}`)}
              onPress={() =>
                decide.run({ id, decision: 'DECLINED', note: reason.trim(), typed: reason, close })
              }
            />
          }
        >
          <Field
            label="Why"
            atLeast={3}
            required
            placeholder="Both copies are with Grade 12 until the exam. Ask again after the 20th."
            multiline
            maxLength={1000}
            value={reason}
            onChangeText={setReason}
          />
        </Sheet>
      ))}
    </>
  );
}

/** "Hana Girma (SEL-0012) · Grade 7 · wants it 3 March 2027 to 17 March 2027" */
function describe({ student, requestedFrom, requestedUntil }: LibraryHoldRequest): string {
  // The parts bring their own separators and vanish with them: a student with neither number nor
  // grade, and no dates, gives the name alone, and without a student the line begins with 'A
  // borrower'.
  const number = student?.studentNumber ? ` (${student.studentNumber})` : '';
  const grade = student?.gradeLevel ? ` · ${student.gradeLevel}` : '';
  const from = requestedFrom ? ` · wants it ${formatDate(requestedFrom)}` : '';
  const until = requestedUntil ? ` to ${formatDate(requestedUntil)}` : '';
  return `${student?.name ?? 'A borrower'}${number}${grade}${from}${until}`;
}

/**
 * The padding is on the wrapper around the card and so parts it from the next one in the list.
 */
const styles = StyleSheet.create({
  request: { paddingBottom: space.lg },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  title: { flex: 1 },
});
