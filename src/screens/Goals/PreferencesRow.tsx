/*
 * Draws a tappable row with the learner's onboarding status in words and a chevron at its end. It
 * does no navigation of its own and leaves that to onPress.
 */
import { getOnboardingStatus } from '@kovani/app/models/topology/topologyHelpers';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  /** The learner's onboarding status for the goal. */
  readonly status?: number;
  readonly onPress: () => void;
}

/** Leads to the questions that a goal asks its learners. */
export function PreferencesRow({ status, onPress }: Props) {
  // The border colour depends on the current theme, so it is read on each render and can't be part
  // of STYLES, which is built once when the module loads.
  const { divider } = useKvTheme().colors;
  return (
    <KvTouchable accessibilityRole="link" onPress={onPress} style={[STYLES.row, { borderColor: divider }]}>
      <KvView style={STYLES.texts}>
        <H3 text="Your preferences" />
        <P text={getOnboardingStatus(status)} />
      </KvView>
      <Icon kvIcon name="chevron2_right" color="inactive" />
    </KvTouchable>
  );
}

/**
 * The texts take all the free width, which keeps the chevron at the far edge and lets a long
 * status wrap before it.
 */
const STYLES = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    margin: T.SPACING_SMALL,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
} as const;
