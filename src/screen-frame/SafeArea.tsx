import type { ReactNode } from 'react';
import { initialWindowMetrics, SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import { useKvTheme } from '../ui-components/KvPrimitives';

/** Keeps the app clear of the phone's own bars and cut-outs. The status bar stands on dark ground. */
export function SafeArea({ children }: { readonly children: ReactNode }) {
  const { colors } = useKvTheme();
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics ?? NO_BARS}>
      <SafeAreaView edges={['top', 'left', 'right']} style={[FILL, { backgroundColor: colors.darkBg }]}>
        <SafeAreaView edges={['bottom']} style={[FILL, { backgroundColor: colors.bg }]}>
          {children}
        </SafeAreaView>
      </SafeAreaView>
    </SafeAreaProvider>
  );
}

/** What is taken until the phone has told. */
const NO_BARS = {
  frame: { x: 0, y: 0, width: 0, height: 0 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

const FILL = { flex: 1 } as const;
