/*
 * Edits one language of a text at a time: it shows that language's entry, or a blank when there is
 * none, and passes the set that withText makes to onChange.
 */
import type { Language, LocalizedText } from '@/client/endpoints/siteAdmin';
import { Field, type FieldProps } from '@/ui/Field';
import { withText } from './languages';

/**
 * The props left out are set here from texts and language.
 */
type LocalizedFieldProps = Omit<FieldProps, 'value' | 'onChange' | 'onChangeText'> & {
  language: Language;
  texts: LocalizedText;
  onChange: (texts: LocalizedText) => void;
};

/** A text in one of its languages: "Title (AM)". */
export const LocalizedField = ({ label, language, texts, onChange, ...field }: LocalizedFieldProps) => (
  <Field
    {...field}
    label={`${label} (${language.toUpperCase()})`}
    value={texts[language] ?? ''}
    onChangeText={text => onChange(withText(texts, language, text))}
  />
);
