/*
 * Shows a failure message above a button that calls `onRetry`. It keeps no state, so the caller
 * must replace it once loading starts again.
 */
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { StyleSheet, View } from 'react-native';
import { PlayerButton } from './PlayerButton';
import { ThemedText } from './ThemedText';

interface Props {
  readonly message: string;
  readonly onRetry: () => void;
}

/** Stands in for a sidebar list that failed to load. */
export function LoadFailure({ message, onRetry }: Props) {
  // The button stays outside the live region, so just the message is announced.
  return (
    <View style={STYLES.failure}>
      <LiveRegion>
        <ThemedText color="TEXT_SECONDARY" centered>
          {message}
        </ThemedText>
      </LiveRegion>
      <PlayerButton type="SECONDARY" size="PILL" text="Try again" onPress={onRetry} />
    </View>
  );
}

const STYLES = StyleSheet.create({ failure: { alignItems: 'center', gap: 8, padding: 12 } });
