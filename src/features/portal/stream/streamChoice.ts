import type { Form } from '@/client/adapter';
import type { FamilyStreamPreference } from '@/client/endpoints/streams';

/** A choice as it is typed. Without a choice, a code is empty. */
export interface StreamDraft {
  firstChoice: string;
  secondChoice: string;
  intendedField: string;
  rationale: string;
}

export const draftOf = (item: FamilyStreamPreference): StreamDraft => ({
  firstChoice: item.firstChoice ?? '',
  secondChoice: item.secondChoice ?? '',
  intendedField: item.intendedField ?? '',
  rationale: item.rationale ?? '',
});

/** What is wanted most cannot stand in for itself. */
export const withFirst = (draft: StreamDraft, firstChoice: string): StreamDraft => ({
  ...draft,
  firstChoice,
  secondChoice: draft.secondChoice === firstChoice ? '' : draft.secondChoice,
});

export const choiceToSend = (draft: StreamDraft): Form<'chooseStream'> => ({
  firstChoice: draft.firstChoice,
  secondChoice: draft.secondChoice || undefined,
  intendedField: draft.intendedField.trim() || undefined,
  rationale: draft.rationale.trim() || undefined,
});

/** Something was typed that the school doesn't have. */
export const isChanged = (draft: StreamDraft, item: FamilyStreamPreference) =>
  JSON.stringify(choiceToSend(draft)) !== JSON.stringify(choiceToSend(draftOf(item)));
