/*
 * Hands the ID card section to MeScreen as its child.
 */
import { MyIdCardSection } from '@/features/idCards/MyIdCardSection';
import { MeScreen } from '@/shell/Me';

export default function Me() {
  return (
    <MeScreen>
      <MyIdCardSection />
    </MeScreen>
  );
}
