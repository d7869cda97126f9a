/*
 * Shows the payroll runs as cards, with the income tax bands and the way to the salary components
 * below them. Two queries feed the screen, one for runs and one for bands. Each sheet has its own
 * useSheet state, and those about a run are opened with the run whose button was pressed. A run
 * moves from DRAFT to APPROVED to PAID, and its status decides which button its card offers next.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { hr } from '@/client/endpoints/hr';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { oneOf, standsIn } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { inOnePiece } from '@/ui/words';
import { ComponentsSheet } from './ComponentsSheet';
import { ComputeSheet } from './ComputeSheet';
import { MarkPaidSheet } from './MarkPaidSheet';
import { PAYROLL, peopleIn, standingOf, type PayrollRun, type TaxBand } from './payroll';
import { runsQuery } from './queries';
import { RunSheet } from './RunSheet';
import { TaxBands } from './TaxBands';

/** The school's pay, month by month, and what every payslip is worked out with. */
export function PayrollScreen() {
  // Passed down as mayChange to the tax bands and as canEdit to the components sheet, so both
  // follow the same permission.
  const mayManage = useCan()('payroll:manage');
  // The same runsQuery is given to standsIn for approving and for marking paid, so those checks
  // and this list work from one query definition.
  const runs = useQuery(runsQuery);
  const bands = useQuery({
    queryKey: [...PAYROLL, 'bands'],
    queryFn: () => hr.taxBands<{ bands: TaxBand[] }>(),
  });
  // The sheets for computing and for components carry no value, which is why their show callbacks
  // ignore the first argument.
  const computing = useSheet();
  const reading = useSheet<PayrollRun>();
  // Approving and paying are also given oneOf(runs), unlike reading, which passes on only the
  // run's id and lets RunSheet fetch the rest.
  const approving = useSheet<PayrollRun>(oneOf(runs));
  const paying = useSheet<PayrollRun>(oneOf(runs));
  const components = useSheet();
  // One change serves every card, so the run's id travels with the reason in what is sent rather
  // than being fixed here. The lookUp test compares against that sent id and expects APPROVED.
  const approve = useChange(({ id, reason }: { id: string; reason: string }) => hr.approve(id, reason), {
    touches: [['hr']],
    lookUp: standsIn(runsQuery, (run, { id }) => run.id === id && run.status === 'APPROVED'),
    // Names the run that a given approval concerns, since the same change object is used for all
    // of them.
    about: ({ id }) => id,
    done: 'Approved.',
  });

  // A DRAFT run gets Approve, an APPROVED run gets Mark paid, and a run with another status, such
  // as PAID, keeps only Payslips. The sheets are rendered beside Screen instead of inside a card,
  // so one instance of each serves the whole list.
  return (
    <>
      <Screen title="Payroll" shows={[runs, bands]}>
        <View>
          <Reading
            of={runs}
            empty={{
              icon: 'money',
              title: 'No payroll yet',
              detail:
                'Run a month to see what it would cost. Nothing is written until you say so, and nothing is paid until somebody approves it.',
            }}
          >
            {({ items }) => (
              <LongList items={items}>
                {run => (
                  <RunCard run={run}>
                    <Button compact variant="outline" label="Payslips" onPress={() => reading.open(run)} />
                    {run.status === 'DRAFT' && (
                      <Button compact variant="tinted" label="Approve" onPress={() => approving.open(run)} />
                    )}
                    {run.status === 'APPROVED' && (
                      <Button compact label="Mark paid" onPress={() => paying.open(run)} />
                    )}
                  </RunCard>
                )}
              </LongList>
            )}
          </Reading>
        </View>
        <TaxBands reading={bands} mayChange={mayManage} />
        <Button variant="tinted" icon="sliders" label="Allowances and deductions" onPress={components.open} />
      </Screen>
      <Fab label="Run a month" onPress={computing.open} />

      {computing.show((_, close) => (
        <ComputeSheet onClose={close} />
      ))}
      {reading.show((run, close) => (
        <RunSheet runId={run.id} onClose={close} />
      ))}
      {approving.show((run, close) => (
        <ReasonSheet
          onClose={close}
          title={`Approve ${run.label}`}
          description={`${peopleIn(run)}, ${formatBirr(run.netTotal)} net. Approving locks the figures; after this the run can only be marked paid.`}
          confirmLabel="Approve the run"
          onConfirm={reason => approve.send({ id: run.id, reason })}
        />
      ))}
      {paying.show((run, close) => (
        <MarkPaidSheet run={run} onClose={close} />
      ))}
      {components.show((_, close) => (
        <ComponentsSheet canEdit={mayManage} onClose={close} />
      ))}
    </>
  );
}

/**
 * Lays out one run's figures and leaves the buttons to the caller through children, so the card
 * itself knows nothing of approving or paying. The totals are shown as they come; nothing is added
 * up here.
 */
function RunCard({ run, children }: { run: PayrollRun; children: ReactNode }) {
  const { label, grossTotal, taxTotal, pensionEmployeeTotal, pensionEmployerTotal, netTotal, paidAt } = run;
  // The pension line gives the employees' share first and the employer's after the slash. The paid
  // date is added to it only when paidAt is set, so an unpaid run ends with the second amount.
  return (
    <Card style={styles.run}>
      <View style={styles.line}>
        <Text variant="headline" style={styles.label}>
          {label}
        </Text>
        <Pill {...standingOf(run)} />
      </View>
      <Text variant="title3">{formatBirr(netTotal)}</Text>
      <Text variant="footnote" tone="secondary">
        {[
          peopleIn(run),
          inOnePiece(`gross ${formatBirr(grossTotal)}`),
          inOnePiece(`tax ${formatBirr(taxTotal)}`),
        ].join(' · ')}
      </Text>
      <Text variant="footnote" tone="secondary">
        {`Pension ${formatBirr(pensionEmployeeTotal)} / ${formatBirr(pensionEmployerTotal)}${
          paidAt ? ` · ${inOnePiece(`paid ${formatDate(paidAt)}`)}` : ''
        }`}
      </Text>
      <ButtonPair>{children}</ButtonPair>
    </Card>
  );
}

/**
 * The label takes the free width of its line, which pushes the status pill to the far end.
 */
const styles = StyleSheet.create({
  run: { marginBottom: space.md },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  label: { flex: 1 },
});
