/*
 * Shows up to three overlapping educator photos followed by the names, as one tappable row. The
 * author list is settled first, and the rest follows from its length: nothing for an empty list,
 * the profile callback for one educator, the details callback for several.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { Avatar } from '../../images/Avatar';
import { circle } from '../../primitives/circle';
import { KvTouchable, KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';
import { authorsText } from './authorsText';

interface Props {
  readonly course: Pick<Programme, 'authors' | 'user'>;
  readonly onPressAuthorName?: (username: string) => void;
  /** Called on tap when the course has several educators. */
  readonly onPressAuthorsDetail?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

export function CourseAuthorView({ course, onPressAuthorName, onPressAuthorsDetail, style }: Props) {
  const { colors } = useKvTheme();
  // Without authors the course's user stands in, but only if it has a name. Otherwise the list
  // stays empty and the component renders nothing.
  const authors = course.authors.length > 0 ? course.authors : [course.user].filter(({ name }) => name);
  const [first] = authors;
  if (!first) return null;

  // Two or more authors call `onPressAuthorsDetail` without arguments; a single one passes its
  // username to `onPressAuthorName`, provided it has one.
  function open() {
    if (authors.length > 1) onPressAuthorsDetail?.();
    else if (first?.username) onPressAuthorName?.(first.username);
  }

  // The row is disabled when the callback for its number of authors is missing. The photos get
  // `zIndex` 3, 2 and 1, so the first lies on top; without it, later ones would cover earlier
  // ones. The names come from the whole list, not just the three pictured.
  return (
    <KvTouchable
      disabled={!(authors.length > 1 ? onPressAuthorsDetail : onPressAuthorName)}
      hitSlop={T.SPACING_TINY}
      onPress={open}
      style={[STYLES.row, style]}
      testId="author_press_course_author_view"
    >
      {authors.slice(0, 3).map(({ uid, avatar }, place) => (
        <KvView
          key={String(uid)}
          style={[
            STYLES.disc,
            { backgroundColor: colors.white, zIndex: 3 - place },
            place > 0 && STYLES.behind,
          ]}
        >
          <Avatar uri={avatar} style={PHOTO} />
        </KvView>
      ))}
      <Span
        color="primary"
        text={authorsText(authors.map(({ name }) => name))}
        numberOfLines={1}
        ellipsizeMode="tail"
        style={STYLES.names}
      />
    </KvTouchable>
  );
}

/**
 * Two units smaller than the white disc behind it, which leaves a thin ring that separates
 * overlapping photos.
 */
const PHOTO = circle(scaledSize(18));

const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center' },
  disc: { ...circle(scaledSize(20)), alignItems: 'center', justifyContent: 'center' },
  behind: { marginLeft: scaledSize(-6) },
  names: { flexShrink: 1, marginLeft: T.SPACING_TINY },
} as const;
