/*
 * Shows where a school can be reached, its fixed subdomain and its own domains, and lets an
 * operator with `mayManage` change the latter. One query supplies the list, and the four changes
 * name its key in `touches`. Adding starts from the text field and checking from a domain block,
 * while serving and removing first open a sheet that asks for a reason. Successful changes write
 * to the one `message` banner above the list, and adding and checking put their errors there too.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CustomDomain } from '@/client/endpoints/cms';
import { platform } from '@/client/endpoints/platform';
import { errorText } from '@/client/errorText';
import { hostnameProblem, isServableDomainStatus, normaliseHostname } from '@/domain/customDomains';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { goneFrom, standsIn } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { DomainBlock } from './DomainBlock';

/**
 * The shape `read` asks of the endpoint. The subdomain is held apart from `domains`, so an empty
 * list still leaves one address to show.
 */
interface Addresses {
  /** Where the school answers whatever else it has. */
  subdomain: string;
  domains: CustomDomain[];
}

/**
 * One slot for the latest result: a new message replaces the old one, and until then the old one
 * stays, since nothing here sets it back to empty.
 */
type Message = { tone: 'positive' | 'caution' | 'critical'; text: string };

/** The web addresses of a school, which operators set up for it on a call. */
export function SchoolDomains({ schoolId, mayManage }: { schoolId: string; mayManage: boolean }) {
  const { t } = useI18n();
  // The school's id is part of the key, so the addresses of two schools are cached apart.
  const queryKey = ['platform', 'domains', schoolId];
  // Used as the query function and, through `readDomains`, by the look-ups of the changes. Those
  // call the endpoint itself and so do not judge by the cached list.
  const read = () => platform.domains<Addresses>(schoolId);
  const readDomains = async () => (await read()).domains;
  const addresses = useQuery({ queryKey, queryFn: read });
  const [typed, setTyped] = useState('');
  const [message, setMessage] = useState<Message>();
  // The id of the unfolded block. Holding one id rather than a flag for each domain means that
  // opening a second block folds the first.
  const [opened, setOpened] = useState<string>();
  const serving = useSheet<CustomDomain>();
  const removing = useSheet<CustomDomain>();

  const touches = [queryKey];
  /** The result stands above the addresses, where it can be read out on the call, and not in a toast. */
  const tell = async <Answer,>(answer: Promise<Answer>) => {
    try {
      // The `await` matters: returning the bare promise would leave the `try` before it rejects,
      // and the `catch` would not run.
      return await answer;
    } catch (error) {
      setMessage({ tone: 'critical', text: errorText(error, t) });
      // Thrown again so that `useChange` still sees a failure. Without it `tell` would resolve to
      // undefined, and an `onDone` that takes `hostname` out of the answer would break.
      throw error;
    }
  };
  // The text is sent as it was typed. The look-up normalises it before comparing it with the
  // listed hostnames, so that a mere difference in spelling does not hide a domain that was in
  // fact added.
  const add = useChange((hostname: string) => tell(platform.addDomain<CustomDomain>(schoolId, hostname)), {
    lookUp: standsIn(readDomains, ({ hostname }, sent) => hostname === normaliseHostname(sent)),
    touches,
    onDone: ({ hostname }, sent) => {
      setMessage({ tone: 'positive', text: `${hostname} added. Send the school its records.` });
      setTyped(now => (now === sent ? '' : now));
    },
  });
  const check = useChange(
    (id: string) => tell(platform.checkDomain<{ domain: CustomDomain; message: string }>(schoolId, id)),
    {
      touches,
      // The wording is the server's own. Only the tone is chosen here: a check that ends in
      // PENDING or FAILED is still a completed request, so it shows as caution and not as an
      // error.
      onDone: ({ domain, message: text }) =>
        setMessage({ tone: ['PENDING', 'FAILED'].includes(domain.status) ? 'caution' : 'positive', text }),
    },
  );
  // Not wrapped in `tell`, so a failure here is not written to the banner. The look-up asks for a
  // servable status as well as the id, because the domain is in the list before the change and
  // finding it there would prove nothing.
  const serve = useChange(
    ({ id, reason }: { id: string; reason: string }) =>
      platform.forceActivateDomain<CustomDomain>(schoolId, id, reason),
    {
      // The change is identified by its domain alone, whatever reason was written.
      about: ({ id }) => id,
      lookUp: standsIn(
        readDomains,
        (domain, { id }) => domain.id === id && isServableDomainStatus(domain.status),
      ),
      touches,
      onDone: ({ hostname }) =>
        setMessage({
          tone: 'caution',
          text: `${hostname} is being served without a DNS challenge. This is recorded against your account.`,
        }),
    },
  );
  // `hostname` is not sent to the endpoint, which gets the id and the reason. It travels along so
  // that `onDone` can name the address without needing anything from the answer.
  const remove = useChange(
    ({ id, reason }: { id: string; hostname: string; reason: string }) =>
      platform.removeDomain(schoolId, id, reason),
    {
      about: ({ id }) => id,
      lookUp: goneFrom(readDomains),
      touches,
      onDone: (_, { hostname }) => setMessage({ tone: 'positive', text: `${hostname} no longer answers.` }),
    },
  );

  // Derived from the text on each render and not kept in state, so the value that is judged cannot
  // fall behind the field.
  const hostname = normaliseHostname(typed);
  // A blank field has no problem to report, so no error shows before anything is typed. The Add
  // button has its own test for an empty hostname, because `problem` is null in that case too.
  const problem = typed.trim() ? hostnameProblem(hostname) : null;
  return (
    <Section plain title="Addresses">
      <Card style={styles.card}>
        <Text variant="footnote" tone="secondary">
          Set a school’s own domain up for them, on a call.
        </Text>
        {message && <Banner tone={message.tone} detail={message.text} />}
        <Reading of={addresses} loading={<Text tone="secondary">{t('common.loading')}</Text>}>
          {({ subdomain, domains }) => (
            <>
              <Text selectable>
                Always available: <Text style={styles.bold}>{subdomain}</Text>
              </Text>
              {!domains.length && <Text tone="secondary">This school has no domain of its own.</Text>}
              {domains.map(domain => (
                <DomainBlock
                  key={domain.id}
                  domain={domain}
                  isOpen={domain.id === opened}
                  onToggle={() => setOpened(domain.id === opened ? undefined : domain.id)}
                  manage={
                    mayManage && {
                      isChecking: check.isBusyWith(domain.id),
                      // Checking runs at once, while the next two only open their sheets, and
                      // nothing is sent until a reason is confirmed there.
                      onCheck: () => check.run(domain.id),
                      onServe: () => serving.open(domain),
                      onRemove: () => removing.open(domain),
                    }
                  }
                />
              ))}
              {mayManage && (
                <View style={styles.form}>
                  <Field
                    label="Add a domain for this school"
                    placeholder="www.yourschool.edu.et"
                    verbatim
                    keyboardType="url"
                    maxLength={253}
                    value={typed}
                    onChangeText={setTyped}
                    problem={problem}
                  />
                  <Button
                    variant="tinted"
                    label="Add"
                    disabled={!hostname || !!problem}
                    busy={add.busy}
                    onPress={() => add.run(typed)}
                  />
                </View>
              )}
            </>
          )}
        </Reading>
      </Card>

      {serving.show(({ id, hostname: name }, close) => (
        <ReasonSheet
          onClose={close}
          title="Serve without verifying"
          description={`${name} will be served, and given a certificate, without the confirmation record. Only do this when you have confirmed by other means that the school controls this domain. Your name and reason are recorded.`}
          confirmLabel="Serve it anyway"
          destructive
          placeholder="How was control of this domain confirmed?"
          onConfirm={reason => serve.send({ id, reason })}
        />
      ))}
      {removing.show(({ id, hostname: name }, close) => (
        <ReasonSheet
          onClose={close}
          title="Stop answering on this address"
          description={`${name} will stop working immediately for everyone.`}
          confirmLabel="Stop answering"
          destructive
          placeholder="Why is this address being removed?"
          onConfirm={reason => remove.send({ id, hostname: name, reason })}
        />
      ))}
    </Section>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  bold: { fontWeight: '600' },
  form: { gap: space.md, marginTop: space.sm },
});
