import { type ReactNode, use } from 'react';
import {
  initialWindowMetrics,
  SafeAreaInsetsContext,
  SafeAreaProvider,
  SafeAreaView,
} from 'react-native-safe-area-context';

interface Props {
  readonly statusBarColor: string;
  readonly color: string;
  readonly children: ReactNode;
}

/** Keeps its content clear of the phone's own bars and cut-outs. */
export function SafeArea({ statusBarColor, color, children }: Props) {
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics ?? NO_BARS}>
      <SafeAreaView edges={['top', 'left', 'right']} style={[FILL, { backgroundColor: statusBarColor }]}>
        <SafeAreaView edges={['bottom']} style={[FILL, { backgroundColor: color }]}>
          {children}
        </SafeAreaView>
      </SafeAreaView>
    </SafeAreaProvider>
  );
}

/** How far the phone's own bars reach into the app's window: not at all on older phones. */
export const usePhoneBars = () => use(SafeAreaInsetsContext) ?? NO_BARS.insets;

/** What is taken until the phone has told. */
const NO_BARS = {
  frame: { x: 0, y: 0, width: 0, height: 0 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

const FILL = { flex: 1 } as const;
