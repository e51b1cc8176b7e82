import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly week?: number;
  readonly onPress: () => void;
}

/** A floating button that scrolls to the course's current week. */
export function JumpToWeek({ week, onPress }: Props) {
  return (
    <KvTouchable onPress={onPress} style={sheets(useKvTheme()).button}>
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
