/*
 * Shows a heading above a row of share buttons, one for each known target. Names are filtered
 * through `isShareTarget` before anything is drawn, which makes the lookup of a label in
 * `SHARE_TARGETS` and the drawing of the mark possible. A press only passes the name to
 * `shareFunc`.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { isShareTarget, SHARE_TARGETS, ShareMark } from '../images/ShareMark';
import { AnalyticsComponent, KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { Span } from '../primitives/texts';

interface Props {
  readonly headingText?: string;
  /** Share targets in display order; unknown names are ignored. */
  readonly butttonOptions?: readonly string[];
  /** Called with the chosen target; performs the share. */
  readonly shareFunc?: (target: string) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * Used only if the caller passes no list; an empty list is respected and leaves just the heading.
 * These names go through the same filter as a caller's.
 */
const USUAL_TARGETS = ['whatsapp', 'twitter', 'instagram', 'more'];

export class SocialShareList extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'social_share', 'Component Name': 'SocialShareList' };
  }

  override render() {
    // The names also serve as keys for the buttons, so a list should hold each target once.
    const { headingText = 'Share with friends:', butttonOptions = USUAL_TARGETS, shareFunc } = this.props;
    return (
      <KvView style={[STYLES.list, this.props.style]}>
        <Span text={headingText} style={STYLES.heading} />
        <KvView style={STYLES.targets}>
          {butttonOptions.filter(isShareTarget).map((name) => (
            <KvTouchable
              key={name}
              accessibilityLabel={SHARE_TARGETS[name].label}
              style={STYLES.target}
              onPress={() => shareFunc?.(name)}
            >
              <ShareMark name={name} size={T.PROFILE_PHOTO_SIZE_MEDIUM} />
            </KvTouchable>
          ))}
        </KvView>
      </KvView>
    );
  }
}

const STYLES = {
  list: { alignItems: 'center', justifyContent: 'flex-end' },
  heading: { marginBottom: T.SPACING_MID },
  targets: { flexDirection: 'row' },
  target: { marginHorizontal: T.SPACING_MINIMUM },
} as const;
