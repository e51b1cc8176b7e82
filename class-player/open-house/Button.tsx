import { KvText } from '@kovani/class-player/kit/KvText';
import { WithPress } from '@kovani/class-player/kit/WithPress';
import { longScale, moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { getTestAutomationProps } from '@kovani/class-player/theme/testIds';
import type { PlayerTheme } from '@kovani/class-player/theme/themes';
import { byName } from '@kovani/class-player/utils/byName';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

export const ButtonTypes = byName('PRIMARY', 'OUTLINE', 'DANGER', 'DANGER_OUTLINE');

type ButtonType = keyof typeof ButtonTypes;

interface FaceProps {
  readonly label: string;
  readonly disabled?: boolean;
  readonly automationId?: string;
  readonly isPressed: boolean;
  /** Rendered before the label. */
  readonly children?: ReactNode;
}

interface Look {
  readonly ground: string;
  readonly pressed: string;
  readonly label: string;
  /** Border colour; defaults to the background colour. */
  readonly border?: string;
}

const LOOKS: Readonly<Record<ButtonType, (theme: PlayerTheme) => Look>> = {
  PRIMARY: (theme) => ({
    ground: theme.NEW_TEXT_PRIMARY,
    pressed: theme.PRIMARY_BTN_TAP,
    label: theme.BG_MAIN,
  }),
  OUTLINE: (theme) => ({
    ground: theme.BASE_1,
    pressed: theme.BASE_0,
    label: theme.NEW_TEXT_PRIMARY,
    border: theme.NEW_DIVIDER,
  }),
  DANGER: (theme) => ({ ground: theme.RED, pressed: theme.NEW_RED, label: theme.BG_MAIN }),
  DANGER_OUTLINE: (theme) => ({
    ground: theme.BASE_1,
    pressed: theme.DANGER_OUTLINE_BTN_TAP,
    label: theme.RED_TEXT,
    border: theme.RED,
  }),
};

function buttonFace(type: ButtonType) {
  return WithPress(function Face({ label, disabled, automationId, isPressed, children }: FaceProps) {
    const look = LOOKS[type](usePlayerTheme());
    const backgroundColor = isPressed ? look.pressed : look.ground;
    return (
      <View
        {...getTestAutomationProps(automationId)}
        style={[
          STYLES.face,
          { backgroundColor, borderColor: look.border ?? backgroundColor },
          disabled && STYLES.faded,
        ]}
      >
        {children}
        <KvText weight="bold" numberOfLines={2} style={[STYLES.label, { color: look.label }]}>
          {label}
        </KvText>
      </View>
    );
  });
}

export const PrimaryButtonPressable = buttonFace('PRIMARY');
export const OutlineButtonPressable = buttonFace('OUTLINE');
export const DangerButtonPressable = buttonFace('DANGER');
export const DangerOutlineButtonPressable = buttonFace('DANGER_OUTLINE');

const FACES = {
  PRIMARY: PrimaryButtonPressable,
  OUTLINE: OutlineButtonPressable,
  DANGER: DangerButtonPressable,
  DANGER_OUTLINE: DangerOutlineButtonPressable,
};

interface Props extends Omit<FaceProps, 'isPressed'> {
  readonly type: ButtonType;
  readonly onPress?: () => void;
}

/** An open house button; fills the remaining width of its row. */
export function Button({ type, onPress, ...face }: Props) {
  const Face = FACES[type];
  const { label, disabled } = face;
  return (
    <Face
      {...face}
      touchableOpacityProps={{ accessibilityLabel: label, disabled, onPress, style: STYLES.area }}
    />
  );
}

const STYLES = StyleSheet.create({
  area: { flex: 1 },
  face: {
    flexGrow: 1,
    minHeight: longScale(48),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(12),
    marginHorizontal: moderateScale(8),
    paddingHorizontal: moderateScale(8),
    paddingVertical: moderateScale(4),
    borderWidth: 1,
    borderRadius: moderateScale(8),
  },
  faded: { opacity: 0.5 },
  label: { flexShrink: 1, fontSize: moderateScale(14), lineHeight: moderateScale(18), textAlign: 'center' },
});
