/*
 * Shows one pupil's summary, lets the teacher correct it, and saves, approves or rewrites it. The
 * query holds what the server has, `texts` what stands in the form, and `stored` what was last
 * filled in or saved; the page is held while the last two differ. Saving and approving both pass
 * through `store`. A rewrite marks the cached summary as QUEUED, which empties the form until the
 * newly written text arrives.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { router, useIsFocused } from 'expo-router';
import { useState } from 'react';
import { ai, type TermSummary } from '@/client/endpoints/ai';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSheet } from '@/ui/useSheet';
import { Facts } from './Facts';
import { SummaryForm } from './SummaryForm';
import { isBeingWritten, SUMMARY_STATUS } from './summaryStatus';
import { isStored, parentVersionOf, studentVersionOf, textsOf, type SummaryTexts } from './summaryTexts';

const ASK_EVERY_MS = 5000;
/**
 * Joins the messages with a space: two remarks become one running line in a single banner.
 */
const inOneLine = (remarks: { message: string }[]) => remarks.map(({ message }) => message).join(' ');

/** What is written of one pupil's term. The class teacher corrects it, and only then may the family read it. */
export function SummaryScreen({ id }: { id: string }) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const queryKey = ['ai', 'summary', id];
  const summary = useQuery({
    queryKey,
    queryFn: () => ai.summary(id),
    enabled: useIsFocused(),
    // Asks every 5 seconds while the summary is being written. Once it is finished the answer is
    // false, so a page that is only being edited is not asked for again by this timer.
    refetchInterval: ({ state }) => !!state.data && isBeingWritten(state.data.status) && ASK_EVERY_MS,
    // The form is filled with the first answer: an older one could be approved in place of what was written since.
    gcTime: 0,
  });
  // False before the first answer as well, which is why the check below also asks whether there is
  // data at all.
  const isInFlight = !!summary.data && isBeingWritten(summary.data.status);
  /** Filled once. What is read later never takes the place of what the teacher has written. */
  const [texts, setTexts] = useState<SummaryTexts>();
  /** The texts as the school has them. */
  const [stored, setStored] = useState<SummaryTexts>();
  // Acts in two of four cases: finished with an empty form, which is filled, and in progress with
  // a filled form, which is emptied. In the other two nothing is to be done. The state is set
  // during rendering, so React renders again at once; by then the two sides differ, and that keeps
  // it from going round for ever.
  if (summary.data && isInFlight === !!texts) {
    // What is being written anew takes the place of the old text, also when nobody here was told that it has begun.
    const filled = isInFlight ? undefined : textsOf(summary.data);
    // Both states get the very same object, so a form just filled counts as unchanged.
    setTexts(filled);
    setStored(filled);
  }
  // Compares objects, not their words: a letter typed and deleted again still counts as unsaved.
  // While a summary is being written both are undefined and the page is free.
  useHeldPage(texts !== stored, { message: t('saving.notSaved') });
  // Keeps the number of rewrites left as it stood when the sheet was opened, which the look-up in
  // `RewriteSheet` compares against.
  const rewriting = useSheet<{ left: number }>();

  // Everything that is sent comes in as an argument, so what is saved is what stood in the form at
  // the press of the button.
  const store = async (source: TermSummary['source'], isForPupil: boolean, written: SummaryTexts) => {
    // A summary started by hand and one written by AI are saved through different calls that take
    // the same arguments.
    const save = source === 'MANUAL' ? ai.writeManually : ai.edit;
    // The pupil's version goes out as null when the fact sheet does not ask for one, even though
    // `written` may hold texts for it.
    const answer = await save(id, parentVersionOf(written), isForPupil ? studentVersionOf(written) : null);
    // Whoever has left the page finds nothing old when they open it again.
    cache.setQueryData<TermSummary>(queryKey, known => known && answer);
    // Reached only after the save has succeeded; if it throws, the page stays held. Afterwards
    // `stored` is the object that was in the form, so the two are equal again.
    setStored(written);
  };
  // Lets `save` and `approve` take the arguments of `store` as one tuple, which keeps the three in
  // step when a parameter changes.
  type Written = Parameters<typeof store>;
  const save = useChange((written: Written) => store(...written), {
    touches: [['ai', 'class']],
    done: 'Saved',
    failed: 'Not saved',
  });
  // Approving takes only the id, so the texts in the form have to be stored first. If storing
  // fails, `ai.approve` is not called, and no older text is approved in its place.
  const approve = useChange(
    async (written: Written) => {
      await store(...written);
      return ai.approve(id);
    },
    {
      touches: [['ai']],
      // The first two parts of the tuple are skipped, as only the texts are compared. The status
      // alone would not do: the summary could be approved with other words than those in the form.
      lookUp: async ([, , written]) => {
        const now = await ai.summary(id);
        return now.status === 'APPROVED' && isStored(now, written);
      },
      done: ['Approved', 'Families see it with the report card.'],
      failed: 'Not approved',
      // Opened directly, the page has nothing to go back to, and then the list of summaries takes
      // its place.
      leave: () => (router.canGoBack() ? router.back() : router.replace('/ai/summaries')),
    },
  );
  // Until the school has said otherwise, the text that is known is the old one: the form must not fill with it.
  const startAfresh = () =>
    cache.setQueryData<TermSummary>(queryKey, known => known && { ...known, status: 'QUEUED' });

  return (
    <>
      <Screen title={summary.data?.student.name ?? ''} shows={[summary]} gap="xl">
        <Reading of={summary} loading={<StateView loading />}>
          {({ status, source, regenerationsLeft, issues, warnings, factSheet }) => {
            // Decides both whether the pupil's fields are shown and whether their texts are sent,
            // so the two go together.
            const isForPupil = factSheet.options.include_student_version;
            // Closes the fields during either action. Otherwise words typed while a save is under
            // way would not be part of what is sent.
            const isBusy = save.busy || approve.busy;
            return (
              <>
                <Pill {...SUMMARY_STATUS[status]} />
                {isInFlight && <StateView loading title="Being written" detail="Usually under a minute." />}
                {issues.length > 0 && (
                  <Banner tone="caution" title="Check before approving" detail={inOneLine(issues)} />
                )}
                {warnings.length > 0 && <Banner title="Worth a look" detail={inOneLine(warnings)} />}
                <Facts {...factSheet} />
                {texts && (
                  <>
                    <Fields closed={isBusy} style={{ gap: space.xl }}>
                      <SummaryForm texts={texts} isForPupil={isForPupil} onChange={setTexts} />
                    </Fields>
                    {status !== 'APPROVED' && (
                      <Button
                        icon="check"
                        label="Approve"
                        disabled={save.busy}
                        busy={approve.busy}
                        onPress={() => approve.run([source, isForPupil, texts])}
                      />
                    )}
                    <Button
                      variant="tinted"
                      label="Save changes"
                      disabled={approve.busy}
                      busy={save.busy}
                      onPress={() => save.run([source, isForPupil, texts])}
                    />
                    {source === 'AI' && regenerationsLeft > 0 && (
                      <Button
                        variant="plain"
                        label={`Rewrite (${regenerationsLeft} left)`}
                        disabled={isBusy}
                        onPress={() => rewriting.open({ left: regenerationsLeft })}
                      />
                    )}
                  </>
                )}
              </>
            );
          }}
        </Reading>
      </Screen>
      {rewriting.show(({ left }, close) => (
        <RewriteSheet id={id} left={left} onClose={close} onRewriting={startAfresh} />
      ))}
    </>
  );
}

type RewriteSheetProps = {
  id: string;
  /** How often it can still be written anew. */
  left: number;
  /**
   * Called after a rewrite has begun as well as when the sheet is dismissed; `onRewriting` is for
   * the first case alone.
   */
  onClose: () => void;
  onRewriting: () => void;
};

function RewriteSheet({ id, left, onClose, onRewriting }: RewriteSheetProps) {
  const [guidance, setGuidance] = useState('');
  // Guidance of nothing but spaces is left out altogether and not sent as an empty text.
  const rewrite = useChange(() => ai.regenerate(id, guidance.trim() || undefined), {
    touches: [
      ['ai', 'summary', id],
      ['ai', 'class'],
    ],
    failed: 'Could not rewrite',
    // A rewrite that has begun uses up one of those left. Opened with 3 left, a stored count of 2
    // answers true, while 3 means that nothing was started.
    lookUp: async () => (await ai.summary(id)).regenerationsLeft < left,
    // The cached summary is marked as queued before the sheet closes, so the old text is not left
    // standing in the form behind it.
    onDone: () => {
      onRewriting();
      onClose();
    },
  });
  return (
    <Sheet
      onClose={onClose}
      title="Rewrite this summary"
      footer={<Button label="Rewrite" busy={rewrite.busy} onPress={rewrite.run} />}
    >
      <Field
        label="What to change (optional)"
        placeholder="Mention her progress in Mathematics"
        multiline
        maxLength={300}
        value={guidance}
        onChangeText={setGuidance}
      />
    </Sheet>
  );
}
