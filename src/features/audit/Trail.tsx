/*
 * Shows the audit events page by page, with a search, filters and a sheet for a single event. The
 * usual filters with the picked ones laid over them, together with the delayed search text, become
 * the query, which is both part of the cache key and what is sent. A change to any of them that
 * alters the query therefore starts another list. The filter sheet and the chip for changed rows
 * write to the same picked values.
 */
import { useQuery } from '@tanstack/react-query';
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { audit, type AuditEvent } from '@/client/endpoints/audit';
import { Chip, ChipRow } from '@/ui/Chip';
import { formatDate, formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { useToday } from '@/ui/now';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { ShowMore } from '@/ui/ShowMore';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useForm } from '@/ui/useForm';
import { type ListPage, usePaged } from '@/ui/usePaged';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { AuditEventSheet } from './AuditEventSheet';
import { FilterSheet } from './FilterSheet';
import { asked, countOf, OUTCOME_TONES, usualFilters, type TrailFilters } from './trail';

/** Everything that was done, the newest first. */
export function Trail({ tabs }: { tabs?: ReactNode }) {
  const [typed, setTyped] = useState('');
  // Holds only what somebody picked. What is missing here comes from the usual filters, so the
  // range moves on with the day until a date is picked.
  const [picked, change] = useForm<Partial<TrailFilters>>({});
  // The order matters: what was picked comes last and wins. If today is 31 May, the usual range
  // runs from 1 May to 31 May, and picking 20 May as the start leaves the end at today. A cleared
  // date is picked as an empty text, so it also wins and does not fall back to the usual one.
  const filters = { ...usualFilters(useToday()), ...picked };
  // The search bar shows typed at once, while the query follows this delayed copy, so that not
  // every keystroke becomes a request.
  const search = useDebounced(typed);
  // What is empty is dropped here, so an unset filter appears neither in the key nor in the
  // request. The switch for changed rows goes as the text "true" or not at all.
  const query = asked({ ...filters, search });
  // The page is left out of the key given here and comes from usePaged, so all pages of one query
  // belong to the same list.
  const events = usePaged(['audit', 'logs', query], page =>
    audit.logs<ListPage<AuditEvent>>({ ...query, page, pageSize: 25 }),
  );
  // The choices for the filter sheet are fetched with the trail and not when the sheet opens. They
  // do not depend on the filters, hence the fixed keys.
  const actors = useQuery({ queryKey: ['audit', 'actors'], queryFn: audit.actors });
  const facets = useQuery({ queryKey: ['audit', 'facets'], queryFn: audit.facets });
  const filtering = useSheet();
  // Carries only the id, since AuditEventSheet fetches the full event itself.
  const reading = useSheet<string>();
  // The dates are not counted: with a person and the switch for changed rows set, the chip shows
  // 2, whatever the range.
  const count = countOf(filters);

  return (
    <>
      <Screen title="Audit trail" shows={[events]}>
        <View style={{ gap: space.md }}>
          <Text variant="footnote" tone="secondary">
            Who changed what, when, from where — and what the value was before they changed it.
          </Text>
          {tabs}
          <SearchBar
            placeholder="Search the description, a person, a record…"
            value={typed}
            onChangeText={setTyped}
          />
          <ChipRow>
            <Chip
              icon="sliders"
              label={count ? `Filters · ${count}` : 'Filters'}
              selected={count > 0}
              onPress={filtering.open}
            />
            <Chip
              icon="calendar"
              label={`${formatDate(filters.from)} – ${formatDate(filters.to)}`}
              onPress={filtering.open}
            />
            <Chip
              label="Only rows with a change"
              selected={filters.changedOnly}
              onPress={() => change({ changedOnly: !filters.changedOnly })}
            />
          </ChipRow>
        </View>
        <Reading
          of={events}
          loading={8}
          empty={{
            icon: 'search',
            title: 'Nothing in this range',
            detail: 'Widen the dates, or clear a filter.',
          }}
        >
          {items => (
            <>
              <Section
                title={plural(events.total, 'event')}
                footer="Newest first. Open one to see what the value was before it changed."
              >
                <LongList items={items}>
                  {event => <EventRow event={event} onPress={() => reading.open(event.id)} />}
                </LongList>
              </Section>
              <ShowMore of={events} />
            </>
          )}
        </Reading>
      </Screen>
      {filtering.show((_, close) => (
        <FilterSheet
          filters={filters}
          onChange={change}
          actors={actors.data?.items}
          facets={facets.data}
          onClose={close}
        />
      ))}
      {reading.show((id, close) => (
        <AuditEventSheet id={id} onClose={close} />
      ))}
    </>
  );
}

/**
 * The detail has up to three lines. When address, browser and device are all missing the third is
 * empty, and filter(Boolean) drops it so that no blank line is left at the end.
 */
function EventRow({ event, onPress }: { event: AuditEvent; onPress: () => void }) {
  const { actorName, impersonatorEmail, createdAt, module, action, changedFields, outcome } = event;
  // Names the person from support beside the account, so that the row does not credit the account
  // holder alone.
  const support = impersonatorEmail ? ` (support: ${impersonatorEmail})` : '';
  const changed = changedFields.length ? ` · ${plural(changedFields.length, 'field')} changed` : '';
  // Success is the plain case and gets no pill. Any other outcome turns the row rose and names
  // itself, in the tone from OUTCOME_TONES if it has one.
  const isDone = outcome === 'SUCCESS';
  return (
    <Row
      icon="audit"
      hue={isDone ? 'slate' : 'rose'}
      sentences
      title={event.description}
      detail={[
        `${actorName}${support} · ${formatRelative(createdAt)}`,
        `${humanise(module)} · ${humanise(action)}${changed}`,
        dotted(event.ipAddress, event.browser, event.deviceType),
      ]
        .filter(Boolean)
        .join('\n')}
      note={isDone ? undefined : <Pill label={humanise(outcome)} tone={OUTCOME_TONES[outcome]} />}
      onPress={onPress}
    />
  );
}
