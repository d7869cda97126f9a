/*
 * Shows how a year's marks are split between coursework and examinations, and opens the sheet that
 * sets a split. The chosen year drives everything: it picks which policies are read, and until
 * there is one the reading of the years stands in their place. Scales and year groups come from
 * the screen above and are passed on to the sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import type { GradeLevel } from '@/client/endpoints/academic';
import { assessment } from '@/client/endpoints/assessment';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { ChipPick } from '@/ui/Chip';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { useChosenYear } from '@/ui/schoolYear';
import { Section } from '@/ui/Section';
import { isCurrentYear } from '@/ui/terms';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { PolicySheet, type AssessmentPolicy } from './PolicySheet';
import type { GradingScale } from './scale';

/**
 * The year groups also put names to the policies, which carry only ids.
 */
type SplitsProps = { scales: readonly GradingScale[]; gradeLevels: readonly GradeLevel[] };

export function Splits({ scales, gradeLevels }: SplitsProps) {
  const { t } = useI18n();
  const mayManage = useCan()('academic:manage');
  // The year may still be missing at first, so the query, the action and the list below each check
  // for it.
  const { years, yearId, setYearId } = useChosenYear();
  // The year is part of the key, so each year's policies are cached apart. The first two parts are
  // what PolicySheet names as touched, which covers all years.
  const policies = useQuery({
    queryKey: ['assessment', 'policies', yearId],
    queryFn: () => assessment.policies<{ items: AssessmentPolicy[] }>(yearId),
    enabled: !!yearId,
  });
  // Reads the policies again for the sheet. A refetch normally resolves even when it fails, with
  // the older data still in it; throwOnError makes it reject, so old policies are not taken for
  // fresh ones.
  const setting = useSheet<readonly AssessmentPolicy[]>(
    async () => (await policies.refetch({ throwOnError: true })).data?.items,
  );
  // Goes from the narrowest scope to the widest. A policy with both a subject and a year group is
  // therefore called "One subject", and a year group that isn't in the list gets a general name
  // instead of a blank.
  const scopeOf = ({ subjectId, gradeLevelId }: AssessmentPolicy) =>
    subjectId
      ? 'One subject'
      : gradeLevelId
        ? (gradeLevels.find(({ id }) => id === gradeLevelId)?.name ?? 'A year group')
        : 'The whole school';
  // Shared by both readings below, so the place looks the same while the years load and while
  // their policies do.
  const loading = (
    <Section>
      <Row title={t('common.loading')} />
    </Section>
  );

  // The sheet opens with the policies at hand, or with an empty list if none have been read yet.
  // It gets the year chosen at that time as its academic year.
  return (
    <>
      <Section
        plain
        title="Coursework and examinations"
        footer="What each half of a subject’s mark is worth. The most specific rule wins: a subject beats its year group, which beats the school."
        action={
          mayManage && yearId
            ? { label: 'Set a split', onPress: () => setting.open(policies.data?.items ?? []) }
            : undefined
        }
      >
        <View style={{ gap: space.md }}>
          <ChipPick
            options={(years.data?.items ?? []).map(year => ({
              value: year.id,
              label: year.label + (isCurrentYear(year) ? ' — current' : ''),
            }))}
            value={yearId}
            onChange={setYearId}
          />
          {!yearId ? (
            <Reading of={years} loading={loading} />
          ) : (
            <Reading of={policies} loading={loading}>
              {({ items }) => (
                <Section>
                  {items.length === 0 && (
                    <Row
                      icon="chart"
                      hue="slate"
                      sentences
                      title="No split set"
                      detail="Without one, the school falls back on whatever the compute step defaults to. Setting it explicitly is worth the minute."
                    />
                  )}
                  {items.map(policy => (
                    <Row
                      key={policy.id}
                      icon="chart"
                      hue="indigo"
                      title={scopeOf(policy)}
                      value={`${policy.continuousPercent}% / ${policy.examinationPercent}%`}
                    />
                  ))}
                </Section>
              )}
            </Reading>
          )}
        </View>
      </Section>
      {setting.show((known, close) => (
        <PolicySheet
          academicYearId={yearId}
          policies={known}
          gradeLevels={gradeLevels}
          scales={scales}
          onClose={close}
        />
      ))}
    </>
  );
}
