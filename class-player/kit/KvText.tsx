import { FONTS, type Weight } from '@kovani/class-player/theme/fonts';
import { textStyle } from '@kovani/platform/ui/textStyle';
import type { ComponentProps } from 'react';
import { Text } from 'react-native';

export interface PlayerTextProps extends ComponentProps<typeof Text> {
  readonly weight?: Weight;
}

/** Text that scales with the system font size. Size, line height and colour come from `style`. */
export function KvText({ weight = 'normal', style, ...text }: PlayerTextProps) {
  return <Text {...text} style={textStyle([FONTS[weight], style], text.children)} />;
}

/** Text that ignores the system font size, for layouts that larger text would break. */
export function KvTextUnscaled(text: PlayerTextProps) {
  return <KvText {...text} allowFontScaling={false} />;
}
