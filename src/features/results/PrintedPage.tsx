import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { HtmlFrame } from '@/device/HtmlFrame';
import { Spinner } from '@/ui/Spinner';
import { space } from '@/ui/tokens';
import { Paper, PaperActions, usePaperWidth } from './Paper';
import { usePaper } from './usePaper';

const A4_RATIO = 297 / 210;

interface PrintedPageProps {
  /** One whole page, as the server drew it. */
  html: string;
  title: string;
  /** Whether it lacks the copy mark. */
  original: boolean;
}

/** A page of the server on a sheet of A4, to look at, print and share. */
export function PrintedPage({ html, title, original }: PrintedPageProps) {
  const width = usePaperWidth();
  const [loaded, setLoaded] = useState('');
  const paper = usePaper(() => html, title, {
    printFailed: 'Could not print',
    pdfFailed: 'Could not make the PDF',
    saved: 'Saved',
  });
  return (
    <View style={{ gap: space.md }}>
      <Paper>
        <HtmlFrame
          html={html}
          title={title}
          width={width}
          height={Math.round(width * A4_RATIO)}
          onLoad={() => setLoaded(html)}
        />
        {loaded !== html && <Spinner style={StyleSheet.absoluteFill} />}
      </Paper>
      <PaperActions
        paper={paper}
        note={
          original
            ? 'The original, with no copy mark. Pinch to zoom.'
            : 'Printed with a COPY mark. The original comes from the registrar, principal or owner. Pinch to zoom.'
        }
        printLabel="Print"
        saveLabel="Save as PDF"
      />
    </View>
  );
}
