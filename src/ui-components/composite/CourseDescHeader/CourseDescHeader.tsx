/*
 * Renders the heading block of a course page: tags, title, summary, description, authors and
 * details. `forEnrolled` sets the order: enrolled learners see the description before the authors,
 * while others see authors, then details, then the description. The one piece of state comes from
 * layout: the description is drawn first, its height is measured, and a second render adds "Read
 * more" if the text fills its two lines.
 */
import type Programme from '@kovani/app/models/course/Programme';
import type { TopicGroup } from '@kovani/app/models/course/Programme';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { LayoutChangeEvent, StyleProp, ViewStyle } from 'react-native';
import { Icon } from '../../icons/Icon';
import { CourseTag } from '../../labels/CourseTag';
import { circle } from '../../primitives/circle';
import {
  AnalyticsComponent,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { H4, HeadingAppbar, P, Span } from '../../primitives/texts';
import { TopicLink } from '../cardParts/TopicLink';
import { CourseAuthorView } from './CourseAuthorView';
import { courseDetails, summaryText } from './courseSummary';

interface Props extends ThemedProps {
  readonly data: Programme;
  /**
   * Counts as true when omitted. The default is repeated in each method that reads it, because
   * `this.props` still holds undefined, so all of them have to change together.
   */
  readonly forEnrolled?: boolean;
  /** A single class: shows its time to learners who haven't enrolled, too. */
  readonly forSpecial?: boolean;
  readonly showBreadCrumbs?: boolean;
  readonly hideLessonsCount?: boolean;
  /**
   * Shows the whole text without the two-line limit, the measuring or the "Read more" button.
   */
  readonly showFullDescription?: boolean;
  /**
   * Hides the authors. The topic link depends on `data.isTestSeries` instead, so the two have to
   * be set separately.
   */
  readonly isTestSeries?: boolean;
  readonly isTestExperienceOptimisationExpEnabled?: boolean;
  /** Course duration. */
  readonly weeks?: number;
  readonly onPressTopicName?: (topic: TopicGroup) => void;
  readonly onPressReadMore?: () => void;
  readonly onPressAuthorName?: (username: string) => void;
  readonly onPressAuthorsDetail?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

interface State {
  /** The description fills both lines, so it is probably truncated. */
  readonly isDescriptionLong: boolean;
}

class CourseDescHeaderView extends AnalyticsComponent<Props, State> {
  /**
   * Starts as false, so the button can't appear before the first layout has been measured.
   */
  override state: State = { isDescriptionLong: false };

  /**
   * The spelling has to match the base class: with `override`, TypeScript rejects a name that the
   * base doesn't declare.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'course_desc_header', 'Component Name': 'CourseDescHeader' };
  }

  /**
   * Runs after each layout of the description, so a change of width or text updates the answer.
   * The button is positioned absolutely and adds no height, so showing it doesn't change the
   * measurement.
   */
  private readonly measureDescription = ({ nativeEvent }: LayoutChangeEvent) => {
    // How much the text falls short of two lines, with half a line of tolerance for rounding. At a
    // line height of 20, one line leaves 40 - 20 = 20, more than 10, so no button; two lines leave
    // 0, so the button shows.
    const missing = 2 * T.P_LINE_HEIGHT - nativeEvent.layout.height;
    this.setState({ isDescriptionLong: missing <= T.P_LINE_HEIGHT / 2 });
  };

  override render() {
    const { theme, data, forEnrolled = true, forSpecial, showBreadCrumbs = true, style } = this.props;
    return (
      <KvView style={[sheets(theme).block, style]}>
        {showBreadCrumbs && this.renderTags()}
        <HeadingAppbar isPageTitle text={data.name} />
        {(forEnrolled || forSpecial) && this.renderSummary()}
        {forEnrolled ? (
          <>
            {this.renderDescription()}
            {this.renderAuthors()}
          </>
        ) : (
          <>
            {this.renderAuthors()}
            {this.renderDetails()}
            {this.renderDescription()}
          </>
        )}
      </KvView>
    );
  }

  /**
   * Shows the language, the first topic and, for enrolled learners in the experiment, an
   * "ENROLLED" tag. Without a language or a topic title the whole row is left out, that tag
   * included.
   */
  private renderTags() {
    const { theme, data, forEnrolled = true, isTestExperienceOptimisationExpEnabled } = this.props;
    // Undefined for an empty list, hence the optional access to its title below.
    const [topic] = data.topicGroups;
    if (!data.languageDisplay && !topic?.title) return null;
    const styles = sheets(theme);
    return (
      <KvView style={styles.tags}>
        {data.languageDisplay ? <Tag text={data.languageDisplay.toUpperCase()} /> : null}
        {topic?.title && !data.isTestSeries ? (
          <TopicLink
            text={topic.title}
            onPress={() => topic.uid && this.props.onPressTopicName?.(topic)}
            testId="topic_press_course_header"
          />
        ) : null}
        {forEnrolled && isTestExperienceOptimisationExpEnabled && <Tag text="ENROLLED" />}
      </KvView>
    );
  }

  /**
   * Reached only for enrolled learners or a special class. An empty text renders nothing, so its
   * top margin leaves no gap under the title.
   */
  private renderSummary() {
    const { theme, data, hideLessonsCount } = this.props;
    const text = summaryText(data, hideLessonsCount);
    return text ? <H4 text={text} style={sheets(theme).summary} /> : null;
  }

  private renderDescription() {
    const { theme, data, forEnrolled = true, forSpecial, showFullDescription, onPressReadMore } = this.props;
    const styles = sheets(theme);
    if (showFullDescription) return <P text={data.description} style={styles.far} />;
    if (!data.description) return null;
    // The fade runs from the background colour with `00` appended, fully transparent, to the
    // opaque one. This needs `bg` to be a six-digit hex colour: `#ffffff` becomes `#ffffff00`,
    // whereas a short or named colour would become invalid.
    return (
      <KvView
        onLayout={this.measureDescription}
        style={forEnrolled && !forSpecial ? styles.far : styles.near}
      >
        <P text={data.description} numberOfLines={2} ellipsizeMode="tail" />
        {this.state.isDescriptionLong && (
          <KvTouchable hitSlop={T.SPACING_TINY} onPress={onPressReadMore} style={styles.readMore}>
            <LinearGradientView
              angle={90}
              colors={[`${theme.colors.bg}00`, theme.colors.bg]}
              style={FADE_OUT}
            />
            <P bold color="primary" text="... Read more" />
          </KvTouchable>
        )}
      </KvView>
    );
  }

  /**
   * The margin follows the order on the page: wide when the authors come after the description,
   * narrow when they directly follow the title or summary.
   */
  private renderAuthors() {
    const { theme, data, forEnrolled = true, isTestSeries } = this.props;
    const { onPressAuthorName, onPressAuthorsDetail } = this.props;
    if (isTestSeries) return null;
    const styles = sheets(theme);
    return (
      <CourseAuthorView
        course={data}
        onPressAuthorName={onPressAuthorName}
        onPressAuthorsDetail={onPressAuthorsDetail}
        style={forEnrolled ? styles.far : styles.near}
      />
    );
  }

  /**
   * Shown only to learners who haven't enrolled. The icon name serves as the React key, so
   * `courseDetails` must not return the same icon twice. The thunder icon is drawn in white on a
   * filled disc, while the others stand alone in the inactive colour.
   */
  private renderDetails() {
    const { theme, data, weeks } = this.props;
    const styles = sheets(theme);
    return (
      <KvView style={styles.details}>
        {courseDetails(data, weeks).map(({ icon, title, text }) => (
          <KvView key={icon} style={styles.detail}>
            {icon === 'thunder' ? (
              <KvView style={styles.disc}>
                <Icon kvIcon name={icon} size="mid" color="white" />
              </KvView>
            ) : (
              <Icon kvIcon name={icon} size="medium" color={theme.colors.iconInactive} />
            )}
            <KvView style={SHRINKING}>
              <P bold color="primary" text={title} />
              {text ? <Span text={text} /> : null}
            </KvView>
          </KvView>
        ))}
      </KvView>
    );
  }
}

const Tag = ({ text }: { readonly text: string }) => (
  <CourseTag zelraTag courseExp text={text} size="small" textStyle={CENTRED} />
);

/** With the tag's default line height, capitals sit too high. */
const CENTRED = { lineHeight: 1.25 * T.FONT_SIZE_FOR_ZELRA_LANGUAGE_TAG };
/** Fades the text out so that "Read more" doesn't cut through a letter. */
const FADE_OUT = { position: 'absolute', top: 0, bottom: 0, right: '100%', width: T.SPACING_XLARGE } as const;
/**
 * React Native doesn't shrink flex children by default, so without this a long detail would run
 * past the edge instead of wrapping.
 */
const SHRINKING = { flexShrink: 1 };

/**
 * `readMore` sits over the end of the last line, and its background hides the text beneath. `disc`
 * adds a margin of 3 on each side of its 26, so it takes up 32 units before scaling.
 */
const sheets = themedSheets((colors) => ({
  block: { padding: T.SPACING_SMALL, paddingTop: 0 },
  tags: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, marginBottom: T.SPACING_TINY },
  summary: { marginTop: T.SPACING_TINY, color: colors.textSecondary },
  far: { marginTop: T.SPACING_SMALL },
  near: { marginTop: T.SPACING_TINY },
  readMore: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    backgroundColor: colors.bg,
  },
  details: { marginTop: T.SPACING_SMALL, marginBottom: T.SPACING_TINY, gap: T.SPACING_SMALL },
  detail: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL },
  disc: {
    ...circle(scaledSize(26)),
    margin: scaledSize(3),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.iconInactive,
  },
}));

/**
 * The wrapper supplies the `theme` that the class reads in its render methods, so the bare class
 * isn't exported.
 */
export const CourseDescHeader = withKvTheme(CourseDescHeaderView);
