import { DashedLink } from '@kovani/app/ui-components/composite/DashedLink';
import {
  type EventProps,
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

/** A question followed by a link. */
export function HelpPrompt({ question, label, ...touchable }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvView style={ROW}>
      <P text={question} />
      <DashedLink
        {...touchable}
        text={label}
        color={colors.heading}
        dashes={{ dashLength: 2, dashGap: 1, dashColor: colors.textSecondary }}
      />
    </KvView>
  );
}

const ROW = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  paddingVertical: T.SPACING_MINIMUM,
} as const;
