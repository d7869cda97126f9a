/*
 * Lets a child's work be handed in as text, a link or files, depending on its submissionKind, and
 * shows what was handed in before. HandInForm calls useHandIn once and passes the result to Answer
 * and Files, so everything typed or attached ends up in the one draft that the button sends. Files
 * wraps each way of picking in the same guard, then gives what was picked to the upload. Problems
 * from picking and sending meet in the form's single problem text above the button.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import type { ChildWork } from '@/client/endpoints/portal';
import { documentFile, photoFile, type PickedFile } from '@/client/files';
import { allowCamera, chooseDocuments, choosePhotos, takePhoto } from '@/device/pickers';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { shortDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { sentences } from '@/ui/words';
import { acceptedTypes, isTooLong, takesFiles, takesText, wordsIn } from './handIn';
import { useHandIn } from './useHandIn';

interface HandInFormProps {
  studentId: string;
  work: ChildWork;
}

export function HandInForm({ studentId, work }: HandInFormProps) {
  const { t, locale } = useI18n();
  const palette = usePalette();
  const form = useHandIn(studentId, work);
  const { title, subject, dueAt, instructions, submissionKind: kind, submission } = work;

  // Each input has its own condition, so one kind can show several: "TEXT_OR_FILE" has wording in
  // both Answer and Files. The row for earlier work and the label of the button depend on
  // submittedAt, so a submission without it reads as not handed in. Sending is blocked while an
  // upload runs.
  return (
    <Screen title={t('handIn.title')}>
      <View style={{ gap: space.xs }}>
        <Text variant="title3">{title}</Text>
        <Text variant="subhead" tone="secondary">
          {`${subject.name} · ${t('family.due', { date: shortDate(dueAt, locale) })}`}
        </Text>
      </View>
      {instructions && (
        <Section plain title={t('family.instructions')}>
          <Text selectable>{instructions}</Text>
        </Section>
      )}
      {submission?.submittedAt && (
        <Section>
          <Row
            icon="check"
            iconTint={palette.positive}
            title={t('handIn.handedIn', { date: shortDate(submission.submittedAt, locale) })}
            detail={submission.isLate ? t('handIn.late') : undefined}
          />
        </Section>
      )}
      {takesText(kind) && <Answer work={work} form={form} />}
      {kind === 'LINK' && (
        <Field
          label={t('handIn.link')}
          hint={t('handIn.linkHint')}
          placeholder="https://…"
          verbatim
          keyboardType="url"
          editable={!form.isSending}
          value={form.draft.link}
          onChangeText={link => form.change(now => ({ ...now, link }))}
        />
      )}
      {takesFiles(kind) && <Files work={work} form={form} />}
      <View style={{ gap: space.md }}>
        {form.problem ? (
          <Text variant="footnote" tone="critical" accessibilityRole="alert">
            {form.problem}
          </Text>
        ) : null}
        <Button
          label={t(submission?.submittedAt ? 'handIn.handInAgain' : 'handIn.handIn')}
          busy={form.isSending}
          disabled={form.isUploading}
          onPress={form.send}
        />
      </View>
    </Screen>
  );
}

/**
 * The form type is taken from the hook, so the parts follow when its result changes.
 */
interface PartProps {
  work: ChildWork;
  form: ReturnType<typeof useHandIn>;
}

function Answer({ work, form: { draft, change, isSending } }: PartProps) {
  const { t } = useI18n();
  const { submissionKind, maxWords } = work;
  // False when the work has no word limit, which later becomes an undefined hint. With a limit,
  // the same text serves as the hint and as the start of the too-long message.
  const words = maxWords !== null && t('handIn.words', { count: wordsIn(draft.body), max: maxWords });
  // The edit is passed as a function of the current draft and replaces only the body, leaving link
  // and files as they are by then.
  return (
    <Field
      multiline
      label={[t('handIn.yourAnswer'), submissionKind === 'TEXT_OR_FILE' && t('handIn.orFileBelow')]
        .filter(Boolean)
        .join(' — ')}
      placeholder={t('handIn.answerPlaceholder')}
      maxLength={50_000}
      hint={words || undefined}
      problem={isTooLong(work, draft) ? `${words} — ${t('handIn.tooLong')}` : undefined}
      editable={!isSending}
      value={draft.body}
      onChangeText={body => change(now => ({ ...now, body }))}
      style={{ minHeight: 180 }}
    />
  );
}

/** A phone takes a moment to open its camera or its files; a second tap meanwhile would open them twice. */
const OPENING = 3000;

function Files({ work, form }: PartProps) {
  const { t } = useI18n();
  // When the last pick began, with 0 for none under way. A ref changes at once, so a second tap
  // sees it even before the next render; state would still show the old value.
  const pickedAt = useRef(0);
  const { tertiaryLabel } = usePalette();
  const { draft, room, isUploading, isSending, removeFile, upload, setProblem } = form;
  const types = acceptedTypes(work);
  // The first case that applies wins: an upload under way, then no room left, then the accepted
  // types and the maximum. The maximum is left out for a single file.
  const note = isUploading
    ? t('handIn.uploading')
    : !room
      ? t('handIn.full')
      : sentences(
          types.length > 0 && t('handIn.accepts', { types: types.join(', ') }),
          work.maxFiles > 1 && t('handIn.upTo', { count: work.maxFiles }),
        );

  // Turns a way of choosing files into a press handler that guards, chooses, uploads and reports
  // failure. The chooser may resolve to undefined or an empty list when nothing was picked, and
  // then nothing is uploaded.
  const pick = (choose: () => Promise<PickedFile[] | undefined>) => async () => {
    // A tap 400 ms after the first is ignored, as 400 is below OPENING. After 3000 ms a tap passes
    // even if the first picker never answered, so the rows cannot stay blocked for good. At 0 the
    // difference is huge and the tap passes.
    if (isUploading || isSending || Date.now() - pickedAt.current < OPENING) return;
    pickedAt.current = Date.now();
    try {
      const picked = await choose();
      // Awaited inside the try, so a rejected upload gets the same message as a picker that fails.
      if (picked?.length) await upload(picked);
    } catch {
      setProblem(t('common.failed'));
    }
    // Reached after success and failure alike, since the catch doesn't throw again; the next pick
    // need not wait out the rest of the time.
    pickedAt.current = 0;
  };
  const photograph = pick(async () => {
    // Returns undefined after setting the message, so pick takes it as nothing chosen and the text
    // about the camera stays.
    if (!(await allowCamera())) return void setProblem(t('handIn.cameraDenied'));
    const photo = await takePhoto({ quality: 0.7 });
    return photo && [photoFile(photo)];
  });
  // The limit is the number of free places, not the maximum for the work, so files already
  // attached count.
  const fromPhotos = pick(async () => (await choosePhotos({ quality: 0.7, limit: room })).map(photoFile));
  // Several documents may be chosen only if more than one place is free.
  const fromFiles = pick(async () => (await chooseDocuments({ several: room > 1 })).map(documentFile));

  return (
    <Section
      title={t(work.submissionKind === 'TEXT_OR_FILE' ? 'handIn.orAttach' : 'handIn.attach')}
      footer={note || undefined}
    >
      {draft.files.map(file => {
        // The place counts from 0, so a nameless file that is third in the submission is shown
        // with the number 3.
        const place = work.submission?.fileIds.indexOf(file.id) ?? 0;
        const name = file.name ?? t('handIn.earlierFile', { n: place + 1 });
        return (
          <Row
            key={file.id}
            icon="doc"
            title={name}
            accessory={
              <Press
                hitSlop={12}
                disabled={isSending}
                accessibilityLabel={`${t('handIn.remove')} ${name}`}
                onPress={() => removeFile(file)}
              >
                <Icon name="close" size={20} color={tertiaryLabel} />
              </Press>
            }
          />
        );
      })}
      {room > 0 && (
        <>
          <Row icon="camera" hue="teal" title={t('handIn.takePhoto')} onPress={photograph} />
          <Row icon="photo" hue="violet" title={t('handIn.choosePhotos')} onPress={fromPhotos} />
          <Row icon="doc" hue="blue" title={t('handIn.chooseFile')} onPress={fromFiles} />
        </>
      )}
    </Section>
  );
}
