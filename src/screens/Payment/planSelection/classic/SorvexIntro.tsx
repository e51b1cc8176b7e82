/*
 * Renders a switch between two plan editions with a name on either side, the right one doubling as
 * an information button. The chosen edition isn't stored here: isPremium comes in, a press reports
 * the wanted tab through onToggleSwitch, and the knob and colours change once the parent passes
 * the new value back.
 */
import { SWITCH_SORVEX, SWITCH_ZELRA } from '@kovani/app/models/subscription/subscriptionTypes';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  AnalyticsComponent,
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold } from '@kovani/app/ui-components/primitives/texts';
import type { Tab } from '../plans';

interface Props {
  readonly isPremium: boolean;
  readonly onToggleSwitch: (tab: Tab) => void;
}

class SorvexIntro extends AnalyticsComponent<Props> {
  /**
   * The spelling has to match AnalyticsComponent, since override makes the compiler reject a name
   * that the base class lacks.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'sorvex-intro', 'Component Name': 'SorvexIntro' };
  }

  override render() {
    // A press asks for the edition that isn't active, so with isPremium true it passes
    // SWITCH_ZELRA. The track lays out its child as a column, which makes alignItems the
    // horizontal axis and moves the knob left or right.
    const { isPremium, onToggleSwitch } = this.props;
    return (
      <KvTouchable
        accessibilityRole="switch"
        aria-label="Premium edition"
        aria-checked={isPremium}
        onPress={() => onToggleSwitch(isPremium ? SWITCH_ZELRA : SWITCH_SORVEX)}
        style={[styles.track, { alignItems: isPremium ? 'flex-end' : 'flex-start' }]}
      >
        <KvView style={styles.knob} />
      </KvTouchable>
    );
  }
}

/** Toggles between the main and the premium edition, and leads to the latter's details. */
export function SorvexToggle(
  props: Props & { readonly onInfoPress: () => void; readonly eventRedirection: EventRedirection },
) {
  const { colors } = useKvTheme();
  const colorOf = (isOn: boolean) => (isOn ? colors.success : colors.iconInactive);
  // Both sides flex equally, which keeps the switch centred although the names differ in width.
  return (
    <KvView style={styles.row}>
      <H3Bold text="ZELRA" style={[styles.main, { color: colorOf(!props.isPremium) }]} />
      <SorvexIntro isPremium={props.isPremium} onToggleSwitch={props.onToggleSwitch} />
      <KvTouchable
        aria-label="About SORVEX"
        onPress={props.onInfoPress}
        uiKey="sorvex_info_click"
        eventRedirection={props.eventRedirection}
        style={styles.premium}
      >
        <H3Bold text="SORVEX" style={{ color: colorOf(props.isPremium) }} />
        <Icon kvIcon name="info-filled" size="mid_save" color={colorOf(props.isPremium)} />
      </KvTouchable>
    </KvView>
  );
}

/**
 * The track's measures depend on one another: a knob of 22 in a height of 32 leaves 5 above and
 * below, the same as the horizontal padding.
 */
const styles = {
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, marginTop: T.SPACING_SMALL },
  main: { flex: 1, textAlign: 'right' },
  premium: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  track: {
    justifyContent: 'center',
    width: T.SPACING_XXLARGE,
    height: 32,
    paddingHorizontal: 5,
    borderRadius: 16,
    backgroundColor: T.COLOR_SUCCESS,
  },
  knob: { width: 22, height: 22, borderRadius: 11, backgroundColor: T.COLOR_WHITE },
} as const;
