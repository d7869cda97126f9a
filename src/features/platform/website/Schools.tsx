/*
 * Lists the schools of the showcase and opens one sheet for adding or changing them. The rows come
 * from showcaseQuery, which the sheet exports and also uses for its own saving and removing. A
 * tapped row goes to SchoolSheet as it is, and the button opens the same sheet with undefined,
 * which leaves its fields at their starting values. The button and the banner about consent stand
 * outside Reading, so they stay in view while the list loads or is empty.
 */
import { useQuery } from '@tanstack/react-query';
import type { MarketingShowcase } from '@/client/endpoints/siteAdmin';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { oneOf } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { writtenIn } from '../languages';
import { SchoolSheet, showcaseQuery } from './SchoolSheet';

/** The schools that the website shows. */
export function Schools() {
  const schools = useQuery(showcaseQuery);
  // Undefined belongs to the type because adding a school opens the sheet without a row.
  const editing = useSheet<MarketingShowcase | undefined>(oneOf(schools));
  // City, quoteBy and the languages of the quote may be missing, so the detail is joined by dotted
  // and not by a template. A hidden school keeps its row, marked with a pill, since this list is
  // where it can be switched on again.
  return (
    <>
      <Banner
        tone="caution"
        title="Only schools that agreed to appear"
        detail="With words they actually said. The website never lists schools on its own."
      />
      <Button variant="tinted" icon="plus" label="Add a school" onPress={() => editing.open(undefined)} />
      <Reading
        of={schools}
        empty={{
          icon: 'school',
          title: 'No schools shown yet',
          detail: 'Until there are, the website invites schools to be among the first.',
        }}
      >
        {rows => (
          <Section>
            <LongList items={rows}>
              {row => (
                <Row
                  icon="school"
                  hue="green"
                  title={row.schoolName}
                  detail={dotted(row.city, row.quoteBy, writtenIn(row.quote))}
                  note={!row.isVisible && <Pill label="Hidden" />}
                  onPress={() => editing.open(row)}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
      {editing.show((row, close) => (
        <SchoolSheet row={row} onClose={close} />
      ))}
    </>
  );
}
