import { DashedLine } from '@kovani/app/ui-components/layout/DashedLine';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

interface Props extends EventProps {
  readonly onPress: () => void;
  readonly question: string;
  readonly label: string;
}

/** A question followed by a link with a dashed underline. */
export function DashedLink({ question, label, ...touchable }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvView style={ROW}>
      <P text={question} />
      <KvTouchable {...touchable} style={LINK}>
        <P bold color="primary" text={label} />
        <DashedLine dashLength={2} dashGap={1} dashColor={colors.textSecondary} style={UNDERLINE} />
      </KvTouchable>
    </KvView>
  );
}

const ROW = { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' } as const;
const LINK = { paddingVertical: T.SPACING_XSMALL } as const;
const UNDERLINE = { position: 'absolute', left: 0, right: 0, bottom: T.SPACING_XSMALL - 1 } as const;
