/*
 * Looks a code up and shows one of four states: loading, a failed check with a retry, no match, or
 * what the school recorded. The key inside the answer, card or letter, picks the component that
 * turns the record into facts, and both share one card layout with a coloured stamp. A failed
 * check and an unknown code have the same title and stamp but different lines, because only the
 * second is an answer about the code itself.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { Icon } from '@/ui/Icon';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { lookUp, type LetterCheck, type ReportCardCheck } from './lookUp';

/** Whether a school has issued the paper with this code, and what it says. */
export function VerifiedScreen({ code }: { code: string }) {
  const { t } = useI18n();
  // Asked again at every opening, for a school may withdraw a paper at any time.
  const check = useQuery({
    queryKey: ['verify', code],
    // Asks for a report card first, and for a letter only when that gives a 404; two 404s give
    // null. Any other failure of either request rejects, so an outage is not shown as an unknown
    // code.
    queryFn: () => lookUp(code),
    staleTime: 0,
    gcTime: 0,
  });
  // Null when nothing matches the code, undefined while there is no answer. The branches below
  // deal with pending and failure first, since !found alone would be true for both.
  const found = check.data;
  // A refetch that fails leaves the older data in place beside the error. Failure is tested before
  // found, so a record that could not be checked again is not shown as confirmed.
  const failure = check.error && errorText(check.error, t);
  return (
    <Screen title="Verification" shows={[check]} gap="lg">
      {check.isPending || (failure && check.isFetching) ? (
        <StateView loading />
      ) : failure ? (
        <Finding title="This document could not be confirmed" line={failure} stamp="Not confirmed">
          <Button variant="tinted" label={t('common.retry')} onPress={() => void check.refetch()} />
        </Finding>
      ) : !found ? (
        <Finding
          title="This document could not be confirmed"
          line={`No report card or letter from a school on this service matches the code ${code}.`}
          stamp="Not confirmed"
          note="That may mean the code was mistyped — check the characters against the card, and note that a document with no code was issued before this school began numbering them. If the code is right and this still says no, ask the school that issued it."
        />
      ) : (
        <>
          {'card' in found ? <ReportCard card={found.card} /> : <Letter letter={found.letter} />}
          <Text variant="footnote" tone="secondary" selectable style={styles.centred}>
            {`Code ${code.toUpperCase()}`}
          </Text>
        </>
      )}
    </Screen>
  );
}

/**
 * The average and the GPA may arrive as text, so Number comes before toFixed: "86.47" is shown as
 * 86.5% and "3.4" as 3.40. A null classRank leaves the position out, and without a classSize the
 * rank stands alone, "3" instead of "3 of 42". Optional parts, such as the Amharic name, are
 * filtered out before joining so that no stray separator is left.
 */
function ReportCard({ card }: { card: ReportCardCheck }) {
  const { school, student, classRank, classSize, subjectsPassed, subjectsTotal } = card;
  return (
    <Finding
      good
      stamp="Confirmed"
      title={`${school.name} issued this report card`}
      line="The figures below are what the school recorded. Compare them with the document you are holding."
      note={`This confirms the overall figures only. The mark for each subject is on the card itself and is not published here. If anything on the paper differs from what is above, the paper is wrong — ask ${[school.name, school.where].filter(Boolean).join(', ')}.`}
    >
      <FactGrid>
        <Fact wide label="Student" value={[student.name, student.nameAmharic].filter(Boolean).join('\n')} />
        <Fact label="Student number" value={student.studentNumber} />
        <Fact label="Class" value={card.class || '—'} />
        <Fact label="Average" value={`${Number(card.averagePercent).toFixed(1)}%`} />
        <Fact label="GPA" value={Number(card.gpa).toFixed(2)} />
        {classRank !== null && (
          <Fact label="Position in class" value={classSize ? `${classRank} of ${classSize}` : classRank} />
        )}
        <Fact label="Subjects passed" value={`${subjectsPassed} of ${subjectsTotal}`} />
        <Fact label="Published" value={formatDate(card.publishedAt)} />
      </FactGrid>
    </Finding>
  );
}

/**
 * The stamp, title and line follow valid, while the Withdrawn fact follows withdrawnOn. The reason
 * is shown only together with that date, joined to it by a dash.
 */
function Letter({ letter }: { letter: LetterCheck }) {
  const { valid, schoolName, withdrawnOn, withdrawnBecause } = letter;
  return (
    <Finding
      good={valid}
      stamp={valid ? 'Confirmed' : 'Withdrawn'}
      title={valid ? `${schoolName} issued this document` : `${schoolName} has withdrawn this document`}
      line={
        valid
          ? 'The details below are what the school recorded when it issued it. Compare them with the paper you are holding.'
          : 'The school issued it, and has since withdrawn it. It should no longer be relied on.'
      }
      note={`If anything on the paper differs from what is above, the paper is wrong — ask ${schoolName}.`}
    >
      <FactGrid>
        <Fact wide label="Document" value={letter.title} />
        <Fact wide label="About" value={letter.subjectName} />
        <Fact label="Reference" value={letter.reference} />
        <Fact label="Issued" value={formatDate(letter.issuedOn)} />
        {withdrawnOn && (
          <Fact
            wide
            label="Withdrawn"
            value={[formatDate(withdrawnOn), withdrawnBecause].filter(Boolean).join(' — ')}
          />
        )}
      </FactGrid>
    </Finding>
  );
}

type FindingProps = {
  /**
   * Left out, it counts as false: a caller has to say outright that a paper is confirmed.
   */
  good?: boolean;
  stamp: string;
  title: string;
  line: string;
  note?: string;
  children?: ReactNode;
};

/**
 * The children, a retry button or the facts, stand between the line and the note, because the
 * notes speak of "what is above".
 */
const Finding = ({ good = false, stamp, title, line, note, children }: FindingProps) => (
  <Card style={styles.finding}>
    <Stamp good={good} label={stamp} />
    <View style={styles.words}>
      <Text variant="title2" role="heading">
        {title}
      </Text>
      <Text variant="callout" tone="secondary">
        {line}
      </Text>
    </View>
    {children}
    {note && (
      <Text variant="footnote" tone="secondary">
        {note}
      </Text>
    )}
  </Card>
);

/** As if it were stamped onto the paper. */
function Stamp({ good, label }: { good: boolean; label: string }) {
  const palette = usePalette();
  // One colour serves the border, the icon and the label. The icon and the words differ as well,
  // so the outcome can be read without telling the colours apart.
  const color = good ? palette.positive : palette.critical;
  return (
    <View style={[styles.stamp, { borderColor: color }]}>
      <Icon name={good ? 'check' : 'warning'} size={14} color={color} />
      <Text variant="footnote" style={[styles.stampLabel, { color }]}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { textAlign: 'center' },
  finding: { gap: space.lg },
  words: { gap: space.xs },
  stamp: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderWidth: 2,
    borderRadius: radius.sm,
    paddingHorizontal: 10,
    paddingVertical: 4,
  },
  stampLabel: { textTransform: 'uppercase', letterSpacing: 1, fontWeight: '600' },
});
