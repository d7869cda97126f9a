/*
 * Shows one custom domain: its status, the last error, the DNS records to enter and the buttons
 * that act on it. It holds no state and makes no requests; the buttons call back to the parent,
 * which also says whether a check is running. The status is used in two ways: STATUSES gives the
 * wording and colour, while isServableDomainStatus decides which instructions and buttons appear.
 * Each DNS record is drawn by Record, with its host and value ready to copy.
 */
import { StyleSheet, View } from 'react-native';
import type { CustomDomain, DnsRecord } from '@/client/endpoints/cms';
import { isServableDomainStatus } from '@/domain/customDomains';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { CopyButton } from '@/ui/CopyButton';
import { formatDateTime } from '@/ui/dates';
import { Pill, type PillProps } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';

/**
 * Keyed by plain strings, so a status that is not listed can still be looked up and simply yields
 * undefined. ACTIVE and VERIFIED share a label and tone and differ only in the sentence that
 * explains them.
 */
const STATUSES = new Map<string, PillProps & { meaning: string }>([
  ['ACTIVE', { tone: 'positive', label: 'Working', meaning: 'This address is live and pointing at us.' }],
  [
    'VERIFIED',
    {
      tone: 'positive',
      label: 'Working',
      meaning: 'We can confirm you own this domain. Visitors will arrive once the records have spread.',
    },
  ],
  [
    'PENDING',
    {
      tone: 'caution',
      label: 'Waiting for records',
      meaning: 'Add the records below, then check. DNS changes can take a few hours to appear.',
    },
  ],
  [
    'FAILED',
    {
      tone: 'critical',
      label: 'Not working',
      meaning: 'We could not confirm this address. Check the records below and try again.',
    },
  ],
]);

type DomainCardProps = {
  domain: CustomDomain;
  checking: boolean;
  onCheck: () => void;
  onMakePrimary: () => void;
  onRemove: () => void;
};

/** A domain of the school's own, how it stands, and what is to be entered where the school bought it. */
export function DomainCard({ domain, checking, onCheck, onMakePrimary, onRemove }: DomainCardProps) {
  // The result of isServableDomainStatus steers the rest of the card: the tone of the error
  // banner, whether the instructions are shown, the wording of the check button, and whether the
  // domain can be made the main address.
  const { hostname, status, isPrimary, lastError, lastCheckedAt, addedByPlatform, records } = domain;
  const isWorking = isServableDomainStatus(status);
  // meaning is split off because the rest is spread into Pill as its props. A status missing from
  // the map, say "SUSPENDED", gives a pill with that very word, no tone, and no sentence below it.
  const { meaning, ...pill } = STATUSES.get(status) ?? { label: status };
  // The records stay visible for a working domain as well; only the instructions above them go
  // away. Their keys join type, host and value because one host can carry several records, so two
  // records in the list must differ in at least one of the three.
  return (
    <Card style={styles.card}>
      <Text variant="headline" role="heading" selectable>
        {hostname}
      </Text>
      <View style={styles.pills}>
        <Pill {...pill} />
        {isPrimary && <Pill tone="accent" label="Main address" />}
      </View>
      {meaning && (
        <Text variant="subhead" tone="secondary">
          {meaning}
        </Text>
      )}
      {lastError && <Banner icon="info" tone={isWorking ? 'accent' : 'caution'} title={lastError} />}
      {!isWorking && (
        <Text variant="subhead">
          Add these where your domain is managed — usually the company you bought it from. Copy each value
          rather than retyping it.
        </Text>
      )}
      {records.map(record => (
        <Record key={`${record.type} ${record.host} ${record.value}`} record={record} />
      ))}
      <ButtonPair>
        <Button
          compact
          variant="tinted"
          label={isWorking ? 'Check again' : 'Check now'}
          busy={checking}
          onPress={onCheck}
        />
        {isWorking && !isPrimary && (
          <Button compact variant="outline" label="Make it the main address" onPress={onMakePrimary} />
        )}
        <Button compact variant="destructive" label="Remove" onPress={onRemove} />
      </ButtonPair>
      {lastCheckedAt && (
        <Text variant="caption" tone="secondary">
          {`Last checked ${formatDateTime(lastCheckedAt)}`}
          {addedByPlatform && ' · set up by Vorl Rured support'}
        </Text>
      )}
    </Card>
  );
}

/**
 * A record that is not required is set apart in three ways: the accent pill, the words "Only if
 * needed" and a fainter block.
 */
function Record({ record: { type, host, value, ttl, required, purpose } }: { record: DnsRecord }) {
  // The separator colour comes from a hook, so it is applied inline; the style sheet below is
  // built once when the module loads and could not follow a change of palette.
  const { separator } = usePalette();
  return (
    <View style={[styles.record, { borderTopColor: separator }, !required && styles.spare]}>
      <View style={styles.pills}>
        <Pill tone={required ? 'neutral' : 'accent'} label={type} />
        {!required && (
          <Text variant="caption" tone="secondary">
            Only if needed
          </Text>
        )}
      </View>
      <Text variant="footnote" tone="secondary">
        {purpose}
      </Text>
      <Text variant="subhead" selectable>{`Host: ${host}`}</Text>
      <Text variant="subhead" selectable>{`Value: ${value}`}</Text>
      <Text variant="caption" tone="secondary">{`TTL ${ttl}`}</Text>
      <View style={styles.copies}>
        <CopyButton compact repeats variant="plain" label="Copy host" text={host} />
        <CopyButton compact repeats variant="plain" label="Copy value" text={value} />
      </View>
    </View>
  );
}

/**
 * The negative left margin of copies moves the row of copy buttons left by space.md, beyond the
 * edge of the text above it.
 */
const styles = StyleSheet.create({
  card: { gap: space.md },
  pills: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  record: { gap: space.xs, paddingTop: space.md, borderTopWidth: StyleSheet.hairlineWidth },
  spare: { opacity: 0.75 },
  copies: { flexDirection: 'row', flexWrap: 'wrap', marginLeft: -space.md },
});
