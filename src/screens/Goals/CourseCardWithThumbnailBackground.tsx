import type Course from '@kovani/app/models/course/Course';
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CourseTag } from '@kovani/app/ui-components/labels/CourseTag';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props {
  readonly course: Course;
  readonly onPress?: (course: Course) => void;
  readonly onEducatorPress?: (username: string) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** A nearly full-width course card with its text over the thumbnail. */
export class CourseCardWithThumbnailBackground extends ContentCard<Props> {
  private readonly open = () => this.props.onPress?.(this.props.course);

  override render() {
    const { course, onEducatorPress, style } = this.props;
    return (
      <CardLink onPress={this.open} style={[STYLES.card, style, SIZE]}>
        <KvView style={KvStyleSheet.absoluteFill}>
          <CoursePicture listExp uri={course.thumbnail} sizeType="fill" overlayColor={T.black_alpha_half} />
        </KvView>
        <KvView style={STYLES.upper}>
          <Span color="white_pure" text="created by" />
          <EducatorName
            isCourseCardVariationTitle
            educator={course.user}
            size="large"
            onPress={onEducatorPress}
          />
        </KvView>
        <KvView style={STYLES.lower}>
          {course.language !== '' && (
            <CourseTag
              size="small"
              text={course.language.toUpperCase()}
              style={STYLES.language}
              textStyle={STYLES.languageText}
            />
          )}
          <KvView style={STYLES.line}>
            <H2 text={course.name} numberOfLines={2} ellipsizeMode="tail" style={STYLES.name} />
            <KvView style={STYLES.play}>
              <Icon kvIcon name="play-big" size="mid_save" color="white_pure" />
            </KvView>
          </KvView>
        </KvView>
      </CardLink>
    );
  }
}

export const CARD_WIDTH = T.SCREEN_WIDTH - T.SPACING_LARGE;
const SIZE = { width: CARD_WIDTH, height: (202 * CARD_WIDTH) / 328 };

const STYLES = {
  card: {
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS,
    overflow: 'hidden',
  },
  upper: { gap: T.SPACING_MINIMUM },
  lower: { alignSelf: 'stretch', alignItems: 'flex-start', gap: T.SPACING_TINY },
  language: { backgroundColor: '#636D75' },
  languageText: { color: T.COLOR_WHITE },
  line: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL },
  name: { flex: 1, color: T.COLOR_WHITE },
  play: {
    ...circle(T.SPACING_XLARGE),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: T.COLOR_SUCCESS,
  },
} as const;
