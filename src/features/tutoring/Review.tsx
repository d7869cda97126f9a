/*
 * Lets a family rate the tutor from one to five stars and add a comment. What is shown is the
 * stored review with the unsaved edits laid over it, so the same form serves a first review and a
 * later change. Saving sends rating and comment together, and the updated booking goes back
 * through the desk.
 */
import { View } from 'react-native';
import { tutoring, type TutoringBooking } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { Field } from '@/ui/Field';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { useHeldPage } from '@/ui/useHeldPage';
import type { BookingDesk } from './useBookingDesk';

/**
 * The booking's review without its null, so that edits and saving work with a plain rating and
 * comment.
 */
type Opinion = NonNullable<TutoringBooking['review']>;

/** What a family thinks of the tutor, for other families to read. */
export function Review({ booking, desk }: { booking: TutoringBooking; desk: BookingDesk }) {
  const t = useWebT('tutoring');
  const { edits, isEdited, edit, settle } = useEdits<Opinion>();
  // Holds the page for as long as there are edits that haven't been settled.
  useHeldPage(isEdited);
  // Later spreads win: defaults, then the stored review, then the edits. A stored 4 with a comment
  // and an edit to 3 stars shows 3 with the same comment. A missing review spreads to nothing,
  // which leaves 5 stars and no comment, and that can be saved without touching the stars.
  const { rating, comment } = { rating: 5, comment: null, ...booking.review, ...edits };
  // A comment of nothing but spaces is sent as null, so clearing the field removes the text and
  // doesn't store a blank one.
  const save = useChange(
    (sent: Opinion) => desk.take(tutoring.review(booking.id, sent.rating, sent.comment?.trim() || null)),
    {
      touches: desk.touches,
      done: t('booking.thanks'),
      failed: true,
      // Settles with the values that were sent, not with the booking that came back.
      onDone: (_, sent) => settle(sent),
    },
  );
  return (
    <Section plain title={t('booking.rateTitle')}>
      <View style={{ gap: space.md }}>
        <ChipPick
          options={[1, 2, 3, 4, 5].map(stars => ({ value: stars, label: '★'.repeat(stars) }))}
          value={rating}
          onChange={stars => edit({ rating: stars })}
        />
        <Field
          label={t('booking.comment')}
          multiline
          maxLength={1500}
          value={comment ?? ''}
          onChangeText={text => edit({ comment: text })}
        />
        <Button
          variant="tinted"
          label={t('booking.saveRating')}
          busy={save.busy}
          onPress={() => save.run({ rating, comment })}
        />
      </View>
    </Section>
  );
}
