/*
 * Shows the kit one page at a time, inside the providers for language and toasts and within a
 * Screen. The keys of PAGES are at once the type of a page, the chips to pick from and the way to
 * the component that is rendered. The chosen page is kept in local state, while the theme is read
 * and set through useTheme.
 */
import { useState } from 'react';
import { I18nProvider } from '@/i18n/app';
import { ChipPick } from '@/ui/Chip';
import { Basics } from '@/ui/gallery/Basics';
import { Blocks } from '@/ui/gallery/Blocks';
import { Changes } from '@/ui/gallery/Changes';
import { Controls } from '@/ui/gallery/Controls';
import { Forms } from '@/ui/gallery/Forms';
import { LongRows } from '@/ui/gallery/LongRows';
import { Pickers } from '@/ui/gallery/Pickers';
import { PageHeader } from '@/ui/PageHeader';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { ToastProvider } from '@/ui/toast';
import { useTheme } from '@/ui/tokens';

/**
 * The chips stand in the order of these keys, and each key is also its chip's label.
 */
const PAGES = { Basics, Blocks, Changes, Controls, Forms, Pickers, LongRows };
type Page = keyof typeof PAGES;

/** Every piece of the kit in every state. */
export default function Gallery({ page = 'Blocks' }: { page?: string }) {
  // The prop only gives the first page: a later change of it moves nothing. The cast checks
  // nothing, so the caller must pass a key of PAGES.
  const [chosen, choose] = useState(page as Page);
  const { theme, setTheme } = useTheme();
  // The capital letter matters: JSX would take a lower-case name for a built-in element.
  const Shown = PAGES[chosen];
  return (
    <I18nProvider>
      <ToastProvider>
        <Screen
          header={<PageHeader title="The kit" subtitle="Every piece in every state" />}
          shows={[{ refetch: () => new Promise(resolve => setTimeout(resolve, 1000)) }]}
        >
          <Segmented
            options={[
              { value: 'light', label: 'Light' },
              { value: 'dark', label: 'Dark' },
              { value: 'system', label: 'Automatic' },
            ]}
            value={theme}
            onChange={setTheme}
          />
          <ChipPick
            options={(Object.keys(PAGES) as Page[]).map(name => ({ value: name, label: name }))}
            value={chosen}
            onChange={choose}
          />
          <Shown />
        </Screen>
      </ToastProvider>
    </I18nProvider>
  );
}
