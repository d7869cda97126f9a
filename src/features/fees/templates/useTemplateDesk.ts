import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { automationConsole } from '@/client/endpoints/automationConsole';
import { success } from '@/device/haptics';
import { standsIn } from '@/ui/schoolLists';
import { useChange } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { templatesQuery } from './banksQuery';
import { cleaned, draftOf, type TemplateDraft } from './draftOf';
import { piecesOf, spansOf, type SmsMarks } from './marking';
import type { BankRecord, SmsReading, SmsTemplate, TemplateSample } from './template';

export interface BuildAnswer {
  ok: boolean;
  problems?: { message: string }[];
  matchPattern?: string;
  fieldRules?: TemplateDraft['fieldRules'];
  expect?: TemplateSample['expect'];
  /** The first is the marked message’s own, the others are the samples’. */
  results?: { fields?: SmsReading | null }[];
}

/** What is saved, and the marked message that lies beside it. */
interface Written {
  draft: TemplateDraft;
  message: string;
  marks: SmsMarks;
}

const touches = [['platform', 'payment-automation']];

/** The samples besides the message itself. */
const othersOf = ({ draft, message }: Written) => draft.samples.filter(({ body }) => body !== message);

/** Of what was written a verdict holds only for as long as it stands as it was tested. */
const keyOf = ({ draft, message }: Written) => JSON.stringify([cleaned(draft), message]);

type TemplateStep = { id: string; status: 'ACTIVE' | 'RETIRED' };

export type TemplateDeskProps = {
  bank: Pick<BankRecord, 'id' | 'name'>;
  /** None for a new one. */
  template?: SmsTemplate;
  /** A message to begin with. */
  message?: string;
  onClose: () => void;
};

/** The desk at which a template is written, tested, made live and retired, with what is written there. */
export function useTemplateDesk({ bank, template, message: pasted = '', onClose }: TemplateDeskProps) {
  const isLive = template?.status === 'ACTIVE' || template?.status === 'RETIRED';
  const [savedId, setSavedId] = useState(isLive ? null : (template?.id ?? null));
  const [{ message, marks, ...draft }, change] = useForm(() => ({
    ...draftOf(template),
    message: pasted,
    marks: {} as SmsMarks,
  }));
  const written: Written = { draft, message, marks };
  const key = keyOf(written);
  const [begun] = useState(key);
  const [built, setBuilt] = useState<{ answer: BuildAnswer; from: Written }>();
  const [tested, setTested] = useState<{ key: string; passed: boolean }>();

  const templates = templatesQuery(bank.id);
  const keep = useSave({
    list: templates,
    id: savedId ?? undefined,
    body: (given: TemplateDraft) => ({ institutionId: bank.id, ...cleaned(given) }) as Form<'smsTemplate'>,
    add: body => automationConsole.saveTemplate(null, body),
    update: automationConsole.saveTemplate,
    writes: (opened: { template?: SmsTemplate }) => cleaned(draftOf(opened.template)),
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
      done: ({ passed }) => [
        isLive ? 'Saved as a new version' : 'Saved',
        passed ? 'Every sample reads correctly.' : 'Some samples do not read yet.',
      ],
      failed: 'Not saved',
      onDone: ({ passed }, given) => setTested({ key: keyOf(given), passed }),
    },
  );
  const build = useChange(
    (given: Written) =>
      automationConsole.buildTemplate<BuildAnswer>({
        body: given.message,
        marks: spansOf(piecesOf(given.message), given.marks),
        others: othersOf(given),
      }),
    {
      failed: 'Not written',
      onDone: (answer, given) => {
        setBuilt({ answer, from: given });
        const { ok, matchPattern, fieldRules, expect = {} } = answer;
        if (!ok || !matchPattern || !fieldRules) return;
        success();
        const samples = [...othersOf(given), { body: given.message, expect }];
        const next = { ...given.draft, matchPattern, fieldRules, samples };
        change(next);
        save.run({ ...given, draft: next });
      },
    },
  );
  const setStatus = useChange(
    ({ id, status }: TemplateStep) => automationConsole.setTemplateStatus(id, status),
    {
      touches,
      done: ({ status }) => `Template ${status.toLowerCase()}`,
      failed: 'Not changed',
      lookUp: standsIn(
        templates,
        (each, { id, status }: TemplateStep) => each.id === id && each.status === status,
      ),
      onDone: ({ status }) => {
        if (status === 'ACTIVE') success();
        onClose();
      },
    },
  );

  const isWriting = build.busy || save.busy;
  const hasPassed = tested?.key === key ? tested.passed : undefined;
  return {
    written,
    change,
    desk: {
      isLive,
      isUnsaved: key !== (tested?.key ?? begun),
      /** Whether every sample reads correctly, once that has been tested. */
      hasPassed,
      /** What became of writing the rules for the message as it is marked. */
      built: built?.from.message === message && built.from.marks === marks ? built.answer : undefined,
      isWriting,
      canGoLive: !!savedId && !!hasPassed && !isWriting,
      isSettling: setStatus.busy,
      writeRules: () => build.run(written),
      save: () => save.run(written),
      makeLive: () => savedId && setStatus.run({ id: savedId, status: 'ACTIVE' }),
      retire: () => template && setStatus.run({ id: template.id, status: 'RETIRED' }),
    },
  };
}
