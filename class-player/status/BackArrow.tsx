import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from 'react-native';

export function BackArrow({ onPress }: { readonly onPress: () => void }) {
  const { TEXT_PRIMARY } = usePlayerTheme();
  return (
    <Pressable role="button" aria-label="Leave class" hitSlop={8} onPress={onPress} style={BUTTON}>
      <KvIcon name="arrow-back" size={moderateScale(20)} color={TEXT_PRIMARY} />
    </Pressable>
  );
}

const BUTTON = {
  width: moderateScale(32),
  height: moderateScale(32),
  alignItems: 'center',
  justifyContent: 'center',
} as const;
