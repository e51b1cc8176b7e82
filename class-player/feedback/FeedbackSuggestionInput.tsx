/*
 * Wraps KvInput with the theme's colours and defaults for multi-line text. The caller's props are
 * spread after the defaults and so override them, while its style is merged last over the base
 * style; a custom placeholder also becomes the accessible label.
 */
import { KvInput } from '@kovani/class-player/kit/KvInput';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

/** The free-text box of the feedback and report forms. */
export function FeedbackSuggestionInput({
  placeholder = 'Your suggestions here',
  style,
  ...field
}: ComponentProps<typeof KvInput>) {
  const { BORDER, TEXT_SECONDARY } = usePlayerTheme();
  return (
    <KvInput
      multiline
      disableFullscreenUI
      allowFontScaling={false}
      aria-label={placeholder}
      placeholder={placeholder}
      placeholderTextColor={TEXT_SECONDARY}
      {...field}
      style={[STYLES.field, { borderColor: BORDER }, style]}
    />
  );
}

/**
 * The font size and line height go through the same scaling, which keeps their proportion.
 */
const STYLES = StyleSheet.create({
  field: {
    fontSize: moderateScale(14),
    lineHeight: moderateScale(20),
    padding: 0,
    textAlignVertical: 'top',
    outlineWidth: 0,
  },
});
