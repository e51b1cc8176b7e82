/*
 * Draws a round button with only an icon, whose disc is filled just while it is pressed.
 */
import type { IconProps } from '@kovani/class-player/kit/callIcons';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import type { ComponentType } from 'react';
import { Disc } from './icons';

interface Props {
  readonly Icon: ComponentType<IconProps>;
  readonly label: string;
  readonly automationId: string;
  readonly onPress: () => void;
}

export function CircleButton({ Icon, label, automationId, onPress }: Props) {
  const { NEW_DIVIDER, TRANSPARENT, NEW_TEXT_PRIMARY } = usePlayerTheme();
  // hitSlop adds 4 on each side: where moderateScale leaves 40 unchanged, the touch area is 48
  // wide and high. The label is needed because the icon gives screen readers no text.
  return (
    <Pressable role="button" aria-label={label} testID={automationId} hitSlop={4} onPress={onPress}>
      {({ pressed }) => (
        <Disc size={40} color={pressed ? NEW_DIVIDER : TRANSPARENT}>
          <Icon color={NEW_TEXT_PRIMARY} />
        </Disc>
      )}
    </Pressable>
  );
}
