import { useQuery } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { useState } from 'react';
import { academic } from '@/client/endpoints/app';
import { ClassRegister } from '@/features/attendance/ClassRegister';
import { useToday } from '@/features/attendance/useToday';
import { useI18n } from '@/i18n/app';
import { Failed } from '@/ui/Failed';
import { Chip, ChipRow } from '@/ui/Chip';
import { shortDate } from '@/ui/displayHelpers';
import { byGrade } from '@/ui/lists';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

async function readClasses() {
  const year = await academic.activeYear();
  if (year.id === undefined) return [];
  const { items } = await academic.classes(year.id);
  return items.sort(byGrade);
}

/** Today's attendance of one class. */
export function RegisterScreen() {
  const { t, locale } = useI18n();
  const today = useToday();
  const [chosen, setChosen] = useState<string>();
  const {
    data: classes,
    error,
    isFetching,
    refetch,
  } = useQuery({ queryKey: ['register', 'classes'], queryFn: readClasses });
  const shown = chosen ?? classes?.[0]?.id;

  return (
    <Screen contentStyle={{ gap: space.lg }}>
      <Stack.Screen options={{ title: t('register.title') }} />
      {!classes ? (
        error && !isFetching ? (
          <Failed error={error} retry={refetch} />
        ) : (
          <StateView loading />
        )
      ) : !shown ? (
        <StateView icon="list" title={t('register.noClasses')} />
      ) : (
        <>
          <Text variant="subhead" tone="secondary">
            {shortDate(today, locale)}
          </Text>
          {classes.length > 1 && (
            <ChipRow>
              {classes.map(({ id, name }) => (
                <Chip key={id} label={name} accent selected={id === shown} onPress={() => setChosen(id)} />
              ))}
            </ChipRow>
          )}
          <ClassRegister key={`${shown} ${today}`} classId={shown} date={today} />
        </>
      )}
    </Screen>
  );
}
