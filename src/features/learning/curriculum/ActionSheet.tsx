/*
 * Lists the actions it is given as rows in a sheet, where a tap closes the sheet and then runs the
 * action.
 */
import type { IconName } from '@/ui/Icon';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';

/**
 * The title also serves as the row's key, so titles must differ within one sheet.
 */
export type SheetAction = { icon: IconName; title: string; destructive?: true; onPress: () => void };

type ActionSheetProps = {
  title: string;
  subtitle?: string;
  /**
   * Entries of false are skipped, which lets a caller write a condition in front of an action.
   */
  actions: readonly (SheetAction | false)[];
  onClose: () => void;
};

/** What can be done with something that was tapped. Any of it closes the sheet. */
export const ActionSheet = ({ actions, onClose, ...names }: ActionSheetProps) => (
  <Sheet {...names} onClose={onClose}>
    <Section>
      {actions.map(
        action =>
          action && (
            <Row
              key={action.title}
              icon={action.icon}
              hue={action.destructive ? 'rose' : 'blue'}
              title={action.title}
              destructive={action.destructive}
              onPress={() => {
                // Closing goes first: if the action sets the same state to open something else,
                // its value is the one that stands.
                onClose();
                action.onPress();
              }}
            />
          ),
      )}
    </Section>
  </Sheet>
);
