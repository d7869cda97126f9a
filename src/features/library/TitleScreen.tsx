/*
 * Reads one catalogue record by its id and hands it down as plain props to the parts that show its
 * details, its summary and its copies. Those parts load nothing themselves, so a fresh result of
 * the one query redraws them together. Three sheets stand beside the screen: a button opens one
 * with the whole record, a row opens one with a single copy. The right to edit decides whether
 * there is a way to open them.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { library } from '@/client/endpoints/library';
import { openInAppBrowser } from '@/device/links';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Flow } from '@/ui/Flow';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { AddCopiesSheet } from './AddCopiesSheet';
import { CopySheet } from './CopySheet';
import { borrowerName } from './labels';
import { placeLine } from './place';
import type { CopyStatus, LibraryCopy, TitleRecord } from './title';
import { TitleSheet } from './TitleSheet';

/** One title of the catalogue and where each of its copies is. */
export function TitleScreen({ id }: { id: string }) {
  // Used twice below: it shows the two buttons, and it decides whether the copies receive a
  // handler at all. Both must depend on it, or a reader without the right would still find a way
  // into a sheet.
  const mayEdit = useCan()('library:update', 'FULL');
  // The query and two of the sheets share this reader, so they ask for the record in the same way
  // and get the same shape.
  const read = () => library.item<TitleRecord>(id);
  // The id is part of the key, so two titles never share a cache entry. The leading 'library' is
  // the prefix that the title sheet names in its touches; a key that began otherwise would fall
  // outside it.
  const title = useQuery({ queryKey: ['library', 'item', id], queryFn: read });
  const editing = useSheet<TitleRecord>(read);
  // Takes no reader, unlike the other two: adding copies needs no more than the id and the name of
  // the record that was on the screen when the button was pressed.
  const adding = useSheet<TitleRecord>();
  // A copy is not read by itself here: the whole record is read and the copy picked out by its id,
  // which gives undefined when the title no longer has it. The id inside the callback is the
  // copy's and hides the title's id from the props.
  const changing = useSheet<LibraryCopy>(async copy =>
    (await read()).copies.find(({ id }) => id === copy.id),
  );

  return (
    <>
      <Screen title={title.data?.title ?? ''} shows={[title]} contentStyle={styles.page}>
        <Reading of={title} strict loading={<StateView loading />}>
          {record => (
            <>
              <About title={record} />
              {mayEdit && (
                <ButtonPair>
                  <Button
                    compact
                    variant="tinted"
                    icon="edit"
                    label="Change the title"
                    onPress={() => editing.open(record)}
                  />
                  <Button
                    compact
                    variant="tinted"
                    icon="plus"
                    label="Add copies"
                    onPress={() => adding.open(record)}
                  />
                </ButtonPair>
              )}
              <Summary title={record} />
              <Copies copies={record.copies} onChange={mayEdit ? changing.open : undefined} />
            </>
          )}
        </Reading>
      </Screen>
      {editing.show((record, close) => (
        <TitleSheet title={record} onClose={close} />
      ))}
      {adding.show((record, close) => (
        <AddCopiesSheet itemId={record.id} titleName={record.title} onClose={close} />
      ))}
      {changing.show((copy, close) => (
        <CopySheet copy={copy} onClose={close} />
      ))}
    </>
  );
}

/**
 * Mixes two sources: the totals of copies and of those on the shelf come ready with the record,
 * while loans, losses and withdrawals are counted here from the copies' statuses. A change to one
 * source doesn't move the other.
 */
function About({ title: record }: { title: TitleRecord }) {
  const { kind, title, subtitle, author, publisher, publishedYear, copies } = record;
  // Counts the copies whose status is among those given. For ON_LOAN, LOST, LOST and WITHDRAWN,
  // count('LOST', 'WITHDRAWN') gives 3 and count('ON_LOAN') gives 1.
  const count = (...statuses: CopyStatus[]) =>
    copies.filter(({ status }) => statuses.includes(status)).length;
  // Kept in a variable because it is both tested and shown: 2 reads "2 out", while 0 is falsy and
  // reads "All in".
  const out = count('ON_LOAN');
  return (
    <>
      <Card>
        <Text variant="caption" tone="secondary">
          {humanise(kind)}
        </Text>
        <Text variant="title2" role="heading">
          {title}
        </Text>
        <Text variant="subhead" tone="secondary">
          {dotted(subtitle, author, publisher, publishedYear?.toString()) || 'No further details recorded.'}
        </Text>
      </Card>
      <View style={styles.figures}>
        <StatRow>
          <Stat icon="books" hue="violet" label="Copies" value={record.copyCount} />
          <Stat
            icon="check"
            hue="green"
            label="On the shelf"
            value={record.availableCount}
            detail={out ? `${out} out` : 'All in'}
          />
        </StatRow>
        <StatRow>
          <Stat icon="warning" hue="amber" label="Lost or withdrawn" value={count('LOST', 'WITHDRAWN')} />
          <Stat
            icon="list"
            hue="slate"
            label="Classification"
            value={record.classification || '—'}
            detail={record.category ?? undefined}
          />
        </StatRow>
      </View>
    </>
  );
}

/**
 * The subjects sit inside the summary's card, so they appear only together with a summary. The
 * button for the digital copy depends on its address alone. Subjects serve as React keys, which
 * relies on their being different within one title.
 */
function Summary({ title: { summary, subjects, digitalUrl } }: { title: TitleRecord }) {
  const open = useChange(openInAppBrowser, { failed: 'Not opened' });
  return (
    <>
      {summary && (
        <Section title="About it" plain>
          <Card>
            <Text>{summary}</Text>
            {subjects.length > 0 && (
              <Flow>
                {subjects.map(subject => (
                  <Pill key={subject} label={subject} />
                ))}
              </Flow>
            )}
          </Card>
        </Section>
      )}
      {digitalUrl && (
        <Button
          variant="outline"
          icon="external"
          label="Open the digital copy"
          onPress={() => open.run(digitalUrl)}
        />
      )}
    </>
  );
}

/**
 * ON_LOAN has no entry, so its lookup gives undefined and the pill gets no tone. Partial makes the
 * type admit that, also for a status that is added later.
 */
const TONES: Partial<Record<string, Tone>> = {
  AVAILABLE: 'positive',
  RESERVED: 'caution',
  LOST: 'critical',
  WITHDRAWN: 'critical',
  REPAIR: 'caution',
};

type CopiesProps = {
  copies: readonly LibraryCopy[];
  /** Only for those who may. */
  onChange?: (copy: LibraryCopy) => void;
};

/**
 * The handler doubles as the sign of who is looking. Without it the rows get no onPress, and an
 * empty list is worded for a reader rather than for somebody who could add copies. The detail line
 * is put together from parts that may be missing, such as the place, the loan or the date of
 * acquisition.
 */
const Copies = ({ copies, onChange }: CopiesProps) => (
  <Section
    title="The copies"
    footer="Each has an accession number inside the front cover. Lending, losing and repairing happen to a copy rather than to the title."
  >
    {copies.length === 0 && (
      <Row
        icon="books"
        hue="slate"
        title="No copies"
        detail={
          onChange ? 'A title with no copies cannot be borrowed.' : 'The library holds no copies of it.'
        }
      />
    )}
    <LongList items={copies}>
      {copy => (
        <Row
          sentences
          icon="book"
          hue="violet"
          title={copy.accessionNumber}
          detail={dotted(
            placeLine(copy, { shelf: 'Shelf', row: 'Row' }),
            humanise(copy.condition),
            copy.loan && `${borrowerName(copy.loan.student)}, due ${formatDate(copy.loan.dueOn)}`,
            copy.acquiredOn && `acquired ${formatDate(copy.acquiredOn)}`,
          )}
          note={<Pill label={humanise(copy.status)} tone={TONES[copy.status]} />}
          onPress={onChange && (() => onChange(copy))}
        />
      )}
    </LongList>
  </Section>
);

const styles = StyleSheet.create({
  page: { gap: space.xl },
  figures: { gap: space.md },
});
