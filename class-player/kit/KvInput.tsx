import { FONTS, type Weight } from '@kovani/class-player/theme/fonts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { ComponentProps } from 'react';
import { TextInput } from 'react-native';

interface Props extends ComponentProps<typeof TextInput> {
  readonly weight?: Weight;
}

/** A text field in the player's font and colours. */
export function KvInput({ weight = 'normal', style, ...field }: Props) {
  const { TEXT_PRIMARY, TEXT_TERTIARY, GREEN } = usePlayerTheme();
  return (
    <TextInput
      underlineColorAndroid="transparent"
      placeholderTextColor={TEXT_TERTIARY}
      selectionColor={GREEN}
      {...field}
      style={[FONTS[weight], { color: TEXT_PRIMARY }, style]}
    />
  );
}
