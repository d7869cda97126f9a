/*
 * Checks how a picked photo or document becomes a PickedFile, how that is sent as a form, and when
 * the camera opens. The pickers are mocked. The upload goes to a test school, whose recorded call
 * shows what arrived.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import * as pickers from '@/device/pickers';
import { documentFile, photoFile, pickDocument, pickPhoto, uploadTo } from './files';
import { saveServer } from './server';
import { startSchool } from './testSchool';

vi.mock('@/device/store', async () => (await import('./testSchool')).memoryStore());
vi.mock('@/device/pickers');

// 17:39:35 at +03:00 is 14:39:35 in UTC, which photoName takes from toISOString. Timers stay real;
// the clock alone is faked.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-17T17:39:35+03:00') }));
afterEach(() => {
  vi.useRealTimers();
  vi.resetAllMocks();
});

it.each([
  [{}, 'photo-2026-12-17-14-39-35.jpg', 'image/jpeg'],
  [{ fileName: null, mimeType: 'image/png' }, 'photo-2026-12-17-14-39-35.png', 'image/png'],
  [{ fileName: 'IMG_1.heic', mimeType: 'image/jpeg' }, 'IMG_1.heic', 'image/jpeg'],
])('names a photo: %o', (photo, name, mimeType) => {
  expect(photoFile({ uri: 'file:///a', ...photo })).toEqual({ uri: 'file:///a', name, mimeType });
});

it('sends the file itself in a browser, and only the fields that say something', async () => {
  const school = await startSchool({ 'POST /files': [200, { id: 'f1' }] });
  await saveServer(school.address);
  const file = new File(['%PDF-1'], 'blob', { type: 'application/pdf' });
  const document = documentFile({ uri: 'blob:a', name: 'ውጤት.pdf', file });
  // The type follows what the picker said. The File's own 'application/pdf' is not looked at.
  expect(document.mimeType).toBe('application/octet-stream');
  const fields = { purpose: '', entity: null, isPublic: true, order: 0 };
  expect(await uploadTo('/files', document, fields)).toEqual({ id: 'f1' });
  const { headers, body } = school.calls[0];
  // Response takes the multipart body apart again, for which it needs the boundary from the header
  // that arrived.
  const form = await new Response(body, { headers: { 'content-type': headers['content-type']! } }).formData();
  // The empty purpose and the null entity are left out, while order 0 stays and goes out as '0'.
  // The six bytes are those of '%PDF-1'.
  expect([...(form as unknown as Iterable<unknown>)]).toEqual([
    ['file', expect.objectContaining({ name: 'ውጤት.pdf', size: 6 })],
    ['isPublic', 'true'],
    ['order', '0'],
  ]);
  await school.close();
});

it('opens the camera only when the person allows it, and never asks for the library', async () => {
  vi.mocked(pickers.allowCamera).mockResolvedValue(false);
  vi.mocked(pickers.choosePhotos).mockResolvedValue([]);
  vi.mocked(pickers.chooseDocuments).mockResolvedValue([]);
  expect(await pickPhoto('camera')).toBe('denied');
  expect(pickers.takePhoto).not.toHaveBeenCalled();
  expect(await pickPhoto('library')).toBeUndefined();
  expect(await pickDocument('application/pdf')).toBeUndefined();
  vi.mocked(pickers.allowCamera).mockResolvedValue(true);
  vi.mocked(pickers.takePhoto).mockResolvedValue({ uri: 'file:///a', fileName: 'a.jpg' });
  expect(await pickPhoto('camera', { square: true })).toMatchObject({ name: 'a.jpg' });
  // The default quality holds although the caller gave other settings.
  expect(pickers.takePhoto).toHaveBeenCalledWith({ quality: 0.8, square: true });
});
