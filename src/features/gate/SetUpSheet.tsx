/*
 * Shows the address, port and HTTPS setting to enter on a reader, worked out by serverFacts from
 * the address this app itself calls. A local address would lead the reader back to itself, so
 * words and a warning take the place of the host. Nothing is stored here, and the button simply
 * closes the sheet.
 */
import { apiUrl } from '@/client/adapter';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { serverFacts } from './serverFacts';

/** What to type into a reader that calls the school by itself. */
export function SetUpSheet({ onClose }: { onClose: () => void }) {
  const { host, port, https, isLocal } = serverFacts(apiUrl());
  return (
    <Sheet
      onClose={onClose}
      title="Now tell the reader where to call"
      footer={<Button label="I have written it down" onPress={onClose} />}
    >
      <Text>
        {'On the reader, open '}
        <Text style={{ fontWeight: '600' }}>Menu → COMM → Cloud Server Setting</Text>
        {' and enter:'}
      </Text>
      <Card>
        <Text selectable>{`Server address: ${isLocal ? 'this computer’s network address' : host}`}</Text>
        <Text selectable>{`Server port: ${port}`}</Text>
        <Text>{`HTTPS: ${https}`}</Text>
      </Card>
      {isLocal && (
        <Banner
          tone="caution"
          title="“localhost” is not reachable from a reader"
          detail={`Use the server's address on the school network (for example 192.168.1.20), and make sure port ${port} is open to it.`}
        />
      )}
      <Text variant="callout" tone="secondary">
        Within a minute it appears under Readers as waiting for approval. Check that it is calling from where
        you expect, then approve it. Until you do, it is sent nobody.
      </Text>
    </Sheet>
  );
}
