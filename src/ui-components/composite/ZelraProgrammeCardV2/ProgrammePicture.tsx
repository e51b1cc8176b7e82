/*
 * Draws a course image and lays the given marks over it: a strip or tags at the bottom and a play
 * button in the centre. It makes no choices about the course, since each overlay depends only on
 * its field in marks.
 */
import { Icon } from '../../icons/Icon';
import { circle } from '../../primitives/circle';
import { KvText, KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { CoursePicture } from '../cardParts/CoursePicture';
import { Centred, LiveTag, PictureTag } from '../cardParts/PictureTags';
import type { PictureMarks } from './pictureMarks';

interface Props {
  readonly uri: string;
  readonly width: number;
  readonly borderRadius: number;
  readonly marks: PictureMarks;
  readonly playIconColor?: string;
}

/**
 * The factor 0.5625 is 9/16, so a width of 320 gives a height of 180. The image comes first
 * because later siblings are drawn on top of it.
 */
export function ProgrammePicture({ uri, width, borderRadius, marks, playIconColor = T.COLOR_ERROR }: Props) {
  return (
    <KvView style={[STYLES.picture, { width, height: 0.5625 * width, borderRadius }]}>
      <CoursePicture uri={uri} sizeType="fill" borderRadius={borderRadius} />
      {marks.strip ? (
        <KvText numberOfLines={1} style={STYLES.strip}>
          {marks.strip}
        </KvText>
      ) : null}
      <KvView style={STYLES.corner}>
        {marks.isLive && <LiveTag />}
        {marks.watching && <PictureTag icon="go-live" text={marks.watching} />}
        {marks.startTime && <PictureTag icon="time-filled" text={marks.startTime} />}
      </KvView>
      {marks.hasPlayButton && (
        <Centred>
          <KvView style={[STYLES.play, { backgroundColor: playIconColor }]}>
            <Icon kvIcon name="play-big" color="white_pure" />
          </KvView>
        </Centred>
      )}
    </KvView>
  );
}

/**
 * Hidden overflow on the picture clips the strip to the rounded corners. The strip and the corner
 * tags share the bottom edge, and the tags, rendered later, lie above the strip.
 */
const STYLES = {
  picture: { overflow: 'hidden' },
  strip: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    paddingVertical: T.SPACING_MINIMUM,
    paddingHorizontal: T.SPACING_TINY,
    color: T.COLOR_WHITE,
    backgroundColor: T.COLOR_ERROR,
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    fontSize: T.SPAN_SIZE,
  },
  corner: {
    position: 'absolute',
    bottom: T.SPACING_TINY,
    left: T.SPACING_TINY,
    flexDirection: 'row',
    gap: T.SPACING_MINIMUM,
  },
  play: { ...circle(T.ICON_SIZE_LARGE), alignItems: 'center', justifyContent: 'center', opacity: 0.9 },
} as const;
