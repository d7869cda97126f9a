import type { HtmlFrameProps } from './HtmlFrame';

export function HtmlFrame({ html, title, width, height, pageWidth }: HtmlFrameProps) {
  const scale = width / pageWidth;
  return (
    <div style={{ width, height, overflow: 'hidden', background: '#FFFFFF' }}>
      <iframe
        title={title}
        srcDoc={html}
        sandbox=""
        style={{
          width: pageWidth,
          height: height / scale,
          border: 0,
          transform: `scale(${scale})`,
          transformOrigin: '0 0',
        }}
      />
    </div>
  );
}
