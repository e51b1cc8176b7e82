import { FONTS, type Weight } from '@kovani/class-player/theme/fonts';
import type { ComponentProps } from 'react';
import { Text } from 'react-native';

export interface PlayerTextProps extends ComponentProps<typeof Text> {
  readonly weight?: Weight;
}

/** Text that grows with the phone's font setting. Size, line height and colour come from its style. */
export function KvText({ weight = 'normal', style, ...text }: PlayerTextProps) {
  return <Text {...text} style={[FONTS[weight], style]} />;
}

/** Text that keeps its design size, where a larger one would break the layout. */
export function KvTextUnscaled(text: PlayerTextProps) {
  return <KvText {...text} allowFontScaling={false} />;
}
