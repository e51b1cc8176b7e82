import { type ReactNode, use } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import {
  type Edge,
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

interface ClearOfBarsProps {
  /** Its background extends under the bars. */
  readonly style?: StyleProp<ViewStyle>;
  /** All of them by default. */
  readonly edges?: readonly Edge[];
  readonly pointerEvents?: 'box-none' | 'none';
  readonly children: ReactNode;
}

/** Fills its parent, also in a modal, and keeps its content clear of system bars and display cut-outs. */
export const ClearOfBars = ({ style, edges, pointerEvents, children }: ClearOfBarsProps) => (
  // In a browser, the library's view doesn't do without this context.
  <SafeAreaInsetsContext value={useSystemInsets()}>
    <SafeAreaView edges={edges} pointerEvents={pointerEvents} style={[FILL, style]}>
      {/* Absolutely placed children would ignore the padding that makes room for the bars. */}
      <View pointerEvents={pointerEvents} style={FILL}>
        {children}
      </View>
    </SafeAreaView>
  </SafeAreaInsetsContext>
);

/** The root of the app's window. */
export function SafeArea({ statusBarColor, color, children }: Props) {
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics ?? NO_BARS}>
      <ClearOfBars edges={['top', 'left', 'right']} style={{ backgroundColor: statusBarColor }}>
        <ClearOfBars edges={['bottom']} style={{ backgroundColor: color }}>
          {children}
        </ClearOfBars>
      </ClearOfBars>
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
