/*
 * Checks what goes to a school when a file is sent from the phone, with React Native's own form
 * data in place of the standard one, so that `getParts` shows each part and its headers. The
 * phone's file system is a map from a copy's address to what the copy holds, and the content of a
 * document is simply its address. A test can therefore tell from the map whether the right
 * document has reached the phone whole. `mockCopies` and `mockRoom` are shared by the tests, and
 * what one leaves there the next one finds.
 */
import { expect, jest, test } from '@jest/globals';
import { formWith, uploadTo } from '@/client/files';
import { parseServer, saveServer } from '@/client/server';
import { isUnanswered } from '@/client/unanswered';

type PhoneForm = FormData & { getParts: () => unknown[] };
const phone = jest.requireActual<{ default: new () => PhoneForm }>('react-native/Libraries/Network/FormData');
// The imports above have already run by now, so this takes effect only because `formWith` looks
// `FormData` up when it is called.
globalThis.FormData = phone.default as typeof FormData;

jest.mock('expo-secure-store', () => ({ setItemAsync: async () => {} }));
/** What the copies hold: of a whole document, its address. */
const mockCopies = new Map<string, string>();
/**
 * How many characters one write can store. With `Infinity` the slice in `write` keeps the whole
 * content.
 */
let mockRoom = Infinity;
jest.mock('expo-file-system', () => {
  class Place {
    uri: string;
    constructor(...parts: (string | Place)[]) {
      this.uri = parts.map(part => (typeof part === 'string' ? part : part.uri)).join('/');
    }
    /**
     * Every address but this one exists, which lets the last test ask for a photo that has gone.
     */
    get exists() {
      return this.uri !== 'file:///gone';
    }
    get size() {
      return mockCopies.get(this.uri)!.length;
    }
    create() {}
    // The phone copies as many bytes as a document is long, and a stream doesn't say how long it is.
    copy = async (to: Place) => void mockCopies.set(to.uri, this.uri.includes('stream') ? '' : this.uri);
    bytes = async () => this.uri;
    write = (content: string) => void mockCopies.set(this.uri, content.slice(0, mockRoom));
    delete = () => void mockCopies.delete(this.uri);
  }
  return { Directory: Place, File: Place, Paths: { cache: 'file:///cache' } };
});

// Quotes and line breaks would end the header early, so they are written as %22, %0D and %0A.
// Amharic letters and a plain percent sign stay as they are.
test.each([
  ['የሒሳብ ውጤት 7ሀ.pdf', 'የሒሳብ ውጤት 7ሀ.pdf'],
  ['50% "final"\r\n.pdf', '50% %22final%22%0D%0A.pdf'],
])('the phone sends a file from its place, with its name as it reads: %j', async (name, written) => {
  const form = await formWith(
    { uri: 'file:///a', name, mimeType: 'application/pdf' },
    { purpose: 'receipt' },
  );
  expect((form as PhoneForm).getParts()).toMatchObject([
    {
      uri: 'file:///a',
      headers: {
        'content-disposition': `form-data; name="file"; filename="${written}"`,
        'content-type': 'application/pdf',
      },
    },
    { string: 'receipt', headers: { 'content-disposition': 'form-data; name="purpose"' } },
  ]);
});

test.each([
  ['lies in a cloud', 'content://cloud/1'],
  ['comes as a stream', 'content://stream/1'],
])('a document that %s is brought onto the phone before it is sent', async (_, document) => {
  const form = await formWith({ uri: document, name: 'a.pdf', mimeType: 'application/pdf' });
  // The file is the first part of the form. Its address must be one on the phone, and the copy
  // there must hold the document, also where `copy` has left it empty.
  const [{ uri }] = (form as PhoneForm).getParts() as { uri: string }[];
  expect(uri).toMatch(/^file:/);
  expect(mockCopies.get(uri)).toBe(document);
});

test('a stream for which the phone has no room is not sent cut off, and its copy takes up none', async () => {
  mockRoom = 10;
  mockCopies.clear();
  const form = formWith({ uri: 'content://stream/1', name: 'a.pdf', mimeType: 'application/pdf' });
  await expect(form).rejects.toThrow('no room');
  expect(mockCopies.size).toBe(0);
});

test('a photo that the phone has cleared away meanwhile is no line that is down', async () => {
  await saveServer(parseServer('http://127.0.0.1:9'));
  const photo = { uri: 'file:///gone', name: 'a.jpg', mimeType: 'image/jpeg' };
  const failure = await uploadTo('/files', photo).catch((error: unknown) => error);
  expect(isUnanswered(failure)).toBe(false);
});
