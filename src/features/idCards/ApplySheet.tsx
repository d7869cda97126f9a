/*
 * Collects the reason, place, day and details of an application for a new card and sends them,
 * either for a child or for the person themselves. The form lives with the caller: each edit goes
 * up through `onChange` and comes back as `application`. Closing the sheet therefore leaves the
 * draft alone, while a successful sending resets it and then closes.
 */
import type { Form } from '@/client/adapter';
import { idCards } from '@/client/endpoints/idCards';
import { localDate } from '@/device/clock';
import { useWebT } from '@/i18n/web';
import { ID_CARD_REQUEST_REASONS } from '@/schemas';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { FieldFrame } from '@/ui/FieldFrame';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { applicationQuery } from './holderCard';

interface ApplicationForm {
  reason: Form<'idCardApply'>['reason'];
  place: string;
  happenedOn: string | null;
  details: string;
}

/**
 * The starting form, and what the caller is handed back after sending. A reason is chosen from the
 * start, so there is no state without one.
 */
export const NOTHING_YET: ApplicationForm = { reason: 'LOST', place: '', happenedOn: null, details: '' };

type ApplySheetProps = {
  /** Whose card it is; none for one's own. */
  child?: { id: string; name: string };
  application: ApplicationForm;
  onChange: (application: ApplicationForm) => void;
  onClose: () => void;
};

/** Tells the office why a new card is needed. */
export function ApplySheet({ child, application, onChange, onClose }: ApplySheetProps) {
  const t = useWebT('idCard');
  const { reason, place, happenedOn, details } = application;
  // Builds the whole form from the one last rendered plus the changed fields, because `onChange`
  // takes a complete form and not a part of one.
  const change = (changed: Partial<ApplicationForm>) => onChange({ ...application, ...changed });
  const send = useSave({
    list: applicationQuery(child?.id),
    // Optional answers left empty go out as undefined: a place of three spaces trims to '' and is
    // left unset, and a day of null is treated likewise.
    body: () => ({
      reason,
      place: place.trim() || undefined,
      happenedOn: happenedOn ?? undefined,
      details: details.trim() || undefined,
    }),
    // The same `child` that picks the list of applications above picks the endpoint here; the two
    // must go together, or the new application would be sought in somebody else's list.
    add: sent => (child ? idCards.applyForChild(child.id, sent) : idCards.apply(sent)),
    // Recognises an application by being pending and having the same reason. Place, day and
    // details are not compared.
    isIt: (request, sent) => request.status === 'PENDING' && request.reason === sent.reason,
    touches: [['id-cards']],
    done: [t('sent'), t('sentBody')],
    failed: t('applyFailed'),
    onDone: () => {
      onChange(NOTHING_YET);
      onClose();
    },
  });
  return (
    <Sheet
      onClose={onClose}
      title={t('applyTitle')}
      subtitle={child ? t('applyBodyChild', { name: child.name }) : t('applyBody')}
      footer={<Button label={t('send')} busy={send.busy} onPress={send.run} />}
    >
      <FieldFrame label={t('reasonLabel')}>
        <Segmented
          options={ID_CARD_REQUEST_REASONS.map(value => ({ value, label: t(`reason.${value}`) }))}
          value={reason}
          onChange={value => change({ reason: value })}
        />
      </FieldFrame>
      <Field
        label={t('place')}
        hint={t('placeHint')}
        maxLength={200}
        value={place}
        onChangeText={text => change({ place: text })}
      />
      <DateField
        clearable
        label={t('when')}
        maximum={localDate()}
        value={happenedOn}
        onChange={day => change({ happenedOn: day })}
      />
      <Field
        multiline
        label={t('details')}
        maxLength={1000}
        value={details}
        onChangeText={text => change({ details: text })}
      />
    </Sheet>
  );
}
