/*
 * Shows how input about people is read: the list's query, creating and changing a person, roles,
 * and handing work over; translations are tested here as well. A row holds an input and either its
 * expected output or the expected messages.
 */
import {
  createPersonSchema,
  handoverSchema,
  personQuerySchema,
  setPersonRolesSchema,
  updatePersonSchema,
} from './people';
import { reads } from './testing';
import { translationValueSchema } from './translations';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

// Query values arrive as text and leave as numbers; an empty query still gets a page and a size.
reads('the query of the people list', personQuerySchema, [
  [{}, { page: 1, pageSize: 25 }],
  [
    { page: '2', pageSize: '100', awaitingInvitation: 'false' },
    { page: 2, pageSize: 100, awaitingInvitation: true },
  ],
]);

const person = { firstName: 'Hana', lastName: 'Worku', email: 'hana@school.example' };
// A local phone number comes out in its +251 form, with the leading 0 replaced. 'om' is a
// newsletter locale but not one for a person.
reads('a new person', createPersonSchema, [
  [
    { ...person, email: ' Hana@School.example', phone: '0912345678', roles: ['TEACHER'] },
    { ...person, phone: '+251912345678', roles: ['TEACHER'], locale: 'en' },
  ],
  [
    { ...person, email: 'hana', roles: ['TEACHER'], locale: 'om' },
    ['email: Enter a working email address', 'locale: Invalid option: expected one of "en"|"am"'],
  ],
]);
// Null empties a field, whereas roles cannot be changed this way and are dropped.
reads('a changed person', updatePersonSchema, [
  [{}, {}],
  [
    { middleName: null, phone: null, branchId: null, roles: ['OWNER'] },
    { middleName: null, phone: null, branchId: null },
  ],
]);

const reason = 'New term';
// Codes are trimmed before duplicates go, so ' HOD ' and 'HOD' would count as one. Seven copies of
// one code still fail, because the limit applies to the list as sent.
reads('roles', setPersonRolesSchema, [
  [
    { roles: ['TEACHER', ' HOD ', 'TEACHER'], reason },
    { roles: ['TEACHER', 'HOD'], reason },
  ],
  [{ roles: Array(7).fill('HOD'), reason }, ['roles: Six roles is already more than anyone needs']],
  [{ roles: [], reason }, ['roles: Choose at least one role']],
]);

const handover = { reason: 'Moving to Adama', includeConversations: true };
// When a userId comes with a new person's details, the account wins and the details are dropped. A
// null leaverStatus stays null, while a missing one becomes 'RESIGNED'. The date is not trimmed,
// so its leading space is refused.
reads('a handover', handoverSchema, [
  [
    { ...handover, to: { ...person, userId: ID } },
    { ...handover, to: { userId: ID }, leaverStatus: 'RESIGNED' },
  ],
  [
    { ...handover, to: person, leaverStatus: null },
    { ...handover, to: person, leaverStatus: null },
  ],
  [{ ...handover, to: { userId: 'hana' } }, ['to.userId: Must be a valid identifier']],
  [{ ...handover, to: { ...person, email: 'hana' } }, ['to.email: Enter a working email address']],
  [
    { ...handover, to: { userId: ID }, effectiveOn: ' 2026-10-21' },
    ['effectiveOn: Use a date such as 2026-10-21'],
  ],
]);

const translation = { field: 'title', locale: 'am', value: ' ' };
// A value of one space is kept as it is, but a dot in the field name is refused.
reads('a translation', translationValueSchema, [
  [translation, translation],
  [{ ...translation, field: 'owner.password' }, ['field: A field name, not a path']],
]);
