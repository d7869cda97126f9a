/*
 * Records a sanction, with its reason, against an existing incident. The kind, dates and details
 * are held here, while `ReasonSheet` collects the reason and passes it to `record.send`. From
 * there `body` checks and assembles the sanction, and `add` separates the reason from it again for
 * the request. The chosen kind also decides whether dates are asked for and whether the warning
 * about missed lessons appears.
 */
import { useState } from 'react';
import { wellbeing, type DisciplineIncident } from '@/client/endpoints/wellbeing';
import { FormError } from '@/client/formError';
import { utcDate } from '@/device/clock';
import { ACTION_KINDS } from '@/schemas/wellbeing';
import { Banner } from '@/ui/Banner';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { SelectField } from '@/ui/SelectField';
import { useSave } from '@/ui/useSave';
import { pupilOf, readIncident } from './behaviour';

type Kind = (typeof ACTION_KINDS)[number];
const KINDS = choicesOf(ACTION_KINDS);
/**
 * Kinds that run over days. This list controls both whether the date fields are drawn and whether
 * dates are sent, so the two cannot disagree.
 */
const DATED: readonly Kind[] = ['DETENTION', 'SUSPENSION', 'EXCLUSION', 'COMMUNITY_SERVICE'];

type SanctionSheetProps = { incident: DisciplineIncident; onClose: () => void };

/** Records what follows from an incident for the child. */
export function SanctionSheet({ incident, onClose }: SanctionSheetProps) {
  const [kind, setKind] = useState<Kind>('DETENTION');
  const [startsOn, setStartsOn] = useState(() => utcDate());
  const [endsOn, setEndsOn] = useState<string | null>(null);
  const [details, setDetails] = useState('');
  const isDated = DATED.includes(kind);

  const record = useSave({
    list: {
      queryKey: ['wellbeing', 'incident', incident.id, 'actions'],
      // There is no separate call for the actions here, so they are taken from a fresh read of the
      // incident. The incident's id in the key keeps one incident's actions apart from another's.
      queryFn: async () => (await readIncident(incident)).actions,
    },
    // Details shorter than three characters after trimming throw before any request is built.
    // Dates stay in state when the kind changes to an undated one, so they are spread in only
    // while `isDated` holds; a missing end goes out as undefined, not null.
    body: (reason: string) => {
      if (details.trim().length < 3) throw new FormError('Write what it involves.');
      return {
        ...{ kind, details: details.trim(), reason },
        ...(isDated && { startsOn, endsOn: endsOn ?? undefined }),
      };
    },
    // The reason travels as its own argument, so it is taken out of the sanction first.
    add: ({ reason, ...sanction }) => wellbeing.addAction(incident.id, sanction, reason),
    // `body` has already trimmed the details, so they are compared as they are.
    isIt: (added, sent) => added.kind === sent.kind && added.details === sent.details,
    touches: [['wellbeing']],
    done: ['Recorded', 'The family can see it and confirm they have been told.'],
    waits: true,
  });
  return (
    <ReasonSheet
      onClose={onClose}
      title="Record a sanction"
      about={pupilOf(incident)}
      description="This is where the school's judgement lands on a child. The reason is kept with it and is what makes the decision reviewable."
      confirmLabel="Record it"
      onConfirm={record.send}
    >
      <SelectField label="What was decided" options={KINDS} value={kind} onChange={setKind} />
      {isDated && (
        <>
          <DateField
            label="From"
            value={startsOn}
            onChange={day => {
              // A sanction that has dates must have a start, so clearing this field is ignored.
              if (!day) return;
              setStartsOn(day);
              // Keeps the end from falling before the start: with an end on the 5th, moving the
              // start to the 8th clears it, while moving it to the 5th leaves a one-day span. The
              // days are compared as text, which relies on a year-first, zero-padded form.
              if (endsOn && endsOn < day) setEndsOn(null);
            }}
          />
          <DateField
            label="Until"
            hint="Leave empty for a single day."
            minimum={startsOn}
            clearable
            value={endsOn}
            onChange={setEndsOn}
          />
        </>
      )}
      <Field
        label="What it involves"
        required
        hint="What the child and the family are being told."
        placeholder="One hour after school each day this week, in the library."
        multiline
        maxLength={2000}
        value={details}
        onChangeText={setDetails}
      />
      {(kind === 'SUSPENSION' || kind === 'EXCLUSION') && (
        <Banner
          tone="critical"
          title="This keeps a child out of lessons"
          detail="Their attendance shows the days as excused rather than absent, and the family must be told in person as well as here."
        />
      )}
    </ReasonSheet>
  );
}
