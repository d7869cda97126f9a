/*
 * Collects everything a request for lessons needs and turns it into a booking. The child comes
 * from the family's account or is typed in, and the weekly slots, length and start date are filled
 * in beforehand so that they can be sent as they stand. The state below feeds one request body,
 * which is put together from the current values. The number of lessons is read off the schedule,
 * and the price follows from that and the length. Once the booking exists, its own page takes the
 * place of the form.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { tutoring, type LessonSlot, type TutorPage } from '@/client/endpoints/tutoring';
import { fieldProblems } from '@/client/fieldProblems';
import { useWebT } from '@/i18n/web';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { changedAt } from '@/ui/lists';
import { useShownDay } from '@/ui/now';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { SkeletonList } from '@/ui/Skeleton';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSave } from '@/ui/useSave';
import { Picks } from './Picks';
import { bookingsQuery } from './queries';
import { earliestStart, priceOf, slotsFor } from './request';
import { birr, TUTORING_DAYS, useEthiopianTime, useTutoringWords } from './words';

/** Asks a tutor for weekly lessons. The service's team checks the match before anybody pays. */
export function RequestForm({ tutor }: { tutor: TutorPage }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  const ethiopianTime = useEthiopianTime();
  const account = useQuery({ queryKey: ['tutoring', 'me'], queryFn: tutoring.me });
  // Empty while the account is being read and also when that fails, in which case the form falls
  // back to typing the child's name and grade.
  const children = account.data?.children ?? [];

  /** Empty for a child that the school doesn't know; nobody has chosen while it is null. */
  const [pickedChild, setPickedChild] = useState<string | null>(null);
  const [typedName, setTypedName] = useState('');
  const [typedGrade, setTypedGrade] = useState('');
  // The first subject the tutor teaches, or an empty text if none is listed.
  const [subject, setSubject] = useState(tutor.subjects[0] ?? '');
  // Home lessons come first when the tutor gives them. The switch between the two modes is shown
  // just for a tutor who offers both, so otherwise this first value is the one that is sent.
  const [mode, setMode] = useState(tutor.teachesHome ? 'HOME' : 'ONLINE');
  const [address, setAddress] = useState('');
  // The length of one lesson. The chips work with texts, so it is turned into a string to mark the
  // chosen one and back into a number on a press.
  const [minutes, setMinutes] = useState(60);
  // One entry for each weekly lesson. Choosing another number of lessons resizes this list through
  // slotsFor, which is given the present slots; there is no separate count that could disagree
  // with it.
  const [schedule, setSchedule] = useState<LessonSlot[]>([
    { day: 'MON', time: '17:00' },
    { day: 'THU', time: '17:00' },
  ]);
  // The earliest day comes back along with the chosen one and serves as the lower limit of the
  // date field.
  const [startDate, setStartDate, earliest] = useShownDay(earliestStart);
  const [note, setNote] = useState('');

  // While nobody has chosen, null falls through to the first child of the account. The empty text
  // is not null, so it is looked up as it is, matches no child and brings up the name field. That
  // is why the test is ?? and not ||.
  const child = children.find(({ id }) => id === (pickedChild ?? children[0]?.id));
  const lessonsPerWeek = schedule.length;
  // The price of one lesson. The banner counts a month as four weeks: at 300 a lesson and 2
  // lessons a week it shows 8 lessons for 2400. A price of 0 hides the banner.
  const price = priceOf(tutor.hourlyRate, minutes);
  // A known child's name wins over anything typed; the typed one is trimmed here, so the body and
  // the later comparison use the same spelling.
  const childName = child?.name ?? typedName.trim();
  const send = useSave({
    list: bookingsQuery,
    // The grade uses || so that a known child without one, null or empty, takes the typed grade,
    // which is the case in which the form shows that field. An address typed before switching to
    // online lessons stays in the form but is sent as null, and so is a blank note.
    body: () => ({
      tutorId: tutor.id,
      studentId: child?.id ?? null,
      childName,
      childGrade: child?.grade || typedGrade.trim(),
      subject,
      mode,
      address: mode === 'HOME' ? address.trim() : null,
      lessonsPerWeek,
      lessonMinutes: minutes,
      schedule,
      startDate,
      note: note.trim() || null,
    }),
    add: tutoring.book,
    // Tells whether a booking is the one that was just sent. It compares with the body as it was
    // sent, not with the fields as they stand now, and all four must agree; a booking that has
    // moved on from REQUESTED does not count.
    isIt: (booking, sent) =>
      booking.status === 'REQUESTED' &&
      booking.subject === sent.subject &&
      booking.childName === sent.childName &&
      booking.tutor.name === tutor.name,
    about: sent => sent.childName,
    touches: [['tutoring', 'bookings']],
    done: t('request.sent'),
    failed: true,
    // Replaces the form in the navigation history, so going back from the booking does not land on
    // a request that was already sent.
    leave: ({ id }) => router.replace({ pathname: '/tutoring/bookings/[id]', params: { id } }),
  });
  // Objections from a failed send, by field name; the fields for name, grade and address each show
  // their own.
  const problems = fieldProblems(send.failure);
  // Text that was typed holds the page, while changed chips, slots and dates don't. The hold is
  // let go while sending and after success, since the form itself leaves for the new booking then.
  useHeldPage(!!(typedName || address || note) && !send.busy && !send.isDone);
  // Takes just the part that changes, so the day picker and the time field of a slot can share it:
  // index 0 with the day TUE turns Monday 17:00 into Tuesday 17:00 and leaves the second slot
  // alone.
  const change = (index: number, part: Partial<LessonSlot>) => setSchedule(changedAt(schedule, index, part));

  return (
    <Section plain title={t('request.title', { name: tutor.name })} footer={t('request.lede')}>
      <Fields closed={send.busy || send.isDone} style={styles.form}>
        {account.isLoading ? (
          <SkeletonList rows={1} />
        ) : (
          <>
            {children.length > 0 && (
              <SelectField
                label={t('request.child')}
                options={[
                  ...children.map(({ id, name, grade }) => ({
                    value: id,
                    label: name,
                    detail: grade ?? undefined,
                  })),
                  { value: '', label: t('request.otherChild') },
                ]}
                value={child?.id ?? ''}
                onChange={setPickedChild}
              />
            )}
            {!child && (
              <Field
                required
                label={t('request.childName')}
                problem={problems.childName}
                maxLength={120}
                value={typedName}
                onChangeText={name => {
                  setTypedName(name);
                  // Children that are read only now don't take the place of the one who is named here.
                  setPickedChild('');
                }}
              />
            )}
            {!child?.grade && (
              <Field
                required
                label={t('request.childGrade')}
                problem={problems.childGrade}
                hint={t('request.childGradeHint')}
                maxLength={20}
                value={typedGrade}
                onChangeText={setTypedGrade}
              />
            )}
          </>
        )}
        <SelectField
          label={t('request.subject')}
          options={tutor.subjects.map(code => ({ value: code, label: words.subject(code) }))}
          value={subject}
          onChange={setSubject}
        />
        {tutor.teachesHome && tutor.teachesOnline && (
          <Segmented
            options={['HOME', 'ONLINE'].map(code => ({ value: code, label: words.mode(code) }))}
            value={mode}
            onChange={setMode}
          />
        )}
        {mode === 'HOME' && (
          <Field
            required
            label={t('request.address')}
            problem={problems.address}
            hint={t('request.addressHint')}
            multiline
            maxLength={500}
            value={address}
            onChangeText={setAddress}
          />
        )}
        <Picks
          label={t('request.perWeek')}
          codes={['1', '2', '3', '4', '5', '6']}
          chosen={[String(lessonsPerWeek)]}
          word={count => count}
          onToggle={count => setSchedule(slotsFor(Number(count), schedule))}
        />
        <Picks
          label={t('request.minutes')}
          codes={['60', '90', '120']}
          chosen={[String(minutes)]}
          word={count => t('request.minutesValue', { minutes: count })}
          onToggle={count => setMinutes(Number(count))}
        />
        <View style={styles.slots}>
          <Text variant="footnote" tone="secondary">
            {ethiopianTime.mark(t('request.slots'))}
          </Text>
          {schedule.map(({ day, time }, index) => (
            <View key={index} style={styles.slot}>
              <View style={styles.day}>
                <SelectField
                  options={TUTORING_DAYS.map(code => ({ value: code, label: words.day(code) }))}
                  value={day as (typeof TUTORING_DAYS)[number]}
                  onChange={code => change(index, { day: code })}
                />
              </View>
              <View style={styles.time}>
                <Field
                  aria-label={t('request.slot', { n: index + 1 })}
                  placeholder="17:00"
                  keyboardType="numbers-and-punctuation"
                  maxLength={5}
                  value={time}
                  onChangeText={text => change(index, { time: text })}
                />
              </View>
            </View>
          ))}
        </View>
        <DateField label={t('request.start')} minimum={earliest} value={startDate} onChange={setStartDate} />
        <Field label={t('request.note')} multiline maxLength={1000} value={note} onChangeText={setNote} />
        {price > 0 && (
          <Banner
            icon="money"
            title={t('request.price', { price: birr(price) })}
            detail={t('request.month', {
              amount: birr(price * lessonsPerWeek * 4),
              count: lessonsPerWeek * 4,
            })}
          />
        )}
        <Button icon="send" label={t('request.send')} busy={send.busy || send.isDone} onPress={send.run} />
      </Fields>
    </Section>
  );
}

/**
 * A time is at most five characters, so it gets a fixed width and the day takes up the rest of the
 * slot's line.
 */
const styles = StyleSheet.create({
  form: { gap: space.lg },
  slots: { gap: space.sm },
  slot: { flexDirection: 'row', gap: space.sm },
  day: { flex: 1 },
  time: { width: 96 },
});
