/*
 * Grants named members of staff a limited right to change marks in a locked term, and lists the
 * rights already given so that active ones can be withdrawn. The form's state feeds the grant,
 * while one query description serves the list, the grant and the withdrawal, so all three look at
 * the same cache entry. After a grant the person and the reason are cleared, but the deadline
 * stays for the next one.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { AcademicTerm } from '@/client/endpoints/academic';
import { gradebook } from '@/client/endpoints/gradebook';
import { presentMoment } from '@/device/clock';
import { Button } from '@/ui/Button';
import { formatDateTime } from '@/ui/dates';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { firstName } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { standsIn } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { useStaff } from '@/ui/useStaff';

/** One person may change marks of a locked term, for one reason and until a moment. */
interface TermException {
  id: string;
  userName: string | null;
  reason: string;
  grantedByName: string | null;
  /** How often marks were changed with it. */
  usedCount: number;
  /** Neither expired nor withdrawn. */
  isActive: boolean;
  /**
   * Once set, the row reads 'Withdrawn', even if the deadline has passed since.
   */
  revokedAt: string | null;
  expiresAt: string;
}

/**
 * In milliseconds, to be added to getTime(): 604,800,000.
 */
const WEEK = 7 * 24 * 60 * 60_000;
const touches = [['term-exceptions'], ['gradebook']];

export function TermExceptions({ term, onClose }: { term: AcademicTerm; onClose: () => void }) {
  const [userId, setUserId] = useState('');
  const [reason, setReason] = useState('');
  // Worked out once, when the sheet is first rendered, so the proposed deadline doesn't creep
  // forward with later renders. It is null when the field is cleared, and the grant button is then
  // disabled.
  const [expiresAt, setExpiresAt] = useState<string | null>(() =>
    new Date(presentMoment().getTime() + WEEK).toISOString(),
  );
  const staff = useStaff(({ person }) => person?.email);
  const exceptionsQuery = {
    queryKey: ['term-exceptions', term.id],
    queryFn: () => gradebook.termExceptions<{ items: TermException[] }>({ termId: term.id }),
  };
  const exceptions = useQuery(exceptionsQuery);

  // Trimmed before it is measured and sent, so spaces at the ends don't help to reach twenty
  // characters. The list is also compared with this trimmed text.
  const why = reason.trim();
  const grant = useSave({
    list: exceptionsQuery,
    // The deadline comes in as an argument because the state may be null; the button passes it on
    // only after checking that it isn't.
    body: (until: string) => ({ termId: term.id, userId, reason: why, expiresAt: until }),
    add: gradebook.grantTermException,
    // Tells whether an entry in the list is the one just sent. An exception carries no user id, so
    // the person is matched by first name, together with the reason and the deadline. Deadlines
    // are compared as moments, since the same one may be written ending in 00Z or in 00.000Z.
    isIt: (granted, sent) => {
      const person = staff.data?.find(({ value }) => value === sent.userId);
      return (
        // The two lists write the rest of a name in ways of their own.
        firstName(granted.userName ?? '') === firstName(person?.label ?? '') &&
        granted.reason === sent.reason &&
        Date.parse(granted.expiresAt) === Date.parse(sent.expiresAt)
      );
    },
    about: sent => sent.userId,
    touches,
    done: ['Exception granted', 'The term stays locked for everyone else, and this one expires by itself.'],
    failed: 'Not granted',
    onDone: () => {
      setUserId('');
      setReason('');
    },
  });
  // A withdrawn exception stays in the list, so success shows as the same id no longer being
  // active, not as a missing row. An exception that ran out in the meantime matches as well.
  const withdraw = useChange(
    (id: string) => gradebook.revokeTermException(id, 'Withdrawn from the academic year screen'),
    {
      lookUp: standsIn(exceptionsQuery, (one, id) => one.id === id && !one.isActive),
      touches,
      done: 'Exception withdrawn',
      failed: 'Not withdrawn',
      waits: true,
    },
  );

  // Empty until the list has loaded, which hides the section instead of showing it without rows.
  const granted = exceptions.data?.items ?? [];
  return (
    <Sheet
      onClose={onClose}
      title={`Exceptions for ${term.name}`}
      subtitle="One person, one reason, one deadline."
      footer={
        <Button
          label="Grant exception"
          disabled={!userId || why.length < 20 || !expiresAt}
          busy={grant.busy}
          onPress={() => expiresAt && grant.run(expiresAt)}
        />
      }
    >
      <SelectField
        required
        label="Who"
        placeholder="Choose a member of staff…"
        options={staff.data ?? []}
        value={userId}
        onChange={setUserId}
      />
      <Field
        required
        label="What needs correcting, and why"
        hint="At least twenty characters. Read months later by somebody who was not in the room."
        placeholder="Hana Girma, 9A Mathematics, mid-term: entered as 38, the script says 83. I have looked at it again."
        multiline
        maxLength={1000}
        value={reason}
        onChangeText={setReason}
      />
      <DateTimeField
        required
        label="Until"
        hint="At most thirty days. It expires on its own."
        value={expiresAt}
        onChange={setExpiresAt}
      />
      {granted.length > 0 && (
        <Section
          title="Granted for this term"
          footer={
            granted.some(({ isActive }) => isActive) ? 'Tap an active exception to withdraw it.' : undefined
          }
        >
          {granted.map(exception => (
            <Row
              key={exception.id}
              sentences
              title={exception.userName ?? 'Unknown'}
              detail={describe(exception)}
              note={<Pill label={standing(exception)} tone={exception.isActive ? 'positive' : 'neutral'} />}
              onPress={exception.isActive ? () => withdraw.run(exception.id) : undefined}
            />
          ))}
        </Section>
      )}
    </Sheet>
  );
}

/**
 * A count of 0 reads 'not used yet', and 3 reads 'used 3×'.
 */
const describe = ({ reason, grantedByName, usedCount }: TermException) =>
  `${reason}\nGranted by ${grantedByName ?? 'unknown'} · ${usedCount ? `used ${usedCount}×` : 'not used yet'}`;

/**
 * The order matters: a withdrawn exception is inactive too, so withdrawal has to be tested before
 * the rest falls through to 'Expired'.
 */
const standing = ({ revokedAt, isActive, expiresAt }: TermException) =>
  revokedAt ? 'Withdrawn' : isActive ? `Until ${formatDateTime(expiresAt)}` : 'Expired';
