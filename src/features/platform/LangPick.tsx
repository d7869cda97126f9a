/*
 * Offers four languages as tabs with short labels and leaves the chosen one with the caller, which
 * passes it back as value.
 */
import type { Language } from '@/client/endpoints/siteAdmin';
import { Segmented } from '@/ui/Segmented';

const TABS = [
  { value: 'en', label: 'EN' },
  { value: 'am', label: 'አማ' },
  { value: 'om', label: 'OM' },
  { value: 'ti', label: 'ትግ' },
] as const;

type LangPickProps = { value: Language; onChange: (language: Language) => void };

/** The language that is being written. */
export const LangPick = (props: LangPickProps) => <Segmented options={TABS} {...props} />;
