import { useWebT, type WebTranslate } from '@/i18n/web';
import { humanise } from '@/ui/format';

/** Names a code of the server as families read it; one that the app doesn't know yet in plain words. */
export function useEnumLabel() {
  const t: WebTranslate<'portal.enums'> = useWebT('portal.enums');
  return (code: string | null | undefined): string =>
    code && t.has(code) ? t(code as 'PRESENT') : humanise(code);
}
