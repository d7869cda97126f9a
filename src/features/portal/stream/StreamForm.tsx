/*
 * Shows the streams on offer and lets a family rank two of them and add notes. The draft belongs
 * to the parent: each edit goes up through onDraft as a whole new draft and comes back as a prop.
 * Pressing the button runs the change with the draft of that moment, and onSent reports that same
 * draft once it has gone through. The form stays usable after sending, so an answer can be
 * replaced while the choice is open.
 */
import { StyleSheet, View } from 'react-native';
import { streams, type FamilyStreamPreference } from '@/client/endpoints/streams';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { shortDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { Pill } from '@/ui/Pill';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { listed } from '@/ui/words';
import { choiceToSend, withFirst, type StreamDraft } from './streamChoice';

interface StreamFormProps {
  item: FamilyStreamPreference;
  draft: StreamDraft;
  /**
   * Receives the complete draft, not just the changed part, because the parent replaces what it
   * holds.
   */
  onDraft: (draft: StreamDraft) => void;
  /** The school has it. */
  onSent: (sent: StreamDraft) => void;
}

/** Where a pupil, or a parent for them, says which stream it should be. */
export function StreamForm({ item, draft, onDraft, onSent }: StreamFormProps) {
  const { locale } = useI18n();
  const t = useWebT('portal.stream');
  const isSent = item.status === 'SUBMITTED';
  // choiceToSend trims the texts and leaves out an empty second choice, field or rationale. onSent
  // should pass on the very object given to run: settle compares it by reference with the draft
  // held by then, and a copy would look like further typing.
  const sending = useChange((sent: StreamDraft) => streams.choose(item.id, choiceToSend(sent)), {
    done: [t('sent'), t('sentBody')],
    // Read again only then: after a failure the next reading would fail, too, and take the form with its reason away.
    onDone: (_, sent) => onSent(sent),
  });
  // Both lists use these options with the stream code as the value. The second one leaves out the
  // current first choice and adds an empty value, by which a second choice can be withdrawn.
  const options = item.streams.map(({ code, label, description }) => ({
    value: code,
    label,
    detail: description,
  }));
  // Serves the fields that don't affect each other. The first choice goes through withFirst
  // instead: with A first and B second, picking B gives B first and an empty second.
  const change = (part: Partial<StreamDraft>) => onDraft({ ...draft, ...part });

  // Only the first choice is needed to send; the button stays disabled while its code is empty.
  return (
    <Card gap="lg">
      <View style={styles.head}>
        <View style={{ flex: 1 }}>
          <Text variant="headline">{item.studentName}</Text>
          {item.closesOn && (
            <Text variant="subhead" tone="secondary">
              {t('youHaveUntil', { date: shortDate(item.closesOn, locale) })}
            </Text>
          )}
        </View>
        {isSent && <Pill tone="positive" label={t('sent')} />}
      </View>
      {item.guidance && <Banner title={item.guidance} />}
      {item.streams.map(({ code, label, description, typicalSubjects }) => (
        <View key={code} style={{ gap: 2 }}>
          <Text variant="callout" style={{ fontWeight: '700' }}>
            {label}
          </Text>
          {description && <Text variant="subhead">{description}</Text>}
          {!!typicalSubjects?.length && (
            <Text variant="footnote" tone="secondary">
              {t('wouldTake', { subjects: listed(typicalSubjects) })}
            </Text>
          )}
        </View>
      ))}
      <SelectField
        label={t('firstLabel')}
        required
        placeholder={t('choosePrompt')}
        value={draft.firstChoice}
        options={options}
        onChange={code => onDraft(withFirst(draft, code))}
      />
      <SelectField
        label={t('secondLabel')}
        hint={t('secondHint')}
        value={draft.secondChoice}
        options={[
          { value: '', label: t('noSecond') },
          ...options.filter(({ value }) => value !== draft.firstChoice),
        ]}
        onChange={secondChoice => change({ secondChoice })}
      />
      <Field
        label={t('afterLabel')}
        hint={t('afterHint')}
        placeholder={t('afterPlaceholder')}
        maxLength={120}
        value={draft.intendedField}
        onChangeText={intendedField => change({ intendedField })}
      />
      <Field
        multiline
        label={t('anythingLabel')}
        maxLength={2000}
        value={draft.rationale}
        onChangeText={rationale => change({ rationale })}
      />
      <Banner detail={t('notAutomatic')} />
      <FormProblem error={sending.error} />
      <Button
        icon="send"
        label={t(isSent ? 'changeAnswer' : 'sendIt')}
        busy={sending.busy}
        disabled={!draft.firstChoice}
        onPress={() => sending.run(draft)}
      />
    </Card>
  );
}

/**
 * Aligning to the start keeps the pill beside the top line when a long name wraps.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
});
