import { expect, jest, test } from '@jest/globals';
import { formWith } from '@/client/files';

type PhoneForm = FormData & { getParts: () => unknown[] };
const phone = jest.requireActual<{ default: new () => PhoneForm }>('react-native/Libraries/Network/FormData');
globalThis.FormData = phone.default as typeof FormData;

test.each([
  ['የሒሳብ ውጤት 7ሀ.pdf', 'የሒሳብ ውጤት 7ሀ.pdf'],
  ['50% "final"\r\n.pdf', '50% %22final%22%0D%0A.pdf'],
])('the phone sends a file from its place, with its name as it reads: %j', (name, written) => {
  const form = formWith({ uri: 'file:///a', name, mimeType: 'application/pdf' }, { purpose: 'receipt' });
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
