/*
 * Draws a day's scans as rows, each with an icon for the direction, a person, a line of detail and
 * a pill for the outcome. OUTCOMES turns the outcome code into words and colours, and detailOf
 * gathers the rest into one line. Rows appear in the order the items come in, so the heading
 * "Newest first" relies on the caller's order.
 */
import { formatDateTime } from '@/ui/dates';
import type { IconName } from '@/ui/Icon';
import { IconBadge } from '@/ui/Icon';
import { LongList } from '@/ui/LongList';
import { Person } from '@/ui/Person';
import { Pill } from '@/ui/Pill';
import { RowFrame } from '@/ui/Row';
import { Section } from '@/ui/Section';
import type { Tone } from '@/ui/tone';
import type { HueName } from '@/ui/tokens';
import { dotted, humanise, inOnePiece } from '@/ui/words';

/** One reading of a finger, a face or a card. */
export interface BiometricScan {
  id: string;
  /** "OUT" for those who leave. */
  direction: string;
  /**
   * A code such as "MATCHED", looked up in OUTCOMES. Codes not listed there are still drawn.
   */
  outcome: string;
  student: { name: string; studentNumber: string } | null;
  staff: { name: string; employeeNumber: string } | null;
  device: { name: string; location: string | null };
  scannedAt: string;
}

/**
 * The undefined in the type makes whoever looks up a code deal with one that is not listed.
 */
const OUTCOMES: { readonly [outcome: string]: { label: string; tone: Tone; hue: HueName } | undefined } = {
  MATCHED: { label: 'Marked', tone: 'positive', hue: 'green' },
  DUPLICATE: { label: 'Already marked', tone: 'neutral', hue: 'slate' },
  UNKNOWN: { label: 'Nobody matched', tone: 'critical', hue: 'rose' },
  NO_ENROLMENT: { label: 'Not on the roll', tone: 'caution', hue: 'amber' },
  OUTSIDE_TERM: { label: 'Day not collected', tone: 'neutral', hue: 'slate' },
};

/** Whom the readers saw on a day. */
export const Scans = ({ items }: { items: readonly BiometricScan[] }) => (
  <Section title="Newest first">
    <LongList items={items}>
      {scan => {
        // An outcome without an entry gets its own code in readable words, in neutral colours, so
        // a new code does not break the list.
        const { label, tone, hue } = OUTCOMES[scan.outcome] ?? {
          label: humanise(scan.outcome),
          tone: 'neutral',
          hue: 'slate',
        };
        // Anything but exactly "OUT" counts as arriving. detailOf makes the same test, so icon and
        // words agree.
        const icon: IconName = scan.direction === 'OUT' ? 'exit' : 'door';
        return (
          <RowFrame leading={<IconBadge icon={icon} hue={hue} size={30} />}>
            <Person
              name={scan.student?.name ?? scan.staff?.name ?? 'Nobody matched this reading'}
              detail={detailOf(scan)}
              pill={<Pill label={label} tone={tone} />}
            />
          </RowFrame>
        );
      }}
    </LongList>
  </Section>
);

/**
 * A reader with a location reads "Main gate (By the office)", and one whose location is null or
 * empty reads "Main gate". Being a const, this must be set before Scans first draws a row, which
 * holds because rows are drawn after the module has loaded.
 */
const detailOf = ({ student, staff, device, direction, scannedAt }: BiometricScan) =>
  dotted(
    student?.studentNumber,
    staff && `Staff ${staff.employeeNumber}`,
    device.location ? `${device.name} (${device.location})` : device.name,
    direction === 'OUT' ? 'leaving' : 'arriving',
    inOnePiece(formatDateTime(scannedAt)),
  );
