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

/** Keeps its content clear of system bars and display cut-outs. */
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

/** The safe area insets; zero on older phones. */
export const useSystemInsets = () => use(SafeAreaInsetsContext) ?? NO_BARS.insets;

/** Used until the real insets are known. */
const NO_BARS = {
  frame: { x: 0, y: 0, width: 0, height: 0 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

const FILL = { flex: 1 } as const;
