/*
 * Shows a topic as a tappable, upper-case link in the theme's blue. The press handler, test id and
 * analytics props pass straight through to the touchable.
 */
import {
  type EventProps,
  KvTouchable,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';

interface Props extends EventProps {
  readonly text: string;
  readonly onPress: () => void;
  readonly testId?: string;
}

export function TopicLink({ text, ...touchable }: Props) {
  const { blue } = useKvTheme().colors;
  return (
    <KvTouchable {...touchable} accessibilityRole="link" hitSlop={T.SPACING_TINY} style={SHRINKING}>
      <Span
        text={text.toUpperCase()}
        numberOfLines={1}
        ellipsizeMode="tail"
        style={[LOOK, { color: blue }]}
      />
    </KvTouchable>
  );
}

/**
 * Lets the link give way to its neighbours in a row, so that a long topic is cut with an ellipsis.
 */
const SHRINKING = { flexShrink: 1 };
const LOOK = { fontFamily: T.AVERTA_FONT_SEMI_BOLD, fontSize: T.fontSize11 };
