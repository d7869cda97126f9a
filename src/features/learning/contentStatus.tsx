import type { ContentStatus } from '@/client/endpoints/learning';
import { Pill } from '@/ui/Pill';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/** What the status of a piece of homework or a quiz means to the reader. */
const CONTENT_STATUS_TONES: Partial<Record<string, Tone>> = {
  PUBLISHED: 'positive',
  CLOSED: 'caution',
};

export const ContentStatusPill = ({ status }: { status: ContentStatus }) => (
  <Pill label={humanise(status)} tone={CONTENT_STATUS_TONES[status]} />
);
