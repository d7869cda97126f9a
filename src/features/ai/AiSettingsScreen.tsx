/*
 * Reads a school's AI settings and draws a control for each of them, with every change sent to the
 * server as soon as it is made. All changes pass through the single `inTurn`, and each answer
 * holds the complete settings, which `onDone` writes over the cached copy that the controls are
 * drawn from. Switches and the retention figure share `save`, while language, age bands and the
 * notice to parents have changes of their own because they need other handling. The notice section
 * gives way to a banner once a confirmation time is stored.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { ai } from '@/client/endpoints/ai';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDateTime } from '@/ui/dates';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { ShareButton } from '@/ui/ShareButton';
import { StateView } from '@/ui/StateView';
import { SwitchField, SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useTurns } from '@/ui/useTurns';
import { StoredFigure } from './StoredFigure';

/**
 * The field names double as the names of the changes: a `Partial` of this is what `save` sends,
 * and its keys tell which control is busy.
 */
interface Preferences {
  reportSummaryOn: boolean;
  includePosition: boolean;
  includeClassMean: boolean;
  autoGenerate: boolean;
  language: string;
  /** The ages whose pupils get a text of their own. */
  studentVersionBands: string[];
  marksScanOn: boolean;
  imageRetentionDays: number;
}

/**
 * The shape of the first reading and of the answer to each change, which is why an answer can
 * replace the cached value as it is.
 */
interface AiSettings {
  usage: { todayRequests: number };
  preferences: Preferences;
  options: { ageBands: string[] };
  /**
   * `confirmedAt` alone decides whether families count as notified; `confirmedBy` may be null, and
   * the banner then leaves out the "by" part.
   */
  parentNotice: { confirmedAt: string | null; confirmedBy: string | null };
}

/**
 * Each language is labelled in its own script, for those who read it; `value` is what is stored
 * and sent.
 */
const LANGUAGES = [
  { value: 'en', label: 'English' },
  { value: 'am', label: 'አማርኛ' },
  { value: 'om', label: 'Afaan Oromoo' },
  { value: 'ti', label: 'ትግርኛ' },
];

/**
 * The type admits undefined on purpose: the server decides which bands exist, and a code without
 * an entry here is shown as the code itself.
 */
const AGE_BANDS: { readonly [code: string]: string | undefined } = {
  kg: 'Kindergarten',
  lower_primary: 'Grades 1–4',
  upper_primary: 'Grades 5–8',
  secondary: 'Grades 9–12',
};

/**
 * One string for both the text on screen and the share button, so what the office reads is exactly
 * what it passes on. The blank lines between paragraphs are part of it.
 */
const NOTICE = [
  'Dear parents and guardians,',
  'From this term our school uses an AI writing assistant to help teachers draft the comments on page two of the report card. To do this, a pupil’s first name, grade, subject marks, attendance and the teacher’s remarks are sent to the AI service. No surname, student number, address, phone number or photo is sent, and the service does not keep or learn from the data. Every comment is read, corrected where needed and approved by the class teacher before you see it.',
  'If you have questions or do not want this for your child, please contact the school office.',
].join('\n\n');

/** Whether the school has its teachers helped by machines, and how. Each change is sent at once. */
export function AiSettingsScreen() {
  const cache = useQueryClient();
  const queryKey = ['ai', 'settings'];
  const settings = useQuery({ queryKey, queryFn: () => ai.settings<AiSettings>() });
  // The menu is listed too, under a key of its own that `onDone` does not write.
  const touches = [queryKey, ['ai', 'menu']];
  const onDone = (stored: AiSettings) => cache.setQueryData(queryKey, stored);
  // Each answer is all settings: a late one would bring back what was changed after it.
  const inTurn = useTurns();
  // Sends only what was changed, for example `{ includePosition: true }`, so two people who change
  // different settings do not send each other's values back.
  const save = useChange(
    (change: Partial<Preferences>) => inTurn(() => ai.saveSettings<AiSettings>(change)),
    {
      touches,
      // Gives 'includePosition' for `{ includePosition: true }`, the same name that `toggle` asks
      // `isBusyWith` about. A change is therefore tied to its own control, and the other switches
      // stay usable meanwhile.
      about: change => Object.keys(change).join(),
      failed: 'Not saved',
      onDone,
    },
  );
  // Who thinks again presses another one before the first is saved, or goes back to it: each press counts.
  const [pressed, setPressed] = useState('');
  // The time of the press serves as the name of the change, so going from 'en' to 'am' and back to
  // 'en' makes three different changes, where the language as a name would make the first and the
  // last look alike.
  const setLanguage = useChange(
    (language: string) => inTurn(() => ai.saveSettings<AiSettings>({ language })),
    { touches, about: () => String(performance.now()), failed: 'Not saved', onDone },
  );
  // The band is a single entry in a list, so it cannot be sent by itself as the switches are.
  // Reading the stored list and writing the new one happen within one turn, so no other change
  // from this screen falls between them.
  const setBand = useChange(
    ({ band, isOn }: { band: string; isOn: boolean }) =>
      inTurn(async () => {
        // The whole list is sent: what was switched on meanwhile, here or by a colleague, stays on.
        const { studentVersionBands } = (await ai.settings<AiSettings>()).preferences;
        // The band is taken out in both cases, which keeps it from standing in the list twice.
        // From ['kg', 'secondary'], switching 'kg' off sends ['secondary'], and switching it on
        // sends ['secondary', 'kg'].
        const others = studentVersionBands.filter(other => other !== band);
        return ai.saveSettings<AiSettings>({ studentVersionBands: isOn ? [...others, band] : others });
      }),
    { touches, about: ({ band }) => band, failed: 'Not saved', onDone },
  );
  const confirmNotice = useChange(() => inTurn(() => ai.confirmNotice<AiSettings>()), {
    touches,
    done: ['Recorded', 'Report Summary can now be used.'],
    failed: 'Not recorded',
    lookUp: async () => {
      const now = await ai.settings<AiSettings>();
      // Null as long as nothing is recorded, otherwise the complete settings, the same shape that
      // `confirmNotice` answers with and that `onDone` stores.
      return now.parentNotice.confirmedAt && now;
    },
    onDone,
  });

  return (
    <Screen title="AI settings" shows={[settings]} gap="xl">
      <Reading of={settings} loading={<StateView loading />}>
        {({ usage, preferences, options, parentNotice }) => {
          // Builds the props that the plain on/off settings have in common, to be spread into a
          // row. The union lists only boolean fields, so a figure or a list cannot be passed in by
          // mistake.
          const toggle = (
            name: 'reportSummaryOn' | 'includePosition' | 'includeClassMean' | 'autoGenerate' | 'marksScanOn',
          ) => ({
            value: preferences[name],
            disabled: save.isBusyWith(name),
            // The computed key makes the name of the switch the one field that is sent:
            // 'autoGenerate' switched off becomes `{ autoGenerate: false }`.
            onChange: (isOn: boolean) => save.run({ [name]: isOn }),
          });
          return (
            <>
              <Section title="This month" plain>
                <Text variant="callout" tone="secondary">
                  {`${usage.todayRequests} request(s) today`}
                </Text>
              </Section>
              <Section title="Report Summary">
                <SwitchRow
                  title="Use Report Summary"
                  detail="Class teachers draft and approve term summaries."
                  {...toggle('reportSummaryOn')}
                />
                <SwitchRow title="Mention class position" {...toggle('includePosition')} />
                <SwitchRow title="Compare with the class average" {...toggle('includeClassMean')} />
                <SwitchRow
                  title="Draft when results are published"
                  detail="Drafts still need approval."
                  {...toggle('autoGenerate')}
                />
              </Section>
              <Section title="Language" plain>
                <Segmented
                  options={LANGUAGES}
                  value={setLanguage.busy ? pressed : preferences.language}
                  onChange={language => {
                    // Kept because the stored language lags behind the finger. With 'en' stored
                    // and 'am' then 'om' pressed, the control shows 'om' while the change is busy,
                    // and goes by `preferences.language` again afterwards.
                    setPressed(language);
                    setLanguage.run(language);
                  }}
                />
              </Section>
              <Section title="Also a short version for the pupil">
                {options.ageBands.map(band => (
                  <SwitchRow
                    key={band}
                    title={AGE_BANDS[band] ?? band}
                    value={preferences.studentVersionBands.includes(band)}
                    disabled={setBand.isBusyWith(band)}
                    onChange={isOn => setBand.run({ band, isOn })}
                  />
                ))}
              </Section>
              {parentNotice.confirmedAt ? (
                <Banner
                  tone="positive"
                  title="Families notified"
                  detail={`Confirmed ${formatDateTime(parentNotice.confirmedAt)}${parentNotice.confirmedBy ? ` by ${parentNotice.confirmedBy}` : ''}.`}
                />
              ) : (
                <Section
                  title="Tell families first"
                  footer="Ethiopian data protection law (Proclamation 1321/2024) asks the school to tell parents before pupils’ results go to an AI service."
                  plain
                >
                  <Card gap="lg">
                    <Text selectable variant="callout">
                      {NOTICE}
                    </Text>
                    <ShareButton label="Share this notice" text={NOTICE} />
                    <Button
                      label="We have sent this notice"
                      busy={confirmNotice.busy}
                      onPress={confirmNotice.run}
                    />
                  </Card>
                </Section>
              )}
              <Section title="Marks Scan" plain>
                <SwitchField title="Use Marks Scan" {...toggle('marksScanOn')} />
                <StoredFigure
                  label="Keep the photos for (days)"
                  hint="Between 7 and 365."
                  keyboardType="number-pad"
                  rounded
                  minimum={7}
                  maximum={365}
                  value={preferences.imageRetentionDays}
                  onSave={imageRetentionDays => save.run({ imageRetentionDays })}
                />
              </Section>
            </>
          );
        }}
      </Reading>
    </Screen>
  );
}
