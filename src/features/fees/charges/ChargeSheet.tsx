/*
 * Sets up a new charge or changes a draft, and saves it as a draft or sends it. The form and the
 * audience are two pieces of state that bodyOf joins into one request body on every render. That
 * body feeds both the preview, which counts whom it would bill, and the save, so what was counted
 * is what is sent. Sending needs a preview with at least one pupil and then a confirmation that
 * repeats its figures; saving a draft needs only a complete form.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { finance } from '@/client/endpoints/finance';
import { errorText } from '@/client/errorText';
import { utcDateIn } from '@/device/clock';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { confirm } from '@/ui/confirm';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { amountIn, isAmount } from '@/ui/figure';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { usePresentYear, useYears } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useDebounced } from '@/ui/useDebounced';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { AudienceFields, isChosen, type Audience } from './AudienceFields';
import { CATEGORIES, chargesQuery, type ChargeCategory, type FeeCharge } from './charge';

/**
 * The total comes as text and goes to formatBirr as it is. Without byGrade, the banner shows no
 * breakdown.
 */
interface Preview {
  students: number;
  total: string;
  byGrade?: { gradeLevel: string; count: number }[];
}

type ChargeBody = Form<'feeChargeAudience'>;

const DAYS_TO_PAY = 14;

/**
 * A function and not a constant, so that the due date is reckoned from the day the sheet is opened
 * and not from when the module was loaded.
 */
const newForm = () => ({
  name: '',
  category: 'EVENT' as ChargeCategory,
  amount: '',
  dueDate: utcDateIn(DAYS_TO_PAY) as string | null,
  description: '',
});
/**
 * Going through Number drops trailing zeros, so '1000.00' is shown as '1000'. bodyOf writes
 * amounts the same way, which lets changeDraft compare a stored charge with a sent body as text.
 */
const formOf = ({ name, category, amount, dueDate, description }: FeeCharge) => ({
  name,
  category,
  amount: String(Number(amount)),
  dueDate: dueDate as string | null,
  description: description ?? '',
});

/**
 * A new form starts with the whole school, which isChosen accepts without any ids.
 */
const NOBODY: Audience = { audience: 'SCHOOL', gradeLevelIds: [], sectionIds: [], students: [] };
/**
 * Ids and names are paired by position; an id without a name at its place is shown as 'Student'.
 */
const audienceOf = (charge: FeeCharge): Audience => ({
  audience: charge.audience,
  gradeLevelIds: charge.gradeLevelIds,
  sectionIds: charge.sectionIds,
  students: charge.studentIds.map((id, index) => ({ id, name: charge.audienceNames[index] ?? 'Student' })),
});

/**
 * Builds the body from the form. Ids left over from another kind of audience are dropped here:
 * with SECTIONS chosen, gradeLevelIds goes out empty even if the form still remembers two. The
 * order of the keys matters, because useReach and changeDraft compare bodies as JSON text.
 */
const bodyOf = (
  academicYearId: string,
  form: ReturnType<typeof formOf>,
  { audience, gradeLevelIds, sectionIds, students }: Audience,
): ChargeBody => ({
  academicYearId,
  name: form.name.trim(),
  description: form.description.trim() || null,
  category: form.category,
  amount: String(Number(amountIn(form.amount))),
  dueDate: form.dueDate ?? '',
  audience,
  gradeLevelIds: audience === 'GRADE_LEVELS' ? [...gradeLevelIds] : [],
  sectionIds: audience === 'SECTIONS' ? [...sectionIds] : [],
  studentIds: audience === 'STUDENTS' ? students.map(({ id }) => id) : [],
});

/** Changes a draft, and then sends it if it is to be sent. Once it is, the school lets nobody change it any more. */
async function changeDraft(id: string, { send, ...body }: ChargeBody & { send: boolean }) {
  try {
    // The update has to come first, since a sent charge takes no more changes.
    await finance.updateCharge(id, body);
    if (send) await finance.sendCharge(id);
  } catch (failure) {
    // A failed send may still have reached the school, so the charge is read again. If that
    // reading fails too, now is undefined and the first failure is the one thrown.
    const now = send ? await finance.charge<FeeCharge>(id).catch(() => undefined) : undefined;
    const held = now?.status === 'SENT' && bodyOf(now.academicYearId, formOf(now), audienceOf(now));
    // Counts as success only when the charge is SENT with exactly this content. For a plain draft
    // save held is false, whose text cannot equal that of a body, so the failure is passed on.
    if (JSON.stringify(held) !== JSON.stringify(body)) throw failure;
  }
  return { id };
}

type ChargeSheetProps = {
  /** The draft that is being changed; none for a new one. */
  editing?: FeeCharge;
  /** The year that a new one counts for; the present one, where none is given. */
  chosenYear?: string;
  onClose: () => void;
  onSaved?: (id: string) => void;
};

/** Sets up what families are asked for. Nobody is billed before somebody has seen whom it reaches and what it comes to. */
export function ChargeSheet({ editing, chosenYear, onClose, onSaved }: ChargeSheetProps) {
  const [form, edit] = useForm(() => (editing ? formOf(editing) : newForm()));
  const [audience, setAudience] = useState(() => (editing ? audienceOf(editing) : NOBODY));
  const presentYear = usePresentYear();
  // The draft's own year comes first, then the chosen one, then the present one. Until one is
  // known this is empty, which keeps isReady false and so blocks the preview and both buttons.
  const yearId = editing?.academicYearId || chosenYear || presentYear.data?.id || '';
  const otherYear = useYears().data?.items.find(({ id }) => id === yearId && id !== presentYear.data?.id);

  const amount = amountIn(form.amount);
  const isReady =
    !!yearId &&
    form.name.trim().length >= 2 &&
    isAmount(amount) &&
    Number(amount) > 0 &&
    !!form.dueDate &&
    isChosen(audience);
  const body = bodyOf(yearId, form, audience);
  const reach = useReach(body, isReady);
  const save = useSave({
    list: chargesQuery(yearId),
    id: editing?.id,
    // The step becomes the send flag beside the form's fields; changeDraft takes it out again
    // before updating.
    body: (step: 'draft' | 'send') => ({ ...body, send: step === 'send' }),
    add: async charge => {
      const { id } = await finance.createCharge<{ id: string }>(charge);
      return { id };
    },
    update: changeDraft,
    // Recognises a new charge in the year's list by name, due date and amount. Amounts are
    // compared as numbers, so '1000.00' matches '1000'.
    isIt: (charge, sent) =>
      charge.name === sent.name &&
      charge.dueDate === sent.dueDate &&
      Number(charge.amount) === Number(sent.amount),
    touches: [['finance']],
    done: (saved, { send }) =>
      // One that was only found in the list may have come no further than a draft.
      send && !('status' in saved && saved.status === 'DRAFT')
        ? ['Sent to families', 'Each family sees it on their fees page and is told.']
        : ['Saved as a draft', 'Nobody has been billed yet.'],
    failed: 'Not saved',
    onDone: onClose,
    leave: ({ id }) => onSaved?.(id),
  });
  // The defaults satisfy the types while there is no preview; the button that leads here is
  // disabled until one reports pupils.
  const send = async () => {
    const { students = 0, total = '0' } = reach.preview ?? {};
    const message = `${formatBirr(total)} in all. Their families are told.`;
    if (await confirm(`Bill ${plural(students, 'pupil')}?`, 'Send', 'Not yet', message)) save.run('send');
  };

  return (
    <Sheet
      onClose={onClose}
      title={editing ? `Change ${editing.name}` : 'New extra payment'}
      subtitle="Asked of families on top of fees. They pay it on their fees page."
      footer={
        <ButtonPair>
          <Button
            variant="outline"
            label="Save draft"
            disabled={!isReady || save.isBusyWith('send')}
            busy={save.isBusyWith('draft')}
            onPress={() => save.run('draft')}
          />
          <Button
            label="Send"
            disabled={!isReady || !reach.preview?.students || save.isBusyWith('draft')}
            busy={save.isBusyWith('send')}
            onPress={() => void send()}
          />
        </ButtonPair>
      }
    >
      {otherYear && <Banner tone="caution" title={`For ${otherYear.label}, not the present year`} />}
      <Field
        label="What it is for"
        required
        placeholder="Sports T-shirt"
        maxLength={120}
        value={form.name}
        onChangeText={name => edit({ name })}
      />
      <Field
        label="Amount per pupil (Br)"
        required
        placeholder="1000"
        figure="amount"
        value={form.amount}
        onChangeText={amount => edit({ amount })}
      />
      <DateField label="Pay by" required value={form.dueDate} onChange={dueDate => edit({ dueDate })} />
      <SelectField
        label="Kind"
        value={form.category}
        options={Object.entries(CATEGORIES).map(([value, label]) => ({
          value: value as ChargeCategory,
          label,
        }))}
        onChange={category => edit({ category })}
      />
      <Field
        label="Note to families"
        hint="Optional. Sizes, what it pays for, where to collect it."
        multiline
        maxLength={2000}
        value={form.description}
        onChangeText={description => edit({ description })}
      />
      <AudienceFields yearId={yearId} value={audience} onChange={setAudience} />
      <Reach isReady={isReady} {...reach} />
    </Sheet>
  );
}

/** Whom the form as it stands would bill. An answer to an earlier one says nothing about this. */
function useReach(body: ChargeBody, isReady: boolean) {
  // The body is a new object on each render, so its JSON text serves as the value to debounce, to
  // compare and to use in the query key.
  const form = JSON.stringify(body);
  const settled = useDebounced(form, 350);
  // False from the first keystroke until the text has rested for 350 ms. During that time no
  // preview is returned, which disables Send at once instead of leaving it on figures for an
  // earlier form.
  const isSettled = settled === form;
  const reading = useQuery({
    queryKey: ['finance', 'charges', 'preview', settled],
    queryFn: () => finance.previewCharge<Preview>(JSON.parse(settled)),
    enabled: isReady && isSettled,
    retry: false,
  });
  // While a reading is being repeated its old error is held back, so the banner says that it is
  // counting.
  return isReady && isSettled
    ? { preview: reading.data, error: reading.isFetching ? null : reading.error }
    : { preview: undefined, error: null };
}

/**
 * The order of the checks matters: an unready form has neither preview nor error and would
 * otherwise seem to be counting for good.
 */
function Reach({ isReady, preview, error }: { isReady: boolean } & ReturnType<typeof useReach>) {
  const { t } = useI18n();
  if (!isReady) {
    return <Banner title="Fill in what it is, the amount and who it is for to see who it reaches." />;
  }
  if (error) return <Banner tone="critical" title={errorText(error, t)} />;
  if (!preview) return <Banner title="Counting…" />;
  const { students, total, byGrade = [] } = preview;
  return (
    <Banner
      tone="positive"
      title={`${plural(students, 'pupil')} · ${formatBirr(total)}`}
      detail={byGrade.map(({ gradeLevel, count }) => `${gradeLevel}: ${count}`).join(' · ')}
    />
  );
}
