/*
 * Shows a picture in one of several preset boxes, in two looks. The default look has a border and
 * a background in the divider colour. The list card look replaces these with selectable rounded
 * corners and a tint over the picture. Loading, the placeholder and the fade are left to
 * LoadableImage, which also takes the corner radii for the image from the style passed to it.
 */
import { memo, type ReactElement } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvStyleSheet, KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { LoadableImage, type ResizeMode } from './LoadableImage';

const box = (width: number, height: number) => ({ width, height });

const SIZES = {
  fixed: box(T.THUMBNAIL_WIDTH, T.THUMBNAIL_HEIGHT),
  fixedBig: box(T.MY_LIBRARY_THUMBNAIL_WIDTH, T.MY_LIBRARY_THUMBNAIL_HEIGHT),
  fixedSizeGoal: box(T.GOAL_COURSE_CARD_THUMBNAIL_WIDTH, T.GOAL_COURSE_CARD_THUMBNAIL_HEIGHT),
  fixedFeedCardSize: box(T.FEED_THUMBNAIL_WIDTH, T.FEED_THUMBNAIL_HEIGHT),
  fixedFeedCardSizeHalf: box(T.FEED_THUMBNAIL_WIDTH / 2, T.FEED_THUMBNAIL_HEIGHT / 2),
  fixedFeedCardSizeBig: box(T.FEED_THUMBNAIL_WIDTH_COMMENT_SCREEN, T.FEED_THUMBNAIL_HEIGHT_COMMENT_SCREEN),
  fixedFeedCardSizeBigHalf: box(
    T.FEED_THUMBNAIL_WIDTH_COMMENT_SCREEN / 2,
    T.FEED_THUMBNAIL_HEIGHT_COMMENT_SCREEN / 2,
  ),
  fill: { flex: 1 },
};

interface Props {
  readonly uri?: string;
  readonly sizeType?: keyof typeof SIZES;
  /**
   * Comes last, so it can override both the look and the preset box.
   */
  readonly style?: StyleProp<ViewStyle>;
  /** List card variant: no border, and a tint that keeps white text readable. */
  readonly listExp?: boolean;
  /**
   * Used only with listExp, like cornerRadius and overlayColor; the default look has a fixed
   * radius.
   */
  readonly borderRadius?: number;
  /** Which corners are rounded in list cards. */
  readonly cornerRadius?: Readonly<Partial<typeof ALL_ROUNDED>>;
  readonly overlayColor?: string;
  /** Shown until the image loads. */
  readonly placeholder?: ReactElement;
  /** Fade-in duration in milliseconds. */
  readonly fade?: number;
  readonly resizeMode?: ResizeMode;
}

export const Thumbnail = memo(function Thumbnail(props: Props) {
  // The default fade is longer than LoadableImage's own 300 ms. The placeholder stays beneath for
  // the length of the fade after the picture has loaded.
  const { uri, sizeType = 'fixed', style, listExp, placeholder, fade = 500, resizeMode = 'cover' } = props;
  const { dividerLight } = useKvTheme().colors;
  // Falsy without listExp, which both selects the framed look and leaves out the tint. The tint
  // repeats these corners so that it doesn't stick out beyond the rounded picture.
  const corners = listExp && roundedCorners(props);
  return (
    <LoadableImage
      source={{ uri, fade }}
      defaultSource={placeholder}
      resizeMode={resizeMode}
      style={[
        corners || [FRAME, { borderColor: dividerLight, backgroundColor: dividerLight }],
        SIZES[sizeType] ?? SIZES.fill,
        style,
      ]}
    >
      {corners && (
        <KvView
          style={[
            KvStyleSheet.absoluteFill,
            corners,
            { backgroundColor: props.overlayColor ?? T.black_opaque_quater },
          ]}
        />
      )}
    </LoadableImage>
  );
});

/**
 * Corners that cornerRadius doesn't mention stay rounded. With a borderRadius of 8 and {
 * bottomLeft: false }, the bottom left corner gets 0 and the other three get 8.
 */
function roundedCorners({ borderRadius = T.BORDER_RADIUS_THUMBNAIL, cornerRadius }: Props) {
  const { topLeft, topRight, bottomLeft, bottomRight } = { ...ALL_ROUNDED, ...cornerRadius };
  return {
    borderTopLeftRadius: topLeft ? borderRadius : 0,
    borderTopRightRadius: topRight ? borderRadius : 0,
    borderBottomLeftRadius: bottomLeft ? borderRadius : 0,
    borderBottomRightRadius: bottomRight ? borderRadius : 0,
  };
}

const ALL_ROUNDED = { topLeft: true, topRight: true, bottomLeft: true, bottomRight: true };

const FRAME = { zIndex: 1, borderWidth: T.BORDER_WIDTH, borderRadius: T.BORDER_RADIUS_THUMBNAIL };
