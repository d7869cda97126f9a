/*
 * Chooses the schools a broadcast is narrowed to. The choice belongs to the caller: each switch
 * reports a new list at once, so Done merely closes the sheet and there is nothing to cancel. All
 * schools are fetched together and searched here.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { emailAdmin } from '@/client/endpoints/emailAdmin';
import { Button } from '@/ui/Button';
import { toggled } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';

type SchoolsSheetProps = { value: string[]; onChange: (schoolIds: string[]) => void; onClose: () => void };

export function SchoolsSheet({ value, onChange, onClose }: SchoolsSheetProps) {
  const [search, setSearch] = useState('');
  // The search is not part of the key, so typing sends no request.
  const schools = useQuery({ queryKey: ['email-admin', 'schools'], queryFn: emailAdmin.schools });
  // An empty search becomes "", which every name includes, so all schools are shown.
  const wanted = search.trim().toLowerCase();
  return (
    <Sheet
      onClose={onClose}
      title="Which schools"
      subtitle="None chosen means every school. Newsletter subscribers are never narrowed."
      footer={<Button label="Done" onPress={onClose} />}
    >
      <SearchBar value={search} onChangeText={setSearch} placeholder="Find a school" />
      {value.length > 0 && <Button variant="plain" label="Every school" onPress={() => onChange([])} />}
      <Reading of={schools}>
        {all => {
          // Only narrows what is displayed. Toggling starts from the full value, so chosen schools
          // that the search hides aren't dropped.
          const found = all.filter(({ name }) => name.toLowerCase().includes(wanted));
          return (
            <Section>
              <LongList items={found}>
                {({ id, name, city }) => (
                  <SwitchRow
                    title={name}
                    detail={city ?? undefined}
                    value={value.includes(id)}
                    onChange={() => onChange(toggled(value, id))}
                  />
                )}
              </LongList>
              {!found.length && <Row title="No school matches" />}
            </Section>
          );
        }}
      </Reading>
    </Sheet>
  );
}
