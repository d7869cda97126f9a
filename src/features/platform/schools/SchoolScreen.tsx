/*
 * Reads one school and lays out its identity, details, web addresses, report card design and
 * lifecycle from that record. The right to manage is worked out once at the top and handed to the
 * sections that can change something. `Lifecycle` turns the current status into the steps on
 * offer. Its changes touch the `platform` key, with which the key of the school's own query
 * begins, so the status shown and the buttons can follow a change.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { platform, type PlatformSchool } from '@/client/endpoints/platform';
import { ReportCardDesignSection } from '@/features/reportCardDesign/ReportCardDesignSection';
import { useCan } from '@/shell/access';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate, formatRelative } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { SchoolDomains } from './SchoolDomains';
import { schoolStatusTone } from './schoolStatus';

/** One school, for the service's operators: who it is, where it answers, and whether it may work. */
export function SchoolScreen({ id }: { id: string }) {
  // `useCan()` is the hook and must run on each render; the function it returns is then asked for
  // full rights on `platform:manage`.
  const mayManage = useCan()('platform:manage', 'FULL');
  const school = useQuery({ queryKey: ['platform', 'school', id], queryFn: () => platform.school(id) });
  // The title reads `school.data` directly and is empty until the school has arrived. The sections
  // are built inside `Reading`, so they can rely on having a record.
  return (
    <Screen title={school.data?.name ?? ''} shows={[school]}>
      <Reading of={school} loading={<StateView loading />}>
        {record => (
          <>
            <Identity school={record} />
            <Details school={record} />
            <SchoolDomains schoolId={id} mayManage={mayManage} />
            <ReportCardDesignSection schoolId={id} mayEdit={mayManage} />
            <Lifecycle school={record} mayManage={mayManage} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * The counts come with the school's record in `_count`, so no further request is made for them.
 */
const Identity = ({ school: { name, slug, status, _count } }: { school: PlatformSchool }) => (
  <View style={styles.identity}>
    <Avatar name={name} size={64} />
    <View style={styles.names}>
      <Text variant="title2" role="heading">
        {name}
      </Text>
      <Pill label={humanise(status)} tone={schoolStatusTone(status)} />
      <Text variant="footnote" tone="secondary">
        {[slug, plural(_count.branches, 'campus', 'campuses'), plural(_count.users, 'people', 'people')].join(
          ' · ',
        )}
      </Text>
    </View>
  </View>
);

/**
 * The place is joined from the parts that exist: a city without a region gives just the city, with
 * no trailing comma, and neither gives a dash. A school without any activity reads "Never" instead
 * of passing an empty date to `formatRelative`.
 */
const Details = ({ school }: { school: PlatformSchool }) => (
  <Section plain title="Details">
    <Card>
      <FactGrid>
        <Fact label="Contact" value={school.contactName} />
        <Fact wide label="Email" value={school.contactEmail} />
        <Fact label="Type" value={humanise(school.schoolType)} />
        <Fact
          label="Where"
          value={[school.city, school.region && humanise(school.region)].filter(Boolean).join(', ') || '—'}
        />
        <Fact label="Registered" value={formatDate(school.createdAt)} />
        <Fact label="Onboarded" value={formatDate(school.onboardedAt)} />
        <Fact
          label="Last active"
          value={school.lastActivityAt ? formatRelative(school.lastActivityAt) : 'Never'}
        />
      </FactGrid>
    </Card>
  </Section>
);

/**
 * Deliberately broad: the school, its domains and the list of schools all have keys that begin
 * with `platform`, and a new status matters to more than this page. It stands outside the
 * component because it depends on no school.
 */
const touches = [['platform']];

/**
 * Offers the steps that go with the current status. Approving and reactivating run straight from
 * their buttons, while declining and suspending go through a sheet whose reason becomes the
 * argument of the change.
 */
function Lifecycle({ school, mayManage }: { school: PlatformSchool; mayManage: boolean }) {
  const { id, name, status } = school;
  // Builds a look-up for a change: called with the wanted statuses, it returns a function that
  // reads the school afresh and tells whether its status is among them. `hasBecome('PROVISIONING',
  // 'ACTIVE')` gives true for a school that is now ACTIVE and false for one still PENDING. It asks
  // the endpoint and not the `school` prop, which may still show the status from before the
  // change.
  const hasBecome =
    (...wanted: string[]) =>
    async () =>
      wanted.includes((await platform.school(id)).status);
  const declining = useSheet();
  const suspending = useSheet();
  // Two statuses count as success, because a school may already have gone on from PROVISIONING to
  // ACTIVE by the time it is looked up.
  const approve = useChange(() => platform.approve(id), {
    lookUp: hasBecome('PROVISIONING', 'ACTIVE'),
    touches,
    done: ['School approved', 'Provisioning has started.'],
    failed: 'Could not approve',
    // Until the new status is here, the page still offers the step.
    waits: true,
  });
  // Waits for the same reason as `approve`: with the old status still on the page, the Reactivate
  // button would be offered again.
  const reactivate = useChange(() => platform.reactivate(id), {
    lookUp: hasBecome('ACTIVE'),
    touches,
    done: 'School reactivated',
    failed: 'Could not reactivate',
    waits: true,
  });
  // The reason typed in the sheet is passed on as it is, since `decline.send` is itself the
  // sheet's `onConfirm`.
  const decline = useChange((reason: string) => platform.reject(id, reason), {
    lookUp: hasBecome('REJECTED'),
    touches,
    done: 'Application declined',
  });
  // Started from its sheet like `decline`, and its look-up accepts SUSPENDED alone.
  const suspend = useChange((reason: string) => platform.suspend(id, reason), {
    lookUp: hasBecome('SUSPENDED'),
    touches,
    done: 'School suspended',
  });

  // The right to manage is tested before the status, so someone without it sees the status in
  // words and no buttons. The two sheets are rendered outside these branches, so a status that
  // changes and swaps the buttons does not by itself take an open sheet off the page.
  return (
    <Section plain title="Lifecycle">
      <Card>
        {!mayManage ? (
          <Text tone="secondary">{`${humanise(status)}. Only a platform administrator can change it.`}</Text>
        ) : status === 'PENDING' ? (
          <>
            <Button label="Approve and provision" busy={approve.busy} onPress={approve.run} />
            <Button variant="destructive" label="Decline the application" onPress={declining.open} />
          </>
        ) : status === 'SUSPENDED' ? (
          <Button label="Reactivate" busy={reactivate.busy} onPress={reactivate.run} />
        ) : (
          <Button variant="destructive" label="Suspend" onPress={suspending.open} />
        )}
      </Card>

      {declining.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title={`Decline ${name}`}
          description="Nothing is provisioned and no school is created. The reason goes to whoever applied, so write it as they will read it."
          confirmLabel="Decline the application"
          destructive
          placeholder="The registration documents did not match the school named in the application"
          onConfirm={decline.send}
        />
      ))}
      {suspending.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title={`Suspend ${name}`}
          description="Staff can still sign in and read their records, but nothing can be changed until the school is reactivated."
          confirmLabel="Suspend"
          destructive
          onConfirm={suspend.send}
        />
      ))}
    </Section>
  );
}

const styles = StyleSheet.create({
  identity: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  names: { flex: 1, gap: space.xs },
});
