import { useState } from 'react';
import { View } from 'react-native';
import { attendance } from '@/client/endpoints/attendance';
import type { Form } from '@/client/adapter';
import { localDate } from '@/device/clock';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { formatDate } from '@/ui/format';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import type { HueName } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';

type ClosureKind = Form<'schoolClosure'>['kind'];

/** A day on which no register is expected. */
export interface SchoolClosure {
  id: string;
  date: string;
  kind: ClosureKind;
  reason: string;
}

const KINDS: Record<ClosureKind, { choice: string; label: string; hue: HueName }> = {
  NO_COLLECTION: {
    choice: 'The register could not be taken',
    label: 'Register could not be taken',
    hue: 'amber',
  },
  CLOSURE: { choice: 'The school was closed', label: 'School closed', hue: 'rose' },
  HOLIDAY: { choice: 'A holiday', label: 'Holiday', hue: 'green' },
};
const CHOICES = (Object.keys(KINDS) as ClosureKind[]).map(value => ({ value, label: KINDS[value].choice }));

const touches = [['attendance']];

/** The days that count towards nobody's attendance, and a way to declare one. */
export function Closures({ of }: { of: ReadingState<{ items: SchoolClosure[] }> }) {
  const { t } = useI18n();
  const mayDeclare = useCan()('attendance:manage', 'FULL');
  const withdraw = useChange((id: string) => attendance.withdrawClosure(id), {
    touches,
    done: ['Withdrawn', 'The day counts again.'],
    failed: 'Not withdrawn',
    waits: true,
  });
  return (
    <>
      {mayDeclare && <DeclareDay />}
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

function DeclareDay() {
  const [date, setDate] = useState(() => localDate());
  const [kind, setKind] = useState<ClosureKind>('NO_COLLECTION');
  const [reason, setReason] = useState('');
  const declare = useChange((body: Form<'schoolClosure'>) => attendance.declareClosure(body), {
    touches,
    done: ['Declared', 'Nobody is marked absent for that day, and it counts towards nothing.'],
    failed: 'Not declared',
    // What was typed meanwhile is for the next day.
    onDone: (_, sent) => setReason(now => (now === sent.reason ? '' : now)),
  });
  return (
    <Card gap="lg">
      <Text variant="headline">Declare a day</Text>
      <Text variant="footnote" tone="secondary">
        {"No pupil is marked absent for it, and it counts towards nobody's attendance."}
      </Text>
      <DateField label="Which day" value={date} onChange={day => day && setDate(day)} />
      <SelectField label="What happened" options={CHOICES} value={kind} onChange={setKind} />
      <Field
        label="Reason"
        hint="Families are shown this in place of the missing day."
        placeholder="The fingerprint reader was out of service all day."
        value={reason}
        onChangeText={setReason}
      />
      <Button
        label="Declare it"
        disabled={reason.trim().length < 3}
        busy={declare.busy}
        onPress={() => declare.run({ date, kind, reason })}
      />
    </Card>
  );
}
