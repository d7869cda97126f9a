/*
 * Asks for one book over a span of days, with an optional note. The end date is worked out from
 * the start on every render until somebody picks one, and an end before the start disables the
 * button. The save sends the dates and the note through requestBook, and it uses the pupil's own
 * request list, where isIt can recognise a request for this book.
 */
import { useState } from 'react';
import { library, type LibraryItem } from '@/client/endpoints/library';
import { daysAfter, utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useSave } from '@/ui/useSave';
import { requestsQuery } from './borrowing';

const LOAN_DAYS = 14;

type AskForItProps = { book: LibraryItem; studentId: string; onClose: () => void };

/** Asks the librarian to keep a book for a pupil. */
export function AskForIt({ book, studentId, onClose }: AskForItProps) {
  const { id, title, author, availableCount, returnsOn } = book;
  // Worked out once, at opening. A return day after today becomes the start, cut to its first ten
  // characters so that a time behind the date is dropped; without a return day, or with a past
  // one, the start is today.
  const [from, setFrom] = useState(() => {
    const today = utcDate();
    return returnsOn && returnsOn > today ? returnsOn.slice(0, 10) : today;
  });
  // The end keeps its distance from the beginning until somebody picks it.
  const [pickedEnd, setPickedEnd] = useState<string>();
  // With a start on the 1st the end falls on the 15th, and it moves along when the start moves. A
  // picked end stays where it is.
  const until = pickedEnd ?? daysAfter(from, LOAN_DAYS);
  const [note, setNote] = useState('');
  // The dates are year-month-day text, which sorts in the order of the days. This becomes true
  // when an earlier end is picked, or when the start moves past an end picked before.
  const isBackwards = until < from;
  const ask = useSave({
    list: requestsQuery(studentId),
    body: () => ({ requestedFrom: from, requestedUntil: until, note: note.trim() || undefined }),
    add: sent => library.requestBook(id, studentId, sent),
    // Matching on PENDING keeps an older request for the same title, already decided, from being
    // taken for this one.
    isIt: request => request.status === 'PENDING' && request.item.title === title,
    about: () => id,
    touches: [['library', 'requests']],
    done: ['Asked for', 'The librarian will tell you when it is ready at the desk.'],
    failed: 'Not sent',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={`Ask for “${title}”`}
      subtitle={author ?? undefined}
      footer={
        <Button
          icon="send"
          label="Ask the librarian"
          disabled={isBackwards}
          busy={ask.busy}
          onPress={ask.run}
        />
      }
    >
      {availableCount < 1 && (
        <Text variant="footnote" tone="secondary">
          Every copy is out now, so the earliest you can have it is when one comes back.
        </Text>
      )}
      <DateField label="From" value={from} onChange={day => day && setFrom(day)} />
      <DateField
        label="Until"
        problem={isBackwards ? 'Until must be after From.' : undefined}
        value={until}
        onChange={day => day && setPickedEnd(day)}
      />
      <Field
        label="Note for the librarian"
        placeholder="Optional"
        multiline
        maxLength={300}
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}
