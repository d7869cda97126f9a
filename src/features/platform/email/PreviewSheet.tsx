/*
 * Has the server build the e-mail from the draft as it stands in the form, saved or not, and shows
 * the returned HTML in a frame of fixed height. The frame needs a width in numbers, so the
 * surrounding view is measured first.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { emailAdmin, type BroadcastDraft } from '@/client/endpoints/emailAdmin';
import type { Language } from '@/client/endpoints/siteAdmin';
import { HtmlFrame } from '@/device/HtmlFrame';
import { Reading } from '@/ui/Reading';
import { Sheet } from '@/ui/Sheet';
import { languageName } from '../languages';

const HEIGHT = 520;

type PreviewSheetProps = { form: BroadcastDraft; lang: Language; onClose: () => void };

/** The finished e-mail, as readers of one language get it. */
export function PreviewSheet({ form, lang, onClose }: PreviewSheetProps) {
  // Zero until the first layout; the frame is held back until then, and follows later changes of
  // width.
  const [width, setWidth] = useState(0);
  const sent = { ...form, lang };
  // The whole draft and its language form the key, so a changed text is a new question and never
  // shows the preview of an older one.
  const preview = useQuery({
    queryKey: ['email-admin', 'preview', JSON.stringify(sent)],
    queryFn: () => emailAdmin.preview(sent),
  });
  return (
    <Sheet onClose={onClose} title={preview.data?.subject || 'Preview'} subtitle={languageName(lang)}>
      <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        <Reading of={preview}>
          {({ html }) => (
            <View style={styles.frame}>
              {width > 0 && <HtmlFrame isMail html={html} title="E-mail" width={width} height={HEIGHT} />}
            </View>
          )}
        </Reading>
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  frame: { height: HEIGHT, borderRadius: 14, borderCurve: 'continuous', overflow: 'hidden' },
});
