/*
 * Stacks a picture, a title, a description, a button and share links into a card, leaving out the
 * parts whose props are absent. The picture is an illustration, an image from a URL or, for a
 * video playing behind, an empty view of the same size as the image would have. Over a video the
 * texts turn white. The theme comes from the withKvTheme wrapper, so the exported component is the
 * one to use, not the class.
 */
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { Button } from '../controls/Button';
import { SocialShareList } from '../controls/SocialShareList';
import { Picture, type PictureName } from '../pictures/Picture';
import {
  AnalyticsComponent,
  KvImage,
  type KvImageProps,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { H1, HeadingAppbar, P } from '../primitives/texts';

interface Props extends ThemedProps {
  /** A file name on the image server, or a URL. */
  readonly image?: string;
  /** A built-in illustration, instead of `image`. */
  readonly picture?: PictureName;
  /** Makes the image a square of this size. */
  readonly imageWidth?: number;
  readonly resizeMode?: KvImageProps['resizeMode'];
  readonly title?: string;
  /** Uses a smaller font, for long titles. */
  readonly dedicate?: boolean;
  readonly description?: string;
  readonly buttonTitle?: string;
  readonly onButtonPress?: () => void;
  /**
   * Removes the button and its row entirely; it doesn't show an inactive button.
   */
  readonly disableButton?: boolean;
  readonly socialShare?: boolean;
  /**
   * Has an effect only together with socialShare.
   */
  readonly shareFunc?: (target: string) => void;
  /** Leaves the image area empty for a video that plays behind. */
  readonly videoInBack?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * A separate list from the object of the same name in ShareMark.tsx, which has these three names
 * among its keys.
 */
const SHARE_TARGETS = ['whatsapp', 'twitter', 'facebook'];

class PosterView extends AnalyticsComponent<Props> {
  /**
   * The spelling has to match the base class, because override compiles only if a method of that
   * name exists there.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'poster', 'Component Name': 'Poster' };
  }

  override render() {
    const { theme, title, dedicate, description, videoInBack, socialShare } = this.props;
    const Heading = dedicate ? HeadingAppbar : H1;
    // False or undefined without a video, which style arrays skip. It stands last in the text
    // styles so that its white wins over the theme's colour.
    const overVideo = videoInBack && STYLES.overVideo;
    return (
      <KvView style={this.props.style}>
        {videoInBack ? <KvView style={this.getPictureStyle()} /> : this.renderPicture()}
        {title ? <Heading text={title} style={[STYLES.title, overVideo]} /> : null}
        {description ? (
          <P
            text={description}
            numberOfLines={3}
            ellipsizeMode="tail"
            style={[
              STYLES.description,
              { color: theme.colors.black },
              socialShare && STYLES.narrow,
              overVideo,
            ]}
          />
        ) : null}
        {!this.props.disableButton && (
          <KvView style={STYLES.buttonRow}>
            <Button
              size="fullWidth"
              label={this.props.buttonTitle ?? ''}
              style={!videoInBack && STYLES.narrow}
              onPress={this.props.onButtonPress}
            />
          </KvView>
        )}
        {socialShare && (
          <SocialShareList
            butttonOptions={SHARE_TARGETS}
            shareFunc={this.props.shareFunc}
            style={videoInBack ? STYLES.shareOverVideo : STYLES.share}
          />
        )}
      </KvView>
    );
  }

  /**
   * An illustration takes precedence over an image. With neither, nothing is rendered and the
   * title moves to the top.
   */
  private renderPicture() {
    const { image, picture, imageWidth, resizeMode = 'contain' } = this.props;
    if (picture) return <Picture name={picture} size={imageWidth} style={STYLES.picture} />;
    if (!image) return null;
    const source = { uri: formatUtils.getImageUrl(image) };
    return <KvImage source={source} resizeMode={resizeMode} style={this.getPictureStyle()} />;
  }

  /**
   * Shared by the image and the empty view over a video, so the text below starts at the same
   * height in both cases. An imageWidth of 0 counts as absent and gives the wide shape.
   */
  private getPictureStyle() {
    const { imageWidth } = this.props;
    return imageWidth ? [STYLES.square, { width: imageWidth, height: imageWidth }] : STYLES.wide;
  }
}

/**
 * Has to be declared before STYLES, which reads it as the module loads. The wide image has a 16:9
 * shape: a width of 320 would give a height of 320 * 0.5625 = 180.
 */
const WIDTH = scaledSize(320);

const STYLES = {
  /** The illustration has built-in padding. */
  picture: { alignSelf: 'center', marginBottom: -T.SPACING_XSMALL },
  square: { borderTopLeftRadius: T.BORDER_RADIUS, borderTopRightRadius: T.BORDER_RADIUS },
  wide: {
    width: WIDTH,
    height: WIDTH * 0.5625,
    borderTopLeftRadius: T.BORDER_RADIUS_MINIMUM,
    borderTopRightRadius: T.BORDER_RADIUS_MINIMUM,
  },
  title: { marginTop: T.SPACING_SMALL, textAlign: 'center' },
  description: { marginTop: T.SPACING_TINY, textAlign: 'center' },
  overVideo: { color: T.COLOR_WHITE },
  narrow: { paddingHorizontal: T.SPACING_TINY },
  buttonRow: {
    flexDirection: 'row',
    alignSelf: 'stretch',
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    margin: T.SPACING_MEDIUM,
  },
  share: { marginVertical: T.SPACING_MEDIUM },
  shareOverVideo: { marginTop: T.SPACING_SMALL },
} as const;

/** A card with an image, a message and a call to action. */
export const Poster = withKvTheme(PosterView);
