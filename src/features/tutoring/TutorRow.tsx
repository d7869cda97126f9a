/*
 * Draws one tutor as a pressable row whose press pushes the tutor's own route with the id; it
 * fetches nothing and works from the card it is given.
 */
import { router } from 'expo-router';
import type { TutorCard } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { Avatar } from '@/ui/Avatar';
import { Row } from '@/ui/Row';
import { birr, useTutoringWords } from './words';

/** A tutor in the list of all. */
export function TutorRow({ tutor }: { tutor: TutorCard }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  const { id, name, photoUrl, subjects, ratingCount, ratingAvg, hourlyRate } = tutor;
  // A count of 0 gives the words for a new tutor, so an average without ratings is not shown. An
  // average of 4.666 becomes 4.7, and the no-break space keeps star and number on one line.
  const rating = ratingCount ? `★\u00a0${ratingAvg.toFixed(1)}` : t('common.newTutor');
  return (
    <Row
      sentences
      leading={<Avatar name={name} uri={photoUrl} size={48} />}
      title={name}
      detail={`${subjects.slice(0, 3).map(words.subject).join(' · ')}  ·  ${rating}`}
      value={hourlyRate ? birr(hourlyRate) : undefined}
      onPress={() => router.push({ pathname: '/tutoring/[tutorId]', params: { tutorId: id } })}
    />
  );
}
