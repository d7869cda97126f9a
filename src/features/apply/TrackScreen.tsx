/*
 * Looks up an application by its tracking code and shows what the school answers. The text in the
 * field and the code being looked up are separate states: the query key holds only the second, so
 * typing asks for nothing until lookUp takes the text over. From the result the application can be
 * opened again in the form.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { apply } from '@/client/endpoints/apply';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { Tracked, type TrackedApplication } from './Tracked';
import { useIsStaffAndClearAddressAfterwards } from './useIsStaffAndClearAddressAfterwards';

/**
 * The query and the button both hold to this: five characters leave the button off and the query
 * disabled.
 */
const SHORTEST_CODE = 6;

type TrackScreenProps = { school: string; initialCode?: string };

/** Where an application stands, for whoever holds its tracking code. */
export function TrackScreen(props: TrackScreenProps) {
  // What the office has looked up here goes with its session.
  return <Tracking key={String(useIsStaffAndClearAddressAfterwards())} {...props} />;
}

/**
 * Apart from TrackScreen so that the key there can discard its state: when the staff flag changes,
 * this mounts afresh with both states back at initialCode.
 */
function Tracking({ school, initialCode = '' }: TrackScreenProps) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const [typed, setTyped] = useState(initialCode);
  const [code, setCode] = useState(initialCode);
  // Retrying is off so that a mistyped code is reported after the first answer and not after
  // several more attempts.
  const tracking = useQuery({
    queryKey: ['apply', school, 'track', code],
    queryFn: () => apply.track<TrackedApplication>(school, code),
    enabled: code.length >= SHORTEST_CODE,
    retry: false,
  });
  const toForm = () => router.push(path('/apply', school));
  const reopen = ({ id }: TrackedApplication) => {
    // The phone may still know it as it was sent, when there was nothing to add.
    void cache.resetQueries({ queryKey: ['apply', school, id] });
    // The code goes along with the id because resuming an application takes both.
    router.push({ pathname: '/apply/[school]', params: { school, id, code } });
  };
  // A new code changes the query key, and that alone starts the request. The same code changes
  // nothing, so a refetch has to be asked for; isEnabled guards it, since refetch would run even
  // on a disabled query.
  const lookUp = () => {
    // The same code once more: the family wants to know what is new.
    if (typed.trim() === code && tracking.isEnabled) void tracking.refetch();
    setCode(typed.trim());
  };
  // Empty while fetching, so an old failure does not stand beside a running lookup.
  const failure = tracking.isFetching ? '' : tracking.error && errorText(tracking.error, t);

  // Tracked is keyed by the code, so nothing it holds for one application carries over to the
  // next.
  return (
    <Screen title="Check on an application" shows={[tracking]} gap="lg">
      <Text variant="callout" tone="secondary">
        Enter the tracking code you were given when you applied.
      </Text>
      <Card gap="lg">
        <Field
          label="Tracking code"
          placeholder="ABCD-EFGH-JKLM"
          letters="capital"
          returnKeyType="search"
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={lookUp}
        />
        <Button
          label="Look it up"
          disabled={typed.trim().length < SHORTEST_CODE}
          busy={tracking.isFetching}
          onPress={lookUp}
        />
        <Button variant="plain" label="Start a new application" onPress={toForm} />
      </Card>
      {!!failure && (
        <Banner
          tone="critical"
          title={
            failure === 'Application not found.'
              ? 'No application matches that code. Check it and try again.'
              : failure
          }
        />
      )}
      {tracking.data && (
        <Tracked key={code} school={school} code={code} application={tracking.data} onReopen={reopen} />
      )}
    </Screen>
  );
}
