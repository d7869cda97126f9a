/*
 * Shrinks a picked photo on a canvas and gives it back as a new file with an object URL; a
 * document's address passes through unchanged.
 */
import type { Written } from '@/device/pickedFiles';
import type { PickedPhoto } from '@/device/pickers';

export async function rewrite(
  { file }: PickedPhoto,
  { longest, quality, type }: Written,
): Promise<PickedPhoto | undefined> {
  const picture = await createImageBitmap(file!);
  // 4000 × 3000 with `longest` 2000 gives 0.5, so 2000 × 1500. An infinite `longest` never
  // shrinks.
  const scale = longest / Math.max(picture.width, picture.height);
  if (scale >= 1) return undefined;
  const page = new OffscreenCanvas(Math.round(picture.width * scale), Math.round(picture.height * scale));
  const pen = page.getContext('2d')!;
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(picture, 0, 0, page.width, page.height);
  const smaller = new File([await page.convertToBlob({ type, quality })], file!.name, { type });
  return { uri: URL.createObjectURL(smaller), file: smaller };
}

/** The browser gives the file itself. */
export const bring = async (uri: string) => uri;
