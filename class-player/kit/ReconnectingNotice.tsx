import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { ThemedText } from './ThemedText';

/** Most connections are back before a learner would notice. */
const DELAY = 3000;

/** Says what is missing during an outage, while the rest goes on. Render it only for as long as that lasts. */
export function ReconnectingNotice({ text }: { readonly text: string }) {
  const [isShown, setIsShown] = useState(false);
  useTimeout(() => setIsShown(true), DELAY);
  return isShown ? (
    <LiveRegion style={STYLES.notice}>
      <ThemedText size={11} color="TEXT_SECONDARY" centered>
        {text}
      </ThemedText>
    </LiveRegion>
  ) : null;
}

const STYLES = StyleSheet.create({ notice: { paddingHorizontal: 8, paddingVertical: 4 } });
