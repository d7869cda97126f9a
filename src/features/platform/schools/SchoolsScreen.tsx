/*
 * Lists the schools of the service in pages of 25, narrowed by a search text and a status. The
 * text passes through a debounce before it reaches the query, while a status chip acts at once.
 * Both are part of the query key, so changing either starts another list. A row opens the page of
 * its school.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { platform, type PlatformSchool } from '@/client/endpoints/platform';
import { Avatar } from '@/ui/Avatar';
import { ChipPick } from '@/ui/Chip';
import { formatRelative } from '@/ui/dates';
import { choicesOf } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { ShowMore } from '@/ui/ShowMore';
import { useDebounced } from '@/ui/useDebounced';
import { type ListPage, usePaged } from '@/ui/usePaged';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import { SCHOOL_STATUSES, schoolStatusTone } from './schoolStatus';

/**
 * The empty value stands for no filter and is turned into undefined before the request. The other
 * choices keep the order of `SCHOOL_STATUSES`.
 */
const FILTERS = [{ value: '', label: 'Any status' }, ...choicesOf(SCHOOL_STATUSES)];

/** Every school of the service, to be looked through by name or by where it stands. */
export function SchoolsScreen({ initialStatus = '' }: { initialStatus?: string }) {
  const [typed, setTyped] = useState('');
  // `initialStatus` only seeds the state: a later change of the prop does not move the filter, and
  // the chips are free to leave it.
  const [status, setStatus] = useState(initialStatus);
  const settled = useDebounced(typed);
  // The key carries `settled` and not `typed`, so the keystrokes in between do not each become a
  // list of their own. Empty strings become undefined, which leaves that condition out of the
  // search.
  const schools = usePaged(['platform', 'schools', { settled, status }], page =>
    platform.schools<ListPage<PlatformSchool>>({
      search: settled || undefined,
      status: status || undefined,
      page,
      pageSize: 25,
    }),
  );

  return (
    <Screen title="Schools" shows={[schools]} gap="lg">
      <SearchBar value={typed} onChangeText={setTyped} placeholder="Name, address or contact email" />
      <ChipPick options={FILTERS} value={status} onChange={setStatus} />
      <Reading
        of={schools}
        loading={6}
        tellsFailure
        empty={{
          icon: 'buildings',
          title: 'No schools match',
          detail: 'Try a different status, or part of the school name.',
        }}
      >
        {items => (
          <>
            <Section title={plural(schools.total, 'school')}>
              <LongList items={items}>{school => <SchoolRow school={school} />}</LongList>
            </Section>
            <ShowMore of={schools} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * One school in the list. Everything it shows comes from the listed record, so a row makes no
 * request of its own.
 */
function SchoolRow({ school }: { school: PlatformSchool }) {
  const { id, name, status, schoolType, city, region, lastActivityAt, _count } = school;
  // Missing parts are dropped before joining, so a region without a city gives no leading comma.
  const place = [city, region && humanise(region)].filter(Boolean).join(', ');
  // Kept as separate facts so that `inOnePiece` can be applied to each one before they are joined
  // into the detail line.
  const facts = [
    plural(_count.branches, 'campus', 'campuses'),
    `${_count.users} people`,
    lastActivityAt ? `Active ${formatRelative(lastActivityAt)}` : 'Never active',
  ];
  return (
    <Row
      sentences
      leading={<Avatar name={name} size={40} />}
      title={name}
      detail={dotted(humanise(schoolType), place, ...facts.map(inOnePiece))}
      note={<Pill label={humanise(status)} tone={schoolStatusTone(status)} />}
      onPress={() => router.push({ pathname: '/platform/schools/[id]', params: { id } })}
    />
  );
}
