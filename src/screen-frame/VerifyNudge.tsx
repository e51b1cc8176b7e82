import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface VerifyNudgeProps {
  readonly isMobile: boolean;
  readonly onPress: () => void;
}

export function VerifyNudge({ isMobile, onPress }: VerifyNudgeProps) {
  const style = styles(useKvTheme());
  return (
    <KvTouchable style={style.row} onPress={onPress}>
      <KvView style={style.iconHolder}>
        <Icon kvIcon name="profile" color="white_pure" />
      </KvView>
      <KvView style={style.texts}>
        <KvText numberOfLines={1} style={style.heading}>
          {isMobile ? 'Verify your mobile number' : 'Verify your email address'}
        </KvText>
        <KvText numberOfLines={2} style={style.text}>
          This is mandatory to complete your profile
        </KvText>
      </KvView>
      <Icon name="chevron-right" color="white_pure" />
    </KvTouchable>
  );
}

const styles = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: T.SPACING_SMALL,
    backgroundColor: colors.nudge,
  },
  iconHolder: {
    width: scaledSize(40),
    height: scaledSize(40),
    borderRadius: scaledSize(20),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#0000001A',
  },
  texts: { flex: 1, marginHorizontal: T.SPACING_SMALL },
  heading: { color: colors.whitePure, fontFamily: T.AVERTA_FONT_SEMI_BOLD, fontSize: T.H3_SIZE },
  text: { color: colors.whitePure, fontFamily: T.AVERTA_FONT_NORMAL, fontSize: T.H4_SIZE },
}));
