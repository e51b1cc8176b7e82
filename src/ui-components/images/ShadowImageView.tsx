import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  /** Offsets the shadow to the left. */
  readonly left?: boolean;
  /** Offsets the shadow to the right. */
  readonly right?: boolean;
  /** For circular content. */
  readonly round?: boolean;
  /** Uses the light theme's shadow in both themes. */
  readonly ignoreDarkMode?: boolean;
  readonly style?: StyleProp<ViewStyle>;
  readonly children?: ReactNode;
}

/** Adds a soft shadow under its children. */
export function ShadowImageView({ left, right, round, ignoreDarkMode, style, children }: Props) {
  const isDark = useKvTheme().dark && !ignoreDarkMode;
  const across = left ? -4 : right ? 4 : 0;
  const down = round && !left && !right ? 0 : 4;
  const boxShadow = `${across}px ${down}px 16px ${isDark ? DARK : LIGHT}`;
  return (
    <KvView style={[{ boxShadow, borderRadius: round ? T.BORDER_RADIUS_ROUND : T.BORDER_RADIUS_BIG }, style]}>
      {children}
    </KvView>
  );
}

const LIGHT = 'rgba(23, 33, 42, 0.12)';
const DARK = 'rgba(0, 0, 0, 0.5)';
