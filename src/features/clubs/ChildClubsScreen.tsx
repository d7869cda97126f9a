/*
 * Draws a child's clubs from a single query: the memberships with what each club does next, the
 * applications with where they stand, and the clubs open to joining. The answer is split inside
 * Pending, and the next activity of each club and the pending applications are matched to the
 * cards and rows by club id. Pressing a membership card or an open club goes to that club's page
 * under the same child. With nothing to list, the first and last sections show a line saying so,
 * while the section of applications is left out.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { portal } from '@/client/endpoints/app';
import { utcDate } from '@/device/clock';
import { childPage } from '@/features/portal/pages';
import { Siblings } from '@/features/portal/Siblings';
import { Pending } from '@/features/portal/Pending';
import { useI18n } from '@/i18n/app';
import { Card } from '@/ui/Card';
import { clock, shortDate } from '@/ui/dates';
import { hueFor } from '@/ui/hueFor';
import { Icon, IconBadge } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { FadeIn } from '@/ui/Rise';
import { Row } from '@/ui/Row';
import { useToday } from '@/ui/now';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text, useLines } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { dotted, humanise } from '@/ui/words';
import {
  applicationStanding,
  nextByClub,
  useFeeText,
  type ChildClubs,
  type FamilyClub,
  type Post,
} from './portal';

/** The clubs that a child is in, has asked to join and could join. */
export function ChildClubsScreen({ studentId }: { studentId: string }) {
  const { t, locale } = useI18n();
  const today = useToday(utcDate);
  // The child's id is part of the key, so each child has a cache entry of their own and switching
  // between siblings can't show one child's clubs under another.
  const clubs = useQuery({
    queryKey: ['portal', 'clubs', studentId],
    queryFn: () => portal.clubs<ChildClubs>(studentId),
  });
  // Shared by the membership cards and the open clubs. It takes the club's id, so a membership has
  // to pass membership.club.id and not its own id, which serves as the list key.
  const open = (clubId: string) => router.push(childPage(studentId, 'clubs', clubId));

  return (
    <Screen title={t('clubs.title')} shows={[clubs]}>
      <Siblings studentId={studentId} />
      <Pending query={clubs}>
        {({ memberships, activities, available, applications }) => {
          // Worked out once for the whole list and then looked up for each card by club id. A club
          // without an entry gives undefined, and its card leaves out the lower line.
          const next = nextByClub(activities, today);
          // Matches on the club and on PENDING together. With applications for club a (PENDING)
          // and club b (another status), a is marked as applied for in the list to join and b is
          // not, though both still appear among the applications.
          const hasApplied = ({ id }: FamilyClub) =>
            applications.some(({ clubId, status }) => clubId === id && status === 'PENDING');
          return (
            <>
              <Section plain title={t('clubs.mine')}>
                {memberships.length === 0 && <StateView icon="people" title={t('clubs.none')} />}
                {memberships.map((membership, index) => (
                  <FadeIn key={membership.id} index={index}>
                    <MembershipCard
                      membership={membership}
                      next={next.get(membership.club.id)}
                      onPress={() => open(membership.club.id)}
                    />
                  </FadeIn>
                ))}
              </Section>
              {applications.length > 0 && (
                <Section title={t('clubs.applications')}>
                  {applications.map(({ id, club, createdAt, decisionNote, status }) => {
                    // The label is a translation key, which goes through t before it is shown; the
                    // tone goes to the pill as it is.
                    const { label, tone } = applicationStanding(status);
                    return (
                      <Row
                        key={id}
                        sentences
                        title={club.name}
                        detail={dotted(shortDate(createdAt, locale), decisionNote)}
                        note={<Pill label={t(label)} tone={tone} />}
                      />
                    );
                  })}
                </Section>
              )}
              <Section title={t('clubs.toJoin')}>
                {available.length === 0 && <Row title={t('clubs.noneToJoin')} />}
                {available.map(club => (
                  <OpenClub
                    key={club.id}
                    club={club}
                    hasApplied={hasApplied(club)}
                    onPress={() => open(club.id)}
                  />
                ))}
              </Section>
            </>
          );
        }}
      </Pending>
    </Screen>
  );
}

/**
 * The membership type is taken from the element type of ChildClubs, so it follows any change to
 * that list without being declared again here.
 */
type MembershipCardProps = {
  membership: ChildClubs['memberships'][number];
  /** What the club has planned next. */
  next?: Post;
  onPress: () => void;
};

/**
 * Shows one membership as a pressable card. The line of schedule and place falls back to a
 * no-break space when both are missing, which keeps its height, so cards with and without those
 * details line up. A role other than MEMBER gets a pill. The lower part needs a next activity, and
 * its time is added to the date just when startsAt is set.
 */
function MembershipCard({ membership: { role, club }, next, onPress }: MembershipCardProps) {
  const { locale } = useI18n();
  const palette = usePalette();
  const lines = useLines();
  return (
    <Card onPress={onPress} accessibilityLabel={club.name}>
      <View style={styles.line}>
        <IconBadge icon="people" hue={hueFor(club.name)} size={44} />
        <View style={styles.words}>
          <Text variant="headline" numberOfLines={2}>
            {club.name}
          </Text>
          <Text variant="footnote" tone="secondary" numberOfLines={lines(2)}>
            {dotted(club.meetingSchedule, club.meetingPlace) || '\u00A0'}
          </Text>
        </View>
        {role !== 'MEMBER' && <Pill tone="accent" label={humanise(role)} />}
        <Icon name="chevron" size={17} color={palette.tertiaryLabel} strokeWidth={2.2} />
      </View>
      {next && (
        <View style={[styles.line, styles.next, { borderTopColor: palette.separator }]}>
          <Icon name="calendar" size={16} color={palette.accent} />
          <Text variant="subhead" numberOfLines={lines(2)} style={styles.words}>
            {next.title}
          </Text>
          <Text variant="footnote" tone="secondary">
            {dotted(shortDate(next.heldOn, locale), next.startsAt && clock(next.startsAt))}
          </Text>
        </View>
      )}
    </Card>
  );
}

type OpenClubProps = { club: FamilyClub; hasApplied: boolean; onPress: () => void };

/**
 * Shows a club that can be joined, with one note at most. Having applied is tested first, so a
 * full club that the child has already asked to join reads as applied and not as full. The row
 * stays pressable in either case, so the club's page can still be opened.
 */
function OpenClub({ club, hasApplied, onPress }: OpenClubProps) {
  const { t } = useI18n();
  const feeText = useFeeText();
  const { name, category, meetingSchedule, memberCount, isFull } = club;
  return (
    <Row
      sentences
      icon="people"
      title={name}
      detail={dotted(
        humanise(category),
        meetingSchedule,
        t('clubs.members', { count: memberCount }),
        feeText(club),
      )}
      note={
        hasApplied ? (
          <Pill tone="accent" label={t('clubs.applied')} />
        ) : (
          isFull && <Pill label={t('clubs.full')} />
        )
      }
      onPress={onPress}
    />
  );
}

/**
 * In both lines of the card, words takes the width that the icons, pill and date leave over, so a
 * long name or title wraps or is cut instead of pushing them out of the row.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1, gap: 2 },
  next: { marginTop: space.xs, paddingTop: space.md, borderTopWidth: StyleSheet.hairlineWidth },
});
