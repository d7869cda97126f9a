/*
 * Lists one group of search results as a section of rows. Pressing a row opens its place, once the
 * address of a notice has been rewritten.
 */
import type { SearchGroup } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { featureOf } from '@/shell/menu';
import { openPlace } from '@/shell/openPlace';
import type { IconName } from '@/ui/Icon';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';

/** The search names a notice by the list that holds it; a reader wants the notice itself. */
const pageOf = (href: string) => href.replace(/^\/announcements\?open=/, '/announcements/');

/**
 * Pages are not listed, as they get their icon from their feature.
 */
const ICONS: Record<string, IconName> = { notice: 'megaphone', book: 'book' };

/** What the school found of one kind. */
export function SearchHits({ group: { kind, label, items } }: { group: SearchGroup }) {
  const { t } = useI18n();
  // A kind without a title here shows the label that came with the group.
  const titles: Record<string, string> = {
    page: t('explore.pages'),
    notice: t('explore.notices'),
    book: t('explore.books'),
  };
  return (
    <Section title={titles[kind] ?? label}>
      {items.map(({ id, title, subtitle, href }) => {
        const { icon, hue } =
          kind === 'page' ? featureOf(href) : { icon: ICONS[kind] ?? 'search', hue: undefined };
        // A notice at `/announcements?open=7` opens as `/announcements/7`; other addresses pass
        // through unchanged.
        return (
          <Row
            key={id}
            icon={icon}
            hue={hue}
            title={title}
            detail={subtitle || undefined}
            onPress={() => openPlace(pageOf(href))}
          />
        );
      })}
    </Section>
  );
}
