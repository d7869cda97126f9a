/*
 * Draws the sheet in which a template is made or edited. The draft, the pasted message and its
 * marks live in `useTemplateDesk`; the fields here read them from `written` and send each edit
 * back through `change`. The usual path is to paste a message, mark its parts, have the rules
 * written, read the outcome in a banner, and then make the template live. Patterns can also be
 * edited by hand and saved, and samples are listed below with the verdict of their last test.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { isComplete } from './draftOf';
import { MARK_FIELDS } from './marking';
import { Patterns } from './Patterns';
import { furtherOf } from './reading';
import { SmsMarker } from './SmsMarker';
import { LANGUAGES, MESSAGE_TYPES, type Language, type MessageType, type TemplateSample } from './template';
import { useTemplateDesk, type BuildAnswer, type TemplateDeskProps } from './useTemplateDesk';

/** Teaches the service one kind of a bank’s messages, by a real one in which the values are marked. */
export function TemplateSheet(props: TemplateDeskProps) {
  const { bank, template, onClose } = props;
  // `change` takes a part of what is written, with draft fields, `message` and `marks` side by
  // side, so one call can alter several of them together.
  const { written, change, desk } = useTemplateDesk(props);
  const { draft, message, marks } = written;
  // `isLive` decides most of the layout: a live template loses the marking area, the button to
  // make it live and the removal of samples, and its save button reads "Save as new".
  const { isLive, hasPassed, isWriting, built } = desk;
  // An existing template opens with its patterns in view, a new one with them hidden. This is just
  // the starting value; the button toggles it afterwards.
  const [showsPatterns, setShowsPatterns] = useState(!!template);
  // Optional fields pass unmarked. With the amount marked but no transaction id this is false, and
  // the button that writes the rules stays disabled.
  const isMarked = MARK_FIELDS.every(({ key, required }) => !required || marks[key]);

  // Some edits must go together. Typing in the message clears the marks in the same change,
  // because marks are places in the old text and would land on other words. Keeping a sample
  // appends the message to the samples and empties the message and marks at once. A sample is
  // removed by its place rather than its content, so of two equal samples just the one pressed
  // goes.
  return (
    <Sheet
      onClose={onClose}
      // Patterns that are hidden, and samples, stand in no field.
      holds={desk.isUnsaved}
      title={`${bank.name} · ${template ? `v${template.version}` : 'new template'}`}
      subtitle={
        isLive
          ? 'Live templates cannot change; saving makes a new draft version.'
          : 'Paste a real message and mark its amount and transaction id — the rules are written and checked for you.'
      }
      footer={
        <ButtonPair>
          {template?.status === 'ACTIVE' && (
            <Button variant="outline" label="Retire" busy={desk.isSettling} onPress={desk.retire} />
          )}
          <Button
            variant="tinted"
            label={isLive ? 'Save as new' : 'Save & test'}
            disabled={!isComplete(draft)}
            busy={isWriting}
            onPress={desk.save}
          />
          {!isLive && (
            <Button
              label="Make live"
              disabled={!desk.canGoLive}
              busy={desk.isSettling}
              onPress={desk.makeLive}
            />
          )}
        </ButtonPair>
      }
    >
      <SelectField
        label="Kind of message"
        value={draft.messageType}
        options={Object.entries(MESSAGE_TYPES).map(([value, label]) => ({
          value: value as MessageType,
          label,
        }))}
        onChange={messageType => change({ messageType })}
      />
      <SelectField
        label="Language"
        value={draft.language}
        options={Object.entries(LANGUAGES).map(([value, label]) => ({ value: value as Language, label }))}
        onChange={language => change({ language })}
      />
      <Field
        label="Paste a real message"
        hint="Exactly as it arrived — from the forwarder phone, or from Messages not read."
        multiline
        verbatim
        value={message}
        onChangeText={typed => change({ message: typed, marks: {} })}
      />
      {!isLive && !!message.trim() && (
        <View style={{ gap: space.md }}>
          <Text variant="headline">Mark its parts</Text>
          <SmsMarker
            // The fields to mark begin again with another message.
            key={message}
            message={message}
            marks={marks}
            disabled={isWriting}
            onChange={next => change({ marks: next })}
          />
          <Button
            label="Write the rules and check them"
            disabled={!isMarked}
            busy={isWriting}
            onPress={desk.writeRules}
          />
          {!isMarked && (
            <Text variant="footnote" tone="secondary">
              Mark the amount and the transaction id first.
            </Text>
          )}
          {built && <Built {...built} />}
        </View>
      )}
      <Button
        variant="plain"
        label={showsPatterns ? 'Hide the patterns' : 'Show the patterns'}
        onPress={() => setShowsPatterns(!showsPatterns)}
      />
      {showsPatterns && (
        <Patterns
          draft={draft}
          message={message}
          onChange={change}
          onKeep={expect =>
            change({ samples: [...draft.samples, { body: message, expect }], message: '', marks: {} })
          }
        />
      )}
      <Samples
        samples={draft.samples}
        hasPassed={hasPassed}
        onRemove={
          isLive
            ? undefined
            : place => change({ samples: draft.samples.filter((_, other) => other !== place) })
        }
      />
    </Sheet>
  );
}

/** What became of writing the rules. */
function Built({ ok, problems = [], results = [] }: BuildAnswer) {
  // A refusal lists its problems one to a line; `problems` defaults to an empty list, so an answer
  // without them still gives the title.
  if (!ok) {
    return (
      <Banner
        tone="critical"
        title="Not written — nothing was saved."
        detail={problems.map(({ message }) => `• ${message}`).join('\n')}
      />
    );
  }
  // The first result is taken as the message just marked and the rest as samples kept earlier.
  // Three results therefore add ", and all 2 other samples" to the title, and a single result adds
  // nothing.
  const [first, ...others] = results;
  const reading = first?.fields;
  // An answer that is ok but has no fields in its first result has nothing to show, so no banner
  // appears.
  if (!reading) return null;
  const also = others.length
    ? `, and all ${others.length} other sample${others.length === 1 ? '' : 's'}`
    : '';
  // Id and amount come first, then whatever else `furtherOf` draws from the same reading.
  return (
    <Banner
      tone="positive"
      title={`Checked — reads exactly what you marked${also}`}
      detail={[`Id ${reading.reference}`, `ETB ${reading.amount}`, ...furtherOf(reading)].join(' · ')}
    />
  );
}

type SamplesProps = {
  samples: readonly TemplateSample[];
  /**
   * Has three states: undefined means there is no test result, which is different from false, a
   * test that failed.
   */
  hasPassed?: boolean;
  /** Not for a live template’s. */
  onRemove?: (place: number) => void;
};

function Samples({ samples, hasPassed, onRemove }: SamplesProps) {
  // Undefined is checked first; a plain truth test would report untested samples as misread.
  const verdict =
    hasPassed === undefined
      ? 'Save to test every sample.'
      : hasPassed
        ? 'Every sample reads correctly. It can go live.'
        : 'Some samples do not read as expected.';
  // Without `onRemove` the rows get no long press and the footer leaves out the hint about it; an
  // empty list leaves it out too. Rows are keyed by place because samples carry no id and may be
  // equal.
  return (
    <Section
      title={`Samples (${samples.length})`}
      footer={onRemove && samples.length ? `${verdict}\nPress and hold a sample to remove it.` : verdict}
    >
      {samples.map(({ body, expect }, place) => (
        <Row
          key={place}
          sentences
          title={`${expect.reference ?? '?'} · ${expect.amount ?? '?'}`}
          detail={body}
          onLongPress={onRemove && (() => onRemove(place))}
        />
      ))}
      {!samples.length && (
        <Row title="No samples yet" detail="A template needs at least one real message to go live." />
      )}
    </Section>
  );
}
