/*
 * Shows a club to a family and changes with how the child stands to it: members get the posts,
 * others get the way to apply. A single query supplies the club, membership, application and
 * posts, and its answer is spread into the parts below. Applying swaps the whole view for the
 * form; when that ends, the query is read again so that the new application shows. Which tab and
 * which photo are open is kept inside the posts part.
 */
import { useQuery } from '@tanstack/react-query';
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { portal } from '@/client/endpoints/app';
import { Pending } from '@/features/portal/Pending';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Fact, FactGrid } from '@/ui/Fact';
import { hueFor } from '@/ui/hueFor';
import { IconBadge } from '@/ui/Icon';
import { imageAt } from '@/ui/imageAt';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { FadeIn, Rise } from '@/ui/Rise';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { radius, space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { ApplyForm } from './ApplyForm';
import { applicationStanding, useFeeText, type ChildClub, type FamilyClub } from './portal';
import { PostCard } from './PostCard';

/** One club as a family sees it; its members see what it plans and has done. */
export function ChildClubScreen({ studentId, clubId }: { studentId: string; clubId: string }) {
  const { t } = useI18n();
  const [isApplying, setApplying] = useState(false);
  const reading = useQuery({
    queryKey: ['portal', 'club', studentId, clubId],
    queryFn: () => portal.club<ChildClub>(studentId, clubId),
  });
  // The club's name is known once the answer is here; until then the title is a general one.
  return (
    <Screen
      title={reading.data?.club.name ?? t('clubs.title')}
      shows={[reading]}
      part={isApplying ? 'form' : 'club'}
    >
      <Pending query={reading}>
        {answer =>
          isApplying ? (
            <ApplyForm
              club={answer.club}
              studentId={studentId}
              onDone={() => {
                setApplying(false);
                // Runs after a cancelled form as well as a sent one. The old answer stays on
                // screen meanwhile, and isFetching keeps the apply button busy until the new one
                // arrives.
                void reading.refetch();
              }}
            />
          ) : (
            <>
              <Head {...answer} />
              <Facts club={answer.club} />
              {answer.membership ? (
                <Posts {...answer} />
              ) : (
                <Joining {...answer} isRead={!reading.isFetching} onApply={() => setApplying(true)} />
              )}
            </>
          )
        }
      </Pending>
    </Screen>
  );
}

/**
 * Shows at most one pill, the first that fits: membership, then the standing of an application,
 * then a full club. A member of a full club therefore sees the membership and not that it is full.
 * MEMBER is translated, while any other role is shown as it is stored.
 */
function Head({ club, membership, application }: ChildClub) {
  const { t } = useI18n();
  const { name, logoUrl, category, supervisorName, isFull } = club;
  const standing = application && applicationStanding(application.status);
  return (
    <Rise style={styles.head}>
      {logoUrl ? (
        <Image source={imageAt(logoUrl)} style={styles.logo} contentFit="cover" transition={200} />
      ) : (
        <IconBadge icon="people" hue={hueFor(name)} size={72} />
      )}
      <View style={styles.words}>
        <Text variant="title2" role="heading" numberOfLines={2}>
          {name}
        </Text>
        {(category || supervisorName) && (
          <Text variant="footnote" tone="secondary">
            {dotted(
              category && humanise(category),
              supervisorName && t('club.runBy', { name: supervisorName }),
            )}
          </Text>
        )}
        {membership ? (
          <Pill
            icon="check"
            tone="positive"
            label={membership.role === 'MEMBER' ? t('club.member') : membership.role}
          />
        ) : standing ? (
          <Pill tone={standing.tone} label={t(standing.label)} />
        ) : (
          isFull && <Pill label={t('clubs.full')} />
        )}
      </View>
    </Rise>
  );
}

/**
 * A dash stands in for an empty schedule or place, not just a null one. With 12 members and a
 * capacity of 20 the figure reads "12 / 20"; without a capacity, or with 0, it is the bare 12.
 */
function Facts({ club }: { club: FamilyClub }) {
  const { t } = useI18n();
  const feeText = useFeeText();
  const { meetingSchedule, meetingPlace, memberCount, capacity, description } = club;
  return (
    <View style={{ gap: space.lg }}>
      <Card>
        <FactGrid>
          <Fact label={t('club.meets')} value={meetingSchedule || '—'} />
          <Fact label={t('club.where')} value={meetingPlace || '—'} />
          <Fact
            label={t('club.membersLabel')}
            value={capacity ? `${memberCount} / ${capacity}` : memberCount}
          />
          <Fact label={t('club.fee')} value={feeText(club)} />
        </FactGrid>
      </Card>
      {description && <Text>{description}</Text>}
    </View>
  );
}

/**
 * Opens on the upcoming posts even when there are none, so the family sees the empty message and
 * can switch to the past ones.
 */
function Posts({ upcoming, past }: ChildClub) {
  const { t } = useI18n();
  const [shown, setShown] = useState<'upcoming' | 'past'>('upcoming');
  // Holds the address of the photo that was tapped; a card hands it to photo.open and the sheet at
  // the end draws it.
  const photo = useSheet<string>();
  const posts = shown === 'upcoming' ? upcoming : past;
  // Leaves the number off an empty list: three posts add " · 3" to the label, none add nothing.
  const counted = (label: string, { length }: unknown[]) => (length ? `${label} · ${length}` : label);
  // Keying the list by tab makes React build a new one on each switch, so state from one set of
  // posts does not carry over to the other.
  return (
    <View style={{ gap: space.lg }}>
      <Segmented
        options={[
          { value: 'upcoming', label: counted(t('club.upcoming'), upcoming) },
          { value: 'past', label: counted(t('club.past'), past) },
        ]}
        value={shown}
        onChange={setShown}
      />
      {posts.length === 0 &&
        (shown === 'upcoming' ? (
          <StateView icon="calendar" title={t('club.noUpcoming')} />
        ) : (
          <StateView icon="photo" title={t('club.noPast')} />
        ))}
      <LongList key={shown} items={posts}>
        {(post, index) => (
          <FadeIn index={index} style={styles.post}>
            <PostCard post={post} onPhoto={photo.open} />
          </FadeIn>
        )}
      </LongList>
      {photo.show((url, close) => (
        <Sheet onClose={close} scroll={false}>
          <Image source={imageAt(url)} style={styles.photo} contentFit="contain" transition={150} />
        </Sheet>
      ))}
    </View>
  );
}

type JoiningProps = ChildClub & {
  /** Until then nobody knows whether the club has the application that was sent a moment ago. */
  isRead: boolean;
  onApply: () => void;
};

/**
 * A pending application is looked at first and takes the button away, so the family cannot apply
 * twice, even if the club has filled up since. After that a full club gets an explanation in place
 * of the button. An application with any other status does not stand in the way of a new one.
 */
function Joining({ club, application, isRead, onApply }: JoiningProps) {
  const { t } = useI18n();
  return (
    <Section plain>
      <Text tone="secondary">{t('club.joinToSee')}</Text>
      {application?.status === 'PENDING' ? null : club.isFull ? (
        <Text>{t('club.fullDetail')}</Text>
      ) : (
        <Button icon="send" label={t('clubs.apply')} busy={!isRead} onPress={onApply} />
      )}
    </Section>
  );
}

/**
 * The logo's 72 matches the size given to the badge that replaces it, so the header keeps its
 * shape either way. The opened photo has a square frame and is drawn with "contain", so a wide or
 * tall picture is fitted inside and not cropped.
 */
const styles = StyleSheet.create({
  post: { paddingBottom: space.lg },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  logo: { width: 72, height: 72, borderRadius: radius.lg },
  words: { flex: 1, gap: space.xs },
  photo: { width: '100%', aspectRatio: 1 },
});
