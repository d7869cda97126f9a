/*
 * Keeps the staff list, the terms of employment and the mailboxes. Nearly every answer about a
 * person goes through describe, which joins the staff record with the account and decides whether
 * the reader sees the salary. Mailboxes are held by staff id, at most one for each person, and
 * their objects are changed in place. Ending somebody's employment also suspends their mailbox,
 * but neither the record nor the mailbox is deleted.
 */
import { createMailboxSchema, endEmploymentSchema, suspendMailboxSchema, updateStaffSchema } from '@/schemas';
import { change, fields, find, matches, may, refuse, type Area } from '../../area';
import { accountIdOf, type Account } from '../../data/accounts';
import { employeeOf, employeesOf, isEmployed, type Employee } from '../../data/employees';
import { leaveOf } from '../../data/leave';
import { MAIL_DOMAIN, mailboxesOf } from '../../data/mailboxes';
import { daysAfter } from '../../data/moments';

/**
 * How many days ahead the end of a contract counts as near.
 */
const SOON = 60;

/** Who works at the school, on which terms, and the mailbox that each has. */
const staff: Area = school => {
  const { records, now, get, post, patch, remove } = school;
  const employees = employeesOf(school);
  const mailboxes = mailboxesOf(school);

  // The salary is taken out of the rest so that it cannot slip into the answer; it returns only
  // for a reader with the full right. Spreading the false of a failed check adds nothing.
  const describe = ({ fullName, phone, basicSalary, ...rest }: Employee, reader: Account) => {
    // Staff without an account are described too, with null for email and picture.
    const userId = accountIdOf(records, rest.id);
    const account = records.accounts.find(({ id }) => id === userId);
    return {
      ...rest,
      userId,
      person: { fullName, phone, email: account?.email ?? null, avatarUrl: account?.avatarUrl ?? null },
      // What somebody earns concerns those who pay.
      ...(may(reader, 'payroll:view', 'FULL') && { basicSalary }),
    };
  };

  // The total includes those who have left, while the other counts of staff do not. A contract
  // whose end has already passed still counts as expiring as long as the person is employed.
  get('/hr', { can: 'staff:view' }, () => {
    const present = employees.filter(isEmployed);
    const soon = daysAfter(now(), SOON);
    return {
      total: employees.length,
      active: present.filter(({ status }) => status === 'ACTIVE').length,
      onLeave: present.filter(({ status }) => status === 'ON_LEAVE').length,
      leaveRequestsWaiting: leaveOf(school).requests.filter(({ status }) => status === 'REQUESTED').length,
      contractsExpiring: present.filter(({ contractEndsOn }) => contractEndsOn && contractEndsOn <= soon)
        .length,
    };
  });

  get('/hr/staff', { query: fields('category', 'status', 'search') }, ({ account, query }) => {
    // Who makes the timetable gives the lessons to their teachers.
    if (!may(account, 'staff:view') && !may(account, 'timetable:manage', 'FULL')) {
      refuse('FORBIDDEN', 'You do not have permission to do this.');
    }
    return {
      items: employees
        .filter(
          member =>
            (!query.category || member.category === query.category) &&
            (!query.status || member.status === query.status) &&
            matches(query.search, member.fullName, member.jobTitle, member.employeeNumber) &&
            // Those who have left are off the list, but can be found.
            (isEmployed(member) || query.search),
        )
        .map(member => describe(member, account)),
    };
  });
  // Somebody without a staff record gets an empty answer, not a refusal.
  get('/hr/staff/me', ({ account }) => {
    const own = employeeOf(school, account);
    return own && describe(own, account);
  });
  get('/hr/staff/:id', { can: 'staff:view' }, ({ account, params }) =>
    describe(find(employees, params.id), account),
  );

  patch('/hr/staff/:id', { can: 'staff:update', body: updateStaffSchema }, ({ account, params, body }) => {
    // The salary needs a right of its own, but only when the body names it, so others can still
    // change the remaining terms.
    if (body.basicSalary !== undefined && !may(account, 'payroll:manage', 'FULL')) {
      refuse('FORBIDDEN', 'Only those who run the payroll change what somebody earns.');
    }
    // Only these six fields are passed on; anything else in the body does not reach the record.
    const { jobTitle, department, category, employmentType, basicSalary, contractEndsOn } = body;
    const changed = change<Employee>(find(employees, params.id), {
      ...{ jobTitle, department, category, employmentType, basicSalary, contractEndsOn },
    });
    return describe(changed, account);
  });

  post(
    '/hr/staff/:id/end',
    { can: ['staff:update', 'FULL'], reason: true, body: endEmploymentSchema },
    ({ params, body }) => {
      const member = find(employees, params.id);
      // Stops a second ending from overwriting the status given by the first.
      if (!isEmployed(member)) refuse('CONFLICT', 'Their employment has ended already.');
      member.status = body.status;
      // Not everybody has a mailbox, and ending works without one.
      const mailbox = mailboxes.get(member.id);
      if (mailbox)
        Object.assign(mailbox, { status: 'SUSPENDED', suspendedReason: 'Their employment ended.' });
    },
  );

  const mailboxOf = (id: string) => mailboxes.get(id) ?? refuse('NOT_FOUND', 'They have no mailbox.');

  get('/hr/staff/:id/mailbox', { can: ['staff:update', 'FULL'] }, ({ params }) => {
    const member = find(employees, params.id);
    // Only the first two parts of the name are used: 'One Two Three' suggests 'one.two'. It is a
    // proposal, and whether the address is free is checked when the mailbox is created.
    const [first, second] = member.fullName.toLowerCase().split(' ');
    return {
      mailbox: mailboxes.get(member.id) ?? null,
      suggestion: { localPart: `${first}.${second}`, domain: MAIL_DOMAIN, domainKind: 'OWN' },
      employmentEnded: !isEmployed(member),
    };
  });
  post(
    '/hr/staff/:id/mailbox',
    { can: ['staff:update', 'FULL'], body: createMailboxSchema },
    ({ params, body }) => {
      const member = find(employees, params.id);
      if (!isEmployed(member)) refuse('CONFLICT', 'Their employment has ended.');
      const address = `${body.localPart}@${MAIL_DOMAIN}`;
      // Suspended mailboxes are searched as well, so they keep their address. The next check also
      // refuses a second mailbox for the same person, whatever address is asked for.
      const isTaken = [...mailboxes.values()].some(mailbox => mailbox.address === address);
      if (isTaken || mailboxes.has(member.id)) refuse('CONFLICT', `${address} is taken.`);
      mailboxes.set(member.id, {
        address,
        status: 'ACTIVE',
        createdAt: now().toISOString(),
        quotaMb: 1536,
        passwordSetAt: null,
        suspendedReason: null,
      });
      return mailboxes.get(member.id);
    },
  );
  post(
    '/hr/staff/:id/mailbox/suspend',
    { can: ['staff:update', 'FULL'], body: suspendMailboxSchema },
    ({ params, body }) => {
      Object.assign(mailboxOf(params.id), { status: 'SUSPENDED', suspendedReason: body.reason });
    },
  );
  post('/hr/staff/:id/mailbox/resume', { can: ['staff:update', 'FULL'] }, ({ params }) => {
    // The reason is cleared along with the status, or an active mailbox would still show why it
    // was once suspended.
    Object.assign(mailboxOf(params.id), { status: 'ACTIVE', suspendedReason: null });
  });
  remove('/hr/staff/:id/mailbox', { can: ['staff:update', 'FULL'], reason: true }, ({ params }) => {
    // Called only for its refusal: deleting a missing key from a map fails silently, and the
    // caller would take it for a success.
    mailboxOf(params.id);
    mailboxes.delete(params.id);
  });
};

export default staff;
