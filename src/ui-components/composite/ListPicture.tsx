/*
 * Renders a fixed-size frame for a course list, with the thumbnail at the bottom and a band with
 * the count and a list icon along the left edge. `isBig` selects one of two size sets, which fixes
 * frame and band together.
 */
import type CourseList from '@kovani/app/models/course/CourseList';
import { Icon } from '../icons/Icon';
import { KvText, KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { CoursePicture } from './cardParts/CoursePicture';

interface Props {
  /**
   * Without a thumbnail URL the frame shows its plain background. A count of 0 is shown;
   * `undefined` leaves the icon alone in the band.
   */
  readonly list: Pick<CourseList, 'thumbnailUrl' | 'courseCount'>;
  readonly isBig?: boolean;
}

/** A list's thumbnail, if any, under a dark overlay with its course count. */
export function ListPicture({ list, isBig = false }: Props) {
  const { cardBgV1 } = useKvTheme().colors;
  const { width, height, band } = isBig ? BIG : SMALL;
  return (
    <KvView style={{ width, height, borderRadius: RADIUS, backgroundColor: cardBgV1 }}>
      {list.thumbnailUrl ? (
        <CoursePicture
          listExp
          uri={list.thumbnailUrl}
          sizeType={isBig ? 'fixedBig' : 'fixed'}
          borderRadius={RADIUS}
        />
      ) : null}
      <KvView style={[BAND, { width: band }]}>
        {list.courseCount !== undefined && <KvText style={COUNT}>{list.courseCount}</KvText>}
        <Icon kvIcon name="list" size="small" color="thumbnail" />
      </KvView>
    </KvView>
  );
}

const SMALL = { width: T.THUMBNAIL_WIDTH, height: T.THUMBNAIL_HEIGHT, band: T.THUMBNAIL_SUBCONTENT_WIDTH };
const BIG = {
  width: T.MY_LIBRARY_THUMBNAIL_WIDTH,
  height: T.MY_LIBRARY_THUMBNAIL_HEIGHT,
  band: T.MY_LIBRARY_THUMBNAIL_SUBCONTENT_WIDTH,
};
/**
 * Shared by the frame, the picture and the band, whose corners must coincide.
 */
const RADIUS = T.BORDER_RADIUS_MINIMUM;

/**
 * Just the left corners are rounded, as the right edge runs through the picture. The width is
 * added at render.
 */
const BAND = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  left: 0,
  alignItems: 'center',
  justifyContent: 'space-around',
  borderTopLeftRadius: RADIUS,
  borderBottomLeftRadius: RADIUS,
  backgroundColor: T.black_opaque,
} as const;

const COUNT = { color: T.COLOR_WHITE, fontFamily: T.AVERTA_FONT_BOLD, fontSize: T.P_SIZE };
