import { useState } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { fittedTo } from './pageFit';

export interface HtmlFrameProps {
  /** One whole page from the server. Its scripts do not run, and it leads nowhere. */
  html: string;
  /** What the page is, for those who hear the screen. */
  title: string;
  width: number;
  height: number;
  onLoad?: () => void;
  /** It was written for this frame: it keeps its size, and what lies behind the frame shows through. */
  isInset?: boolean;
  /** It fits any width by itself and is longer than the frame, as mail is. */
  isMail?: boolean;
}

export function HtmlFrame({
  html,
  title,
  width,
  height,
  onLoad,
  isInset = false,
  isMail = false,
}: HtmlFrameProps) {
  const [isEnlarged, setEnlarged] = useState(false);
  // The screen around the frame scrolls too. It must not take the fingers that enlarge the page or move it about.
  const [isHeld, setHeld] = useState(false);
  return (
    <View
      style={{ width, height }}
      onTouchStart={({ nativeEvent }) => setHeld(isEnlarged || nativeEvent.touches.length > 1)}
    >
      <WebView
        source={{ html: isInset || isMail ? html : fittedTo(width, html) }}
        accessibilityLabel={title}
        // What is not on this list opens in the phone's browser, so all is, and the next line refuses it.
        originWhitelist={['*']}
        onShouldStartLoadWithRequest={({ url }) => url === 'about:blank' || url.startsWith('data:')}
        setSupportMultipleWindows={false}
        javaScriptEnabled={false}
        scalesPageToFit={!isInset}
        setBuiltInZoomControls={!isInset}
        scrollEnabled={!isInset}
        setDisplayZoomControls={false}
        // Paper looks as it will be printed. Mail is read, in letters of the phone's own size.
        textZoom={isMail ? undefined : 100}
        nestedScrollEnabled={isHeld || isMail}
        onScroll={({ nativeEvent: { contentSize, layoutMeasurement } }) =>
          setEnlarged(contentSize.width > layoutMeasurement.width * 1.02)
        }
        onLoadEnd={onLoad}
        style={{ backgroundColor: isInset ? 'transparent' : '#FFFFFF' }}
      />
    </View>
  );
}
