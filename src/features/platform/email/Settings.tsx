/*
 * Edits the limits and sender details that broadcasts go out with. `useSendingSettings` reads the
 * stored record and keeps the unsaved edits beside it; its result is passed to `Settings`, which
 * lays the edits over the stored values and gives the merged form to `SettingsForm`. A field
 * reports its change as a partial edit, which comes back to it through the same merge on the next
 * render.
 */
import type { Form } from '@/client/adapter';
import { emailAdmin } from '@/client/endpoints/emailAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { FigureField } from '@/ui/FigureField';
import { Reading } from '@/ui/Reading';
import { space } from '@/ui/tokens';
import { useWholeRecord } from '@/ui/useWholeRecord';
import { touches } from './queries';

type SendingSettings = Form<'emailBroadcastSettings'>;

/** The page keeps what is typed here, so that a look at another tab costs nothing of it. */
export const useSendingSettings = (isShown: boolean) =>
  useWholeRecord<SendingSettings>({
    queryKey: ['email-admin', 'settings'],
    queryFn: async () => {
      const settings = await emailAdmin.settings();
      // A missing reply address becomes an empty string, because the text field works on a string.
      // Empty then means the support address, as the field's hint says.
      return { ...settings, replyTo: settings.replyTo ?? '' };
    },
    enabled: isShown,
    send: emailAdmin.saveSettings,
    touches,
    done: 'Saved',
    failed: 'Not saved',
  });

/**
 * Typed from the hook itself, so whatever `useSendingSettings` returns reaches the form without a
 * second declaration to keep in step.
 */
type SettingsProps = { settings: ReturnType<typeof useSendingSettings> };

/** How fast broadcasts go out, and under whose name. */
export const Settings = ({ settings }: SettingsProps) => (
  <Reading of={settings.reading}>
    {stored => <SettingsForm form={{ ...stored, ...settings.edits }} settings={settings} />}
  </Reading>
);

/** A limit of at least 1, whatever is typed. */
const limitIn = (figure: number) => Math.max(1, Math.trunc(figure));

/**
 * Shows the merged `form`, but hands `edit` only the field that changed, so untouched fields go on
 * following the stored record. Both figures pass through `limitIn` first: 12.7 is kept as 12, and
 * 0 or -5 as 1.
 */
function SettingsForm({ form, settings: { edit, save } }: SettingsProps & { form: SendingSettings }) {
  // Taken from the failure of the save, so that a refused value is explained under its own field.
  const problems = fieldProblems(save.failure);
  return (
    <Fields closed={save.busy} style={{ gap: space.lg }}>
      <Banner
        title="The free Brevo plan sends 300 a day"
        detail="That counts sign-in codes and every other message. Keep the daily limit below it."
      />
      <FigureField
        label="Broadcast emails a day"
        hint="Counted over the last 24 hours."
        problem={problems.dailyLimit}
        keyboardType="number-pad"
        held={form.dailyLimit}
        onFigure={figure => edit({ dailyLimit: limitIn(figure) })}
      />
      <FigureField
        label="At most a minute"
        problem={problems.perMinute}
        keyboardType="number-pad"
        held={form.perMinute}
        onFigure={figure => edit({ perMinute: limitIn(figure) })}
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
