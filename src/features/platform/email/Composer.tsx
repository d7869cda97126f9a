/*
 * Edits one broadcast, new or existing: its texts by language, its button address, and the groups
 * and schools it goes to. The form lives in useBroadcast, and each field hands a partial change to
 * edit, so all parts of the sheet work on the same draft. Preview is given the form as it stands,
 * while testing is handed ensureSaved and sending is handed send from that same hook.
 * Unscheduling, deleting and the schedule banner appear only once the broadcast has an id.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { emailAdmin, type BroadcastDraft, type EmailBroadcast } from '@/client/endpoints/emailAdmin';
import type { Language } from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Chip } from '@/ui/Chip';
import { confirm } from '@/ui/confirm';
import { formatDateTime } from '@/ui/dates';
import { Field, type FieldProps } from '@/ui/Field';
import { Flow } from '@/ui/Flow';
import { toggled } from '@/ui/lists';
import { formatNumber, plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { StillMissing } from '@/ui/StillMissing';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { firstText, withText } from '../languages';
import { LangPick } from '../LangPick';
import { RemoveButton } from '../RemoveButton';
import { articleAddress, GREETING, LONGEST } from './article';
import { PreviewSheet } from './PreviewSheet';
import { broadcastsQuery, hasBecome, touches, useReach } from './queries';
import { SchoolsSheet } from './SchoolsSheet';
import { SendSheet } from './SendSheet';
import { StartFromArticle } from './StartFromArticle';
import { TestSheet } from './TestSheet';
import { useBroadcast } from './useBroadcast';
import { AUDIENCES, isOfSchools } from './words';

/** What is written in each language. */
const TEXTS = [
  {
    name: 'subject',
    label: 'Subject',
    hint: '{{name}} becomes each person’s first name.',
    required: true,
  },
  { name: 'preheader', label: 'Preview line', hint: 'The grey line an inbox shows. Optional.' },
  {
    name: 'body',
    label: 'Message',
    hint: 'Blank lines separate paragraphs. ## heading, - bullet, **bold**; web addresses become links.',
    required: true,
    multiline: true,
    style: { minHeight: 220 },
  },
  { name: 'buttonLabel', label: 'Button wording', hint: 'Optional. Shown only with an address.' },
] as const satisfies (FieldProps & { name: string })[];

/**
 * Spaces alone don't count as text: a subject of "  " trims to nothing and is still reported as
 * missing.
 */
const isWritten = (text: BroadcastDraft['body']) => !!firstText(text).trim();

/**
 * Without a broadcast the composer starts a new one; the title follows this prop, whereas the
 * saved state follows the id from useBroadcast.
 */
type ComposerProps = { broadcast?: EmailBroadcast; onClose: () => void };

export function Composer({ broadcast, onClose }: ComposerProps) {
  // One language is shown at a time, and this choice is shared by the text fields, the preview and
  // the test sheet.
  const [language, setLanguage] = useState<Language>('en');
  // A new broadcast has no id at first, so whatever needs a stored record below is guarded by id
  // and not by the prop.
  const { form, id, isChanged, hasChanges, edit, ensureSaved, send } = useBroadcast(broadcast);
  const schools = useSheet();
  const preview = useSheet();
  const test = useSheet();
  const sending = useSheet();

  // Its failure is also read further down, where fieldProblems puts a complaint about buttonUrl
  // next to that field.
  const save = useChange(ensureSaved, { touches, failed: 'Not saved' });
  // Copied into state when the composer mounts, so that unscheduling can take the banner away
  // without waiting for a new prop. Any status other than SCHEDULED starts with null, even if the
  // record carries a time.
  const [scheduledAt, setScheduledAt] = useState(
    broadcast?.status === 'SCHEDULED' ? broadcast.scheduledAt : null,
  );
  const unschedule = useChange(emailAdmin.unschedule, {
    lookUp: hasBecome('DRAFT'),
    touches,
    done: 'Back to a draft',
    failed: 'Not changed',
    // Runs once the broadcast is a draft again. The banner goes in either case, but the sheet
    // closes only when nothing is unsaved; otherwise closing would throw away what was typed.
    // hasChanges is called at this moment, whereas isChanged would be the value from the render
    // that created this callback.
    onDone: () => {
      setScheduledAt(null);
      if (!hasChanges()) onClose();
    },
  });

  // Takes over the parts an article supplies, asking first if that would replace something.
  // Readers and schools play no part in the question.
  const startFrom = async (article: Partial<BroadcastDraft>) => {
    // One text in one language, or just a button address, is enough to make the form count as
    // filled. With only a preview line written, isWritten is true for preheader, so isEmpty is
    // false and the question is asked.
    const isEmpty = !TEXTS.some(({ name }) => isWritten(form[name])) && !form.buttonUrl;
    const message = 'The article takes the place of the texts in all four languages.';
    // The order matters: an empty form short-circuits and no dialog appears. Declining leaves the
    // form as it was.
    if (isEmpty || (await confirm('Replace what is written?', 'Replace', 'Cancel', message))) edit(article);
  };

  // Enough for a test, which doesn't need readers to be chosen. Sending asks for more, see
  // missing.
  const isReady = isWritten(form.subject) && isWritten(form.body);
  // Each entry is either false or the words to show, and the filter keeps the words. A form with a
  // subject but no message and no readers gives "a message" and "readers", and Send stays disabled
  // until the list is empty.
  const missing = [
    !isWritten(form.subject) && 'a subject',
    !isWritten(form.body) && 'a message',
    !form.audience.length && 'readers',
  ].filter(part => part !== false);
  // The save button is disabled only for a stored draft without changes, so a new broadcast can be
  // saved before anything is typed. Its label goes back to "Save draft" as soon as the form
  // differs from what is stored. English is the one language whose subject and message are marked
  // as required; the other languages show the English text as their placeholder. Clearing the
  // button address stores undefined and not an empty string.
  return (
    <Sheet
      onClose={onClose}
      holds={isChanged}
      title={broadcast ? 'Edit broadcast' : 'New broadcast'}
      subtitle="Write it in English at least; anyone whose language is empty gets English."
      footer={
        <View style={styles.steps}>
          <StillMissing fields={missing} />
          <Button icon="send" label="Send…" disabled={missing.length > 0} onPress={sending.open} />
          <ButtonPair>
            <Button
              compact
              variant="tinted"
              label={id && !isChanged ? 'Saved' : 'Save draft'}
              // What is written while a draft is on its way stays unsaved, and is seen to be.
              keepsFieldsOpen
              busy={save.busy}
              disabled={!!id && !isChanged && !save.busy}
              onPress={save.run}
            />
            <Button compact variant="tinted" label="Test" disabled={!isReady} onPress={test.open} />
            <Button compact variant="tinted" label="Preview" onPress={preview.open} />
          </ButtonPair>
        </View>
      }
    >
      {id && scheduledAt && (
        <Banner
          icon="clock"
          title={`Scheduled for ${formatDateTime(scheduledAt)}`}
          detail="Saved changes go out then."
          action={{ label: 'Unschedule', onPress: () => unschedule.run(id) }}
        />
      )}
      <Readers form={form} edit={edit} onNarrow={schools.open} />
      <LangPick value={language} onChange={setLanguage} />
      {TEXTS.map(({ name, ...field }) => (
        <Field
          key={name}
          {...field}
          // Its readers get English where their language is empty.
          required={'required' in field && language === 'en'}
          maxLength={LONGEST[name]}
          // What readers of a language without a text of its own get.
          placeholder={(language !== 'en' && form[name].en) || (name === 'body' ? GREETING : undefined)}
          value={form[name][language] ?? ''}
          onChangeText={text => edit({ [name]: withText(form[name], language, text) })}
        />
      ))}
      <Field
        label="Button goes to"
        placeholder={articleAddress('…')}
        verbatim
        keyboardType="url"
        problem={fieldProblems(save.failure).buttonUrl}
        value={form.buttonUrl ?? ''}
        onChangeText={text => edit({ buttonUrl: text || undefined })}
      />
      <StartFromArticle onPick={startFrom} />
      {id && (
        <RemoveButton
          id={id}
          list={broadcastsQuery}
          label="Delete"
          question="Delete this broadcast?"
          message={firstText(form.subject)}
          yes="Delete"
          remove={emailAdmin.remove}
          touches={touches}
          done="Broadcast deleted"
          failed="Not deleted"
          onDone={onClose}
        />
      )}

      {schools.show((_, done) => (
        <SchoolsSheet value={form.schoolIds} onChange={schoolIds => edit({ schoolIds })} onClose={done} />
      ))}
      {preview.show((_, done) => (
        <PreviewSheet form={form} lang={language} onClose={done} />
      ))}
      {test.show((_, done) => (
        <TestSheet lang={language} ensureSaved={ensureSaved} onClose={done} />
      ))}
      {sending.show((_, done) => (
        <SendSheet
          form={form}
          send={send}
          onClose={done}
          onSent={() => {
            // Closes the send sheet first and then the composer that holds it, as a broadcast on
            // its way is no longer edited here.
            done();
            onClose();
          }}
        />
      ))}
    </Sheet>
  );
}

/**
 * The change passed to edit holds only the fields that differ; Readers keeps no copy of the draft
 * and shows what the form says.
 */
type ReadersProps = {
  form: BroadcastDraft;
  edit: (change: Partial<BroadcastDraft>) => void;
  onNarrow: () => void;
};

/** Whom it goes to, and how many they are. */
function Readers({ form, edit, onNarrow }: ReadersProps) {
  // An empty schoolIds means every school, not none, whereas an empty audience means that nobody
  // has been chosen yet.
  const { audience, schoolIds } = form;
  // Asked with the whole form, since the number of people depends on the groups and the schools
  // together.
  const reach = useReach(form);
  return (
    <View style={styles.readers}>
      <Text variant="footnote" tone="secondary">
        Who it goes to
      </Text>
      <Flow>
        {AUDIENCES.map(({ value, label }) => {
          // With no group chosen the chips show plain labels, even if reach still has figures.
          // Afterwards every chip whose group has a figure shows it, selected or not. The label
          // tests for undefined, so a group of zero people reads "· 0" and doesn't lose its
          // number.
          const count = audience.length ? reach.data?.perAudience[value] : undefined;
          return (
            <Chip
              key={value}
              label={count === undefined ? label : `${label} · ${formatNumber(count)}`}
              selected={audience.includes(value)}
              onPress={() => edit({ audience: toggled(audience, value) })}
            />
          );
        })}
      </Flow>
      {isOfSchools(form) && (
        <Section>
          <Row
            icon="buildings"
            hue="indigo"
            title={schoolIds.length ? plural(schoolIds.length, 'chosen school') : 'Every school'}
            detail="Narrow to some schools"
            onPress={onNarrow}
          />
        </Section>
      )}
      {audience.length ? (
        <Reading of={reach} inForm loading={<Text tone="secondary">Counting…</Text>}>
          {({ total, undeliverable }) => (
            <Text tone="secondary">
              {`Reaches ${plural(total, 'person', 'people')}`}
              {undeliverable > 0 && ` · ${plural(undeliverable, 'demo address', 'demo addresses')} left out`}
            </Text>
          )}
        </Reading>
      ) : (
        <Text tone="secondary">Choose at least one group.</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  steps: { gap: space.md },
  readers: { gap: space.md },
});
