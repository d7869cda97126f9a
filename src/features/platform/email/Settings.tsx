import { useQuery } from '@tanstack/react-query';
import type { Form } from '@/client/adapter';
import { emailAdmin } from '@/client/endpoints/emailAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field, type FieldProps } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Reading } from '@/ui/Reading';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { touches } from './queries';

type SendingSettings = Form<'emailBroadcastSettings'>;

/** How fast broadcasts go out, and under whose name. */
export function Settings() {
  const settings = useQuery(
    useReadAtOpening({ queryKey: ['email-admin', 'settings'], queryFn: emailAdmin.settings }),
  );
  return <Reading of={settings}>{stored => <SettingsForm initial={stored} />}</Reading>;
}

function SettingsForm({ initial }: { initial: SendingSettings }) {
  const [form, edit] = useForm(() => ({ ...initial, replyTo: initial.replyTo ?? '' }));
  const save = useChange(() => emailAdmin.saveSettings(form), {
    touches,
    done: 'Saved',
    failed: 'Not saved',
  });
  const problems = fieldProblems(save.failure);
  return (
    <Fields closed={save.busy} style={{ gap: space.lg }}>
      <Banner
        title="The free Brevo plan sends 300 a day"
        detail="That counts sign-in codes and every other message. Keep the daily limit below it."
      />
      <LimitField
        label="Broadcast emails a day"
        hint="Counted over the last 24 hours."
        problem={problems.dailyLimit}
        limit={form.dailyLimit}
        onChange={dailyLimit => edit({ dailyLimit })}
      />
      <LimitField
        label="At most a minute"
        problem={problems.perMinute}
        limit={form.perMinute}
        onChange={perMinute => edit({ perMinute })}
      />
      <Field
        label="Sent under the name"
        maxLength={80}
        problem={problems.fromName}
        value={form.fromName}
        onChangeText={fromName => edit({ fromName })}
      />
      <Field
        label="Replies go to"
        hint="Empty: the platform’s support address."
        verbatim
        keyboardType="email-address"
        problem={problems.replyTo}
        value={form.replyTo}
        onChangeText={replyTo => edit({ replyTo })}
      />
      <Button label="Save" busy={save.busy} onPress={save.run} />
    </Fields>
  );
}

type LimitFieldProps = Pick<FieldProps, 'label' | 'hint' | 'problem'> & {
  limit: number;
  onChange: (limit: number) => void;
};

/** A limit of at least 1, whatever is typed. */
const LimitField = ({ limit, onChange, ...field }: LimitFieldProps) => (
  <Field
    {...field}
    // A new limit is typed over the old one, since the field is never empty.
    selectTextOnFocus
    keyboardType="number-pad"
    value={String(limit)}
    onChangeText={text => onChange(Math.max(1, Number.parseInt(text, 10) || 1))}
  />
);
