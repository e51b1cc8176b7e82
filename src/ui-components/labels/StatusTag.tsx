import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { KvText, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

interface Props {
  readonly text?: string;
  readonly type?: 'fill' | 'hollow';
  readonly displayType?: 'success' | 'error';
  readonly size?: 'large' | 'small';
  readonly style?: StyleProp<ViewStyle>;
  readonly textStyle?: StyleProp<TextStyle>;
}

/** A tag in green or red, such as "LIVE". */
export function StatusTag(props: Props) {
  const { text, type = 'fill', displayType = 'success', size = 'large', style, textStyle } = props;
  const tone = displayType === 'success' ? T.COLOR_TAG_SUCCESS : T.COLOR_TAG_ERROR;
  const isHollow = type === 'hollow';
  return (
    <KvView
      style={[
        STYLES.box,
        isHollow ? [STYLES.hollow, { borderColor: tone }] : { backgroundColor: tone },
        size === 'large' ? STYLES.large : STYLES.small,
        style,
      ]}
    >
      <KvText style={[STYLES.text, { color: isHollow ? tone : T.COLOR_WHITE }, textStyle]}>{text}</KvText>
    </KvView>
  );
}

const STYLES = {
  box: { flexDirection: 'row', justifyContent: 'center', borderRadius: T.BORDER_RADIUS_MINIMUM },
  hollow: { borderWidth: T.BORDER_WIDTH, backgroundColor: T.COLOR_WHITE },
  large: { paddingVertical: T.SPACING_MINIMUM, paddingHorizontal: T.SPACING_TINY },
  small: { paddingHorizontal: T.SPACING_MINIMUM },
  text: { fontFamily: T.AVERTA_FONT_SEMI_BOLD, fontSize: T.SPAN_SIZE },
} as const;
