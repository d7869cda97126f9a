/*
 * Checks what becomes of a photo or document between the picker and the upload. Each test puts the
 * pick into `mockPicked`, from which the mocked pickers and the mocked image tool both read. The
 * image tool only calculates sizes and notes what it is asked to save, so the tests see the size,
 * format and compression without a real picture. A wrong option to a picker brings back an empty
 * list, and the test then fails for want of a file.
 */
import { expect, jest, test } from '@jest/globals';
import { pickDocument, pickPhoto } from '@/client/files';

/** What the person picks, and how many points it has. */
let mockPicked: { mimeType: string; fileName: string; width: number; height: number };
jest.mock('expo-image-picker', () => ({
  // Asked for less than everything, the picker compresses all points before they are made fewer.
  launchImageLibraryAsync: async ({ quality }: { quality: number }) => ({
    assets: quality === 1 ? [{ ...mockPicked, uri: 'file:///cache/ImagePicker/1' }] : [],
  }),
}));
jest.mock('expo-document-picker', () => ({
  // Asked for a copy, the picker makes it while nothing is drawn.
  getDocumentAsync: async ({ copyToCacheDirectory }: { copyToCacheDirectory: boolean }) => ({
    assets: copyToCacheDirectory
      ? []
      : [{ name: mockPicked.fileName, mimeType: mockPicked.mimeType, uri: 'content://cloud/1' }],
  }),
}));

type Size = { width?: number; height?: number };
const mockSaved = jest.fn();
/** Pictures that fill the phone's memory. */
let mockHeld = 0;
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: { JPEG: 'jpeg', PNG: 'png' },
  ImageManipulator: {
    manipulate: () => {
      let { width, height } = mockPicked;
      // A width of 0 stands for a picture that the phone cannot decode.
      if (!width) throw new Error('No picture');
      const work = {
        // One side is given and the other follows in proportion: 1000 × 4000 with a height of 2000
        // has a scale of 0.5 and becomes 500 × 2000.
        resize: (size: Size) => {
          const scale = size.width ? size.width / width : size.height! / height;
          [width, height] = [width * scale, height * scale];
          return work;
        },
        renderAsync: async () => {
          // Counts up with each rendered picture and down with each release, so anything above 0
          // at the end of a test is a picture still held.
          mockHeld += 1;
          return {
            width,
            height,
            release: () => void (mockHeld -= 1),
            saveAsync: async ({ format, compress }: { format: string; compress: number }) => {
              mockSaved(`${width} × ${height}`, format, compress);
              return { uri: 'file:///cache/ImageManipulator/1' };
            },
          };
        },
        release: () => {},
      };
      return work;
    },
  },
}));

// The longer side comes down to 2000 points, or to 800 for a square one, and a whole one keeps its
// size. Smaller pictures are not enlarged. A PNG stays one, and `seeThrough` makes one of a WebP;
// the others become JPEG. The name takes the new ending, but the `.11` in `Seal 3.11` is no ending
// and stays.
test.each([
  ['image/jpeg', 'a1.jpeg', 4000, 3000, {}, ['2000 × 1500', 'jpeg', 0.8], 'a1.jpg'],
  ['image/heic', 'IMG_7.heic', 3000, 4000, {}, ['1500 × 2000', 'jpeg', 0.8], 'IMG_7.jpg'],
  ['image/webp', 'Slip 3.11.webp', 600, 900, { quality: 0.7 }, ['600 × 900', 'jpeg', 0.7], 'Slip 3.11.jpg'],
  ['image/png', 'Screenshot.PNG', 1000, 4000, {}, ['500 × 2000', 'png', 0.8], 'Screenshot.png'],
  ['image/webp', 'Seal 3.11', 300, 300, { seeThrough: true }, ['300 × 300', 'png', 0.8], 'Seal 3.11.png'],
  ['image/jpeg', 'face.jpg', 1600, 1600, { square: true }, ['800 × 800', 'jpeg', 0.8], 'face.jpg'],
  ['image/jpeg', 'card.jpg', 4000, 3000, { whole: true }, ['4000 × 3000', 'jpeg', 0.8], 'card.jpg'],
])('a photo %s %s of %i × %i points, %o', async (mimeType, fileName, width, height, options, saved, name) => {
  mockPicked = { mimeType, fileName, width, height };
  const photo = await pickPhoto('library', options);
  expect(mockSaved).toHaveBeenLastCalledWith(...saved);
  expect(photo).toEqual({ uri: 'file:///cache/ImageManipulator/1', name, mimeType: `image/${saved[1]}` });
  expect(mockHeld).toBe(0);
});

// Name and type must stay together as they were, since the content has not been changed either.
test('a photo that this phone cannot read is sent as it is', async () => {
  mockPicked = { mimeType: 'image/heic', fileName: 'a.heic', width: 0, height: 0 };
  expect(await pickPhoto('library')).toMatchObject({ name: 'a.heic', mimeType: 'image/heic' });
});

// A PDF keeps its address, and gets an ending where its name has none that fits. The photograph
// goes the same way as one from the library, which shows in its new address and in `.jpeg`
// becoming `.jpg`.
test.each([
  ['application/pdf', 'Birth.pdf', 'content://cloud/1', 'Birth.pdf'],
  ['application/pdf', 'Birth 3.11', 'content://cloud/1', 'Birth 3.11.pdf'],
  ['image/jpeg', 'Birth.jpeg', 'file:///cache/ImageManipulator/1', 'Birth.jpg'],
])('of documents only a photograph is written anew: %s', async (mimeType, fileName, uri, name) => {
  mockPicked = { mimeType, fileName, width: 4000, height: 3000 };
  expect(await pickDocument()).toEqual({ uri, name, mimeType });
});
