/*
 * Shows one card with its drawing and the actions that its status allows. The drawing is fetched
 * here, by the id of the row; the actions are handed to the caller, which also says which of them
 * are under way. `NEXT` decides which of `STEPS` become buttons, and without `canUpdate` neither
 * these nor the button for a lost card appear.
 */
import { useQuery } from '@tanstack/react-query';
import { idCards, type IdCardRow, type IdCardStatus, type IdCardStep } from '@/client/endpoints/idCards';
import { ID_CARD_STATUS_LABELS } from '@/schemas';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Reading } from '@/ui/Reading';
import { Sheet } from '@/ui/Sheet';
import { dotted } from '@/ui/words';
import { CardPreview } from './CardPreview';

/**
 * The buttons follow this order, whatever the order in `NEXT`. A pending card gets the first two;
 * a delivered or lost one has no entry in `NEXT` and so gets none.
 */
export const STEPS = [
  { status: 'PRINTED', label: 'Mark printed' },
  { status: 'READY', label: 'Mark ready (tells them)' },
  { status: 'DELIVERED', label: 'Mark delivered' },
] as const;

/** What the next steps of a card can be. */
const NEXT: Partial<Record<IdCardStatus, readonly IdCardStep[]>> = {
  PENDING: ['PRINTED', 'READY'],
  PRINTED: ['READY'],
  READY: ['DELIVERED'],
};

type CardSheetProps = {
  row: IdCardRow;
  onClose: () => void;
  canUpdate: boolean;
  onMove: (status: IdCardStep) => void;
  onLost: () => void;
  onShare: () => void;
  isSharing: boolean;
  /**
   * Asked per status, since a pending card shows two step buttons and just the one that was
   * pressed should look busy.
   */
  isMovingTo: (status: IdCardStep) => boolean;
  isLosing: boolean;
};

/** One card: how it looks and what comes next for it. */
export function CardSheet({ row, onClose, canUpdate, onMove, onLost, onShare, ...underWay }: CardSheetProps) {
  const { id, name, number, detail, hasPhoto, status } = row;
  const drawn = useQuery({
    queryKey: ['id-cards', 'drawn', id],
    // Rendering takes a list of ids, so a single card is asked for as a list of one. An empty
    // answer becomes null because React Query does not accept undefined as data; the sheet then
    // simply draws no card.
    queryFn: async () => (await idCards.render([id])).items[0] ?? null,
  });
  return (
    <Sheet onClose={onClose} title={name} subtitle={dotted(number, detail, ID_CARD_STATUS_LABELS[status])}>
      <Reading of={drawn} loading={2}>
        {card => card && <CardPreview {...card} />}
      </Reading>
      {!hasPhoto && (
        <Banner
          tone="caution"
          icon="camera"
          title="No photo yet"
          detail="Add one on their record before printing."
        />
      )}
      {status !== 'LOST' && (
        <Button label="Save as PDF" icon="download" busy={underWay.isSharing} onPress={onShare} />
      )}
      {canUpdate &&
        STEPS.filter(step => NEXT[status]?.includes(step.status)).map(step => (
          <Button
            key={step.status}
            variant="tinted"
            label={step.label}
            busy={underWay.isMovingTo(step.status)}
            onPress={() => onMove(step.status)}
          />
        ))}
      {canUpdate && status !== 'PENDING' && status !== 'LOST' && (
        <Button variant="destructive" label="Record as lost" busy={underWay.isLosing} onPress={onLost} />
      )}
    </Sheet>
  );
}
