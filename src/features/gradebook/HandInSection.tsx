/*
 * Sorts one subject's pupils into ready, missing marks and handed in, and lets the teacher hand in
 * the ready ones. The pupils come from useReadiness, and the grid serves to count the unmarked
 * work. Pressing the button first asks mayHandIn, and handIn.run follows if the answer is yes. The
 * handIn object belongs to the caller, and its busy state shows on the button.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { handInGroups, unmarkedWork } from '@/features/gradebook/handIn';
import type { BookKey, MarkGrid } from '@/features/gradebook/markGrid';
import { useReadiness } from '@/features/gradebook/readiness';
import { SentBack } from '@/features/gradebook/SentBack';
import { mayHandIn } from '@/features/gradebook/toHandIn';
import type { useHandIn } from '@/features/gradebook/useHandIn';
import { Button } from '@/ui/Button';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { dotted } from '@/ui/words';

type HandInSectionProps = { book: BookKey; grid: MarkGrid; handIn: ReturnType<typeof useHandIn> };

/** What was sent back, who is ready, who still lacks marks, and the button that hands the ready ones in. */
export function HandInSection({ book, grid, handIn }: HandInSectionProps) {
  const [showsMissing, setShowsMissing] = useState(false);
  // Takes the first subject of the answer. The empty list stands in until data arrives, so subject
  // is then undefined.
  const [subject] = useReadiness(book).data?.subjects ?? [];
  // Covers an answer that has not come, one without subjects and a subject without pupils: in each
  // case the whole section stays away. The hooks sit above this line because they must run on
  // every render.
  if (!subject?.pupils.length) return null;

  const { ready, missing, handedIn } = handInGroups(subject.pupils, subject.subjectName);
  const results = plural(ready.length, 'result');
  // The figures are put together when the button is pressed, from the grid as last drawn.
  const submit = async () => {
    const { subjectName } = subject;
    // mayHandIn takes a list of subjects; this screen has one, so its name serves for the entry
    // and for the second argument alike.
    const own = { subjectName, ready: ready.length, unmarked: unmarkedWork(grid) };
    // Nothing is handed in until the answer is in, and a refusal leaves everything as it was.
    if (await mayHandIn([own], subjectName)) handIn.run([{ book, subjectName }]);
  };
  return (
    <Section
      title="Hand in results"
      footer="Results go to the vice principal to check. Pupils still missing marks stay with you until their marks are in."
    >
      <SentBack book={book} pupils={subject.pupils} />
      <Row title="Ready to hand in" value={String(ready.length)} />
      <Row
        title="Still missing marks"
        value={String(missing.length)}
        {...(missing.length > 0 && {
          detail: showsMissing ? 'Tap to hide who' : 'Tap to see who',
          // Spreading false adds nothing, so with 0 missing the row has neither the hint nor a
          // press. With 3 missing it gets both, and each press shows or hides the names.
          onPress: () => setShowsMissing(!showsMissing),
        })}
      />
      {showsMissing &&
        missing.map(({ pupil, work }) => (
          <PersonRow key={pupil.enrollmentId} name={pupil.name} detail={dotted(...work)} />
        ))}
      <Row title="Already handed in" value={String(handedIn.length)} />
      <View style={{ padding: space.lg }}>
        <Button
          icon="send"
          label={ready.length ? `Hand in ${results}` : 'Nothing to hand in yet'}
          disabled={!ready.length}
          busy={handIn.busy}
          onPress={submit}
        />
      </View>
    </Section>
  );
}
