/*
 * Lists the stored questions and opens one sheet for adding or changing them. A tapped row hands
 * itself to FaqSheet, and the button hands over undefined for a new question. A row names its
 * page, "Pricing" for the category PRICING and "About" for whatever else comes, followed by what
 * writtenIn makes of the question's texts. A hidden question stays in the list with a pill, so it
 * can be opened and shown again.
 */
import { useQuery } from '@tanstack/react-query';
import type { MarketingFaq } from '@/client/endpoints/siteAdmin';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { oneOf } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { writtenIn } from '../languages';
import { FaqSheet, faqsQuery } from './FaqSheet';

/** The questions and answers of the pages about prices and about the service. */
export function Questions() {
  const questions = useQuery(faqsQuery);
  const editing = useSheet<MarketingFaq | undefined>(oneOf(questions));
  // No rows means that nothing is drawn under the button, not even an empty section: the banner
  // already tells what a page shows until it has a question of its own. A question with neither an
  // en nor an am text is titled with a dash, so that its row can still be seen and tapped.
  return (
    <>
      <Banner
        title="Built-in questions until you add your own"
        detail="Once a page has one of yours, only yours are shown there."
      />
      <Button variant="tinted" icon="plus" label="Add a question" onPress={() => editing.open(undefined)} />
      <Reading of={questions}>
        {rows =>
          rows.length > 0 && (
            <Section>
              <LongList items={rows}>
                {row => (
                  <Row
                    icon="info"
                    hue="blue"
                    title={row.question.en || row.question.am || '—'}
                    detail={`${row.category === 'PRICING' ? 'Pricing' : 'About'} · ${writtenIn(row.question) || '—'}`}
                    note={!row.isVisible && <Pill label="Hidden" />}
                    onPress={() => editing.open(row)}
                  />
                )}
              </LongList>
            </Section>
          )
        }
      </Reading>
      {editing.show((row, close) => (
        <FaqSheet row={row} onClose={close} />
      ))}
    </>
  );
}
