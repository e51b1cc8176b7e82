/*
 * Draws a bold text button with a dashed line under it. The remaining props, `disabled` and
 * `onPress` among them, go to the touchable as they are, and a disabled link loses its underline.
 */
import { DashedLine } from '../layout/DashedLine';
import { type EventProps, KvTouchable, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';

interface Props extends EventProps {
  readonly text: string;
  readonly color: string;
  /** Overrides the underline's pattern and colour. */
  readonly dashes?: { readonly dashLength: number; readonly dashGap: number; readonly dashColor: string };
  readonly disabled?: boolean;
  readonly onPress?: () => void;
}

export const DashedLink = ({ text, color, dashes, ...touchable }: Props) => (
  <KvTouchable role="button" {...touchable} style={LINK}>
    <P bold text={text} style={{ color }} />
    {!touchable.disabled && <DashedLine dashColor={color} {...dashes} style={UNDERLINE} />}
  </KvTouchable>
);

const LINK = { alignSelf: 'center', paddingVertical: T.SPACING_TINY } as const;
/**
 * Absolute, so the line spans the text's width inside the touchable's bottom padding and adds no
 * height.
 */
const UNDERLINE = { position: 'absolute', left: 0, right: 0, bottom: T.SPACING_MINIMUM } as const;
