/*
 * Shows the pupils of one class in one term with the state of their summaries, and starts new ones
 * for the whole class or by hand for one pupil. Control runs from the term to the classes, from
 * the class to its list, and from a pupil to the summary's own page. The server proposes a term
 * until the user picks one. While any summary in the list is being written, the list is asked for
 * again and again, so the states change without the user doing anything.
 */
import { useQuery } from '@tanstack/react-query';
import { router, useIsFocused } from 'expo-router';
import { useState } from 'react';
import { academic } from '@/client/endpoints/academic';
import { ai, type SummaryStatus } from '@/client/endpoints/ai';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { optionsOf } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useChosen } from '@/ui/useChosen';
import { isBeingWritten, SUMMARY_STATUS } from './summaryStatus';

interface ClassChoice {
  /** The term that the school proposes. */
  termId: string;
  /**
   * The name `sectionId` is mapped to `id` further down, in the shape that the chooser and the
   * options share.
   */
  classes: { sectionId: string; name: string }[];
}

interface ListedPupil {
  enrollmentId: string;
  name: string;
  studentNumber: string;
  /** `similar`: it reads too much like another pupil's. */
  summary?: { id: string; status: SummaryStatus; similar: boolean } | null;
}

/**
 * `available` is looked at first: when it is false, only the reason is shown, and neither the
 * notice nor the pupils matter.
 */
interface ClassSummaries {
  available: boolean;
  unavailableReason: string;
  /** The school has told its families that summaries are written so. */
  parentNoticeConfirmed: boolean;
  pupils: ListedPupil[];
}

/**
 * Longer than the interval on the page of a single summary, as a whole class is fetched each time.
 */
const ASK_EVERY_MS = 10_000;
const openSummary = (id: string) => router.push({ pathname: '/ai/summaries/[id]', params: { id } });

/** The second page of each report card of a class, to be checked by its teacher. */
export function SummariesScreen() {
  const isFocused = useIsFocused();
  // Empty means that the user has picked no term, not that there is none.
  const [chosenTerm, setTerm] = useState('');
  const year = useQuery({ queryKey: ['academic', 'active-year'], queryFn: academic.activeYear });
  // With no term picked, the key holds null and the request gets undefined, which leaves the term
  // to the server. Each picked term then has its own cache entry.
  const choice = useQuery({
    queryKey: ['ai', 'classes', chosenTerm || null],
    queryFn: () => ai.classes<ClassChoice>(chosenTerm || undefined),
  });
  // Needed for the term select alone. Without terms that field is left out, and the page still
  // works with the proposed term.
  const terms = year.data?.terms ?? [];
  const classes = choice.data?.classes.map(({ sectionId: id, name }) => ({ id, name }));
  const [section, chooseClass] = useChosen(classes);
  // The user's pick wins over the proposal. It is empty until one of them is known, and that holds
  // back the request for the list.
  const termId = chosenTerm || choice.data?.termId || '';
  const sectionId = section?.id ?? '';
  // Needs a class, a term and focus all together. Without the first two there is nothing to ask
  // for, and without focus the repeated asking would go on behind another screen.
  const summaries = useQuery({
    queryKey: ['ai', 'class', sectionId, termId],
    queryFn: () => ai.classList<ClassSummaries>(sectionId, termId),
    enabled: !!sectionId && !!termId && isFocused,
    // One summary in progress is enough: with 29 finished and 1 being written the answer is
    // 10,000, and once that one is done it is false. Pupils without a summary do not count.
    refetchInterval: ({ state }) =>
      !!state.data?.pupils.some(({ summary }) => summary && isBeingWritten(summary.status)) && ASK_EVERY_MS,
  });

  // As a key prefix this matches the list of every class and term. It does not match the choice of
  // classes, whose second part is "classes", because parts are compared whole.
  const touches = [['ai', 'class']];
  const write = useChange(() => ai.generate<{ queued: number; unchanged: number }>(sectionId, termId), {
    touches,
    // With 3 queued it announces 3 summaries being written. With 0 queued and 24 unchanged it says
    // that there is nothing new and that 24 are up to date.
    done: ({ queued, unchanged }) =>
      queued > 0
        ? [`${queued} summaries being written`, 'They come back in a few minutes.']
        : ['Nothing new to write', `${unchanged} already up to date.`],
    failed: 'Could not start',
  });
  // Starts an empty-handed summary for one pupil, so it needs the enrolment of the pressed row,
  // while term and class come from the current choice.
  const startByHand = useChange(
    (enrollmentId: string) => ai.startManual<{ id: string }>(enrollmentId, termId),
    {
      touches,
      // One after the other: each opens a page.
      about: () => '',
      failed: 'Could not start',
      // Asks for the class list again and hands back the pupil's summary if there is one by now.
      // That object has the `id` that `leave` needs to open the page; without a summary the result
      // is null or undefined.
      lookUp: async enrollmentId => {
        const { pupils } = await ai.classList<ClassSummaries>(sectionId, termId);
        return pupils.find(pupil => pupil.enrollmentId === enrollmentId)?.summary;
      },
      leave: ({ id }) => openSummary(id),
    },
  );

  // Decides what a press on a row does, or gives undefined where it should do nothing. An existing
  // summary opens even if the notice to families is not confirmed; only starting a new one depends
  // on `mayStart`.
  const press = ({ enrollmentId, summary }: ListedPupil, mayStart: boolean) => {
    // While it is being written, a summary cannot be opened from here. The row answers again once
    // the list brings another status.
    if (summary) return isBeingWritten(summary.status) ? undefined : () => openSummary(summary.id);
    return mayStart ? () => startByHand.run(enrollmentId) : undefined;
  };

  // As long as no class is known, `Reading` gets the state of the choice query with its data
  // blanked out. Loading or failure of the choice is thus passed on, but its data, which has
  // another shape, never reaches the function that expects a class list.
  return (
    <Screen title="Term summaries" shows={[choice, summaries]} gap="xl">
      <Text variant="callout" tone="secondary">
        A plain-language page two for each report card, written with AI and checked by you. Nothing reaches a
        family until you approve it.
      </Text>
      <Section title="Class" plain>
        <Card gap="lg">
          {terms.length > 0 && (
            <SelectField label="Term" options={optionsOf(terms)} value={termId} onChange={setTerm} />
          )}
          <SelectField
            label="Class"
            placeholder={choice.data && 'No class of yours'}
            options={optionsOf(classes)}
            value={sectionId}
            onChange={chooseClass}
          />
        </Card>
      </Section>
      {choice.data && !sectionId ? (
        <StateView
          icon="school"
          title="No class to review"
          detail="Summaries are written for the classes you are class teacher of."
        />
      ) : (
        <Reading of={sectionId ? summaries : { ...choice, data: undefined }}>
          {({ available, unavailableReason, parentNoticeConfirmed, pupils }) =>
            !available ? (
              <Banner tone="caution" title="Not available" detail={unavailableReason} />
            ) : (
              <>
                {parentNoticeConfirmed ? (
                  <Button
                    icon="sparkles"
                    label="Write summaries for this class"
                    busy={write.busy}
                    onPress={write.run}
                  />
                ) : (
                  <Banner
                    tone="caution"
                    title="Families must be told first"
                    detail="The school confirms its notice to families in AI settings before summaries can be written."
                  />
                )}
                <Section title={`Pupils (${pupils.length})`}>
                  <LongList items={pupils} keyOf={({ enrollmentId }) => enrollmentId}>
                    {pupil => {
                      const { name, studentNumber, summary } = pupil;
                      return (
                        <PersonRow
                          name={name}
                          detail={summary?.similar ? 'Reads like another pupil’s — check it' : studentNumber}
                          pill={
                            <Pill
                              {...(summary ? SUMMARY_STATUS[summary.status] : { label: 'Not written' })}
                            />
                          }
                          onPress={press(pupil, parentNoticeConfirmed)}
                        />
                      );
                    }}
                  </LongList>
                </Section>
              </>
            )
          }
        </Reading>
      )}
    </Screen>
  );
}
