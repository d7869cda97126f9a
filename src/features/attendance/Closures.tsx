/*
 * Declares days on which no register is expected, lists them, and lets them be withdrawn again.
 * `useDeclaration` holds the form and its saving, and is called by the page, which passes the
 * result to `Closures` together with the state of the list. `Closures` hands that declaration on
 * to `DeclareDay` for those who may manage attendance. The day in the form is either one that was
 * picked or, while none is, the present day. Declaring and withdrawing are separate changes that
 * both touch the attendance data.
 */
import { View } from 'react-native';
import { attendance } from '@/client/endpoints/attendance';
import type { Form } from '@/client/adapter';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateField } from '@/ui/DateField';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { useToday } from '@/ui/now';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import { space, type HueName } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSave } from '@/ui/useSave';
import { isMuch } from '@/ui/written';
import { closuresQuery } from './queries';

/**
 * Taken from the form that is sent, so a kind added there makes `KINDS` incomplete until it gets
 * its wording and colour.
 */
type ClosureKind = Form<'schoolClosure'>['kind'];

/** A day on which no register is expected. */
export interface SchoolClosure {
  id: string;
  date: string;
  kind: ClosureKind;
  reason: string;
}

interface Declaration {
  /** None for the present one. */
  chosenDay: string | null;
  kind: ClosureKind;
  reason: string;
}

/**
 * `choice` words the kind as an answer to "What happened" in the form, while `label` is the
 * shorter name beside the date in the list.
 */
const KINDS: Record<ClosureKind, { choice: string; label: string; hue: HueName }> = {
  NO_COLLECTION: {
    choice: 'The register could not be taken',
    label: 'Register could not be taken',
    hue: 'amber',
  },
  CLOSURE: { choice: 'The school was closed', label: 'School closed', hue: 'rose' },
  HOLIDAY: { choice: 'A holiday', label: 'Holiday', hue: 'green' },
};
/**
 * The options keep the order in which `KINDS` is written, so moving an entry there reorders the
 * select field too.
 */
const CHOICES = (Object.keys(KINDS) as ClosureKind[]).map(value => ({ value, label: KINDS[value].choice }));

/**
 * Shared by declaring and withdrawing. Either one alters which days count, so everything keyed
 * under attendance is named, not just the list of closures.
 */
const touches = [['attendance']];

/** The page keeps what is written about a day, so that a look at another view costs nothing of it. */
export function useDeclaration() {
  const today = useToday();
  const [{ chosenDay, kind, reason }, change] = useForm<Declaration>({
    chosenDay: null,
    kind: 'NO_COLLECTION',
    reason: '',
  });
  // Only the reason decides whether the page is held; a different day or kind on its own does not.
  useHeldPage(isMuch(reason));
  // Null is kept in the form rather than a copy of today's date. A form left open overnight from
  // Monday therefore shows Tuesday, whereas a day that was picked stays put.
  const date = chosenDay ?? today;
  // Success clears the reason but leaves `kind` alone, so several days of the same kind can be
  // declared one after another. The day returns to null only if it was the present one: declared
  // on Monday for Monday it follows the calendar again, declared on Monday for Friday it remains
  // Friday.
  const save = useSave({
    list: closuresQuery,
    body: () => ({ date, kind, reason }),
    add: attendance.declareClosure,
    // The first ten characters of an ISO timestamp are its calendar day. Cutting there lets a
    // stored date that also carries a time equal the plain day that was sent. Kind and reason play
    // no part in the match.
    isIt: (closure, sent) => closure.date.slice(0, 10) === sent.date,
    about: sent => sent.date,
    touches,
    done: ['Declared', 'Nobody is marked absent for that day, and it counts towards nothing.'],
    failed: 'Not declared',
    // A day that was picked stays; the present one moves on.
    onDone: () => change({ chosenDay: date === today ? null : date, reason: '' }),
  });
  return { date, kind, reason, change, save };
}

type ClosuresProps = {
  of: ReadingState<{ items: SchoolClosure[] }>;
  declaration: ReturnType<typeof useDeclaration>;
};

/** The days that count towards nobody's attendance, and a way to declare one. */
export function Closures({ of, declaration }: ClosuresProps) {
  const { t } = useI18n();
  // Guards both ways of changing the list: the form above it and the "Ordinary day" button in each
  // row. Everybody else sees the same days without either.
  const mayDeclare = useCan()('attendance:manage', 'FULL');
  const withdraw = useChange((id: string) => attendance.withdrawClosure(id), {
    touches,
    lookUp: goneFrom(closuresQuery),
    done: ['Withdrawn', 'The day counts again.'],
    failed: 'Not withdrawn',
    waits: true,
  });
  return (
    <>
      {mayDeclare && <DeclareDay {...declaration} />}
      <Reading
        of={of}
        failed="Nothing declared"
        loading={
          <Section title="Declared days">
            <Row title={t('common.loading')} />
          </Section>
        }
      >
        {({ items }) => (
          <Section title="Declared days">
            {items.length === 0 && (
              <Row
                icon="calendar"
                hue="slate"
                title="Nothing declared"
                detail="Holidays the school keeps for itself, days it closed, and days the register could not be taken."
              />
            )}
            {items.map(({ id, date, kind, reason }) => {
              // The type promises an entry for every kind, but the kind comes from fetched data.
              // One that is not in the table is shown by its raw name in green instead of breaking
              // the list.
              const { label, hue } = KINDS[kind] ?? { label: kind, hue: 'green' };
              return (
                <Row
                  key={id}
                  icon="calendar"
                  hue={hue}
                  sentences
                  title={`${formatDate(date)} · ${label}`}
                  detail={reason}
                  note={
                    mayDeclare && (
                      <View style={{ marginLeft: 'auto' }}>
                        <Button
                          compact
                          variant="plain"
                          label="Ordinary day"
                          busy={withdraw.isBusyWith(id)}
                          onPress={() => withdraw.run(id)}
                        />
                      </View>
                    )
                  }
                />
              );
            })}
          </Section>
        )}
      </Reading>
    </>
  );
}

/**
 * Draws the form without keeping any state of its own. Typing a reason also fixes the day: begun
 * on Monday and sent on Tuesday, it is still declared for Monday. The button counts characters
 * after trimming, so " ab " makes 2 and stays disabled, while "abc" is enough. The fields are
 * closed during a save, so that what is on screen cannot drift from what was sent.
 */
function DeclareDay({ date, kind, reason, change, save }: ClosuresProps['declaration']) {
  return (
    <Card gap="lg">
      <Text variant="headline">Declare a day</Text>
      <Text variant="footnote" tone="secondary">
        {"No pupil is marked absent for it, and it counts towards nobody's attendance."}
      </Text>
      <Fields closed={save.busy} style={{ gap: space.lg }}>
        <DateField label="Which day" value={date} onChange={day => change({ chosenDay: day })} />
        <SelectField
          label="What happened"
          options={CHOICES}
          value={kind}
          onChange={value => change({ kind: value })}
        />
        <Field
          label="Reason"
          atLeast={3}
          required
          maxLength={200}
          hint="Families are shown this in place of the missing day."
          placeholder="The fingerprint reader was out of service all day."
          value={reason}
          // Sent only tomorrow, it is still about this day.
          onChangeText={text => change({ reason: text, chosenDay: date })}
        />
      </Fields>
      <Button label="Declare it" disabled={reason.trim().length < 3} busy={save.busy} onPress={save.run} />
    </Card>
  );
}
