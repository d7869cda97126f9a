import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';

/** The road from the phone's code to a school's answer, until the sign-in page takes its place. */
export default function FirstPage() {
  const [answer, setAnswer] = useState('…');
  useEffect(() => {
    fetch(`${process.env.EXPO_PUBLIC_SERVER}/api/v1/auth/me`)
      .then(async response => setAnswer((await response.json()).errorCode))
      .catch(() => setAnswer('No answer'));
  }, []);
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <Text>The school says: {answer}</Text>
    </View>
  );
}
