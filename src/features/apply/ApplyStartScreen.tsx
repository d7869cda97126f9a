/*
 * Turns what a family types into a school's slug and opens that school's application form or its
 * tracking page with it. The slug is worked out from the typed text on every render, so the field
 * and both buttons rest on one piece of state and cannot disagree.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { SERVICE_DOMAIN } from '@/client/server';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { schoolSlug } from './schoolSlug';

/** Where a family without an account names the school. */
export function ApplyStartScreen() {
  const [typed, setTyped] = useState('');
  const slug = schoolSlug(typed);
  // Counted on the slug and not on the typed text, so both buttons stay off until schoolSlug
  // yields two characters or more.
  const isNamed = slug.length >= 2;
  return (
    <Screen title="Apply for a place" gap="lg">
      <Text variant="callout" tone="secondary">
        {`Type the school’s web address, or its short name — what stands before “.${SERVICE_DOMAIN}”. No account is needed.`}
      </Text>
      <Field
        label="School"
        placeholder="selam"
        verbatim
        inputMode="url"
        value={typed}
        onChangeText={setTyped}
      />
      <Button
        label="Start an application"
        disabled={!isNamed}
        onPress={() => router.push(path('/apply', slug))}
      />
      <Button
        variant="tinted"
        label="Check on an application"
        disabled={!isNamed}
        onPress={() => router.push(path('/apply', slug, 'track'))}
      />
    </Screen>
  );
}
