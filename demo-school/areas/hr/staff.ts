import { matches, type Area } from '../../area';
import { accountIdOf } from '../../data/accounts';
import { fullName } from '../../data/people';

/** Who works at the school. */
const staff: Area = ({ records, get }) => {
  get('/hr/staff', { can: 'staff:view' }, ({ query }) => ({
    items: records.staff
      .filter(member => matches(query.search, fullName(member), member.jobTitle, member.employeeNumber))
      .map(member => ({
        id: member.id,
        userId: accountIdOf(records, member.id),
        person: { fullName: fullName(member) },
        jobTitle: member.jobTitle,
        employeeNumber: member.employeeNumber,
        status: 'ACTIVE',
      })),
  }));
};

export default staff;
