import { useState } from 'react';
import { View } from 'react-native';
import { tutoring, type TutoringBooking } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { Field } from '@/ui/Field';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import type { BookingDesk } from './useBookingDesk';

/** What a family thinks of the tutor, for other families to read. */
export function Review({ booking, desk }: { booking: TutoringBooking; desk: BookingDesk }) {
  const t = useWebT('tutoring');
  const [rating, setRating] = useState(booking.review?.rating ?? 5);
  const [comment, setComment] = useState(booking.review?.comment ?? '');
  const save = useChange(() => desk.take(tutoring.review(booking.id, rating, comment.trim() || null)), {
    touches: desk.touches,
    done: t('booking.thanks'),
    failed: true,
  });
  return (
    <Section plain title={t('booking.rateTitle')}>
      <View style={{ gap: space.md }}>
        <ChipPick
          options={[1, 2, 3, 4, 5].map(stars => ({ value: stars, label: '★'.repeat(stars) }))}
          value={rating}
          onChange={setRating}
        />
        <Field
          label={t('booking.comment')}
          multiline
          maxLength={1500}
          value={comment}
          onChangeText={setComment}
        />
        <Button variant="tinted" label={t('booking.saveRating')} busy={save.busy} onPress={save.run} />
      </View>
    </Section>
  );
}
