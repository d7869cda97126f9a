/*
 * Shows one custom domain of a school: its hostname, its state, the last error and, when opened,
 * the DNS records to pass on. The block keeps no state of its own. The caller decides through
 * `isOpen` and `onToggle` whether the records are visible, and through `manage` whether the domain
 * can be checked, served or removed from here.
 */
import { StyleSheet, View } from 'react-native';
import type { CustomDomain, DnsRecord } from '@/client/endpoints/cms';
import { isServableDomainStatus } from '@/domain/customDomains';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { CopyButton } from '@/ui/CopyButton';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';

/**
 * Keyed by plain strings, so looking up a status without an entry is allowed: the pill then shows
 * the raw code and has no tone.
 */
const STATUSES = new Map<string, { label: string; tone: Tone }>([
  ['ACTIVE', { label: 'Live', tone: 'positive' }],
  ['VERIFIED', { label: 'Verified, not yet pointed', tone: 'positive' }],
  ['PENDING', { label: 'Awaiting records', tone: 'caution' }],
  ['FAILED', { label: 'Failed', tone: 'critical' }],
]);

type DomainBlockProps = {
  domain: CustomDomain;
  isOpen: boolean;
  onToggle: () => void;
  /**
   * With `false` the row of buttons is left out. Otherwise all the handlers come together in one
   * object, so the buttons cannot be shown with one of them missing.
   */
  manage: false | { isChecking: boolean; onCheck: () => void; onServe: () => void; onRemove: () => void };
};

export function DomainBlock({ domain, isOpen, onToggle, manage }: DomainBlockProps) {
  const { separator } = usePalette();
  // Besides choosing the pill, the status decides whether "Serve without verifying" is offered:
  // only while `isServableDomainStatus` says no.
  const { status } = domain;
  // The key of a record joins type, host and value, because two records may well share a type and
  // host, such as two TXT entries, and differ only in their value.
  return (
    <View style={[styles.block, { borderTopColor: separator }]}>
      <Text variant="headline" selectable>
        {domain.hostname}
      </Text>
      <View style={styles.pills}>
        <Pill {...(STATUSES.get(status) ?? { label: status })} />
        {domain.isPrimary && <Pill label="Main" tone="accent" />}
        {domain.addedByPlatform && <Pill label="Set up by us" tone="caution" />}
      </View>
      {domain.lastError && (
        <Text variant="subhead" tone="critical">
          {domain.lastError}
        </Text>
      )}
      <Button
        variant="plain"
        label={isOpen ? 'Hide records' : 'Records to send the school'}
        onPress={onToggle}
      />
      {isOpen &&
        domain.records.map(record => (
          <Record key={`${record.type} ${record.host} ${record.value}`} record={record} />
        ))}
      {manage && (
        <ButtonPair>
          <Button variant="tinted" label="Check" busy={manage.isChecking} onPress={manage.onCheck} />
          {!isServableDomainStatus(status) && (
            <Button variant="outline" label="Serve without verifying" onPress={manage.onServe} />
          )}
          <Button variant="destructive" label="Remove" onPress={manage.onRemove} />
        </ButtonPair>
      )}
    </View>
  );
}

/**
 * Stands below its first use, which works because `DomainBlock` renders only after the whole
 * module has loaded. The copy button takes the bare value, without type and host, and a record
 * that is not required is marked as such in its heading.
 */
const Record = ({ record: { type, host, value, required } }: { record: DnsRecord }) => (
  <View style={styles.record}>
    <Text variant="subhead" style={styles.bold}>
      {`${type} ${host}${required ? '' : ' — only if needed'}`}
    </Text>
    <Text variant="subhead" selectable>
      {value}
    </Text>
    <CopyButton variant="plain" label="Copy value" text={value} />
  </View>
);

/**
 * Only the width of the dividing line is fixed here. Its colour is added at render from the
 * palette, which a hook supplies and a static style sheet cannot read.
 */
const styles = StyleSheet.create({
  block: { gap: space.sm, paddingTop: space.md, borderTopWidth: StyleSheet.hairlineWidth },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  record: { gap: space.xs },
  bold: { fontWeight: '600' },
});
