/*
 * Searches the pupils as somebody types and hands the chosen one to the caller, who keeps it in
 * `value`. Typed text is debounced, then queried; a tap on a row, or a student number typed in
 * full, leads to `choose`. While `value` is set, a single row stands in place of the search, and a
 * tap on it sends null to bring the search back.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState, type Ref } from 'react';
import type { TextInput } from 'react-native';
import { students } from '@/client/endpoints/students';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { Card } from '@/ui/Card';
import { FieldFrame } from '@/ui/FieldFrame';
import { fullName } from '@/ui/names';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Text } from '@/ui/Text';
import { useDebounced } from '@/ui/useDebounced';
import { dotted } from '@/ui/words';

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
  required?: boolean;
  placeholder?: string;
  /** The search, for a form that leads on to it. */
  ref?: Ref<TextInput>;
};

/** Finds one pupil of the school by name or student number. A whole number leaves nothing to choose. */
export function StudentPick({
  value,
  onChange,
  label = 'Which child',
  required,
  placeholder = 'Name or student number',
  ref,
}: StudentPickProps) {
  const { t } = useI18n();
  const [typed, setTyped] = useState('');
  // The query follows this slower copy, so a request waits until the typing has paused for 250 ms.
  const search = useDebounced(typed, 250);
  const found = useQuery({
    queryKey: ['students', 'search', search],
    queryFn: () => students.list<{ items: Pupil[]; total?: number }>({ search, pageSize: 8 }),
    enabled: !value && search.trim().length >= 2,
  });
  const { items: pupils = [], total = 0 } = found.data ?? {};
  const choose = (pupil: Pupil) => {
    // Emptied before the choice is told: a number left here would match again after "tap to
    // change" and pick the same pupil straight back.
    setTyped('');
    onChange({ id: pupil.id, name: fullName(pupil), studentNumber: pupil.studentNumber });
  };
  const number = typed.trim().toLowerCase();
  // Compared with what is typed now, not with what was searched. If the answer for "a1" arrives
  // when the field already says "a12", the pupil "a1" isn't picked. A pupil without a number never
  // matches.
  const isNamed = !value && pupils.length === 1 && pupils[0]!.studentNumber?.toLowerCase() === number;
  // Reads the pupils and `onChange` of the latest render when it runs, so the effect below needs
  // only `isNamed` to depend on.
  const chooseNamed = useEffectEvent(() => choose(pupils[0]!));
  useEffect(() => {
    if (!isNamed) return;
    const soon = setTimeout(() => chooseNamed());
    // Typing on before the timer fires makes `isNamed` false, and this cancels the choice.
    return () => clearTimeout(soon);
  }, [isNamed]);

  if (value) {
    return (
      <Card padded={false}>
        <Row
          icon="students"
          hue="indigo"
          title={value.name}
          detail={dotted(label, value.studentNumber, 'tap to change')}
          onPress={() => onChange(null)}
        />
      </Card>
    );
  }
  return (
    <FieldFrame label={label} required={required}>
      <SearchBar ref={ref} value={typed} onChangeText={setTyped} placeholder={placeholder} />
      {pupils.length > 0 && (
        <Card padded={false}>
          {pupils.map(pupil => (
            <Row
              key={pupil.id}
              title={fullName(pupil)}
              detail={pupil.studentNumber ?? undefined}
              onPress={() => choose(pupil)}
            />
          ))}
        </Card>
      )}
      {total > pupils.length && (
        <Text variant="footnote" tone="secondary">
          {t('picking.onlyTheFirst', { count: pupils.length })}
        </Text>
      )}
      {(found.error || found.data?.items.length === 0) && (
        <Text variant="footnote" tone="secondary" accessibilityLiveRegion="polite">
          {found.error ? errorText(found.error, t) : t('common.noMatches')}
        </Text>
      )}
    </FieldFrame>
  );
}
