/*
 * Shows what a year group is taught and, for those who may manage it, lets them add or retire a
 * subject. One view state decides which of three sheets is drawn: the list, the form or the
 * question before retiring. Closing the form or the question leads back to the list, and only
 * closing the list ends the whole thing. Both changes may be answered after the user has moved on,
 * so their handlers look at the current view before they switch it.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { academic, type GradeLevel, type Subject } from '@/client/endpoints/academic';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { dotted, humanise } from '@/ui/words';
import { NEW_SUBJECT, SubjectFields, subjectFrom } from './SubjectFields';

type SubjectsSheetProps = { gradeLevel: GradeLevel; mayManage: boolean; onClose: () => void };

/** What one year group is taught. A new subject and the end of one take the place of the list, on the same sheet. */
export function SubjectsSheet({ gradeLevel, mayManage, onClose }: SubjectsSheetProps) {
  // A Subject here is the one about to be retired. The branches below rely on the order of their
  // tests: once 'form' and 'list' are ruled out, only a Subject is left, so view.name and view.id
  // can be read.
  const [view, setView] = useState<'list' | 'form' | Subject>('list');
  // Kept here and not in the form, so a half-filled form survives a trip back to the list. It is
  // emptied only after a subject was added.
  const [typed, setTyped] = useState(NEW_SUBJECT);
  // One description of the list serves the query, the save and the check after retiring, so all
  // three agree on what counts as taught.
  const list = {
    queryKey: ['academic', 'subjects', gradeLevel.id],
    // Retired subjects are dropped, and one without the flag is kept. Looking up a retirement
    // depends on this, because a subject counts as gone when it is missing from the list.
    queryFn: async () =>
      (await academic.gradeLevel(gradeLevel.id)).subjects.filter(({ isActive }) => isActive !== false),
  };
  const subjects = useQuery(list);
  const backToList = () => setView('list');

  // An answer that took long may come when something else is on the sheet by then, which stays open.
  const touches = [['academic']];
  const add = useSave({
    list,
    // Nothing is left to convert: the button has already run the form through subjectFrom and
    // passes the finished body.
    body: (subject: NonNullable<ReturnType<typeof subjectFrom>>) => subject,
    add: subject => academic.addSubject<Subject>(gradeLevel.id, subject),
    // A subject that was just sent has no known id yet, so it is recognised in the list by its
    // code.
    isIt: (subject, sent) => subject.code === sent.code,
    // Its form may be closed and filled in for another subject while the sheet stays.
    about: sent => sent.code,
    touches,
    done: subject => `${subject.name} added to ${gradeLevel.name}`,
    failed: 'Not added',
    onDone: () => {
      setTyped(NEW_SUBJECT);
      // Leaves the form only if the form is still showing. If the user has meanwhile opened the
      // question about retiring another subject, that stays.
      setView(now => (now === 'form' ? 'list' : now));
    },
  });
  // Takes only the id, which is also what tells the busy button and the late answer which subject
  // is meant.
  const retire = useChange((id: string) => academic.retireSubject<{ message?: string }>(id), {
    touches,
    done: ({ message }) => ['Subject retired', message],
    failed: 'Could not retire the subject',
    // The empty object stands for success without a message, so done can still take message out of
    // it. If the subject is still listed the result is false.
    lookUp: async id => (await goneFrom(list)(id)) && {},
    // Closes the question only if it is about the same subject. When the answer for one arrives
    // while the question for another is open, the ids differ and nothing changes. The typeof test
    // comes first because the other two views are strings.
    onDone: (_, id) => setView(now => (typeof now === 'object' && now.id === id ? 'list' : now)),
  });

  if (view === 'form') {
    // Worked out anew on every render, so the button follows the typing. It is null until the form
    // is complete, and the second check in onPress also proves to the compiler that there is a
    // subject to send.
    const subject = subjectFrom(typed);
    return (
      <Sheet
        onClose={backToList}
        title={`Add a subject to ${gradeLevel.name}`}
        subtitle="A subject belongs to one year group. Marks already recorded are untouched."
        footer={
          <Button
            label="Add the subject"
            disabled={!subject}
            busy={add.busy}
            onPress={() => subject && add.run(subject)}
          />
        }
      >
        <SubjectFields
          typed={typed}
          onChange={change => setTyped(now => ({ ...now, ...change }))}
          problems={fieldProblems(add.failure)}
        />
      </Sheet>
    );
  }

  if (view !== 'list') {
    return (
      <Sheet
        onClose={backToList}
        title={`Stop teaching ${view.name}?`}
        subtitle="It disappears from timetables and mark books from now on. Marks already recorded stay on the record."
        footer={
          <ButtonPair>
            <Button variant="outline" label="Keep it" onPress={backToList} />
            <Button
              variant="destructive"
              label="Retire it"
              busy={retire.isBusyWith(view.id)}
              onPress={() => retire.run(view.id)}
            />
          </ButtonPair>
        }
      />
    );
  }

  // Without the right to manage there is no button and rows have no onPress, so the other two
  // views cannot be reached. A subject with 0 or unknown periods shows no figure instead of
  // "0/wk".
  return (
    <Sheet
      onClose={onClose}
      title={`${gradeLevel.name} — subjects`}
      subtitle="What this year group is taught, and how many periods a week."
      footer={mayManage && <Button icon="plus" label="Add a subject" onPress={() => setView('form')} />}
    >
      <Reading
        of={subjects}
        failed="Nothing taught here yet"
        empty={{ icon: 'books', title: 'Nothing taught here yet' }}
      >
        {items => (
          <Section footer={mayManage ? 'Tap a subject to retire it.' : undefined}>
            {items.map(subject => (
              <Row
                key={subject.id}
                title={subject.name}
                detail={dotted(
                  subject.code,
                  humanise(subject.category),
                  subject.stream && humanise(subject.stream),
                  subject.nameAmharic,
                )}
                note={subject.isExaminable && <Pill label="Examined" tone="positive" />}
                value={subject.periodsPerWeek ? `${subject.periodsPerWeek}/wk` : undefined}
                onPress={mayManage ? () => setView(subject) : undefined}
              />
            ))}
          </Section>
        )}
      </Reading>
    </Sheet>
  );
}
