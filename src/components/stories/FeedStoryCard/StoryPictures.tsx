/*
 * Supplies the pictures for lesson, class and quiz attachments. Each one fills the box its parent
 * provides, and overlays such as the play disc, duration and live tag are placed on top of the
 * thumbnail. A class that is neither live nor upcoming is drawn as a recorded lesson.
 */
import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import {
  Centred,
  CountPill,
  DurationTag,
  LiveTag,
} from '@kovani/app/ui-components/composite/cardParts/PictureTags';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface LessonPictureProps {
  readonly uri: string;
  readonly seconds: number;
}

/** Thumbnail for recorded content. */
export function LessonPicture({ uri, seconds }: LessonPictureProps) {
  return (
    <>
      <CoursePicture listExp uri={uri} sizeType="fill" borderRadius={0} />
      <Centred>
        <KvView style={STYLES.disc}>
          <Icon {...PLAY} size="mid_save" color={T.COLOR_SUCCESS} />
        </KvView>
      </Centred>
      <DurationTag seconds={seconds} radius={T.BORDER_RADIUS} />
    </>
  );
}

/** An upcoming class can't be joined yet. */
export function ClassPicture({ item }: { readonly item: ProgrammeItem }) {
  const { thumbnail, classDuration, isLive, isUpcoming } = item;
  // Three cases: a finished class gets the play disc and its duration, a live one "Join now" and
  // the live tag, and an upcoming one the bare thumbnail. If both flags are set, the class is
  // drawn as live.
  if (!isLive && !isUpcoming) return <LessonPicture uri={thumbnail} seconds={classDuration} />;
  return (
    <>
      <CoursePicture listExp uri={thumbnail} sizeType="fill" borderRadius={0} />
      {isLive && (
        <>
          <Centred>
            <CountPill icon={PLAY} text="Join now" color={T.COLOR_SUCCESS} />
          </Centred>
          <LiveTag style={STYLES.corner} />
        </>
      )}
    </>
  );
}

export function QuizPicture() {
  const { lightGreen } = useKvTheme().colors;
  // The drawing is sized from the item width, as is the picture box of the attachment card: at a
  // width of 300 it is 150, which fits into the box height of 168.
  return (
    <KvView style={[STYLES.quiz, { backgroundColor: lightGreen }]}>
      <Picture name="test" size={0.5 * T.FEED_ITEM_WIDTH} />
    </KvView>
  );
}

/**
 * Shared by the disc and the "Join now" pill, so both show the same play icon.
 */
const PLAY = { name: 'play-big', kvIcon: true } as const;

/**
 * `flex: 1` stretches the quiz background over the whole picture box; without it the colour would
 * cover only the drawing's height.
 */
const STYLES = {
  disc: {
    ...circle(scaledSize(40)),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: T.COLOR_WHITE,
  },
  corner: { position: 'absolute', top: T.SPACING_XSMALL, right: T.SPACING_XSMALL },
  quiz: { flex: 1, alignItems: 'center', justifyContent: 'center' },
} as const;
