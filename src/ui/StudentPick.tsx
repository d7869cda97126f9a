import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { students } from '@/client/endpoints/students';
import { Card } from '@/ui/Card';
import { fullName } from '@/ui/format';
import { useDebounced } from '@/ui/lists';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

export type PickedStudent = { id: string; name: string; studentNumber?: string | null };

type Pupil = {
  id: string;
  firstName: string;
  middleName?: string | null;
  lastName: string;
  studentNumber?: string | null;
};

export type StudentPickProps = {
  value: PickedStudent | null;
  onChange: (value: PickedStudent | null) => void;
  label?: string;
};

/** Finds one pupil of the school by name or student number. */
export function StudentPick({ value, onChange, label = 'Which child' }: StudentPickProps) {
  const [typed, setTyped] = useState('');
  const search = useDebounced(typed, 250);
  const found = useQuery({
    queryKey: ['students', 'search', search],
    queryFn: () => students.list<{ items: Pupil[] }>({ search, pageSize: 8 }),
    enabled: !value && search.trim().length >= 2,
  });

  if (value) {
    return (
      <Card padded={false}>
        <Row
          icon="students"
          hue="indigo"
          title={value.name}
          detail={[label, value.studentNumber, 'tap to change'].filter(Boolean).join(' · ')}
          onPress={() => onChange(null)}
        />
      </Card>
    );
  }
  const pupils = found.data?.items ?? [];
  return (
    <View style={{ gap: space.sm }}>
      <Text variant="footnote" tone="secondary">
        {label}
      </Text>
      <SearchBar value={typed} onChangeText={setTyped} placeholder="Name or student number" />
      {pupils.length > 0 && (
        <Card padded={false}>
          {pupils.map(pupil => (
            <Row
              key={pupil.id}
              title={fullName(pupil)}
              detail={pupil.studentNumber ?? undefined}
              onPress={() =>
                onChange({ id: pupil.id, name: fullName(pupil), studentNumber: pupil.studentNumber })
              }
            />
          ))}
        </Card>
      )}
    </View>
  );
}
