/*
 * Serves the shell's Explore as the page of this tab.
 */
import { Explore } from '@/shell/Explore';

export default Explore;
