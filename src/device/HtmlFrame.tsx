import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';

export interface HtmlFrameProps {
  /** One whole page from the server. Its scripts do not run, and it leads nowhere. */
  html: string;
  /** What the page is, for those who hear the screen. */
  title: string;
  width: number;
  height: number;
  /** How wide the page is laid out, in CSS pixels, before it is made to fit. */
  pageWidth: number;
}

const VIEWPORT = /<meta name="viewport"[^>]*>/;

export function HtmlFrame({ html, title, width, height, pageWidth }: HtmlFrameProps) {
  const [isLoaded, setLoaded] = useState(false);
  const scale = (width / pageWidth).toFixed(3);
  const fitting = `<meta name="viewport" content="width=${pageWidth}, initial-scale=${scale}">`;
  return (
    <View style={{ width, height }}>
      <WebView
        source={{ html: html.replace(VIEWPORT, fitting) }}
        accessibilityLabel={title}
        originWhitelist={['about:blank', 'data:*']}
        onShouldStartLoadWithRequest={({ url }) => url === 'about:blank' || url.startsWith('data:')}
        javaScriptEnabled={false}
        scalesPageToFit
        setBuiltInZoomControls
        setDisplayZoomControls={false}
        onLoadEnd={() => setLoaded(true)}
        style={{ backgroundColor: '#FFFFFF' }}
      />
      {!isLoaded && (
        <View style={styles.loading}>
          <ActivityIndicator />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  loading: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
