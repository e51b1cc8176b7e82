/*
 * Draws a compact course row: a picture with a status strip, and the texts beside it. courseStatus
 * turns the course and the list type into a label, a date line and a look, and the look selects
 * the strip's colours. The class builds on AnalyticsComponent, and withKvTheme wraps it to supply
 * the theme that the style sheet needs. A press passes the whole course, not just its uid, to
 * onPress.
 */
import type { SyllabusCourse } from '@kovani/app/store/slices/syllabus';
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import { CourseTag } from '@kovani/app/ui-components/labels/CourseTag';
import {
  AnalyticsComponent,
  type EventProps,
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { type CourseListType, courseStatus, educatorName } from './courseTexts';

interface Props extends ThemedProps, EventProps {
  readonly data: SyllabusCourse;
  readonly listType: CourseListType;
  readonly onPress: (course: SyllabusCourse) => void;
  readonly style?: StyleProp<ViewStyle>;
}

class SyllabusCourseCardView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'SyllabusCourseCard', 'Component Name': 'SyllabusCourseCard' };
  }

  /**
   * A field and not a method, so that this stays bound and CardLink gets the same function on each
   * render.
   */
  private readonly open = () => this.props.onPress(this.props.data);

  override render() {
    const { theme, data, listType, style } = this.props;
    const styles = sheets(theme);
    // An empty label drops the strip and an empty date line its text. With no look the strip keeps
    // its neutral background; otherwise the look names the style that overrides it.
    const { label, dateLine, look } = courseStatus(data, listType);
    return (
      <CardLink card={this.props} onPress={this.open} style={[styles.row, style]}>
        <KvView style={styles.picture}>
          <KvView style={styles.cover}>
            <CoursePicture uri={data.cover_photo} sizeType="fill" borderRadius={0} />
          </KvView>
          {label !== '' && (
            <KvView style={[styles.strip, look && styles[look]]}>
              <KvText style={[styles.label, look && styles.onAccent]}>{label}</KvText>
            </KvView>
          )}
        </KvView>
        <KvView style={styles.texts}>
          {data.language_display !== '' && (
            <CourseTag size="small" text={data.language_display.toUpperCase()} style={styles.language} />
          )}
          <P bold color="primary" text={data.name} numberOfLines={2} ellipsizeMode="tail" />
          {dateLine !== '' && <Span text={dateLine} />}
          <Span text={educatorName(data)} numberOfLines={1} ellipsizeMode="tail" />
        </KvView>
      </CardLink>
    );
  }
}

/**
 * For a screen width of 360 and spacing of 16 this is 0.24 * 346 = 83.04, and the cover gets 9/16
 * of that, 46.71, as its height.
 */
const WIDTH = 0.24 * (T.SCREEN_WIDTH - T.SPACING_SMALL + 2);

/**
 * The names completed and upcoming are looked up through look, so they have to match the values
 * courseStatus returns. The picture clips its content, which rounds the corners of cover and strip
 * although the cover's own radius is 0.
 */
const sheets = themedSheets((colors) => ({
  row: { flexDirection: 'row', gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL },
  picture: { width: WIDTH, borderRadius: T.BORDER_RADIUS, overflow: 'hidden', alignSelf: 'flex-start' },
  cover: { height: 0.5625 * WIDTH },
  strip: {
    height: scaledSize(20),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.cardBgV1,
  },
  completed: { backgroundColor: colors.success },
  upcoming: { backgroundColor: colors.orangeVariant },
  label: { color: colors.textSecondaryV1, fontFamily: T.AVERTA_FONT_BOLD, fontSize: T.fontSize10 },
  onAccent: { color: colors.onAccent },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  language: { alignSelf: 'flex-start' },
}));

export const SyllabusCourseCard = withKvTheme(SyllabusCourseCardView);
