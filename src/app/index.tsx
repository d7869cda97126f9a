import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { api, type ApiError } from '@/client/http';
import { loadServer } from '@/client/server';

/** The road from the phone's code to a school's answer, until the sign-in page takes its place. */
export default function FirstPage() {
  const [answer, setAnswer] = useState('…');
  useEffect(() => {
    loadServer()
      .then(() => api.get('/auth/me', { skipRefresh: true }))
      .catch((error: ApiError) => setAnswer(error.message));
  }, []);
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <Text>The school says: {answer}</Text>
    </View>
  );
}
