/*
 * Lists the addresses on which a school's website answers and lets the school add, check, promote
 * and remove domains of its own. One query supplies everything shown, and each change names that
 * query's key in touches. Promoting and removing first open a sheet for a reason, whereas checking
 * and adding run at once. Adding, promoting and removing also carry a lookUp that reads the
 * domains afresh to see whether the change stands.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { cms, type CustomDomain } from '@/client/endpoints/cms';
import { hostnameProblem, isServableDomainStatus, normaliseHostname } from '@/domain/customDomains';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CopyButton } from '@/ui/CopyButton';
import { Field } from '@/ui/Field';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { goneFrom, standsIn } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { DomainCard } from './DomainCard';

interface SiteAddresses {
  /** The school's name under the service's domain, which always answers. */
  subdomain: string;
  /** The host that search engines are told is the site's own. */
  canonicalHost: string;
  domains: CustomDomain[];
}

/**
 * Kept outside the component so that the screen's query, readDomains and touches share one key and
 * one function.
 */
const domainsQuery = { queryKey: ['cms', 'domains'], queryFn: () => cms.domains<SiteAddresses>() };
const touches = [domainsQuery.queryKey];
/**
 * Calls the query function directly and so goes past the query cache: a lookUp sees the list as
 * the server has it now, not the copy on screen.
 */
const readDomains = async () => (await domainsQuery.queryFn()).domains;

/**
 * The hostname is not sent with the request. It travels along so that the message after a removal
 * can name the domain, which by then is no longer in the list.
 */
type Step = Pick<CustomDomain, 'id' | 'hostname'> & { reason: string };

/** Where the school's website answers. */
export function DomainScreen() {
  const toast = useToast();
  const addresses = useQuery(domainsQuery);
  const promoting = useSheet<CustomDomain>();
  // The sheet is drawn outside Reading, where subdomain is not in scope, so the permanent address
  // is stored together with the domain when the sheet opens.
  const removing = useSheet<CustomDomain & { subdomain: string }>();
  // There is no fixed success message, because a check can be answered and still find the domain
  // not working. The status that comes back picks the kind of toast, and the server's own message
  // is its text.
  const check = useChange((id: string) => cms.checkDomain<{ domain: CustomDomain; message: string }>(id), {
    touches,
    failed: 'Not checked',
    onDone: ({ domain, message }) =>
      isServableDomainStatus(domain.status) ? toast.success(message) : toast.error(message),
  });
  // The change is recognised as made when the domain with this id is marked primary in a fresh
  // reading of the list.
  const promote = useChange(({ id, reason }: Step) => cms.makeDomainPrimary(id, reason), {
    about: ({ id }) => id,
    lookUp: standsIn(readDomains, (domain, { id }) => domain.id === id && domain.isPrimary),
    touches,
    done: 'That is now the main address for this site',
  });
  const remove = useChange(({ id, reason }: Step) => cms.removeDomain(id, reason), {
    about: ({ id }) => id,
    lookUp: goneFrom(readDomains),
    touches,
    done: (_, { hostname }) => `${hostname} no longer answers`,
  });
  // One check object serves all the cards. It is run with the domain's id, and isBusyWith is asked
  // about that same id, so that a card can tell its own check from that of another.
  return (
    <Screen title="Address" shows={[addresses]} gap="lg">
      <Text variant="footnote" tone="secondary">
        Where your website answers. Your school always keeps its address on our domain; you can add your own
        as well.
      </Text>
      <Reading of={addresses}>
        {({ subdomain, canonicalHost, domains }) => (
          <>
            <Card style={styles.card}>
              <Text variant="headline" role="heading">
                Your permanent address
              </Text>
              <Text variant="footnote" tone="secondary">
                Ours, and always working. Keep using it on letters and printed material.
              </Text>
              <View style={styles.address}>
                <Text selectable style={styles.host}>
                  {subdomain}
                </Text>
                <CopyButton compact repeats variant="plain" text={subdomain} />
              </View>
              {canonicalHost !== subdomain && (
                <Text variant="footnote" tone="secondary">
                  {`Search engines are told that ${canonicalHost} is this site’s main address. This one keeps working and always will.`}
                </Text>
              )}
            </Card>
            {domains.map(domain => (
              <DomainCard
                key={domain.id}
                domain={domain}
                checking={check.isBusyWith(domain.id)}
                onCheck={() => check.run(domain.id)}
                onMakePrimary={() => promoting.open(domain)}
                onRemove={() => removing.open({ ...domain, subdomain })}
              />
            ))}
            <NewDomain />
          </>
        )}
      </Reading>
      {promoting.show(({ id, hostname }, close) => (
        <ReasonSheet
          onClose={close}
          title="Make this the main address"
          description={`Search engines will treat ${hostname} as this site’s real address, and links the site prints about itself will use it. Every other address keeps working.`}
          confirmLabel="Make it the main address"
          placeholder="Why is the main address changing?"
          onConfirm={reason => promote.send({ id, hostname, reason })}
        />
      ))}
      {removing.show(({ id, hostname, subdomain }, close) => (
        <ReasonSheet
          onClose={close}
          title="Stop answering on this address"
          description={`${hostname} will stop working immediately. Anyone who has bookmarked it, and every search result pointing at it, will get nothing. Your address at ${subdomain} is unaffected.`}
          confirmLabel="Stop answering"
          destructive
          placeholder="Why is this address being removed?"
          onConfirm={reason => remove.send({ id, hostname, reason })}
        />
      ))}
    </Screen>
  );
}

/**
 * Keeps its own text, so typing here does not render the whole screen again. The new domain
 * appears as a card above once the screen's query has been read again.
 */
function NewDomain() {
  const [typed, setTyped] = useState('');
  // The field keeps the text exactly as typed; the normalised form is worked out on each render
  // and serves only for checking, so the text does not change under the cursor.
  const hostname = normaliseHostname(typed);
  // An empty or blank field reports no problem, so no error greets someone who has typed nothing.
  // The button is still disabled then if the normalised name is empty.
  const problem = typed.trim() ? hostnameProblem(hostname) : null;
  // The text is sent as typed, so lookUp has to normalise it before comparing it with the
  // hostnames in the list; otherwise a name typed in another form would not be matched. For the
  // same reason onDone compares the raw text: if "a.edu.et" was sent and the field now holds
  // "b.edu.et", the field keeps the second name, and only an unchanged one is cleared.
  const add = useChange((text: string) => cms.addDomain<CustomDomain>(text), {
    lookUp: standsIn(readDomains, (domain, text) => domain.hostname === normaliseHostname(text)),
    touches,
    // Names the domain as the server returned it, which may differ from what was typed.
    done: added => [`${added.hostname} added`, 'Add the records shown to finish.'],
    failed: 'Not added',
    // Another name may have been typed meanwhile.
    onDone: (_, sent) => setTyped(now => (now === sent ? '' : now)),
  });
  return (
    <Card style={styles.card}>
      <Text variant="headline" role="heading">
        Add your own domain
      </Text>
      <Text variant="footnote" tone="secondary">
        A domain your school already owns, such as www.yourschool.edu.et. Buy it from a registrar first — we
        do not sell domains.
      </Text>
      <Field
        label="Domain name"
        hint="The address on its own — no https://, no slash at the end."
        placeholder="www.yourschool.edu.et"
        verbatim
        keyboardType="url"
        maxLength={253}
        problem={problem}
        value={typed}
        onChangeText={setTyped}
      />
      <Button
        label="Add domain"
        disabled={!hostname || !!problem}
        busy={add.busy}
        onPress={() => add.run(typed)}
      />
      <Text variant="footnote" tone="secondary">
        Adding a domain here changes nothing on its own. We will show you the records to add at whoever
        manages your domain, and the address starts working once we can see them.
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  address: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.sm },
  host: { flexGrow: 1, flexShrink: 1 },
});
