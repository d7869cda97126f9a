import { Pill } from '@/ui/Pill';

/** Whether the class sees its course. */
export const SharedPill = ({ isShared }: { isShared: boolean }) => (
  <Pill label={isShared ? 'Open to the class' : 'Not yet shared'} tone={isShared ? 'positive' : 'neutral'} />
);
