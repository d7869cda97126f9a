/*
 * Sends one reminder, with an optional note, to a fixed set of families and reports how many were
 * reached. The ids are captured when the sheet mounts and serve the request, the title, the lookup
 * and the final callback alike. The unpaid list is read beforehand, so that lookUp can compare a
 * second reading with it and work out from the reminder times who was reached.
 */
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { remindAbout, settleReminders } from '@/features/fees/remindAbout';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { plural } from '@/ui/numbers';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { standingQuery } from './standing';

interface ReminderOutcome {
  /** Families. */
  reminded: number;
  skipped: { name: string; reason: string }[];
  /** Not known where the answer was lost. */
  messages?: number;
}

/**
 * Asks for the whole unpaid column, with no year group or search, so both readings are independent
 * of the filters on the page. Its queryFn is called directly, which goes past the query cache.
 */
const unpaid = standingQuery('UNPAID');

const families = (count: number) => plural(count, 'family', 'families');

type RemindSheetProps = {
  studentIds: readonly string[];
  onClose: () => void;
  onSent: (studentIds: readonly string[]) => void;
};

/** Tells the ticked families what is due, with a line of the office’s own. */
export function RemindSheet({ studentIds, onClose, onSent }: RemindSheetProps) {
  // Once sent, the ticks are gone while the sheet still sinks.
  const [ids] = useState(studentIds);
  const [note, setNote] = useState('');
  const remind = useChange(
    (line: string) => remindAbout(ids, () => finance.remindFamilies<ReminderOutcome>([...ids], line)),
    {
      touches: [['finance', 'standing']],
      // Another line is no other reminder.
      about: () => '',
      // A colleague may have reminded them since the page was read.
      before: unpaid.queryFn,
      // Rebuilds an outcome by comparing each family's lastRemindedAt with the earlier reading; an
      // unchanged time means not reminded. With three families of whom two have a new time, left
      // holds one, so the result is 2 reminded and 1 skipped. If no time has changed it returns 0
      // and not an outcome.
      lookUp: async (_, before) => {
        const last = new Map(before.items.map(row => [row.student.id, row.lastRemindedAt]));
        const asked = (await unpaid.queryFn()).items.filter(({ student }) => ids.includes(student.id));
        settleReminders(ids);
        const left = asked.filter(row => row.lastRemindedAt === last.get(row.student.id));
        const skipped = left.map(({ student }) => ({ name: student.fullName, reason: 'not reminded' }));
        const reminded = asked.length - left.length;
        return reminded && { reminded, skipped };
      },
      // Names at most three of the skipped: with five, the text says "5 skipped" and lists the
      // first three with their reasons. The message count appears only when nobody was skipped and
      // the count is known.
      done: ({ reminded, skipped, messages }) => {
        const named = skipped.slice(0, 3).map(({ name, reason }) => `${name} — ${reason}`);
        return [
          `${families(reminded)} reminded`,
          skipped.length
            ? `${skipped.length} skipped: ${named.join('; ')}`
            : messages === undefined
              ? undefined
              : `${messages} messages sent.`,
        ];
      },
      failed: 'Nothing was sent',
      onDone: () => {
        onClose();
        onSent(ids);
      },
    },
  );
  return (
    <Sheet
      onClose={onClose}
      title={`Remind ${families(ids.length)}`}
      subtitle="Each family is told what is due, for which periods, and how to pay."
      footer={<Button label="Send" busy={remind.busy} onPress={() => remind.run(note)} />}
    >
      <Field
        label="A line of your own (optional)"
        placeholder="The office is open on Saturday morning for payments."
        multiline
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}
