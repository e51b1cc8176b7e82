import type Course from '@kovani/app/models/Course';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Icon } from '../../icons/Icon';
import { circle } from '../../primitives/circle';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';
import { CoursePicture } from '../cardParts/CoursePicture';
import { Centred, DurationTag } from '../cardParts/PictureTags';

interface Props {
  readonly course: Course;
  /** Says on the picture how long the course is, or that it is completed. */
  readonly isTelling: boolean;
}

export function SmallThumbnail({ course, isTelling }: Props) {
  const { bg } = useKvTheme().colors;
  const picture = <CoursePicture uri={course.thumbnail} listExp={isTelling} borderRadius={RADIUS} />;
  if (!isTelling) return picture;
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

const RADIUS = T.BORDER_RADIUS_THUMBNAIL;
const BADGE = { ...circle(scaledSize(26)), alignItems: 'center', justifyContent: 'center' } as const;
