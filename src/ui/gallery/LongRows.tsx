/*
 * Shows three ways to render many rows from one made-up set of pupils: pages that are fetched on
 * demand, sections by class, and one list of two thousand. The data is built once, when the module
 * loads, so the lists get the same arrays at every render.
 */
import { Avatar } from '@/ui/Avatar';
import { LongList } from '@/ui/LongList';
import { LongSections } from '@/ui/LongSections';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { ShowMore } from '@/ui/ShowMore';
import { usePaged } from '@/ui/usePaged';

/**
 * The two remainders repeat together after 15 pupils, so names recur and only the id tells pupils
 * apart. Index 6 gives id "7" and "Bethlehem Alemu".
 */
const PUPILS = Array.from({ length: 2000 }, (_, index) => ({
  id: String(index + 1),
  name: `${['Abel', 'Bethlehem', 'Chaltu', 'Dawit', 'Eyerusalem'][index % 5]} ${['Alemu', 'Bekele', 'Gebre'][index % 3]}`,
}));

/**
 * The classes share no pupil: 7A has ids 1 to 40, 8A has 41 to 80 and 9A has 81 to 120.
 */
const CLASSES = ['7A', '8A', '9A'].map((title, index) => ({
  key: title,
  title,
  items: PUPILS.slice(index * 40, index * 40 + 40),
}));

export function LongRows() {
  return (
    <>
      <PagedRows />
      <LongSections sections={CLASSES} keyOf={({ id }) => id}>
        {({ name }) => <Row title={name} />}
      </LongSections>
      <Section title="Two thousand pupils" footer="The end of the list.">
        <LongList items={PUPILS}>
          {pupil => (
            <Row
              leading={<Avatar name={pupil.name} size={36} />}
              title={pupil.name}
              detail={`Number ${pupil.id}`}
              onPress={() => {}}
            />
          )}
        </LongList>
      </Section>
    </>
  );
}

/** Read three by three. */
function PagedRows() {
  const pupils = usePaged(['gallery', 'pupils'], async page => {
    await new Promise(resolve => setTimeout(resolve, 600));
    // Pages count from 1: page 2 cuts indexes 3 to 5, which are the pupils with ids 4 to 6.
    return { items: PUPILS.slice((page - 1) * 3, page * 3), page, pageSize: 3, total: 8 };
  });
  return (
    <>
      <Section title="Page by page">
        {pupils.items.map(({ id, name }) => (
          <Row key={id} title={name} />
        ))}
      </Section>
      <ShowMore of={pupils} />
    </>
  );
}
