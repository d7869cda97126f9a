/*
 * Lists the first few pupils flagged as at risk and offers to write to a guardian or counsellor,
 * or to mark the pupil as dealt with. AtRisk reads the list and, where the answer allows it, lets
 * the user start a fresh check. Each Pupil row holds its own change for marking, so a row that is
 * busy leaves the others usable. Reading, checking and marking all name the same KEY, which ties
 * both changes to the list on screen.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { insight } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { useReadAgain } from '@/shell/useReadAgain';
import { Fields } from '@/ui/Fields';
import { firstName } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Text, useLines } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';

interface AtRiskPupil {
  id: string;
  /**
   * Opens the pupil's page. The id above belongs to the entry in this list: it keys the row and is
   * what gets marked as dealt with, so the two must not be swapped.
   */
  studentId: string;
  name: string;
  /**
   * Where this is missing or empty, the row shows the student number instead.
   */
  className?: string | null;
  studentNumber: string;
  /** "HIGH", or anything else for a lighter flag. */
  level: string;
  reasons?: { text: string }[];
  /**
   * Without it the row has no button for writing to a parent.
   */
  guardianUserId?: string | null;
}

interface AtRiskList {
  items: AtRiskPupil[];
  /** "class" when the list covers only the pupils whom the user teaches. */
  scope: string;
  /**
   * Decides whether the check can be started, and whether the section appears at all when nobody
   * is flagged.
   */
  mayRefresh: boolean;
  counsellorUserId?: string | null;
}

/**
 * Shared by the query, the re-reading and both changes; a different key in one of them would leave
 * the list out of date.
 */
const KEY = ['insight', 'at-risk'];
const SHOWN = 6;

/** The pupils whom the school's figures say to look after, with what can be done at once. */
export function AtRisk() {
  const { t } = useI18n();
  // A list read within the last five minutes (300,000 ms) counts as fresh, so mounting the home
  // again doesn't fetch it anew.
  const pupils = useQuery({
    queryKey: KEY,
    queryFn: () => insight.atRisk<AtRiskList>(),
    staleTime: 300_000,
  });
  useReadAgain(KEY);
  const { data, isSuccess } = pupils;
  // Asks for the figures to be worked out again, then reports how many pupils were scored and how
  // many flagged. While it runs, the label of the section's action changes.
  const check = useChange(() => insight.refresh(), {
    touches: [KEY],
    done: ({ scored, flagged }) => t('insight.checked', { scored, flagged }),
    failed: t('insight.checkNow'),
  });
  // Nothing is drawn while the first read runs or when reading fails. An empty list hides the
  // section too, unless the user may refresh: then it stays, says that nobody is flagged and keeps
  // the check within reach.
  if (!isSuccess || (!data.items.length && !data.mayRefresh)) return null;

  // Takes the order as the list gives it, so of nine pupils the first six appear. Once one is
  // dealt with and the list is read again, the seventh moves up.
  const shown = data.items.slice(0, SHOWN);
  return (
    <Section
      title={t(data.scope === 'class' ? 'insight.atRiskClass' : 'insight.atRisk')}
      footer={t('insight.atRiskWhy')}
      action={
        data.mayRefresh
          ? {
              label: t(check.busy ? 'insight.checking' : 'insight.checkNow'),
              onPress: check.run,
            }
          : undefined
      }
    >
      {shown.length === 0 && (
        <Text variant="subhead" tone="secondary" style={styles.pupil}>
          {t('insight.nobody')}
        </Text>
      )}
      {shown.map(pupil => (
        <Pupil key={pupil.id} pupil={pupil} counsellorUserId={data.counsellorUserId} />
      ))}
    </Section>
  );
}

interface PupilProps {
  pupil: AtRiskPupil;
  counsellorUserId?: string | null;
}

/**
 * One pupil with their reasons and actions. The whole row is closed while marking is under way, so
 * neither the link to the pupil nor the messages can be used then.
 */
function Pupil({ pupil, counsellorUserId }: PupilProps) {
  const { t } = useI18n();
  const palette = usePalette();
  const dealtWith = useChange(insight.handled, {
    lookUp: goneFrom(insight.atRisk<AtRiskList>),
    touches: [KEY],
    // Dimmed until the list is here without the pupil: a second tap would meet the one who rises to this place.
    waits: true,
    failed: t('insight.dealtWith'),
  });
  const lines = useLines();
  const { name, guardianUserId } = pupil;
  // Missing reasons become an empty list and blank texts are dropped, so no separators are left
  // hanging: "Low marks", "" and "Often absent" read "Low marks · Often absent". The counsellor's
  // text joins them with full stops instead. With no reasons at all, that text can end in a space
  // and a full stop, Latin or Ethiopic, which the replace there takes off.
  const reasons = (pupil.reasons ?? []).map(({ text }) => text).filter(Boolean);
  // Any level other than HIGH, also an unknown one, gets the lighter label and tone.
  const isHigh = pupil.level === 'HIGH';

  // Opens a new message with recipient, subject and text filled in; nothing is sent from here.
  // URLSearchParams does the encoding, so a subject such as "A & B" travels as "A+%26+B" and is
  // not cut at the ampersand.
  const write = (to: string, subject: string, text: string) =>
    router.push(`/messages/new?${new URLSearchParams({ to, subject, text })}`);
  return (
    <Fields
      closed={dealtWith.busy}
      style={[
        styles.pupil,
        { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: palette.separator },
      ]}
    >
      <Press
        accessibilityLabel={name}
        onPress={() => router.push({ pathname: '/students/[id]', params: { id: pupil.studentId } } as never)}
        style={styles.head}
      >
        <View style={{ flex: 1 }}>
          <Text variant="headline" numberOfLines={lines(2)}>
            {name}
          </Text>
          <Text variant="footnote" tone="secondary" numberOfLines={1}>
            {pupil.className || pupil.studentNumber}
          </Text>
        </View>
        <Pill label={t(isHigh ? 'insight.risk' : 'insight.watch')} tone={isHigh ? 'critical' : 'caution'} />
      </Press>
      {reasons.length > 0 && (
        <Text variant="subhead" tone="secondary">
          {reasons.join(' · ')}
        </Text>
      )}
      <View style={styles.actions}>
        {guardianUserId && (
          <PupilAction
            label={t('insight.messageParent')}
            onPress={() =>
              write(
                guardianUserId,
                t('insight.parentSubject', { name: firstName(name) }),
                t('insight.parentText', { name: firstName(name) }),
              )
            }
          />
        )}
        {counsellorUserId && (
          <PupilAction
            label={t('insight.askCounsellor')}
            onPress={() =>
              write(
                counsellorUserId,
                t('insight.counsellorSubject', { name }),
                t('insight.counsellorText', { name, why: reasons.join('. ') }).replace(/ [.።]$/, ''),
              )
            }
          />
        )}
        <PupilAction quiet label={t('insight.dealtWith')} onPress={() => dealtWith.run(pupil.id)} />
      </View>
    </Fields>
  );
}

/**
 * A text button for the foot of a row; quiet gives it the secondary tone, which sets marking apart
 * from writing.
 */
function PupilAction({
  label,
  quiet = false,
  onPress,
}: {
  label: string;
  quiet?: boolean;
  onPress: () => void;
}) {
  return (
    <Press accessibilityLabel={label} onPress={onPress} style={styles.action}>
      <Text variant="subhead" tone={quiet ? 'secondary' : 'accent'}>
        {label}
      </Text>
    </Press>
  );
}

/**
 * The pupil style also pads the line shown when nobody is flagged, and the actions wrap onto
 * another line when long labels don't fit.
 */
const styles = StyleSheet.create({
  pupil: { paddingHorizontal: 16, paddingVertical: 12, gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  actions: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16 },
  action: { minHeight: 44, maxWidth: '100%', justifyContent: 'center' },
});
