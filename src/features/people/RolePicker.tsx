/*
 * Shows the roles that may be given as rows to press, split into main jobs and roles held beside
 * them. It keeps no state: chosen comes from the caller, and each press passes a new list to
 * onChange, which has to come back as chosen for the tick to move. The rows wait inside Reading
 * until the options are there.
 */
import { toggled } from '@/ui/lists';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import type { RoleOption, RoleOptions } from './accounts';

type RolePickerProps = {
  options: RoleOptions;
  /**
   * Role codes. It may hold some that options doesn't list; those get no row and can't be switched
   * off here.
   */
  chosen: readonly string[];
  onChange: (roles: string[]) => void;
};

const NO_REGISTERS = 'A teacher with this role finds no registers or mark books in the menu.';

/** What a role brings with it that its name doesn't say. */
const CONSEQUENCES = new Map([
  [
    'STUDENT',
    `${NO_REGISTERS} Pupils get it with their login, on their own page. Given here, it opens no pupil’s record.`,
  ],
  [
    'PARENT',
    `${NO_REGISTERS} Parents get it with their login, under Guardians. Given here, it shows no child.`,
  ],
]);

/** What somebody does at the school, the most senior job first. */
export const RolePicker = ({ options, chosen, onChange }: RolePickerProps) => (
  <Reading of={options}>
    {({ items }) => {
      // Sorts a copy, because sort works in place and items belongs to the query's cached data.
      // Rank 1 comes before rank 5.
      const sorted = [...items].sort((a, b) => a.rank - b.rank);
      const toggle = ({ role }: RoleOption) => onChange(toggled(chosen, role));
      // Filtering keeps the order by rank within both groups. A group without roles comes out as
      // false, which React doesn't draw, so no bare heading is left.
      return [
        { title: 'Their job', roles: sorted.filter(({ isSecondary }) => !isSecondary) },
        { title: 'And also', roles: sorted.filter(({ isSecondary }) => isSecondary) },
      ].map(
        ({ title, roles }) =>
          roles.length > 0 && (
            <Section key={title} title={title}>
              {roles.map(option => {
                const isChosen = chosen.includes(option.role);
                return (
                  <Row
                    key={option.role}
                    icon={isChosen ? 'tick' : 'key'}
                    hue={isChosen ? 'green' : 'slate'}
                    sentences
                    title={option.label}
                    detail={[option.summary, CONSEQUENCES.get(option.role)].filter(Boolean).join('\n')}
                    selected={isChosen}
                    onPress={() => toggle(option)}
                  />
                );
              })}
            </Section>
          ),
      );
    }}
  </Reading>
);
