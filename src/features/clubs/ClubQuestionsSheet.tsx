/*
 * Edits the whole list of questions a club puts to applicants and saves it in one go. Until the
 * first edit the sheet shows what was read; from then on it shows a local list, kept together with
 * the list it started from. Saving reads the questions once more and merges the edits into that
 * fresh list through wholeList, since the request replaces them all. Nothing can be added or saved
 * before the first reading has arrived.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { operations, type ClubQuestion } from '@/client/endpoints/operations';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Reading } from '@/ui/Reading';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { wholeList, type ListEdits } from '@/ui/wholeList';
import type { Club } from './club';

/**
 * At this many questions the button for adding one disappears; removing one brings it back.
 * Questions still left blank count towards it.
 */
const MOST = 10;

interface EditedQuestion {
  /**
   * Identifies the card while editing. A saved question uses its id and an added one a made-up
   * key, which toSave leaves out of what is sent.
   */
  key: string;
  /** None for a question that the school doesn't know yet. */
  id?: string;
  prompt: string;
  isRequired: boolean;
}

/** A question without words is none. */
const toSave = (edits: ListEdits<EditedQuestion, ClubQuestion>, now: readonly ClubQuestion[]) =>
  wholeList(edits, now, ({ prompt, isRequired }) => `${isRequired} ${prompt.trim()}`)
    .map(({ id, prompt, isRequired }) => ({ ...(id && { id }), prompt: prompt.trim(), isRequired }))
    .filter(({ prompt }) => prompt);

/** What a club asks those who want to join. */
export function ClubQuestionsSheet({ club: { id: clubId }, onClose }: { club: Club; onClose: () => void }) {
  const queryKey = ['operations', 'club-questions', clubId];
  const read = () => operations.clubQuestions<{ items: ClubQuestion[] }>(clubId);
  // Saving replaces them all.
  const saved = useQuery(useReadAtOpening({ queryKey, queryFn: read }));
  // Null until something is changed or sent, so opening and reading the sheet leaves no edits
  // behind.
  const [edits, setEdits] = useState<ListEdits<EditedQuestion, ClubQuestion> | null>(null);
  const [added, setAdded] = useState(0);
  // The list that the edits are measured against. The one kept in edits comes first, so a later
  // reading can't move the starting point under changes already made.
  const begun = edits?.begun ?? saved.data?.items ?? [];
  // Undefined while nothing has been read, which is different from an empty list: undefined hides
  // Save and the button for adding, while an empty list shows both.
  const questions = edits?.list ?? saved.data?.items.map(question => ({ key: question.id, ...question }));
  // Spreading the earlier edits keeps sent from a previous attempt to save, so typing after a
  // failure doesn't lose what was sent then. Spreading null adds nothing.
  const edit = (list: readonly EditedQuestion[]) => setEdits({ ...edits, list, begun });

  const save = useChange(
    async (edited: ListEdits<EditedQuestion, ClubQuestion>) =>
      operations.setClubQuestions(clubId, toSave(edited, (await read()).items)),
    {
      touches: [queryKey],
      done: ['Saved', 'Anybody applying from now on is asked these.'],
      failed: 'Nothing changed',
      onDone: onClose,
    },
  );
  // Records this list as sent for the next attempt, but runs with the edits of the current render,
  // whose sent is still that of the attempt before, if there was one. Setting state doesn't alter
  // edits within this call, so the merge gets the earlier value.
  const send = (list: readonly EditedQuestion[]) => {
    setEdits({ list, begun, sent: list });
    save.run({ ...edits, list, begun });
  };
  const change = (key: string, more: Partial<EditedQuestion>) =>
    questions && edit(questions.map(each => (each.key === key ? { ...each, ...more } : each)));
  // The counter goes up and never down, so a key isn't used twice. After adding "new 0" and "new
  // 1" and removing the first, the next is "new 2"; counting the list instead would give "new 1"
  // again, and a change to one card would alter both.
  const add = () => {
    setAdded(added + 1);
    edit([...(questions ?? []), { key: `new ${added}`, prompt: '', isRequired: true }]);
  };

  return (
    <Sheet
      onClose={onClose}
      title="What we ask applicants"
      subtitle="Ask nothing and a pupil can join with one tap."
      footer={questions && <Button label="Save" busy={save.busy} onPress={() => send(questions)} />}
    >
      <Reading of={saved} inForm loading={2} />
      {questions?.map(({ key, prompt, isRequired }, index) => (
        <Card key={key}>
          <Field
            label={`Question ${index + 1}`}
            placeholder="Why do you want to join?"
            maxLength={500}
            value={prompt}
            onChangeText={text => change(key, { prompt: text })}
          />
          <SwitchRow
            title="They must answer"
            value={isRequired}
            onChange={on => change(key, { isRequired: on })}
          />
          <Button
            compact
            variant="plain"
            label="Remove"
            onPress={() => edit(questions.filter(each => each.key !== key))}
          />
        </Card>
      ))}
      {questions && questions.length < MOST && (
        <Button variant="tinted" icon="plus" label="Add a question" onPress={add} />
      )}
    </Sheet>
  );
}
