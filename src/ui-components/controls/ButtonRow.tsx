import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

interface Props {
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Gives buttons of the size "fullWidth" their height, side by side. */
export const ButtonRow = ({ style, children }: Props) => <KvView style={[ROW, style]}>{children}</KvView>;

const ROW = { flexDirection: 'row', gap: T.SPACING_XSMALL, minHeight: scaledSize(48) } as const;
