/*
 * Shows a row for each block of wording in BLOCKS, whether or not anything is stored for it, and
 * opens WordingSheet on the one that is tapped. What is stored comes from contentQuery, keyed by
 * block. A row reads "Built-in" when writtenIn finds no text among the stored values.
 */
import { useQuery } from '@tanstack/react-query';
import { siteAdmin, type ContentBlock } from '@/client/endpoints/siteAdmin';
import { Banner } from '@/ui/Banner';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { writtenIn } from '../languages';
import { BLOCKS, contentQuery, type Stored } from './wording';
import { WordingSheet } from './WordingSheet';

/**
 * Object.keys is typed as plain strings, and the cast holds because BLOCKS is a record over
 * ContentBlock. The rows follow the order in which BLOCKS is written.
 */
const KEYS = Object.keys(BLOCKS) as ContentBlock[];

/** What the website says on its pages, where it says anything else than what is built in. */
export function Wording() {
  const content = useQuery(contentQuery);
  // Asks the server again for the content and picks out the block that was opened, so the stored
  // wording can be renewed without relying on the list. The block itself is carried over, as the
  // reply holds it only as a key.
  const editing = useSheet<{ block: ContentBlock; stored: Stored }>(async ({ block }) => ({
    block,
    stored: (await siteAdmin.content())[block] ?? {},
  }));
  return (
    <Reading of={content}>
      {blocks => (
        <>
          <Banner
            title="Empty boxes keep the website's own wording"
            detail="A language you leave empty uses the built-in translation."
          />
          <Section>
            {KEYS.map(block => {
              const { title, detail, icon } = BLOCKS[block];
              // A block that nobody has worded has no entry. The empty object lets the row and the
              // sheet treat it like one whose boxes are all empty.
              const stored = blocks[block] ?? {};
              return (
                <Row
                  key={block}
                  icon={icon}
                  hue="indigo"
                  title={title}
                  detail={detail}
                  value={writtenIn(...Object.values(stored)) || 'Built-in'}
                  onPress={() => editing.open({ block, stored })}
                />
              );
            })}
          </Section>
          {editing.show(({ block, stored }, close) => (
            <WordingSheet block={block} initial={stored} onClose={close} />
          ))}
        </>
      )}
    </Reading>
  );
}
