import { Redirect } from 'expo-router';

/** The operators' home is the first tab. */
export default function PlatformOverview() {
  return <Redirect href="/" />;
}
