/*
 * Draws the button for leaving a class, a cross on a doubt clip and an arrow otherwise; what
 * leaving involves is up to the caller.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { isDoubtClip } from '@kovani/class-player/session/classKind';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';

export function BackArrow({ onPress }: { readonly onPress: () => void }) {
  const { TEXT_PRIMARY } = usePlayerTheme();
  const name = useClassSelector(isDoubtClip) ? 'close' : 'arrow-back';
  // The label stays the same for both icons. `hitSlop` accepts touches up to 8 beyond each edge.
  return (
    <Pressable role="button" aria-label="Leave class" hitSlop={8} onPress={onPress} style={BUTTON}>
      <KvIcon name={name} size={moderateScale(20)} color={TEXT_PRIMARY} />
    </Pressable>
  );
}

const BUTTON = {
  width: moderateScale(32),
  height: moderateScale(32),
  alignItems: 'center',
  justifyContent: 'center',
} as const;
