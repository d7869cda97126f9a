import { useState } from 'react';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Text } from '@/ui/Text';
import { pastedToken } from './pastedToken';

const SHORTEST_TOKEN = 10;

interface PasteTokenProps {
  /** Names the link in the instruction. */
  what: string;
  onToken: (token: string) => void;
}

/** For people who opened the page without the link that leads to it. */
export function PasteToken({ what, onToken }: PasteTokenProps) {
  const [text, setText] = useState('');
  const token = pastedToken(text);
  return (
    <Card gap="lg">
      <Text variant="subhead" tone="secondary">
        Open the {what} from the email on this phone, or copy the link from the email and paste it here.
      </Text>
      <Field label="Link from the email" value={text} onChangeText={setText} multiline verbatim />
      <Button label="Continue" disabled={token.length < SHORTEST_TOKEN} onPress={() => onToken(token)} />
    </Card>
  );
}
