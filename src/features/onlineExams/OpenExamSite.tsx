import { onlineExams } from '@/client/endpoints/onlineExams';
import { openFoundPage } from '@/device/links';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { useChange } from '@/ui/useChange';

/** Opens the exam site in the browser, where the person is then signed in; with an exam, at that exam. */
export function useExamSite(failed: string) {
  return useChange(
    (examId: string) =>
      openFoundPage(
        onlineExams.sso(examId).then(({ url }) => url),
        { outside: true },
      ),
    { failed },
  );
}

export function OpenExamSite({ examId = '', label }: { examId?: string; label?: string }) {
  const t = useWebT('onlineExams');
  const site = useExamSite(t('unavailable'));
  return (
    <Button
      {...(examId ? { variant: 'tinted', compact: true } : { icon: 'shield' })}
      label={label ?? t('open')}
      busy={site.busy}
      onPress={() => site.run(examId)}
    />
  );
}
