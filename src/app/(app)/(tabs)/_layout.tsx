/*
 * Makes the shell's TabsLayout the layout around the tab routes.
 */
import { TabsLayout } from '@/shell/TabsLayout';

export default TabsLayout;
