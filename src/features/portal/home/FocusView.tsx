/*
 * Lays out the day of one child from top to bottom: the lesson of the moment, notes, today's
 * lessons, a grid of tiles, homework, exams and notices. The data arrives complete in the focus,
 * and nothing is fetched for it here; the school clock for the timezone of that day decides which
 * lesson is shown as current. The lists are cut to their first few entries and keep the order they
 * came in. Everything builds the tiles from the same focus, plus the count of overdue fees, which
 * comes from the family's balance.
 */
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import { lessonsIn, placeLessons } from '@/features/lessons/lesson';
import { LessonStrip } from '@/features/lessons/LessonStrip';
import { NowCard } from '@/features/lessons/NowCard';
import { titleIn } from '@/features/notices/notice';
import { useI18n } from '@/i18n/app';
import { useSchoolClock } from '@/shell/useSchoolClock';
import { Card } from '@/ui/Card';
import { shortDate } from '@/ui/dates';
import type { IconName } from '@/ui/Icon';
import { isZero } from '@/ui/money';
import { FadeIn } from '@/ui/Rise';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { Tile, TileGrid } from '@/ui/Tile';
import type { HueName } from '@/ui/tokens';
import { ChildNotes } from './ChildNotes';
import { DateBlock } from './DateBlock';
import type { Dashboard, Focus } from '../dashboard';
import { childPage, feesPage } from '../pages';
import { percentOf } from '../results/results';

interface FocusViewProps {
  focus: Focus;
  balance: Dashboard['balance'];
}

/** One child's day, and the way to everything else about the child. */
export function FocusView({ focus, balance }: FocusViewProps) {
  const { t, locale } = useI18n();
  // The default covers notices that are left out of the answer, so that the length and slice calls
  // below still have a list to work on.
  const { today, work, exams, notices = [], student } = focus;
  const clock = useSchoolClock(today.timezone);
  const lessons = lessonsIn(today.lessons);
  const { current, next } = placeLessons(lessons, clock, today.isoDay);
  // The current lesson goes before the next one. The card is live only for the current lesson, and
  // with neither of them it is left out.
  const shown = current ?? next;
  // Shared by the link of the section and by its rows: a tap on a piece of homework opens the
  // child's work page, not the piece itself.
  const toWork = childPage(student.id, 'work');

  return (
    <>
      {shown && (
        <FadeIn>
          <NowCard lesson={shown} live={shown === current} clock={clock} />
        </FadeIn>
      )}
      <ChildNotes focus={focus} />
      <Section plain title={t('home.lessonsToday')}>
        {lessons.length ? (
          // Another child's day, and another day, begin at their first lesson.
          <LessonStrip
            key={`${student.id} ${today.isoDay}`}
            lessons={lessons}
            isoDay={today.isoDay}
            clock={clock}
          />
        ) : (
          <Card>
            <Text tone="secondary">{t('home.noLessons')}</Text>
          </Card>
        )}
      </Section>
      <Everything focus={focus} overdueFees={balance?.overdueCount ?? 0} />
      {work.items.length > 0 && (
        <Section
          title={t('home.homework')}
          action={{ label: t('common.seeAll'), onPress: () => router.push(toWork) }}
        >
          {work.items.slice(0, 4).map(({ id, title, subject, dueAt }) => (
            <Row
              key={id}
              icon="pencil"
              hue="orange"
              title={title}
              detail={`${subject.name} · ${shortDate(dueAt, locale)}`}
              onPress={() => router.push(toWork)}
            />
          ))}
        </Section>
      )}
      <Section title={t('home.exams')}>
        {exams.length === 0 && <Row icon="calendar" hue="slate" title={t('home.noExams')} />}
        {exams.slice(0, 4).map(({ id, on, title, subject }) => (
          <Row key={id} leading={<DateBlock iso={on} />} title={title} detail={subject.name} />
        ))}
      </Section>
      <Section
        title={t('home.notices')}
        action={
          notices.length ? { label: t('common.seeAll'), onPress: () => router.push('/notices') } : undefined
        }
      >
        {notices.length === 0 && <Row icon="megaphone" hue="slate" title={t('home.noNotices')} />}
        {notices.slice(0, 3).map(({ id, body, priority, ...notice }) => (
          <Row
            key={id}
            icon="megaphone"
            hue={priority === 'CRITICAL' ? 'rose' : 'orange'}
            title={titleIn(locale, notice)}
            detail={body.replace(/\s+/g, ' ')}
            onPress={() => router.push(path('/announcements', id))}
          />
        ))}
      </Section>
    </>
  );
}

/**
 * Each tile leads to a page about the child, with an optional line of detail and a count.
 */
function Everything({ focus, overdueFees }: { focus: Focus; overdueFees: number }) {
  const { t } = useI18n();
  const { student, work, latestResult, fees } = focus;
  // A result marked as new shows a teaser in place of its per cent, so the mark isn't given away
  // on the home page. Without a latest result this stays empty and the tile has no detail.
  const newest =
    latestResult &&
    [
      latestResult.subject.name,
      latestResult.isNew ? t('reveal.homeNew') : percentOf(latestResult.finalPercent),
    ].join(' · ');
  const owesNothing = isZero(fees.outstanding ?? '0');
  // The school counts for the whole family, and this may be the child for whom all is paid.
  const overdue = owesNothing ? 0 : overdueFees;
  // With 2 overdue in the family and nothing outstanding for this child, overdue is 0 and the tile
  // says nothing is owed. With a sum outstanding the same 2 are shown as overdue; with a sum
  // outstanding and 0 overdue, it only says that something is outstanding.
  const owed =
    overdue > 0
      ? t('home.overdue', { count: overdue })
      : t(owesNothing ? 'home.nothingOwed' : 'home.outstanding');
  // Missing work goes before work that is due soon: with 1 missing and 3 due soon, the tile speaks
  // of the 1.
  const due =
    work.missing > 0
      ? t('home.missing', { count: work.missing })
      : t('home.dueSoon', { count: work.dueSoon });

  // The first entry is both the key of the tile and the last part of its route below the child, so
  // changing it changes where the tap leads. Fees are the exception: that page lies outside the
  // child's routes and is reached through feesPage. The order of the list is the order on the
  // screen.
  const tiles: [
    page: string,
    label: string,
    icon: IconName,
    hue: HueName,
    detail?: string,
    count?: number,
  ][] = [
    ['timetable', t('more.timetable'), 'timetable', 'blue'],
    ['courses', t('more.courses'), 'book', 'indigo'],
    ['work', t('home.homework'), 'pencil', 'orange', due, work.missing],
    ['results', t('home.results'), 'chart', 'green', newest ?? undefined],
    ['attendance', t('home.attendance'), 'attendance', 'teal'],
    ['chat', t('home.classChat'), 'chat', 'sky'],
    ['behaviour', t('more.behaviour'), 'star', 'amber'],
    ['clubs', t('more.clubs'), 'people', 'pink'],
    ['library', t('more.library'), 'books', 'violet'],
    ['id-card', t('more.idCard'), 'idCard', 'indigo'],
    ['fees', t('home.fees'), 'money', 'green', owed, overdue],
  ];
  return (
    <Section plain title={t('home.everything')}>
      <TileGrid>
        {tiles.map(([page, label, icon, hue, detail, count], index) => (
          <FadeIn key={page} index={index + 1} style={{ flexGrow: 1 }}>
            <Tile
              icon={icon}
              hue={hue}
              label={label}
              detail={detail}
              count={count}
              onPress={() =>
                router.push(page === 'fees' ? feesPage(student.id) : childPage(student.id, page))
              }
            />
          </FadeIn>
        ))}
      </TileGrid>
    </Section>
  );
}
