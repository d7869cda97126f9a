import { ConductRating } from '@/domain/academic';
import { entryOf } from '@/domain/words';
import { useI18n } from '@/i18n/app';
import { useWebT, type WebTranslate } from '@/i18n/web';
import { humanise } from '@/ui/words';

/** Names a code of the server as families read it; one that the app doesn't know yet in plain words. */
export function useEnumLabel() {
  const { t } = useI18n();
  const shared: WebTranslate<'portal.enums'> = useWebT('portal.enums');
  return (code: string | null | undefined): string => {
    const grade = entryOf(ConductRating, code ?? '');
    if (grade) return t(`conduct.${grade}`);
    return code && shared.has(code) ? shared(code as 'PRESENT') : humanise(code);
  };
}
