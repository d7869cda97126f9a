import { useQuery } from '@tanstack/react-query';
import { hr, type StaffMember } from '@/client/endpoints/hr';

const asOptions = ({ items }: { items: StaffMember[] }) =>
  items.flatMap(({ userId, person, jobTitle }) =>
    person && userId ? { value: userId, label: person.fullName, detail: jobTitle } : [],
  );

/** Everybody who works at the school, as the options of a `SelectField`. */
export const useStaff = () =>
  useQuery({
    queryKey: ['hr', 'staff', 'teaching'],
    queryFn: () => hr.staff<{ items: StaffMember[] }>({ status: 'ACTIVE' }),
    select: asOptions,
  });
