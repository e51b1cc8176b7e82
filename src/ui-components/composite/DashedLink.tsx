import { DashedLine } from '../layout/DashedLine';
import { KvTouchable, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';

interface Props {
  readonly text: string;
  readonly color: string;
  readonly disabled?: boolean;
  readonly onPress?: () => void;
}

export const DashedLink = ({ text, color, disabled, onPress }: Props) => (
  <KvTouchable role="button" disabled={disabled} style={LINK} onPress={onPress}>
    <P bold text={text} style={{ color }} />
    {!disabled && <DashedLine dashColor={color} style={UNDERLINE} />}
  </KvTouchable>
);

const LINK = { alignSelf: 'center', paddingVertical: T.SPACING_TINY } as const;
const UNDERLINE = { position: 'absolute', left: 0, right: 0, bottom: T.SPACING_MINIMUM } as const;
