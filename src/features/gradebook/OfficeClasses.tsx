/*
 * Lists classes grouped by year group, narrowed by a search on the name, and opens the subjects of
 * the class that is pressed. The search text is local state and the groups are worked out from it
 * on each render.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import type { ClassSection } from '@/client/endpoints/academic';
import { byYearGroup } from '@/features/classes/classList';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { LongSections } from '@/ui/LongSections';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { StateView } from '@/ui/StateView';
import { dotted } from '@/ui/words';

type OfficeClassesProps = {
  sections: readonly ClassSection[];
  termName: string;
};

/** Every class of the year by year group, for those who look after all marks. */
export function OfficeClasses({ sections, termName }: OfficeClassesProps) {
  const { t } = useI18n();
  const [search, setSearch] = useState('');
  // Blanks around the text and its case don't matter: " 7a " finds "7A". With nothing typed every
  // class stays, since each name includes the empty text.
  const wanted = search.trim().toLowerCase();
  const groups = byYearGroup(sections.filter(({ name }) => name.toLowerCase().includes(wanted)));
  // The search bar depends on the full number of classes, not on those found; otherwise it would
  // vanish as soon as typing left 8 or fewer.
  return (
    <>
      <Banner icon="chart" title={t('marks.office')} detail={termName} />
      {sections.length > 8 && (
        <SearchBar value={search} onChangeText={setSearch} placeholder="Find a class" />
      )}
      {groups.length ? (
        <LongSections sections={groups} keyOf={({ id }) => id}>
          {({ id, name, enrolledCount, branch }) => (
            <Row
              title={name}
              detail={dotted(`${enrolledCount} students`, branch?.name)}
              onPress={() => router.push({ pathname: '/gradebook/subjects', params: { sectionId: id } })}
            />
          )}
        </LongSections>
      ) : (
        <StateView icon="chart" title={search ? 'No class matches.' : t('marks.noClasses')} />
      )}
    </>
  );
}
