import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';

interface Props {
  readonly week: number;
  readonly onPress: () => void;
}

/** Milliseconds allowed for the first rows to render and report their visibility. */
const FIRST_LOOK = 500;

/** A floating button that scrolls to the course's current week, for while that week hasn't been seen. */
export function JumpToWeek({ week, onPress }: Props) {
  const styles = sheets(useKvTheme());
  const [isDue, setDue] = useState(false);
  useTimeout(() => setDue(true), FIRST_LOOK);
  if (!isDue) return null;
  return (
    <KvTouchable onPress={onPress} style={styles.button}>
      <Icon kvIcon name="arrow-down" size="mid" color="white_pure" />
      <P bold color="white_pure" text={`Week ${week}`} />
    </KvTouchable>
  );
}

const sheets = themedSheets((colors) => ({
  button: {
    position: 'absolute',
    right: T.SPACING_SMALL,
    bottom: T.SPACING_SMALL,
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    height: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.nudge,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.24)',
  },
}));
