import { guardians } from '@/client/endpoints/guardians';
import { notBegun, onceMore } from '@/client/unanswered';
import { useCan } from '@/shell/access';
import { confirm } from '@/ui/confirm';
import { firstName } from '@/ui/names';
import { phoneDigits } from '@/ui/numbers';
import { useChange } from '@/ui/useChange';
import { listed } from '@/ui/words';
import type { GuardianRecord } from './GuardianSheet';

interface Newcomer {
  child: string;
  /** The number of whoever is responsible for them. */
  phone: string;
  /** The names of those who may have this number, as far as they are known. */
  family: () => Promise<readonly (string | null | undefined)[]>;
}

const called = (name: string | null | undefined) => firstName(name ?? '').toLowerCase();

/** Whose the number is, where that is somebody of another name than the family has given. */
async function otherHolder({ child, phone, family }: Newcomer) {
  const digits = phoneDigits(phone);
  const { items } = await onceMore(() => guardians.list<{ items: GuardianRecord[] }>({ search: digits }));
  const holder = items.find(guardian => phoneDigits(guardian.phone) === digits);
  if (!holder || (await onceMore(family)).some(name => called(name) === called(holder.fullName))) return [];
  const children = listed(holder.children.map(({ name }) => name));
  return [
    `${child}: ${phone} is the number of ${holder.fullName}${children && `, guardian of ${children}`}.`,
  ];
}

/**
 * The school knows guardians by their telephone number: a child who is enrolled with that of a neighbour, or with a wrong
 * digit, belongs to that family, and no page can undo it. So this asks first, and `enrol`s once people are sure.
 */
export function useSureOfFamily(enrol: () => void, failed: string) {
  const mayLook = useCan()('guardian:view', 'FULL');
  const look = async (newcomers: readonly Newcomer[]) =>
    mayLook ? (await Promise.all(newcomers.map(otherHolder)).catch(notBegun)).flat() : [];
  return useChange(look, {
    failed,
    // Not `onDone`: whoever has closed the form meanwhile enrols nobody.
    leave: async others => {
      const message = [...others, 'Whoever has the number becomes the guardian.'].join('\n\n');
      if (!others.length || (await confirm('Is this the right family?', 'Yes, it is', 'Look again', message)))
        enrol();
    },
  });
}
