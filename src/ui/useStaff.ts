import { useQuery } from '@tanstack/react-query';
import { hr, type StaffMember } from '@/client/endpoints/hr';

const jobTitleOf = ({ jobTitle }: StaffMember): string | null | undefined => jobTitle;

/** Everybody who works at the school, as the options of a `SelectField`; `detailOf` tells namesakes apart. */
export const useStaff = (detailOf = jobTitleOf) =>
  useQuery({
    queryKey: ['hr', 'staff', 'teaching'],
    queryFn: () => hr.staff<{ items: StaffMember[] }>({ status: 'ACTIVE' }),
    select: ({ items }) =>
      items.flatMap(member =>
        member.person && member.userId
          ? { value: member.userId, label: member.person.fullName, detail: detailOf(member) ?? undefined }
          : [],
      ),
  });
