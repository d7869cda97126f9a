/*
 * Shows one staff member's record in a sheet and offers up to three further steps: changing the
 * record, the school mailbox and ending the employment. Two flags from the caller and the record's
 * own status decide which buttons appear. Each step is a sheet rendered inside this one, and
 * finishing it or going back from it closes both. The edit step is given the record that its
 * opener hands over, while the other two work on the member passed in.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import type { StaffMember } from '@/client/endpoints/hr';
import { telephone } from '@/device/safeLink';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { formatBirr } from '@/ui/money';
import { Row } from '@/ui/Row';
import { oneOf } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useOpenLink } from '@/ui/useOpenLink';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { EditStaffSheet } from './EditStaffSheet';
import { EndEmploymentSheet } from './EndEmploymentSheet';
import { MailboxSheet } from './MailboxSheet';
import { hasEnded, nameOf } from './staff';

type StaffSheetProps = {
  member: StaffMember;
  /** Where the record is read anew before somebody changes it. */
  list: UseQueryResult<{ items: StaffMember[] }>;
  /**
   * Not enough by itself: the edit button also needs an employment that has not ended.
   */
  mayEdit: boolean;
  /**
   * Governs two buttons. The school email stays within reach for somebody who has left, the ending
   * of the employment does not.
   */
  mayEnd: boolean;
  onClose: () => void;
};

/** One staff record, and what can be done with it. */
export function StaffSheet({ member, list, mayEdit, mayEnd, onClose }: StaffSheetProps) {
  // Pay hangs on a permission of its own, asked for here, so a caller that grants editing does not
  // thereby show the salary.
  const maySeePay = useCan()('payroll:view', 'FULL');
  const openLink = useOpenLink();
  // The list goes in here so that the edit form opens on the record as it now stands; the two
  // openers below take no such source.
  const editing = useSheet<StaffMember>(oneOf(list));
  const ending = useSheet();
  const mailbox = useSheet();
  const { person, department } = member;
  // Resigned, terminated and retired count as ended. Somebody with the status ON_LEAVE or
  // SUSPENDED is still present, so both buttons that depend on this remain.
  const isPresent = !hasEnded(member);
  /** Whoever is done with a step, or goes back from it, is back at the list. */
  const closing = (close: () => void) => () => {
    // The step's own sheet is closed before the caller is told, as the caller may take this whole
    // component away.
    close();
    onClose();
  };

  return (
    <Sheet
      onClose={onClose}
      title={nameOf(member)}
      subtitle={`${member.employeeNumber} · ${member.jobTitle}`}
    >
      <Card>
        <FactGrid>
          <Fact label="Kind" value={humanise(member.category)} />
          <Fact label="Terms" value={humanise(member.employmentType)} />
          <Fact label="Started" value={formatDate(member.hiredOn)} />
          <Fact label="Contract ends" value={formatDate(member.contractEndsOn)} />
          {department && <Fact label="Department" value={department} />}
          {maySeePay && <Fact label="Basic pay a month" value={formatBirr(member.basicSalary)} />}
        </FactGrid>
      </Card>
      {person && (person.email || person.phone) && (
        <Section>
          {person.email && (
            <Row
              icon="mail"
              hue="blue"
              title={person.email}
              onPress={() => openLink(`mailto:${person.email}`, 'Write an e-mail')}
            />
          )}
          {person.phone && (
            <Row
              icon="phone"
              hue="green"
              title={person.phone}
              onPress={() => openLink(telephone(person.phone ?? ''), 'Call')}
            />
          )}
        </Section>
      )}
      {mayEdit && isPresent && (
        <Button variant="tinted" icon="edit" label="Change the record" onPress={() => editing.open(member)} />
      )}
      {mayEnd && <Button variant="tinted" icon="mail" label="School email" onPress={mailbox.open} />}
      {mayEnd && isPresent && (
        <Button variant="destructive" icon="exit" label="End employment" onPress={ending.open} />
      )}

      {editing.show((now, close) => (
        <EditStaffSheet member={now} onClose={closing(close)} />
      ))}
      {mailbox.show((_, close) => (
        <MailboxSheet member={member} onClose={closing(close)} />
      ))}
      {ending.show((_, close) => (
        <EndEmploymentSheet member={member} onClose={closing(close)} />
      ))}
    </Sheet>
  );
}
