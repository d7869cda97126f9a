import type { HtmlFrameProps } from './HtmlFrame';
import { isScalable, PAGE_WIDTH } from './pageFit';

export function HtmlFrame({
  html,
  title,
  width,
  height,
  onLoad,
  isInset = false,
  isMail = false,
}: HtmlFrameProps) {
  const scale = !isInset && !isMail && isScalable(html) ? width / PAGE_WIDTH : 1;
  return (
    <div style={{ width, height, overflow: 'hidden', background: isInset ? undefined : '#FFFFFF' }}>
      <iframe
        // Another page in the same frame would be one more step for the browser's way back.
        key={html}
        title={title}
        // A link would open a window of its own, and the sandbox allows none.
        srcDoc={`${html}<base target="_blank">`}
        sandbox=""
        onLoad={onLoad}
        style={{
          width: width / scale,
          height: height / scale,
          border: 0,
          // Nothing shows through a page whose colour scheme is another than its frame's.
          colorScheme: 'light',
          transform: `scale(${scale})`,
          transformOrigin: '0 0',
        }}
      />
    </div>
  );
}
