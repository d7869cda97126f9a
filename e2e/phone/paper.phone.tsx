/*
 * Follows a paper from its HTML to the printer or to a shared PDF. A small server on this computer
 * plays the school and notes in `asked` what it is asked for, while the mocks of the phone note
 * their calls in `mockSteps`. As both the question to the person and the printing land in that one
 * list, the tests can check their order as well as their content.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, jest, test } from '@jest/globals';
import { Alert } from 'react-native';
import { ownWords } from '@/device/ownWords';
import { printPage, sharePdf } from '@/device/paper';

const mockSteps: [step: string, ...details: unknown[]][] = [];
jest.mock('expo-print', () => ({
  printAsync: async (options: unknown) => void mockSteps.push(['print', options]),
  printToFileAsync: async (options: unknown) => {
    mockSteps.push(['make', options]);
    return { uri: 'file:///cache/Print/5f2c.pdf' };
  },
}));
jest.mock('expo-sharing', () => ({
  isAvailableAsync: async () => true,
  shareAsync: async (uri: string) => void mockSteps.push(['share', uri]),
}));
jest.mock('expo-file-system', () => ({
  File: class {
    uri: string;
    constructor(...parts: string[]) {
      this.uri = parts.join('/');
    }
    get parentDirectory() {
      return this.uri.slice(0, this.uri.lastIndexOf('/'));
    }
    /**
     * Only noted, as no file exists. The `uri` of this object stays the old one.
     */
    move = async (to: { uri: string }) => void mockSteps.push(['move', this.uri, to.uri]);
  },
}));

/** The phone's own reads what only the phone holds. */
class FileReader {
  result = '';
  onload = () => {};
  /**
   * The result has to be there before `onload` is called, because whoever waits for that call
   * reads it at once.
   */
  async readAsDataURL(picture: Blob) {
    const bytes = Buffer.from(await picture.arrayBuffer());
    this.result = `data:${picture.type};base64,${bytes.toString('base64')}`;
    this.onload();
  }
}
// Brings back Node's `fetch`, without which the pictures would never be asked of the server below.
Object.assign(globalThis, (globalThis as unknown as { ofNode: object }).ofNode, { FileReader });

/**
 * The last entry answers with status 200 but is no picture, as a network with a sign-in page of
 * its own does.
 */
const PICTURES: Record<string, [type: string, content: string]> = {
  '/seal?of=school&size=2': ['image/svg+xml;title="a b"', '<svg/>'],
  '/photo': ['image/jpeg', 'photo'],
  '/sign-in': ['text/html', '<p>Sign in to this network'],
};
const asked: string[] = [];
const server = createServer(({ url }, answer) => {
  asked.push(url!);
  const [type, content] = PICTURES[url!] ?? [];
  // An unknown address gets 404 and still calls itself a picture, so neither the status nor the
  // type alone is enough to tell that one is missing.
  answer.writeHead(type ? 200 : 404, { 'Content-Type': type ?? 'image/png' }).end(content);
});
let school: string;
beforeAll(async () => {
  // Port 0 lets the system choose a free one, which is known only once the server listens.
  await new Promise<void>(listening => server.listen(0, '127.0.0.1', listening));
  school = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  ownWords.picturesMissing = 'Not all pictures have arrived';
  jest.spyOn(Alert, 'alert').mockImplementation((title, _message, answers) => {
    mockSteps.push(['say', title]);
    // Once it has been read.
    setTimeout(answers![0]!.onPress!, 600);
  });
});
// Emptied in place, since the mocks hold on to this same array.
beforeEach(() => void mockSteps.splice(0));
afterAll(() => void server.close());

const data = (type: string, content: string) =>
  `data:${type};base64,${Buffer.from(content).toString('base64')}`;

test('a paper takes its pictures along, each read once, in letters of its own size', async () => {
  const own = '<img src="data:image/gif;base64,R0lGOD">';
  await printPage(
    `${own}<img alt="" src="${school}/seal?of=school&amp;size=2"><svg><image href='${school}/photo'/></svg><img src="${school}/photo">`,
  );
  // The quotes around the title are gone from the type, as they would otherwise end the `src`
  // attribute.
  const seal = data('image/svg+xml;title=a b', '<svg/>');
  const photo = data('image/jpeg', 'photo');
  const html = `${own}<img alt="" src="${seal}"><svg><image href="${photo}"/></svg><img src="${photo}">`;
  expect(mockSteps).toEqual([['print', { html, textZoom: 100 }]]);
  // The photo stands in the paper twice and is asked for once, and `&amp;` has become a plain `&`
  // in the address. This list is not emptied between tests, so it is exact only while this test
  // comes first.
  expect(asked.sort()).toEqual(['/photo', '/seal?of=school&size=2']);
});

test.each(['/gone', '/sign-in'])('what is missing is said before the paper comes: %s', async address => {
  await printPage(`<img src="${school}${address}"><img src="${school}/photo">`);
  expect(mockSteps).toEqual([
    ['say', 'Not all pictures have arrived'],
    ['print', { html: `<img src=""><img src="${data('image/jpeg', 'photo')}">`, textZoom: 100 }],
  ]);
});

test('a PDF bears its title, as far as a file can', async () => {
  // The title has 234 characters but 594 bytes, as an Ethiopic letter takes three. A limit counted
  // in characters would let it pass and fail the check of 255 bytes below.
  await sharePdf('<p>Card</p>', `Card 2018/19: ${'የትምህርት ውጤት '.repeat(20)}`);
  const [, place] = mockSteps.at(-1) as [string, string];
  // The first step, the making of the PDF, is left out. The file must have its new name before it
  // is shared.
  expect(mockSteps.slice(1)).toEqual([
    ['move', 'file:///cache/Print/5f2c.pdf', place],
    ['share', place],
  ]);
  // The slash would open a folder, so it becomes a hyphen, and so does the colon.
  expect(place).toMatch(/^file:\/\/\/cache\/Print\/Card 2018-19- የትምህርት ውጤት .*\.pdf$/);
  expect(Buffer.byteLength(place.split('/').at(-1)!)).toBeLessThanOrEqual(255);
});
