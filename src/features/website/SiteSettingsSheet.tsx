/*
 * Edits how the website introduces the school: its title, colours, texts and contacts. `formOf`
 * turns the settings into form values in which a missing text is an empty string, and saving turns
 * empty texts back into null. The names in `OPTIONAL` drive both directions. `field` draws a text
 * field from its name, so that value, problem and change hang on the same key.
 */
import { StyleSheet } from 'react-native';
import { cms, type SiteSettings } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { ColourField, isColour } from '@/ui/ColourField';
import { Field, type FieldProps } from '@/ui/Field';
import { eachOf } from '@/ui/lists';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';

/**
 * `as const` keeps the values as literals instead of plain strings, so a choice stays one of these
 * two in the types.
 */
const GROUNDS = [
  { value: 'LIGHT', label: 'Light' },
  { value: 'DARK', label: 'Dark' },
] as const;

/** What may stay empty. */
const OPTIONAL = [
  'tagline',
  'intro',
  'contactEmail',
  'contactPhone',
  'contactAddress',
  'facebookUrl',
  'telegramUrl',
  'youtubeUrl',
] as const;
/**
 * Derived from the list, so a name added there is accepted by `field`, filled by `formOf` and sent
 * on saving.
 */
type Optional = (typeof OPTIONAL)[number];

/**
 * Null and undefined become empty text, because a text field works with strings. It serves twice:
 * it fills the form at the start and is given to `useChange` as `writes`.
 */
const formOf = (settings: SiteSettings) => ({
  siteTitle: settings.siteTitle,
  primaryColor: settings.primaryColor,
  colorScheme: settings.colorScheme,
  showAdmissions: settings.showAdmissions,
  ...eachOf(OPTIONAL, name => String(settings[name] ?? '')),
});

type SiteSettingsSheetProps = { settings: SiteSettings; onClose: () => void };

export function SiteSettingsSheet({ settings, onClose }: SiteSettingsSheetProps) {
  const [form, set] = useForm(() => formOf(settings));
  // The second spread has to come last, since it replaces the raw texts of the form: " Learn " is
  // sent as "Learn", and a field left empty or holding mere spaces as null.
  const save = useChange(
    () => cms.updateSettings({ ...form, ...eachOf(OPTIONAL, name => form[name].trim() || null) }),
    { writes: formOf, touches: [['cms']], done: 'Saved', failed: 'Not saved', onDone: onClose },
  );
  const problems = fieldProblems(save.failure);

  // `more` is spread last, so it can replace anything set before it. The names are limited to the
  // texts; colour, background and the admissions switch have controls of their own.
  const field = (name: Optional | 'siteTitle', label: string, more: FieldProps = {}) => (
    <Field
      label={label}
      problem={problems[name]}
      value={form[name]}
      onChangeText={text => set({ [name]: text })}
      {...more}
    />
  );
  // Shared by the contact fields and by `link`. Tagline and introduction bring their own hints
  // instead.
  const optional = { hint: 'Optional.' };
  // The placeholder shows how such an address begins but is never part of the value: a field in
  // which nothing stands is sent as null.
  const link = (placeholder: string): FieldProps => ({
    ...optional,
    placeholder,
    verbatim: true,
    keyboardType: 'url',
  });

  // Title and colour can't be left out. A title of mere spaces, or a colour that `isColour` turns
  // down, disables Save before anything is sent.
  return (
    <Sheet
      onClose={onClose}
      title="How the site introduces the school"
      footer={
        <Button
          label="Save"
          disabled={!form.siteTitle.trim() || !isColour(form.primaryColor)}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      {field('siteTitle', 'Site title', { required: true })}
      {field('tagline', 'Tagline', {
        hint: 'Optional — one line under the school’s name.',
        placeholder: 'Inspiring excellence, shaping tomorrow',
      })}
      {field('intro', 'Introduction', {
        hint: 'Optional — a short paragraph, also the description search engines show.',
        multiline: true,
      })}
      <ColourField
        label="Colour"
        hint="The whole site is built from this one hue, as #RRGGBB."
        value={form.primaryColor}
        onChangeText={primaryColor => set({ primaryColor })}
      />
      <SelectField
        label="Background"
        options={GROUNDS}
        value={form.colorScheme}
        onChange={colorScheme => set({ colorScheme })}
      />
      <SwitchField
        title="Show admissions on the site"
        detail="The apply link and the admissions pages."
        value={form.showAdmissions}
        onChange={showAdmissions => set({ showAdmissions })}
      />
      <Section plain title="How people reach the school">
        {field('contactEmail', 'Email', {
          ...optional,
          keyboardType: 'email-address',
          autoCapitalize: 'none',
        })}
        {field('contactPhone', 'Phone', { ...optional, keyboardType: 'phone-pad' })}
        {field('contactAddress', 'Address', { ...optional, multiline: true, style: styles.address })}
        {field('facebookUrl', 'Facebook', link('https://facebook.com/'))}
        {field('telegramUrl', 'Telegram', link('https://t.me/'))}
        {field('youtubeUrl', 'YouTube', link('https://youtube.com/@'))}
      </Section>
    </Sheet>
  );
}

const styles = StyleSheet.create({ address: { minHeight: 74 } });
