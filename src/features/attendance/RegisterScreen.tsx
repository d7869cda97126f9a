import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { academic } from '@/client/endpoints/app';
import { ClassRegister } from '@/features/attendance/ClassRegister';
import { useToday } from '@/features/attendance/useToday';
import { useI18n } from '@/i18n/app';
import { ChipPick } from '@/ui/Chip';
import { shortDate } from '@/ui/displayHelpers';
import { byGrade, optionsOf } from '@/ui/lists';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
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
  const classes = useQuery({ queryKey: ['register', 'classes'], queryFn: readClasses });
  const shown = chosen ?? classes.data?.[0]?.id ?? '';

  return (
    <Screen title={t('register.title')} contentStyle={{ gap: space.lg }}>
      <Reading of={classes} empty={{ icon: 'list', title: t('register.noClasses') }}>
        {choice => (
          <>
            <Text variant="subhead" tone="secondary">
              {shortDate(today, locale)}
            </Text>
            {choice.length > 1 && (
              <ChipPick accent options={optionsOf(choice)} value={shown} onChange={setChosen} />
            )}
            <ClassRegister key={`${shown} ${today}`} classId={shown} date={today} />
          </>
        )}
      </Reading>
    </Screen>
  );
}
