import { Icon, type IconProps } from '@kovani/app/ui-components/icons/Icon';
import { ANIMATIONS } from '@kovani/app/ui-components/pictures/animations';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { AnswerAnimation } from '@kovani/app/ui-components/status/AnswerAnimation';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { ON_BLUE, PANEL_ON_BLUE } from './quizStyles';

interface Props {
  /** Without an icon the pill shows the running clock. */
  readonly materialIcon?: KvGlyph | null;
  readonly buttonIconSize?: IconProps['size'];
  readonly text?: string;
  /** The name of a pill that is a button without text. */
  readonly label?: string;
  readonly onPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly textStyle?: StyleProp<TextStyle>;
  /** Follows the text; a ticking text goes here, so that a tick renders nothing else. */
  readonly children?: ReactNode;
}

export function QuizTimerPill(props: Props) {
  const {
    materialIcon,
    buttonIconSize = 'mid_save',
    text,
    label,
    onPress,
    style,
    textStyle,
    children,
  } = props;
  const content = (
    <>
      {materialIcon === undefined && (
        <AnswerAnimation name="time" source={ANIMATIONS.time} loop autoPlay style={CLOCK} />
      )}
      {materialIcon ? <Icon kvIcon name={materialIcon} size={buttonIconSize} color="white_pure" /> : null}
      {text ? <Span text={text} style={[PILL_TEXT, textStyle]} /> : null}
      {children}
    </>
  );
  return onPress ? (
    <KvTouchable role="button" aria-label={label ?? text} style={[PILL, style]} onPress={onPress}>
      {content}
    </KvTouchable>
  ) : (
    <KvView style={[PILL, style]}>{content}</KvView>
  );
}

export const PILL_TEXT = { ...ON_BLUE, flexShrink: 1, fontSize: T.fontSize12 } as const;
const CLOCK = { width: T.SPACING_XMID, height: T.SPACING_XMID };
const PILL = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: T.SPACING_TINY,
  minHeight: T.SPACING_XLARGE,
  paddingHorizontal: T.SPACING_XSMALL,
  borderRadius: T.SPACING_TINY,
  backgroundColor: PANEL_ON_BLUE,
} as const;
