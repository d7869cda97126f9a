import { useQuery } from '@tanstack/react-query';
import { hr, type StaffEntry } from '@/client/endpoints/hr';

const asOptions = ({ items }: { items: StaffEntry[] }) =>
  items.flatMap(({ userId, person, jobTitle }) =>
    person && userId ? { value: userId, label: person.fullName, detail: jobTitle ?? undefined } : [],
  );

/** Everybody who works at the school, as the options of a `SelectField`. */
export const useStaff = () =>
  useQuery({
    queryKey: ['hr', 'staff', 'teaching'],
    queryFn: () => hr.staff<{ items: StaffEntry[] }>({ status: 'ACTIVE' }),
    select: asOptions,
  });
