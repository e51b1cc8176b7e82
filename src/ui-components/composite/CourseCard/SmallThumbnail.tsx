/*
 * Shows the course picture for a card's side column and, if asked, lays a tick over a completed
 * course or a duration tag over one that isn't completed. One flag, `showStatus`, controls the
 * overlay and is also passed to the picture as `listExp`.
 */
import type Course from '@kovani/app/models/course/Course';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Icon } from '../../icons/Icon';
import { circle } from '../../primitives/circle';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';
import { CoursePicture } from '../cardParts/CoursePicture';
import { Centred, DurationTag } from '../cardParts/PictureTags';

interface Props {
  readonly course: Course;
  /** Shows the course's duration or completed state on the thumbnail. */
  readonly showStatus: boolean;
}

export function SmallThumbnail({ course, showStatus }: Props) {
  const { bg } = useKvTheme().colors;
  const picture = <CoursePicture uri={course.thumbnail} listExp={showStatus} borderRadius={RADIUS} />;
  // The theme hook has to run before this return, even though only the tick's badge uses the
  // colour.
  if (!showStatus) return picture;
  return (
    <KvView>
      {picture}
      {course.progress.isCompleted ? (
        <Centred>
          <KvView style={[BADGE, { backgroundColor: bg }]}>
            <Icon kvIcon name="check" size="mid" color="success" />
          </KvView>
        </Centred>
      ) : (
        <DurationTag seconds={course.totalTime} radius={RADIUS} />
      )}
    </KvView>
  );
}

/**
 * Shared by the picture and the duration tag so that their corners match.
 */
const RADIUS = T.BORDER_RADIUS_THUMBNAIL;
const BADGE = { ...circle(scaledSize(26)), alignItems: 'center', justifyContent: 'center' } as const;
