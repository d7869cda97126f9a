import type { ReactNode } from 'react';
import { approvals } from '@/client/endpoints/app';
import type { LearningResource } from '@/client/endpoints/learning';
import { openFoundPage, openInAppBrowser } from '@/device/links';
import { notice } from '@/device/question';
import { formatFileSize, materialFormat, type MaterialFormat } from '@/domain/courseMaterials';
import { useWebT } from '@/i18n/web';
import type { IconName } from '@/ui/Icon';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import type { HueName } from '@/ui/tokens';
import { dotted } from '@/ui/words';

/** A material, or a file that somebody has just picked to become one. */
export type ShownMaterial = Pick<LearningResource, 'id' | 'kind' | 'title'> & Partial<LearningResource>;

const LOOKS: Record<MaterialFormat, { icon: IconName; hue: HueName }> = {
  pdf: { icon: 'doc', hue: 'rose' },
  slides: { icon: 'slides', hue: 'orange' },
  document: { icon: 'doc', hue: 'blue' },
  sheet: { icon: 'table', hue: 'green' },
  image: { icon: 'image', hue: 'violet' },
  video: { icon: 'play', hue: 'pink' },
  audio: { icon: 'play', hue: 'pink' },
  link: { icon: 'link', hue: 'teal' },
  note: { icon: 'note', hue: 'amber' },
  file: { icon: 'doc', hue: 'slate' },
};

const WORDS_A_MINUTE = 200;
const minutesToRead = (text: string) =>
  Math.max(1, Math.round(text.trim().split(/\s+/).length / WORDS_A_MINUTE));

const hostOf = (address: string) => /^https?:\/\/([^/?#]+)/i.exec(address)?.[1].replace(/^www\./, '');

/** "PDF · 2.5 MB", "Note · 3 min read" */
function useMaterialMeta() {
  const t = useWebT('materials');
  return (material: ShownMaterial) => {
    const { file, body, url } = material;
    const format = materialFormat(material);
    const more = file
      ? formatFileSize(file.sizeBytes)
      : format === 'note' && body
        ? t('minutesRead', { count: minutesToRead(body) })
        : url && hostOf(url);
    return dotted(t(`format.${format}`), more);
  };
}

/** Opens what is not a note. The school's address of a file goes before the one that came with the material. */
export async function openMaterial({ title, file, url, fileId }: ShownMaterial): Promise<void> {
  const known = file?.url ?? url;
  try {
    if (fileId) {
      const stored = approvals.file(fileId).then(
        answer => answer.url,
        () => known,
      );
      await openFoundPage(stored);
    } else if (known) await openInAppBrowser(known);
  } catch (error) {
    await notice(title, error instanceof Error ? error.message : String(error));
  }
}

type MaterialRowProps = {
  material: ShownMaterial;
  /** Shows a typed note, in a `NoteSheet`. */
  onNote?: (material: ShownMaterial) => void;
  accessory?: ReactNode;
  /** Pupils don't see it. */
  hidden?: boolean;
  /** What a tap does instead of opening the material. */
  onPress?: () => void;
};

export function MaterialRow({ material, onNote, accessory, hidden, onPress }: MaterialRowProps) {
  const meta = useMaterialMeta();
  const { icon, hue } = LOOKS[materialFormat(material)];
  const open = () => (material.kind === 'TEXT' ? onNote?.(material) : void openMaterial(material));
  return (
    <Row
      icon={icon}
      hue={hidden ? 'slate' : hue}
      title={material.title}
      detail={[meta(material), material.description].filter(Boolean).join('\n')}
      accessory={accessory}
      onPress={onPress ?? open}
    />
  );
}

/** A typed note, to be read and copied. For `useSheet`. */
export function NoteSheet({ material, onClose }: { material: ShownMaterial; onClose: () => void }) {
  const meta = useMaterialMeta();
  return (
    <Sheet onClose={onClose} title={material.title} subtitle={meta(material)}>
      <Text selectable>{material.body}</Text>
    </Sheet>
  );
}
