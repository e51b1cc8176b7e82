/*
 * Draws one course as a banner whose title, status and button are worked out by bannerContent. The
 * button's content names an action, which the class looks up in `actions` and runs with the
 * current props. Enrolling starts an interaction timing that ends in componentDidUpdate, when the
 * course's enrolment changes. The exported component wraps the class for the theme, for marking
 * and for timing, the last with a string made of the status and the live flag.
 */
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Programme from '@kovani/app/models/course/Programme';
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import { LiveTag } from '@kovani/app/ui-components/composite/cardParts/PictureTags';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { withMarked } from '@kovani/app/ui-components/composite/cards/withMarked';
import { withTimed } from '@kovani/app/ui-components/composite/cards/withTimed';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { getIconColor } from '@kovani/app/ui-components/icons/iconLook';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { WebAnchor } from '@kovani/app/ui-components/primitives/WebAnchor';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { type BannerAction, bannerButton, bannerStatus, bannerTitle } from './bannerContent';

interface Props extends ThemedProps, EventProps {
  readonly course: Programme;
  readonly onPress?: (course: Programme) => void;
  readonly onPressEnroll?: (course: Programme) => void;
  readonly onSharePress?: (course: Programme) => void;
  readonly isUserAnonymous?: boolean;
  readonly gotoLogin?: (source: string) => void;
  readonly isSubscribed?: boolean;
  readonly screenName?: string;
  readonly onMount?: () => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly testId?: string;
}

class SterlasBannerView extends ContentCard<Props> {
  /**
   * The name has to match the method in ContentCard; with `override` the compiler rejects one that
   * the base class lacks.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = {
      key: 'sterlas_banner_course_card',
      'Component Name': 'SterlasBanner',
      'Action Name': 'Zelra Course',
    };
  }

  override componentDidMount() {
    this.props.onMount?.();
  }

  /**
   * Ends the timing that enrol() began. The uid check matters when the same banner is given
   * another course: going from a course not enrolled in to an enrolled one is no reaction to a
   * press. A change in either direction counts for the same course.
   */
  override componentDidUpdate({ course: before }: Readonly<Props>) {
    const { uid, isEnrolled } = this.props.course;
    if (before.uid !== uid || before.isEnrolled === isEnrolled) return;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.BANNER_ENROLL_RESOLVED);
  }

  /**
   * Keyed by the action that bannerButton returns, and the Record type demands an entry for each
   * one, so a new action won't compile until it is handled here. The arrows read the props at the
   * time of the press, so a course that has changed since mounting is the one passed on.
   */
  private readonly actions: Readonly<Record<BannerAction, () => void>> = {
    watch_now: () => this.props.onPress?.(this.props.course),
    enroll: () => this.enrol(),
    share: () => this.props.onSharePress?.(this.props.course),
  };

  /**
   * The order matters. Guests go to the login before anything is timed, and without an
   * `onPressEnroll` nothing is timed either, as no enrolment would follow to end it. The timer
   * starts before the callback so that the whole enrolment is measured.
   */
  private enrol() {
    const { course, isUserAnonymous, gotoLogin, onPressEnroll, screenName = '' } = this.props;
    if (isUserAnonymous) {
      gotoLogin?.('Sterlas Banner');
      return;
    }
    if (!onPressEnroll) return;
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_ENROLL_BUTTON_CLICK, {
      screenName,
      interactionType: SCREEN_LOAD_NAMES.BANNER_ENROLL_RESOLVED,
    });
    onPressEnroll(course);
  }

  /**
   * Special courses are open to users without a subscription; other courses need one. A missing
   * `isSubscribed` counts as not subscribed. Guests aren't ruled out here, so they can still get
   * the enrol button, and enrol() then sends them to the login.
   */
  private canEnrol() {
    const { course, isSubscribed = false } = this.props;
    return !course.isEnrolled && (course.isSpecialCourse || isSubscribed);
  }

  override render() {
    // The title's own key is derived from `uiKey` only if there is one; otherwise it would read
    // "undefined_card".
    const { theme, course, uiKey, testId, style } = this.props;
    const styles = sheets(theme);
    const button = bannerButton(course, this.canEnrol());
    return (
      <KvTouchable
        accessibilityRole="link"
        activeOpacity={1}
        onPress={this.actions.watch_now}
        style={[styles.banner, style]}
      >
        <KvView style={styles.texts}>
          <KvTouchable
            accessibilityRole="link"
            uiKey={uiKey && `${uiKey}_card`}
            eventData={this.props.eventData}
            eventRedirection={this.props.eventRedirection}
            onPress={this.actions.watch_now}
            style={styles.title}
            testId={testId}
          >
            <WebAnchor href={course.relativeLink}>
              <P bold color="primary" text={bannerTitle(course)} numberOfLines={2} ellipsizeMode="tail" />
            </WebAnchor>
            <Span text={bannerStatus(course)} numberOfLines={1} />
          </KvTouchable>
          <KvTouchable onPress={this.actions[button.action]} style={styles.button}>
            <Icon kvIcon name={button.icon} size="mid" color={button.color} />
            <P bold text={button.text} style={{ color: getIconColor(button.color, theme) }} />
          </KvTouchable>
        </KvView>
        <KvView style={styles.picture}>
          <CoursePicture uri={course.thumbnail} sizeType="fill" />
          {course.isLiveNow && <LiveTag look="smallPill" style={styles.live} />}
        </KvView>
      </KvTouchable>
    );
  }
}

/**
 * The title block's fixed height adds up two title lines, one status line and the gap between
 * them. It has to follow if the `numberOfLines` values in render() change. The picture's 107 by 60
 * is close to 16:9.
 */
const sheets = themedSheets((colors) => ({
  banner: {
    flexDirection: 'row',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_XSMALL,
    paddingBottom: T.SPACING_MINIMUM,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
  },
  texts: { flex: 1 },
  /** Same height for short and long titles, so that adjacent banners line up. */
  title: {
    height: 2 * T.P_LINE_HEIGHT + T.SPAN_LINE_HEIGHT + T.SPACING_MINIMUM,
    gap: T.SPACING_MINIMUM,
  },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: T.SPACING_MINIMUM,
    minHeight: T.SPACING_LARGE,
    marginTop: T.SPACING_MINIMUM,
  },
  picture: { width: scaledSize(107), height: scaledSize(60) },
  live: { position: 'absolute', right: T.SPACING_MINIMUM, bottom: T.SPACING_MINIMUM },
}));

/** An educator's featured course, with a button for the next action. */
export const SterlasBanner = withMarked(
  'course',
  withTimed(
    'course',
    (course) => `${bannerStatus(course)} ${course.isLiveNow}`,
    withKvTheme(SterlasBannerView),
  ),
);
