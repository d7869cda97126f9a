/*
 * Edits a tutor's profile as a set of changes over the stored one. The screen holds the changes,
 * the saving and the hold on the page, while the form draws the stored values with the changes on
 * top and reports each new one back. Saving sends the changed fields alone, and the answer becomes
 * the new stored profile. Two things live in the form because the changes can't carry them: the
 * text of a figure as it was typed, and the details of a file whose id alone is sent.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { tutoring, type TutoringOptions } from '@/client/endpoints/tutoring';
import { fieldProblems } from '@/client/fieldProblems';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Field, type FieldProps } from '@/ui/Field';
import { FieldFrame } from '@/ui/FieldFrame';
import { FieldPair } from '@/ui/FieldPair';
import { readCount } from '@/ui/figure';
import { toggled } from '@/ui/lists';
import { Reading, together } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { StateView } from '@/ui/StateView';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { TickBar } from '@/ui/TickBar';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { useHeldPage } from '@/ui/useHeldPage';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { DocPick } from './DocPick';
import { Picks } from './Picks';
import {
  withMethod,
  type ProfileChanges,
  type ProfileFields,
  type StoredFile,
  type TutorProfile,
} from './profile';
import { optionsQuery } from './queries';
import { birr, useTutoringWords } from './words';

/** What families see of a tutor, and what only the team sees. Saving sends what was changed. */
export function TutorProfileScreen() {
  const t = useWebT('tutoring');
  const { t: tApp } = useI18n();
  const cache = useQueryClient();
  const options = useQuery(optionsQuery);
  // Gives the options of the query, not its result. They are kept in a variable because saving
  // writes its answer under the same key.
  const opened = useReadAtOpening({
    queryKey: ['tutoring', 'my-profile'],
    queryFn: () => tutoring.myProfile<TutorProfile>(),
  });
  const profile = useQuery(opened);
  // Holds just the fields that were touched; an untouched field is absent, not null, since null is
  // a value that can be sent.
  const { edits, isEdited, edit, settle } = useEdits<ProfileFields>();
  const save = useChange((changes: ProfileChanges) => tutoring.saveProfile<TutorProfile>(changes), {
    touches: [['tutoring', 'tutor-home']],
    done: t('common.saved'),
    failed: true,
    // The stored profile is replaced before the changes are settled. The form lays the changes
    // over it, so in the other order the old values could show through for a moment.
    onDone: (stored, changes) => {
      cache.setQueryData(opened.queryKey, stored);
      settle(changes);
    },
  });
  useHeldPage(isEdited, { message: tApp('marks.draft') });
  // A figure that can't be read sits among the changes as NaN, and one of them is enough to
  // disable saving and change the footer's message. Number.isNaN does not convert its argument, so
  // texts, lists, booleans and null don't set it off.
  const isUnread = Object.values(edits).some(Number.isNaN);

  return (
    <Screen
      title={t('editor.title')}
      footer={
        <TickBar label={isEdited ? tApp(isUnread ? 'saving.figureUnread' : 'marks.draft') : undefined}>
          <Button
            label={t('common.save')}
            disabled={!isEdited || isUnread}
            busy={save.busy}
            onPress={() => save.run(edits)}
          />
        </TickBar>
      }
    >
      <Reading of={together(options, profile)} loading={<StateView loading />}>
        {([choices, stored]) => (
          <ProfileForm
            choices={choices}
            stored={stored}
            edits={edits}
            edit={edit}
            problems={fieldProblems(save.failure)}
          />
        )}
      </Reading>
    </Screen>
  );
}

/**
 * The form owns none of the profile: it gets the stored values and the changes, and sends each new
 * change up through edit.
 */
type ProfileFormProps = {
  choices: TutoringOptions;
  stored: TutorProfile;
  edits: ProfileChanges;
  edit: (change: ProfileChanges) => void;
  /** What the school objects to, by the name of the field. */
  problems: ReturnType<typeof fieldProblems>;
};

/** The fields whose value is a text. */
type TextField = {
  /**
   * Maps each field to its own name if its value is a text and to never if not; indexing the
   * result by all the keys then leaves a union of the text fields' names.
   */
  [Field in keyof ProfileFields]: ProfileFields[Field] extends string ? Field : never;
}[keyof ProfileFields];

function ProfileForm({ choices, stored, edits, edit, problems }: ProfileFormProps) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  // Files uploaded since the form opened, by document. The changes hold just a file's id, which is
  // not enough to show it, so the rest is kept here.
  const [picked, setPicked] = useState<Record<string, StoredFile>>({});
  // What was typed into a number field, kept as text. Without it the field would show the number
  // read from the text, and a typed 0 in the year would vanish at once, because null is what goes
  // into the changes.
  const [typedFigures, setTypedFigures] = useState<Record<string, string>>({});
  // Changes win over stored values, and a field cleared to null counts as changed.
  const shown = { ...stored, ...edits };
  // The qualification picks the second document: STUDENT asks for studentId, anything else for
  // certificate. That picker's key changes along with it, so it starts afresh and doesn't carry
  // its state from one document to the other. Home teaching brings up the area, and the BANK
  // method brings up the bank's name.
  const { qualification, teachesHome, payoutMethod } = shown;
  // One list for the whole week, with codes made of day, underscore and part. Each day's chips
  // toggle within the full list, so the other days stay as they are. For the label the day is cut
  // off again: MON has 3 letters, so the part starts at index 4.
  const availability = shown.availability ?? [];
  const { min, max } = choices.rate;

  // Builds the props that a text field needs, from its name and its longest length. The names
  // ending in FileId are shut out by the type, since an upload sets those and nobody types them.
  const text = (field: Exclude<TextField, `${string}FileId`>, maxLength: number): FieldProps => ({
    maxLength,
    problem: problems[field],
    value: shown[field] ?? '',
    // Every typed text passes through withMethod with the payout method on show, so the payout
    // fields need no handler of their own.
    onChangeText: typed => edit(withMethod({ [field]: typed }, payoutMethod)),
  });
  /** `none` is what the school gets for an empty field or a nought. */
  const figure = (field: 'year' | 'experienceYears' | 'hourlyRate', maxLength: number, none: 0 | null) => ({
    figure: 'count' as const,
    maxLength,
    problem: problems[field],
    value: typedFigures[field] ?? String(shown[field] ?? none ?? ''),
    // The text and the number are stored side by side. Typing 12 as the years of experience keeps
    // the text "12" for the field and puts the number 12 among the changes.
    onChangeText: (typed: string) => {
      setTypedFigures(now => ({ ...now, [field]: typed }));
      // With null as `none`, a rate of 0 is sent as null, while 0 years of experience stay 0. A
      // text that reads as NaN is not equal to 0, so it reaches the changes as NaN and holds back
      // saving.
      edit({ [field]: readCount(typed) === 0 ? none : readCount(typed) });
    },
  });
  // The props for a group of chips where several can be chosen.
  const picks = (field: 'subjects' | 'gradeBands' | 'languages') => ({
    codes: choices[field],
    chosen: shown[field] ?? [],
    // Toggles within the list on show, so the first press starts from the stored choices. The
    // whole new list becomes the change, not the one code that was pressed.
    onToggle: (code: string) => edit({ [field]: toggled(shown[field] ?? [], code) }),
  });
  // The props for one document. A file uploaded in this form is shown before the stored one, also
  // after the changes have been saved.
  const file = (field: 'photo' | 'nationalId' | 'studentId' | 'certificate') => ({
    label: t(`editor.${field}`),
    doc: picked[field] ?? stored[field],
    onPicked: (uploaded: StoredFile) => {
      setPicked(now => ({ ...now, [field]: uploaded }));
      // The change goes under the document's name with FileId added: photo sets photoFileId. The
      // names in the type above must therefore match the fields of the profile.
      edit({ [`${field}FileId`]: uploaded.id });
    },
  });

  return (
    <>
      <Text tone="secondary">{t(stored.status === 'APPROVED' ? 'editor.live' : 'editor.lede')}</Text>
      <Group title={t('editor.you')}>
        <DocPick photo purpose="photo" hint={t('editor.photoHint')} {...file('photo')} />
        <Field label={t('editor.headline')} hint={t('editor.headlineHint')} {...text('headline', 140)} />
        <Field multiline label={t('editor.bio')} {...text('bio', 3000)} />
        <SelectField
          label={t('editor.qualification')}
          options={choices.qualifications.map(code => ({ value: code, label: words.qualification(code) }))}
          value={qualification}
          onChange={code => edit({ qualification: code })}
        />
        <Field label={t('editor.institution')} {...text('institution', 160)} />
        <Field label={t('editor.field')} {...text('fieldOfStudy', 160)} />
        <FieldPair>
          <Field label={t('editor.year')} {...figure('year', 4, null)} />
          <Field selectTextOnFocus label={t('editor.experience')} {...figure('experienceYears', 2, 0)} />
        </FieldPair>
      </Group>
      <Group title={t('editor.teaching')}>
        <Picks label={t('editor.subjects')} word={words.subject} {...picks('subjects')} />
        <Picks label={t('editor.grades')} word={words.grade} {...picks('gradeBands')} />
        <Picks label={t('editor.languages')} word={words.language} {...picks('languages')} />
      </Group>
      <View style={styles.form}>
        <Section title={t('editor.whereWhen')}>
          <SwitchRow
            title={t('editor.home')}
            value={!!teachesHome}
            onChange={isOn => edit({ teachesHome: isOn })}
          />
          <SwitchRow
            title={t('editor.online')}
            value={!!shown.teachesOnline}
            onChange={isOn => edit({ teachesOnline: isOn })}
          />
        </Section>
        <Field label={t('editor.city')} {...text('city', 80)} />
        {teachesHome && <Field label={t('editor.area')} {...text('area', 120)} />}
        <Text variant="headline">{t('editor.availability')}</Text>
        {choices.days.map(day => (
          <Picks
            key={day}
            label={words.day(day)}
            codes={choices.dayParts.map(part => `${day}_${part}`)}
            chosen={availability}
            word={code => words.part(code.slice(day.length + 1))}
            onToggle={code => edit({ availability: toggled(availability, code) })}
          />
        ))}
      </View>
      <Group title={t('editor.price')}>
        <Field
          label={t('editor.rate')}
          hint={t('editor.rateHint', { min: birr(min), max: birr(max) })}
          {...figure('hourlyRate', 5, null)}
        />
      </Group>
      <Group title={t('editor.documents')}>
        <DocPick purpose="tutoring-document" {...file('nationalId')} />
        <DocPick
          key={qualification === 'STUDENT' ? 'student' : 'certificate'}
          purpose="tutoring-document"
          {...file(qualification === 'STUDENT' ? 'studentId' : 'certificate')}
        />
      </Group>
      <Group title={t('editor.payout')}>
        <FieldFrame label={t('editor.method')}>
          <Segmented
            options={['TELEBIRR', 'BANK'].map(code => ({ value: code, label: words.method(code) }))}
            value={payoutMethod ?? 'TELEBIRR'}
            onChange={code => edit({ payoutMethod: code })}
          />
        </FieldFrame>
        {payoutMethod === 'BANK' && <Field label={t('editor.bank')} {...text('payoutBank', 80)} />}
        <Field label={t('editor.accountName')} {...text('payoutAccountName', 160)} />
        <Field label={t('editor.account')} keyboardType="phone-pad" {...text('payoutAccount', 60)} />
      </Group>
    </>
  );
}

/**
 * A titled section whose fields are spaced evenly. The part on places and times does without it,
 * because its switch rows sit directly in a section and the fields follow beneath.
 */
const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Section plain title={title}>
    <View style={styles.form}>{children}</View>
  </Section>
);

const styles = StyleSheet.create({ form: { gap: space.lg } });
