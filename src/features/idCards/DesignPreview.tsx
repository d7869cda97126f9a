import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { idCards, type IdCardAudience } from '@/client/endpoints/idCards';
import type { IdCardDesign } from '@/schemas';
import { Reading } from '@/ui/Reading';
import { space } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useLatest } from '@/ui/useLatest';
import { CardPreview } from './CardPreview';
import type { CardSide } from './designCopy';

type DesignPreviewProps = {
  designId: string;
  audience: IdCardAudience;
  design: IdCardDesign;
  /** The side that is seen first. */
  side: CardSide;
  small?: boolean;
};

/** A card as the school would print it in the design as it stands once nothing has been changed for a moment. */
export function DesignPreview({ designId, audience, design, side, small }: DesignPreviewProps) {
  const settled = useDebounced(design, 400);
  const preview = useQuery({
    queryKey: ['id-cards', 'designer-preview', designId, settled],
    queryFn: () => idCards.preview(audience, settled),
    // Each change makes another pair of drawings, with photographs in them.
    gcTime: 60_000,
  });
  const shown = useLatest(preview.data);
  return (
    <>
      {shown && (
        <CardPreview
          front={shown[side]}
          back={shown[side === 'front' ? 'back' : 'front']}
          orientation={design.orientation}
          small={small}
        />
      )}
      {/* The last card stays; why there is no newer one stands below it. */}
      <Reading of={preview} inForm failed="The card cannot be shown like this" loading={shown ? null : 2} />
      {small && preview.isError && <View style={{ height: space.md }} />}
    </>
  );
}
