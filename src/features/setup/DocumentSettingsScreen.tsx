import { ReportCardDesignSection } from '@/features/reportCardDesign/ReportCardDesignSection';
import { Screen } from '@/ui/Screen';

/** How the papers look that the school gives out. */
export const DocumentSettingsScreen = () => (
  <Screen title="Official documents">
    <ReportCardDesignSection />
  </Screen>
);
