import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isReturningToRoom } from '@kovani/class-player/session/classKind';
import { useTimedStateSequence } from '@kovani/class-player/status/useTimedStateSequence';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { StyleSheet } from 'react-native';

/** Most connections are back before a learner would notice. */
const SEQUENCE = [
  [false, 0],
  [true, 3000],
] as const;

/** Says that the chat is still missing after an outage, while the class itself may go on. */
export function ReconnectingNotice() {
  return useClassSelector(isReturningToRoom) ? <Notice /> : null;
}

function Notice() {
  return useTimedStateSequence<boolean>(SEQUENCE) ? (
    <LiveRegion style={STYLES.notice}>
      <ThemedText size={11} color="TEXT_SECONDARY" centered>
        Reconnecting the chat…
      </ThemedText>
    </LiveRegion>
  ) : null;
}

const STYLES = StyleSheet.create({ notice: { paddingHorizontal: 8, paddingVertical: 4 } });
