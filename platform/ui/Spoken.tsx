import { useEffect, useState } from 'react';
import { Platform, Text, View } from 'react-native';

/** A persistent region needs no alert, which would interrupt. */
const role = Platform.OS === 'web' ? 'status' : undefined;

/** Screen readers take the text up as soon as it changes. A swiping finger would find it for as long as it stays. */
const SPEAKING_TIME = 1000;

/**
 * Says what only the eye would notice, such as the last minute of a clock. Keep it mounted, with an empty text while there
 * is nothing to say: screen readers speak when the text changes. Afterwards they find nothing here.
 */
export function Spoken({ text }: { readonly text: string }) {
  const [isSaid, setSaid] = useState(false);
  useEffect(() => {
    const timer = text ? setTimeout(() => setSaid(true), SPEAKING_TIME) : undefined;
    return () => {
      clearTimeout(timer);
      setSaid(false);
    };
  }, [text]);
  return (
    <View role={role} aria-live="polite" collapsable={false} style={UNSEEN}>
      <Text numberOfLines={1}>{isSaid ? '' : text}</Text>
    </View>
  );
}

/** Android says nothing of views without a size, or fully transparent ones. */
const UNSEEN = { position: 'absolute', width: 1, height: 1, overflow: 'hidden', opacity: 0.01 } as const;
