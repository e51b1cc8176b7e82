import { Icon } from '@kovani/app/ui-components/icons/Icon';
import type { MaterialGlyph } from '@kovani/app/ui-components/icons/iconSets';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';

export interface FloatingButtonProps {
  readonly icon: MaterialGlyph;
  /** The label for screen readers. */
  readonly label: string;
  readonly onPress: () => void;
}

export function FloatingButton({ icon, label, onPress }: FloatingButtonProps) {
  return (
    <KvTouchable style={styles(useKvTheme()).button} accessibilityLabel={label} onPress={onPress}>
      <Icon name={icon} color="white_pure" size="small" />
    </KvTouchable>
  );
}

const styles = themedSheets((colors) => ({
  button: {
    position: 'absolute',
    zIndex: 500,
    right: T.SPACING_LARGE * 0.6,
    bottom: T.SPACING_LARGE * 4,
    width: T.SPACING_XXLARGE,
    height: T.SPACING_XXLARGE,
    borderRadius: T.SPACING_XXLARGE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.success,
  },
}));
