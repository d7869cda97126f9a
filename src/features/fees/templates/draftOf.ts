import type { MarkFieldKey } from './marking';
import type { FieldRules, SmsTemplate } from './template';

/** What of a template is written in its sheet. */
export type TemplateDraft = Pick<
  SmsTemplate,
  'language' | 'messageType' | 'matchPattern' | 'fieldRules' | 'samples'
>;

const EMPTY: TemplateDraft = {
  language: 'en',
  messageType: 'CREDIT',
  matchPattern: '',
  fieldRules: { reference: { regex: '' }, amount: { regex: '' } },
  samples: [],
};

export const draftOf = (template?: SmsTemplate): TemplateDraft => {
  if (!template) return EMPTY;
  const { language, messageType, matchPattern, fieldRules, samples } = template;
  return { language, messageType, matchPattern, fieldRules, samples };
};

/** The draft as it is sent: without spaces around its patterns and without the fields that have none. */
export function cleaned({ matchPattern, fieldRules, ...draft }: TemplateDraft): TemplateDraft {
  const rules = (Object.entries(fieldRules) as [MarkFieldKey, FieldRules[MarkFieldKey]][]).flatMap(
    ([key, rule]) => (rule?.regex.trim() ? [[key, { ...rule, regex: rule.regex.trim() }]] : []),
  );
  return { ...draft, matchPattern: matchPattern.trim(), fieldRules: Object.fromEntries(rules) };
}

/** It can recognise a message and take out of it what a payment needs. */
export const isComplete = ({ matchPattern, fieldRules }: TemplateDraft) =>
  [matchPattern, fieldRules.reference?.regex, fieldRules.amount?.regex].every(pattern => pattern?.trim());
