import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { InSight } from '@/ui/InSight';
import type { Action } from '@/ui/Section';

export type FormProblemProps = {
  /** Why the form could not be sent; none while there is nothing to say. */
  error: Error | null;
  action?: Action;
};

/** Says why a form could not be sent. It scrolls into sight, for it may stand a page away from the button. */
export const FormProblem = ({ error, ...rest }: FormProblemProps) =>
  error && <Problem error={error} {...rest} />;

function Problem({ error, action }: { error: Error; action?: Action }) {
  const { t } = useI18n();
  const words = errorText(error, t);
  if (!words) return null;
  return (
    <InSight when>
      <Banner tone="critical" title={words} action={action} />
    </InSight>
  );
}
