/*
 * Bills a term in two passes through one endpoint: a dry run that only computes, then a real run
 * that writes. The dry run's answer is kept together with the serialised form that it was made
 * from, and issuing is possible only while that form is still the one on screen. Just before
 * writing, the figures are computed once more and held against the preview. After a lost answer
 * another dry run tells whether the invoices were written, and until that is settled the fields
 * and the Preview button stay closed, so the retry concerns the same form.
 */
import { useRef, useState } from 'react';
import type { AcademicTerm } from '@/client/endpoints/academic';
import { finance } from '@/client/endpoints/finance';
import { isUnanswered } from '@/client/unanswered';
import { utcDate, utcDateIn } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { DateField } from '@/ui/DateField';
import { Fields } from '@/ui/Fields';
import { InSight } from '@/ui/InSight';
import { optionsOf } from '@/ui/lists';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { Row } from '@/ui/Row';
import { useCurriculum } from '@/ui/schoolYear';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { stillAsRead } from '@/ui/stillAsRead';
import { currentTerm } from '@/ui/terms';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';

/**
 * The answer to a dry run. The count and the total are the school's own figures; the sheet never
 * adds up the rows, of which it draws only a limited number.
 */
interface Preview {
  dryRun: true;
  wouldCreate: number;
  totalValue: string;
  preview: { studentId: string; name: string; section: string | null; gradeLevel: string; total: string }[];
  skipped: { name: string; reason: string }[];
}

/**
 * The answer to the real run. The look-up after a lost answer builds the same shape from the
 * preview, so the closing message can be worded in one place.
 */
interface Generated {
  created: number;
  totalValue: string;
}

/**
 * Counted from the day on which the sheet opens, not from the chosen invoice date: opened on 1
 * March, the due date starts at 22 March.
 */
const DAYS_TO_PAY = 21;
/**
 * Limits the rows drawn, not the invoices made. With 400 to bill, 50 rows appear while the banner
 * and the button still say 400.
 */
const SHOWN = 50;

type GenerateInvoicesProps = { yearId: string; terms: AcademicTerm[]; onClose: () => void };

/** Bills a term: first computed and looked at, then written and sent. */
export function GenerateInvoices({ yearId, terms, onClose }: GenerateInvoicesProps) {
  // Falls back from the current term to the first one, and to an empty id when there are no terms,
  // which keeps the Preview button disabled.
  const [termId, setTermId] = useState(() => (currentTerm(terms) ?? terms[0])?.id ?? '');
  const [gradeLevelId, setGradeLevelId] = useState('');
  const [issueDate, setIssueDate] = useState(() => utcDate());
  const [dueDate, setDueDate] = useState(() => utcDateIn(DAYS_TO_PAY));
  const [seen, setSeen] = useState<{ form: string; preview: Preview }>();
  const curriculum = useCurriculum();

  // The dry run flag is left out on purpose of comparison: it is added only when sending, so a
  // preview and the later issue serialise to the same text. An undefined year group is dropped by
  // JSON.stringify, which gives "every year group" a form text of its own.
  const body = {
    academicYearId: yearId,
    termId,
    gradeLevelId: gradeLevelId || undefined,
    issueDate,
    dueDate,
    issue: true,
  };
  /** What is issued is what somebody has seen: a preview counts only for the form that it was made for. */
  const form = JSON.stringify(body);
  // Derived on each render, so no field has to clear the preview when it changes. Preview the
  // first term, switch to the second, and this is undefined; switch back and the same preview
  // counts again without a new request.
  const preview = seen?.form === form ? seen.preview : undefined;

  const tryOut = (given: typeof body) => finance.generateInvoices<Preview>({ ...given, dryRun: true });
  /** An answer that comes after a later question would take the later preview away. */
  const asked = useRef('');
  // Each request is known by its whole serialised body, the same text as the form above. That lets
  // the Preview button look busy only for the form now on screen.
  const compute = useChange(tryOut, {
    about: JSON.stringify,
    failed: 'Nothing was generated',
    // With a first term asked for and then a second, the slower answer for the first no longer
    // equals the last question and is dropped. The question is noted on the press, before the run
    // starts, so a quick answer finds it in place.
    onDone: (answer, given) => {
      const answered = JSON.stringify(given);
      if (answer.dryRun && answered === asked.current) setSeen({ form: answered, preview: answer });
    },
  });
  /** Fees may have been changed, and children enrolled, since the preview was made. */
  const seeAgain = async () => {
    // The fresh figures are stored under the same form before they are handed back. If they turn
    // out to differ, the sheet already shows the new ones when the message asks for another look.
    const data = await tryOut(body);
    setSeen({ form, preview: data });
    return { data };
  };
  // Tells the look-up whether a writing request has just left. It is a ref because the running
  // functions must read and change it at once, without waiting for a render.
  const isJustSent = useRef(false);
  const issue = useChange(
    async (given: typeof body) => {
      const words = 'The figures have changed since the preview. Please look at them again.';
      // If this rejects, the lines below don't run: no writing request leaves, and the flag stays
      // down, so a later look-up won't suppose that the school is busy writing.
      await stillAsRead({ data: preview, refetch: seeAgain }, words);
      isJustSent.current = true;
      return finance.generateInvoices<Generated>({ ...given, dryRun: false });
    },
    {
      touches: [['finance']],
      // What is left to bill tells what has been billed.
      lookUp: async given => {
        // Read and lowered before the first await, so one send accounts for one look-up, even if
        // the dry run in it fails. A later look-up without a new send returns nothing instead of
        // throwing when invoices are still left to make.
        const mayBeUnderWay = isJustSent.current;
        isJustSent.current = false;
        const left = await tryOut(given);
        // Nothing left to make is read as everything made. The dry run itself now says 0, so the
        // figures to report come from the preview: one of 120 invoices is reported as 120 issued,
        // with the preview's total.
        if (!left.wouldCreate && preview) {
          const { wouldCreate: created, totalValue } = preview;
          return { created, totalValue };
        }
        // A whole term takes longer to bill than a phone waits for an answer.
        if (mayBeUnderWay) throw new Error('The school may still be writing the invoices.');
      },
      done: ({ created, totalValue }) => [
        `${plural(created, 'invoice')} issued`,
        `${formatBirr(totalValue)} billed. The families have been told.`,
      ],
      failed: 'Nothing was generated',
      onDone: onClose,
    },
  );
  /** The invoices may have been written: until the school says so, nothing else is asked of it. */
  const isUnsure = isUnanswered(issue.failure);

  return (
    <Sheet
      onClose={onClose}
      title="Generate invoices"
      subtitle="Every enrolled child in the selection is billed once, from the fees set for their year group."
      footer={
        <ButtonPair>
          <Button
            variant="outline"
            label="Preview"
            disabled={!termId || issue.busy || isUnsure}
            keepsFieldsOpen
            busy={compute.isBusyWith(form)}
            onPress={() => {
              // Must come before the run, since onDone compares each answer with this value.
              asked.current = form;
              compute.run(body);
            }}
          />
          <Button
            label={preview ? `Issue ${preview.wouldCreate}` : 'Issue'}
            disabled={!preview?.wouldCreate}
            busy={issue.busy}
            onPress={() => issue.run(body)}
          />
        </ButtonPair>
      }
    >
      <Fields closed={isUnsure} style={{ gap: space.lg }}>
        <SelectField label="Term" value={termId} options={optionsOf(terms)} onChange={setTermId} />
        <SelectField
          label="Year group"
          hint="Leave it on every year group to bill the whole school."
          value={gradeLevelId}
          options={[{ value: '', label: 'Every year group' }, ...optionsOf(curriculum.data?.gradeLevels)]}
          onChange={setGradeLevelId}
        />
        <DateField label="Invoice date" value={issueDate} onChange={day => day && setIssueDate(day)} />
        <DateField
          label="Due date"
          value={dueDate}
          minimum={issueDate}
          onChange={day => day && setDueDate(day)}
        />
      </Fields>
      {preview ? (
        <WhatWouldBeBilled {...preview} isUnsure={isUnsure} isUnderWay={issue.busy} />
      ) : (
        <Banner
          title="Preview first."
          detail="It computes every figure and writes nothing — four hundred families should not be the first readers of a mistyped tuition rate."
        />
      )}
    </Sheet>
  );
}

type WhatWouldBeBilledProps = Preview & { isUnsure: boolean; isUnderWay: boolean };

function WhatWouldBeBilled({ isUnsure, isUnderWay, ...computed }: WhatWouldBeBilledProps) {
  const { wouldCreate, totalValue, preview, skipped } = computed;
  // Names three children at most, while the title counts them all: with five skipped, the title
  // says five and the detail names the first three. The reason is put in lower case because it
  // stands in brackets after a name.
  const unbilled = skipped.slice(0, 3).map(({ name, reason }) => `${name} (${reason.toLowerCase()})`);
  return (
    <>
      <InSight when={isUnsure || preview}>
        {isUnsure ? (
          <Banner
            tone="caution"
            title="These invoices may have been issued"
            detail={`The answer was lost. Press “Issue ${wouldCreate}” again: the school is asked first, and nobody is billed twice.`}
          />
        ) : (
          <Banner
            title={`${wouldCreate} invoices, ${formatBirr(totalValue)} in total`}
            // Where nothing is left to bill, an earlier attempt may have written all of it.
            detail={
              wouldCreate && !isUnderWay
                ? 'Nothing has been written. Check the figures, then issue.'
                : undefined
            }
          />
        )}
      </InSight>
      {skipped.length > 0 && (
        <Banner
          tone="caution"
          title={`${plural(skipped.length, 'child', 'children')} will not be billed`}
          detail={unbilled.join('; ')}
        />
      )}
      {preview.length > 0 && (
        <Section>
          {preview.slice(0, SHOWN).map(({ studentId, name, section, gradeLevel, total }) => (
            <Row
              key={studentId}
              sentences
              title={name}
              detail={section ?? gradeLevel}
              value={formatBirr(total)}
            />
          ))}
        </Section>
      )}
    </>
  );
}
