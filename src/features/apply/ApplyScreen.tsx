/*
 * Carries an application from looking up what the phone has saved to the card shown after sending.
 * Two queries feed it: the school's intake, and the saved application once its id and code are
 * known. The screen first settles failures, then waiting, then a closed intake, and only then
 * draws the form. Which step shows follows from the progress in the application unless the family
 * has moved by hand. The steps report back through callbacks that change saved and step here.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { apply } from '@/client/endpoints/apply';
import { errorText } from '@/client/errorText';
import { useFormTicket } from '@/client/formTickets';
import { ApiError } from '@/client/http';
import { forget, recall, type SavedApplication } from '@/client/savedApplication';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Failed } from '@/ui/Failed';
import { formatBirr } from '@/ui/money';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { applicationKey, SENT_STATUSES, type Intake, type PublicApplication } from './application';
import { DocumentStep } from './DocumentStep';
import { LaterStep } from './LaterStep';
import { Places } from './Places';
import { KnownChild, NewChild } from './StepOne';
import { StepProgress } from './StepProgress';
import type { MiddleStep } from './steps';
import { Submitted } from './Submitted';
import { useIsStaffAndClearAddressAfterwards } from './useIsStaffAndClearAddressAfterwards';
import { forgetTyped, formOf } from './useTyped';

/**
 * A link brings id and code together; one without the other is ignored below.
 */
type ApplyScreenProps = { school: string } & Partial<Pick<SavedApplication, 'id' | 'code'>>;

/**
 * A family's application to one school, from the first name to the sent card: the one that `id` and `code` open, else
 * the one that this phone has begun.
 */
export function ApplyScreen(place: ApplyScreenProps) {
  // A change of this value changes the key, so React throws away the old Application with its
  // saved record and step and mounts a new one, which looks on the phone again.
  const isStaff = useIsStaffAndClearAddressAfterwards();
  // What the office has on this page goes with its session, also where the page stays open.
  return <Application key={String(isStaff)} {...place} isStaff={isStaff} />;
}

function Application({ school, id, code, isStaff }: ApplyScreenProps & { isStaff: boolean }) {
  useFormTicket();
  const { t } = useI18n();
  /** Not known until the phone has looked. */
  const [saved, setSaved] = useState<SavedApplication | null>();
  // Undefined means that nobody has moved by hand yet, and the step is then worked out from the
  // application's own progress.
  const [step, setStep] = useState<number>();
  useEffect(() => {
    void recall(school, isStaff).then(begun => {
      // A link wins only if it names an application other than the one begun on this phone. If the
      // ids agree, the phone's own record is kept; if the phone has none, begun?.id is undefined
      // and the link is used.
      const isOther = id && code && begun?.id !== id;
      setSaved(isOther ? { id, code, school, isByStaff: isStaff, isLookedUp: true } : begun);
    });
  }, [school, id, code, isStaff]);

  // Read whether or not an application is saved, since the fee and the later steps use the intake
  // too.
  const intakes = useQuery({
    queryKey: ['apply', school, 'intake'],
    queryFn: () => apply.intake<{ cycle: Intake | null }>(school),
    retry: false,
  });
  // While there is no saved application the query is disabled, so the placeholder key and the
  // empty strings below never lead to a request.
  const reading = useQuery({
    queryKey: saved ? applicationKey(saved) : ['apply', school, 'none'],
    queryFn: () => apply.resume<PublicApplication>(school, saved?.id ?? '', saved?.code ?? ''),
    enabled: !!saved,
    retry: false,
  });
  // Tied to saved, so the form never works on an application without the id and code that its
  // steps need for saving.
  const application = saved ? reading.data : undefined;

  // With a code the tracking page opens for that application; without one the parameter is left
  // out altogether.
  const track = (code?: string) =>
    router.push({ pathname: '/apply/[school]/track', params: { school, ...(code && { code }) } });
  // The first save gives the screen its id and code. Setting the step by hand here fixes where the
  // family goes next: on to 2 when isAll is true, otherwise still at 1.
  const firstSaved = (next: SavedApplication, isAll: boolean) => {
    setSaved(next);
    setStep(isAll ? 2 : 1);
  };
  /** A late answer takes nobody along who has gone back meanwhile. */
  const goOnFrom = (from: number) => setStep(at => ((at ?? from) === from ? from + 1 : at));
  // What forget returns becomes the current application, so this may lead to another one already
  // begun instead of a blank form. Only where it returns nothing is the typed text of the old one
  // dropped. Clearing the step lets the next application open at its own place, not at the old
  // one's.
  const startAnother = async () => {
    const begun = saved ? await forget(saved, isStaff) : null;
    if (saved && !begun) forgetTyped(formOf(saved));
    setSaved(begun);
    setStep(undefined);
  };

  // Takes over the page only when there is no intake at all; a failed refresh with earlier data on
  // hand goes unnoticed. During a retry isFetching is true, so the loading view below shows
  // instead of the old error.
  if (intakes.error && !intakes.data && !intakes.isFetching) {
    return (
      <Screen title="Apply">
        <StateView
          icon="warning"
          title={errorText(intakes.error, t)}
          detail="Check the school’s address and try again."
          action={{ label: t('common.retry'), onPress: () => void intakes.refetch() }}
        />
      </Screen>
    );
  }
  // The code stays visible here, as it is still the family's way back if the failure passes.
  if (saved && reading.error && !application && !reading.isFetching) {
    // Only a 404 offers to start afresh. After other failures the application may well exist, so
    // there is nothing but the retry.
    const isGone = reading.error instanceof ApiError && reading.error.statusCode === 404;
    return (
      <Screen title="Apply" gap="lg">
        <TrackingCode code={saved.code} />
        <Failed error={reading.error} retry={reading.refetch} />
        {isGone && <Button variant="plain" label="Apply for another child" onPress={startAnother} />}
      </Screen>
    );
  }
  // Undefined means the phone has not answered yet and null that it has nothing, so only the
  // former waits. This must stay below the two error branches: a failed query has no data either
  // and would otherwise load for ever.
  if (saved === undefined || !intakes.data || (saved && !application)) {
    return (
      <Screen title="Apply">
        <StateView loading />
      </Screen>
    );
  }
  const intake = intakes.data.cycle;
  // A closed intake stops only newcomers. Somebody with a saved application goes on, which is why
  // intake can be null in the steps below.
  if (!intake && !saved) {
    return (
      <Screen title="Apply">
        <StateView
          icon="door"
          title="Applications are closed"
          detail="This school is not taking applications at the moment. If you have already applied, you can still check on it with your tracking code."
          action={{ label: 'Track an application', onPress: () => track() }}
        />
      </Screen>
    );
  }

  // With completedStep 3 the family lands on step 4, and with 6 on 6, because the sum of 7 is
  // capped at the last step. A step chosen by hand comes first, and with no application it is 1.
  const now = application ? (step ?? Math.min(6, application.completedStep + 1)) : 1;
  const isSent = !!application && SENT_STATUSES.includes(application.status);
  const trackingCode = saved && <TrackingCode code={saved.code} />;
  // Without an intake this is NaN, and NaN > 0 is false, so the fee text stays away just as it
  // does for a fee of 0.
  const fee = Number(intake?.applicationFee);
  // A sent application shows its card in place of the steps. Otherwise 1 is the child, 6 the
  // documents, and 2 to 5 share LaterStep, whose key makes React start each of them with fresh
  // state. Its onNext names the step it was made for: if step 3 finishes saving after the family
  // has gone back to 2, goOnFrom(3) leaves them at 2.
  return (
    <Screen title={application?.studentName || intake?.name || 'Apply'} gap="lg">
      <Text variant="callout" tone="secondary">
        {application
          ? 'Everything is saved as you go. You can close this and come back with your tracking code.'
          : intake?.description ||
            'Six short steps. Each one saves on its own, so you can stop and come back.'}
      </Text>
      {fee > 0 && (
        <Text variant="callout" tone="secondary">
          {`There is an application fee of ${formatBirr(fee)}. The school will tell you how to pay it.`}
        </Text>
      )}
      {intake && !application && <Places intake={intake} />}
      {application?.status === 'WITHDRAWN' && (
        <Button variant="tinted" label="Apply for another child" onPress={startAnother} />
      )}

      {isSent ? (
        <>
          {trackingCode}
          <Submitted
            application={application}
            onTrack={() => track(application.trackingCode)}
            onAnother={startAnother}
          />
        </>
      ) : (
        <>
          <StepProgress step={now}>{trackingCode}</StepProgress>
          {saved && application ? (
            now === 1 ? (
              <KnownChild saved={saved} application={application} onSaved={firstSaved} />
            ) : now === 6 ? (
              <DocumentStep
                saved={saved}
                application={application}
                intake={intake}
                onBack={() => setStep(5)}
              />
            ) : (
              <LaterStep
                key={now}
                saved={saved}
                application={application}
                step={now as MiddleStep}
                intake={intake}
                onBack={() => setStep(now - 1)}
                onNext={() => goOnFrom(now)}
              />
            )
          ) : (
            intake && <NewChild {...{ school, isStaff, intake }} onSaved={firstSaved} />
          )}
        </>
      )}
      <Button
        compact
        variant="plain"
        label="Already applied? Check on an application"
        style={{ paddingHorizontal: 0 }}
        onPress={() => track()}
      />
    </Screen>
  );
}

/**
 * Needs the code alone, so it can also be shown when the application itself could not be read.
 */
const TrackingCode = ({ code }: { code: string }) => (
  <Banner
    icon="key"
    title={`Your tracking code is ${code}`}
    detail="Write it down — it is how you come back to this application and how you check on it later."
  />
);
