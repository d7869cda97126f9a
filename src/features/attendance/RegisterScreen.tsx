/*
 * Chooses between two pages by permission, and for those who may create attendance shows the
 * register of one class for today. The classes of the active year are read first, one of them is
 * chosen, and its id and the date go to ClassRegister. That component is keyed by both, so another
 * class or a new day mounts it afresh and carries no local state over.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { academic } from '@/client/endpoints/app';
import { AttendanceOverviewScreen } from '@/features/attendance/AttendanceOverviewScreen';
import { ClassRegister } from '@/features/attendance/ClassRegister';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { ChipPick } from '@/ui/Chip';
import { shortDate } from '@/ui/dates';
import { optionsOf } from '@/ui/lists';
import { useToday } from '@/ui/now';
import { Press } from '@/ui/Press';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { byGrade } from '@/ui/terms';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChosen } from '@/ui/useChosen';

/**
 * Two requests in order, because the classes are asked for by the id of the active year. A failure
 * of either rejects the whole query.
 */
async function readClasses() {
  const year = await academic.activeYear();
  // Without an active year there is nothing to ask for, so the query succeeds with an empty list
  // and doesn't fail.
  if (year.id === undefined) return [];
  const { items } = await academic.classes(year.id);
  return items.sort(byGrade);
}

type RegisterScreenProps = {
  /** The class that the page was opened for; the youngest without one. */
  sectionId?: string;
};

/** Today's attendance of one class; how the school stands, for those who look after it and take no registers. */
export const RegisterScreen = (props: RegisterScreenProps) =>
  useCan()('attendance:create') ? <Registers {...props} /> : <AttendanceOverviewScreen />;

/**
 * Being a component of its own, it mounts, and starts the query for the classes, only once the
 * permission check has passed.
 */
function Registers({ sectionId }: RegisterScreenProps) {
  const { t, locale } = useI18n();
  const can = useCan();
  const today = useToday();
  // The key shares its first part with those of single registers in useRegister, so invalidating
  // ['register'] alone would reach both.
  const classes = useQuery({ queryKey: ['register', 'classes'], queryFn: readClasses });
  // The second argument is undefined while the classes load, when no sectionId was given, and when
  // the id is not among them.
  const [section, choose] = useChosen(
    classes.data,
    classes.data?.find(({ id }) => id === sectionId),
  );
  // Empty only while no class is chosen; it serves as the picker's value, the class id and part of
  // the key.
  const shown = section?.id ?? '';

  return (
    <Screen title={t('register.title')} gap="lg">
      <Reading of={classes} empty={{ icon: 'list', title: t('register.noClasses') }}>
        {choice => (
          <>
            <View style={styles.day}>
              <Text variant="subhead" tone="secondary">
                {shortDate(today, locale)}
              </Text>
              {can('attendance:view', 'FULL') && (
                <Press hitSlop={12} onPress={() => router.push('/attendance/overview')}>
                  <Text variant="subhead" tone="accent">
                    The whole school
                  </Text>
                </Press>
              )}
            </View>
            {choice.length > 1 && (
              <ChipPick accent options={optionsOf(choice)} value={shown} onChange={choose} />
            )}
            <ClassRegister key={`${shown} ${today}`} classId={shown} date={today} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

const styles = StyleSheet.create({
  day: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
});
