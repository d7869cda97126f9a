/*
 * Reads the website's settings and, once they are there, edits them in one long form with a single
 * Save. Two lists of setting names drive both the conversion from settings to form and the
 * preparation for sending. The form is compared with the one last saved, first as a whole to hold
 * the page and then name by name to find what to send. Saving updates the settings and then
 * refreshes the public site. A preview at the end follows the title and description as they are
 * typed.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { cms, type SiteSettings } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import { SERVICE_DOMAIN } from '@/client/server';
import { useSignedIn } from '@/shell/session';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field, type FieldProps } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { eachOf } from '@/ui/lists';
import { Reading } from '@/ui/Reading';
import { Screen, type ScreenProps } from '@/ui/Screen';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { TickBar } from '@/ui/TickBar';
import { radius, space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';
import { useHeldPage } from '@/ui/useHeldPage';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { MediaField } from './MediaField';
import { useRefreshPublicSite } from './useRefreshPublicSite';

/**
 * The order here is the order on the page. Each name is also the key of the setting and of the
 * form's value, and "as const" keeps the names literal so that both can be typed from them.
 */
const PICTURES = [
  {
    name: 'logoFileId',
    label: 'Logo',
    hint: 'Shown beside the school’s name in the header. A square PNG with a transparent background works best.',
  },
  {
    name: 'faviconFileId',
    label: 'Browser icon',
    hint: 'The small icon in a browser tab and on a phone’s home screen. Square, and legible at 32 pixels.',
  },
  {
    name: 'sealFileId',
    label: 'Official seal',
    hint: 'Stamped on printed report cards and letters, over the signature line. Round, on a transparent background — it never appears on the website.',
  },
  {
    name: 'headerSealFileId',
    label: 'Head-of-page stamp',
    hint: 'Optional. A second mark printed at the top of a report card, opposite the logo — a crest or a ministry stamp, where the school has one.',
  },
  {
    name: 'heroFileId',
    label: 'Front page photograph',
    hint: 'The picture beside the headline on the front page. A wide photograph of the school, not a portrait.',
  },
] as const;
/**
 * The sign-in photograph is stored like the other files but drawn on the sign-in card, so it joins
 * the list here and not in PICTURES.
 */
const FILES = [...PICTURES.map(({ name }) => name), 'loginPhotoFileId'] as const;
/**
 * A name added here enters the form, the trimming and the comparison by itself, but its field
 * still has to be drawn below.
 */
const TEXTS = [
  'loginHeading',
  'loginMessage',
  'loginNotice',
  'metaTitle',
  'metaDescription',
  'analyticsId',
] as const;
type TextName = (typeof TEXTS)[number];

/**
 * Gives every setting a definite value: null for a missing file, '' for a missing text, and
 * contact details shown unless the school has stored false. The texts must not be null, for saving
 * trims them and two hints read their length.
 */
const formOf = (settings: SiteSettings) => ({
  ...eachOf(FILES, name => settings[name] ?? null),
  ...eachOf(TEXTS, name => settings[name] ?? ''),
  loginShowContact: settings.loginShowContact ?? true,
});
type Appearance = ReturnType<typeof formOf>;

/** The pictures of the website and of printed papers, the sign-in page, and what search engines show. */
export function AppearanceScreen() {
  const settings = useQuery(
    useReadAtOpening({ queryKey: ['cms', 'settings', 'appearance'], queryFn: cms.settings }),
  );
  // The key stays the same when the same settings are read again, so a new reading does not
  // remount the form and throw away what was typed. Settings with another id start a fresh form.
  if (settings.data) return <AppearanceForm key={settings.data.id} site={settings.data} shows={[settings]} />;
  return (
    <Screen title="Appearance" shows={[settings]}>
      <Reading of={settings} />
    </Screen>
  );
}

function AppearanceForm({ site, shows }: { site: SiteSettings } & Pick<ScreenProps, 'shows'>) {
  const { siteTitle, intro } = site;
  const [form, set] = useForm(() => formOf(site));
  const [saved, setSaved] = useState(form);
  // Compares the objects themselves, not their contents. Both begin as the same object, and a
  // successful save makes them the same again.
  useHeldPage(form !== saved);
  const refreshPublicSite = useRefreshPublicSite();
  const save = useChange(
    async () => {
      // An emptied text is sent as null, and "  Our school " as "Our school". The filter below
      // compares form with saved, not written with saved: a title that was empty all along is ''
      // in both but null in written, and would otherwise be sent as a change.
      const written = { ...form, ...eachOf(TEXTS, name => form[name].trim() || null) };
      // Only what was changed: a colleague may have put up another seal since the page was opened.
      const changes = Object.entries(written).filter(
        ([name]) => form[name as keyof Appearance] !== saved[name as keyof Appearance],
      );
      await cms.updateSettings(Object.fromEntries(changes));
      // Follows the update, so that the refresh comes when the new settings are already stored. It
      // is awaited as part of the save, whose message says that the website has been updated.
      await refreshPublicSite();
    },
    {
      touches: [['cms']],
      done: ['Saved', 'The website has been updated.'],
      failed: 'Not saved',
      // Keeps the form object itself and not the trimmed texts, since the held page is released
      // only when the two are identical.
      onDone: () => setSaved(form),
    },
  );
  // Looked up by setting name, so that a refused value is explained under its own field.
  const problems = fieldProblems(save.failure);

  // The key is needed where PICTURES is mapped; the single call for the sign-in photograph does
  // not depend on it.
  const picture = (name: (typeof FILES)[number], label: string, hint: string) => (
    <MediaField
      key={name}
      label={label}
      hint={hint}
      value={form[name]}
      onChange={id => set({ [name]: id })}
    />
  );
  // A plain function called while drawing, and not a component: a component defined in here would
  // be a new type at every render, and the field would be remounted, losing focus, at each letter.
  // The extra props are spread last, so they win over the ones set here.
  const text = (name: TextName, label: string, more: FieldProps) => (
    <Field
      label={label}
      problem={problems[name]}
      value={form[name]}
      onChangeText={typed => set({ [name]: typed })}
      {...more}
    />
  );

  return (
    <Screen
      title="Appearance"
      shows={shows}
      gap="lg"
      // In reach from every picture of a long page.
      footer={
        <TickBar>
          <Button compact label="Save" busy={save.busy} onPress={save.run} />
        </TickBar>
      }
    >
      <Text variant="footnote" tone="secondary">
        The logo, the pictures, the sign-in page, and what search engines say.
      </Text>
      <Fields closed={save.busy} style={styles.fields}>
        <Card style={styles.card}>
          <Text variant="headline" role="heading">
            Pictures
          </Text>
          {PICTURES.map(({ name, label, hint }) => picture(name, label, hint))}
        </Card>

        <Card style={styles.card}>
          <View style={styles.heading}>
            <Text variant="headline" role="heading">
              Sign-in page
            </Text>
            <Text variant="footnote" tone="secondary">
              The first screen every pupil, parent and teacher sees. Leave a box empty to use the standard
              text.
            </Text>
          </View>
          {picture(
            'loginPhotoFileId',
            'Sign-in photograph',
            'Fills the left half of the sign-in page on a computer. A tall or square photograph of the school. Empty uses ours.',
          )}
          {text('loginHeading', 'Welcome heading', {
            maxLength: 120,
            hint: `Optional. Empty shows “Sign in to ${siteTitle}”.`,
            placeholder: `Welcome to ${siteTitle}`,
          })}
          {text('loginMessage', 'Message under the heading', {
            multiline: true,
            maxLength: 500,
            hint: 'Optional. A sentence or two; empty shows the standard line.',
          })}
          {text('loginNotice', 'Notice', {
            maxLength: 240,
            hint: 'Optional. One line above the form for something everyone must see. Clear it when it is no longer true.',
            placeholder: 'Semester 1 report cards are out.',
          })}
          <View style={styles.switch}>
            <SwitchRow
              title="Show the school’s phone and email"
              detail="Under the form, for someone who cannot sign in."
              value={form.loginShowContact}
              onChange={loginShowContact => set({ loginShowContact })}
            />
          </View>
        </Card>

        <Card style={styles.card}>
          <Text variant="headline" role="heading">
            What search engines say
          </Text>
          {text('metaTitle', 'Title', {
            maxLength: 200,
            hint: `Optional. Around 60 characters; left empty, the school’s name is used. Currently ${form.metaTitle.length}.`,
            placeholder: siteTitle,
          })}
          {text('metaDescription', 'Description', {
            multiline: true,
            maxLength: 320,
            hint: `Optional. Around 155 characters — longer is cut off mid-sentence. Currently ${form.metaDescription.length}.`,
          })}
          {text('analyticsId', 'Analytics id', {
            maxLength: 40,
            verbatim: true,
            hint: 'Optional — a Google or Plausible id, if the school uses one.',
            placeholder: 'G-XXXXXXXXXX',
          })}
          <SearchResult
            title={form.metaTitle || siteTitle || 'Your school'}
            description={
              form.metaDescription || intro || 'No description yet — a search engine will pick its own text.'
            }
          />
        </Card>
      </Fields>
    </Screen>
  );
}

/**
 * Expects texts with the fallbacks already chosen: the caller prefers what is typed, then the
 * site's own title or intro, then a standard phrase.
 */
function SearchResult({ title, description }: { title: string; description: string }) {
  const { surfaceRaised } = usePalette();
  // Stands in for a missing school and for an empty slug alike, so that the address never starts
  // with a bare dot.
  const slug = useSignedIn().snapshot.school?.slug || 'your-school';
  return (
    <View style={styles.heading}>
      <Text variant="caption" tone="secondary">
        How this looks in a search result
      </Text>
      <View style={[styles.result, { backgroundColor: surfaceRaised }]}>
        <Text variant="caption" tone="positive">{`${slug}.${SERVICE_DOMAIN}`}</Text>
        <Text variant="headline" tone="accent">
          {title}
        </Text>
        <Text variant="footnote" tone="secondary">
          {description}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fields: { gap: space.lg },
  card: { gap: space.lg },
  heading: { gap: 4 },
  // The row brings its own sides.
  switch: { marginHorizontal: -space.lg, marginBottom: -space.lg },
  result: { gap: 2, padding: space.md, borderRadius: radius.md, borderCurve: 'continuous' },
});
