import { useI18n } from '@/i18n/app';
import { dayIn } from '@/ui/calendar';
import { sentAt } from '@/ui/dates';
import { useToday } from '@/ui/now';

/** When something was sent, inside a `Text`: the time for as long as that is today, then the day. */
export function SentAt({ moment }: { moment: string }) {
  const { locale } = useI18n();
  return sentAt(moment, locale, dayIn(useToday()));
}
