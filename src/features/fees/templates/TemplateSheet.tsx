import { useState } from 'react';
import { View } from 'react-native';
import type { Form } from '@/client/adapter';
import { automationConsole } from '@/client/endpoints/automationConsole';
import { success } from '@/device/haptics';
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
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { templatesQuery } from './banksQuery';
import { cleaned, draftOf, isComplete, type TemplateDraft } from './draftOf';
import { MARK_FIELDS, piecesOf, spansOf, type SmsMarks } from './marking';
import { Patterns } from './Patterns';
import { furtherOf } from './reading';
import { SmsMarker } from './SmsMarker';
import {
  LANGUAGES,
  MESSAGE_TYPES,
  type BankRecord,
  type Language,
  type MessageType,
  type SmsReading,
  type SmsTemplate,
  type TemplateSample,
} from './template';

interface BuildAnswer {
  ok: boolean;
  problems?: { message: string }[];
  matchPattern?: string;
  fieldRules?: TemplateDraft['fieldRules'];
  expect?: TemplateSample['expect'];
  /** The first is the marked message’s own, the others are the samples’. */
  results?: { fields?: SmsReading | null }[];
}

/** What is saved, and the message that lay beside it. */
interface Written {
  draft: TemplateDraft;
  message: string;
}

const touches = [['platform', 'payment-automation']];

/** The samples besides the message itself. */
const othersOf = ({ draft, message }: Written) => draft.samples.filter(({ body }) => body !== message);

/** Of what was written a verdict holds only for as long as it stands as it was tested. */
const keyOf = ({ draft, message }: Written) => JSON.stringify([cleaned(draft), message]);

type TemplateSheetProps = {
  bank: Pick<BankRecord, 'id' | 'name'>;
  /** None for a new one. */
  template?: SmsTemplate;
  /** A message to begin with. */
  message?: string;
  onClose: () => void;
};

/** Teaches the service one kind of a bank’s messages, by a real one in which the values are marked. */
export function TemplateSheet({ bank, template, message: pasted = '', onClose }: TemplateSheetProps) {
  const isLive = template?.status === 'ACTIVE' || template?.status === 'RETIRED';
  const [savedId, setSavedId] = useState(isLive ? null : (template?.id ?? null));
  const [draft, setDraft] = useState(() => draftOf(template));
  const [message, setMessage] = useState(pasted);
  const [marks, setMarks] = useState<SmsMarks>({});
  const [built, setBuilt] = useState<BuildAnswer>();
  const [showsPatterns, setShowsPatterns] = useState(!!template);
  const [tested, setTested] = useState<{ key: string; passed: boolean }>();
  const edit = (change: Partial<TemplateDraft>) => setDraft(now => ({ ...now, ...change }));
  const written = { draft, message };
  const [begun] = useState(() => keyOf(written));
  const hasPassed = tested?.key === keyOf(written) ? tested.passed : undefined;

  const templates = templatesQuery(bank.id);
  const keep = useSave({
    list: templates,
    id: savedId ?? undefined,
    body: (written: TemplateDraft) =>
      ({ institutionId: bank.id, ...cleaned(written) }) as Form<'smsTemplate'>,
    add: body => automationConsole.saveTemplate(null, body),
    update: automationConsole.saveTemplate,
    isIt: (added, sent) => added.matchPattern === sent.matchPattern && added.messageType === sent.messageType,
  });
  const save = useChange(
    async (given: Written) => {
      const { id } = await keep.send(given.draft);
      // A live template stays as it is: each saving of its sheet makes another one.
      if (!isLive) setSavedId(id);
      return automationConsole.testTemplate(id);
    },
    {
      touches,
      about: () => '',
      done: ({ passed }) => [
        isLive ? 'Saved as a new version' : 'Saved',
        passed ? 'Every sample reads correctly.' : 'Some samples do not read yet.',
      ],
      failed: 'Not saved',
      onDone: ({ passed }, given) => setTested({ key: keyOf(given), passed }),
    },
  );
  const write = useChange(
    (given: Written & { marks: SmsMarks }) =>
      automationConsole.buildTemplate<BuildAnswer>({
        body: given.message,
        marks: spansOf(piecesOf(given.message), given.marks),
        others: othersOf(given),
      }),
    {
      about: () => '',
      failed: 'Not written',
      onDone: (answer, given) => {
        setBuilt(answer);
        const { ok, matchPattern, fieldRules, expect = {} } = answer;
        if (!ok || !matchPattern || !fieldRules) return;
        success();
        const samples = [...othersOf(given), { body: given.message, expect }];
        const next = { ...given.draft, matchPattern, fieldRules, samples };
        setDraft(next);
        save.run({ draft: next, message: given.message });
      },
    },
  );
  const setStatus = useChange(
    ({ id, status }: { id: string; status: 'ACTIVE' | 'RETIRED' }) =>
      automationConsole.setTemplateStatus(id, status),
    {
      touches,
      about: () => '',
      done: ({ status }) => `Template ${status.toLowerCase()}`,
      failed: 'Not changed',
      lookUp: async ({ id, status }) =>
        (await templates.queryFn()).find(each => each.id === id && each.status === status),
      onDone: ({ status }) => {
        if (status === 'ACTIVE') success();
        onClose();
      },
    },
  );
  const isWriting = write.busy || save.busy;
  const isMarked = MARK_FIELDS.every(({ key, required }) => !required || marks[key]);

  return (
    <Sheet
      onClose={onClose}
      // Patterns that are hidden, and samples, stand in no field.
      holds={keyOf(written) !== (tested?.key ?? begun)}
      title={`${bank.name} · ${template ? `v${template.version}` : 'new template'}`}
      subtitle={
        isLive
          ? 'Live templates cannot change; saving makes a new draft version.'
          : 'Paste a real message and mark its amount and transaction id — the rules are written and checked for you.'
      }
      footer={
        <ButtonPair>
          {template?.status === 'ACTIVE' && (
            <Button
              variant="outline"
              label="Retire"
              busy={setStatus.busy}
              onPress={() => setStatus.run({ id: template.id, status: 'RETIRED' })}
            />
          )}
          <Button
            variant="tinted"
            label={isLive ? 'Save as new' : 'Save & test'}
            disabled={!isComplete(draft)}
            busy={isWriting}
            onPress={() => save.run(written)}
          />
          {!isLive && (
            <Button
              label="Make live"
              disabled={!savedId || !hasPassed || isWriting}
              busy={setStatus.busy}
              onPress={() => savedId && setStatus.run({ id: savedId, status: 'ACTIVE' })}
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
        onChange={messageType => edit({ messageType })}
      />
      <SelectField
        label="Language"
        value={draft.language}
        options={Object.entries(LANGUAGES).map(([value, label]) => ({ value: value as Language, label }))}
        onChange={language => edit({ language })}
      />
      <Field
        label="Paste a real message"
        hint="Exactly as it arrived — from the forwarder phone, or from Messages not read."
        multiline
        verbatim
        value={message}
        onChangeText={typed => {
          setMessage(typed);
          setMarks({});
          setBuilt(undefined);
        }}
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
            onChange={next => {
              setMarks(next);
              setBuilt(undefined);
            }}
          />
          <Button
            label="Write the rules and check them"
            disabled={!isMarked}
            busy={isWriting}
            onPress={() => write.run({ ...written, marks })}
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
          onChange={edit}
          onKeep={expect => {
            edit({ samples: [...draft.samples, { body: message, expect }] });
            setMessage('');
            setMarks({});
            setBuilt(undefined);
          }}
        />
      )}
      <Samples
        samples={draft.samples}
        hasPassed={hasPassed}
        onRemove={
          isLive ? undefined : place => edit({ samples: draft.samples.filter((_, other) => other !== place) })
        }
      />
    </Sheet>
  );
}

/** What became of writing the rules. */
function Built({ ok, problems = [], results = [] }: BuildAnswer) {
  if (!ok) {
    return (
      <Banner
        tone="critical"
        title="Not written — nothing was saved."
        detail={problems.map(({ message }) => `• ${message}`).join('\n')}
      />
    );
  }
  const [first, ...others] = results;
  const reading = first?.fields;
  if (!reading) return null;
  const also = others.length
    ? `, and all ${others.length} other sample${others.length === 1 ? '' : 's'}`
    : '';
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
  hasPassed?: boolean;
  /** Not for a live template’s. */
  onRemove?: (place: number) => void;
};

function Samples({ samples, hasPassed, onRemove }: SamplesProps) {
  const verdict =
    hasPassed === undefined
      ? 'Save to test every sample.'
      : hasPassed
        ? 'Every sample reads correctly. It can go live.'
        : 'Some samples do not read as expected.';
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
