/*
 * Stacks a course picture, a lesson count pill and, when `distKey` is set, a lesson player in one
 * frame. The player comes last among the children, so it covers the picture and the pill. On web
 * this card mounts no player, whatever `distKey` holds.
 */
import type Course from '@kovani/app/models/course/Course';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvStyleSheet, KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { CoursePicture } from '../cardParts/CoursePicture';
import { countText } from '../cardParts/courseTexts';
import { Centred, CountPill } from '../cardParts/PictureTags';
import { KvPlayer } from './KvPlayer';
import type { KvPlayerProps } from './lessonVideo';

interface Props extends Pick<KvPlayerProps, 'distUid' | 'play'> {
  readonly course: Course;
  readonly distKey?: string | null;
  readonly style?: StyleProp<ViewStyle>;
}

/** Full-width course thumbnail; a lesson can play inline over it. */
export function BigThumbnail({ course, distKey, distUid, play, style }: Props) {
  return (
    <KvView style={[FRAME, style]}>
      <CoursePicture
        listExp
        uri={course.thumbnail}
        sizeType="fill"
        borderRadius={0}
        style={KvStyleSheet.absoluteFill}
      />
      <Centred>
        <CountPill icon={PLAY} text={countText(course.itemCount, 'Lesson')} />
      </Centred>
      {distKey && !deviceUtils.isWeb() && (
        <KvPlayer course={course} distKey={distKey} distUid={distUid} play={play} />
      )}
    </KvView>
  );
}

const PLAY = { name: 'play-arrow' } as const;
/**
 * The height follows the screen width, not the parent's: a 400-wide screen gives 224, close to
 * 16:9. A narrower parent therefore changes the proportions unless `style` sets another height;
 * `style` comes later in the array, so it wins.
 */
const FRAME = { width: '100%', height: 0.56 * T.SCREEN_WIDTH, overflow: 'hidden' } as const;
