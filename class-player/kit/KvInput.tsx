import { FONTS, type Weight } from '@kovani/class-player/theme/fonts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { IsCovered } from '@kovani/platform/ui/coveredProps';
import { type ComponentProps, useContext } from 'react';
import { TextInput } from 'react-native';

interface Props extends ComponentProps<typeof TextInput> {
  readonly weight?: Weight;
}

/** A text field in the player's font and colours. While it is covered, a hardware keyboard can't write in it. */
export function KvInput({ weight = 'normal', style, ...field }: Props) {
  const isCovered = useContext(IsCovered);
  const { TEXT_PRIMARY, TEXT_TERTIARY, GREEN } = usePlayerTheme();
  return (
    <TextInput
      underlineColorAndroid="transparent"
      placeholderTextColor={TEXT_TERTIARY}
      selectionColor={GREEN}
      {...field}
      {...(isCovered && { editable: false })}
      style={[FONTS[weight], { color: TEXT_PRIMARY }, style]}
    />
  );
}
