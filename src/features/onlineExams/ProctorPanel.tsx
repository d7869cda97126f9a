/*
 * Takes a proctor from signing in to the exam site to handling the alerts of one exam. The answer
 * of connect picks the next step: two-step sign-in to set up, a code to type, or straight to the
 * exams. The connection itself is held in the examSite module, not in this state, so both must end
 * together when the page goes.
 */
import { useEffect, useState } from 'react';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Section } from '@/ui/Section';
import { useChange } from '@/ui/useChange';
import { connect, disconnect, sendCode, type ConnectionState, type SiteExam } from './examSite';
import { Alerts } from './Alerts';
import { useExamSite } from './OpenExamSite';
import { RunningExams } from './RunningExams';

/** Part of a proctor's work, from the phone. It signs in to the exam site for as long as the page is open. */
export function ProctorPanel() {
  const [state, setState] = useState<ConnectionState>('idle');
  const [exam, setExam] = useState<SiteExam | null>(null);
  // The effect does nothing on mount; disconnect is its cleanup and runs on unmount. It drops the
  // tokens and also makes a connect still waiting for its sign-in answer give 'idle' instead of
  // storing a connection nobody would close.
  useEffect(() => disconnect, []);
  const signIn = useChange(connect, { failed: 'Could not reach the exam site', onDone: setState });

  switch (state) {
    case 'idle':
      return (
        <Section
          plain
          title="Proctor from your phone"
          footer="See the exams running now and act on alerts. The full live grid is best on a computer."
        >
          <Button variant="tinted" icon="shield" label="Connect" busy={signIn.busy} onPress={signIn.run} />
        </Section>
      );
    case 'setup':
      return <SetUpFirst />;
    case 'code':
      // By the time this runs, sendCode has put the new access token into the connection, so the
      // exam list is asked for with it.
      return <Code onAccepted={() => setState('ready')} />;
    case 'ready':
      // Choosing an exam swaps the list for its alerts; going back sets null and mounts the list
      // again.
      return exam ? <Alerts exam={exam} onBack={() => setExam(null)} /> : <RunningExams onChoose={setExam} />;
  }
}

function SetUpFirst() {
  const site = useExamSite('Could not reach the exam site');
  return (
    <Section
      plain
      title="Proctor from your phone"
      footer="Staff on the exam site use two-step sign-in. Set it up once on the exam site, then come back and connect."
    >
      <Button
        variant="tinted"
        label="Set it up on the exam site"
        busy={site.busy}
        onPress={() => site.run('')}
      />
    </Section>
  );
}

const SHORTEST_CODE = 6;

function Code({ onAccepted }: { onAccepted: () => void }) {
  const [typed, setTyped] = useState('');
  // The same trimmed text is measured and sent: " 12345" has six characters but counts as five, so
  // the button stays disabled.
  const code = typed.trim();
  const confirm = useChange(() => sendCode(code), { failed: 'That code did not work', onDone: onAccepted });
  return (
    <Section plain title="Two-step sign-in">
      <Field
        label="6-digit code from your authenticator app"
        required
        keyboardType="number-pad"
        autoComplete="one-time-code"
        maxLength={8}
        autoFocus
        value={typed}
        onChangeText={setTyped}
      />
      <Button
        label="Continue"
        disabled={code.length < SHORTEST_CODE}
        busy={confirm.busy}
        onPress={confirm.run}
      />
    </Section>
  );
}
