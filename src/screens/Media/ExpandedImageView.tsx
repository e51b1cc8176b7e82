/*
 * Shows one image from the route params on a plain ground, with a close button above it. The
 * picture state drives the screen: the image's load and error callbacks set it, and it selects the
 * loader, the bare image or the failure view. With enablePinchToZoom the same image is wrapped in
 * PanAndZoom, which does its own gesture handling. The params are read again wherever they are
 * needed, so the state holds nothing but the loading progress.
 */
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvImage,
  KvTheme,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { windowSize } from '@kovani/platform/device/device';
import { readFlag, readText } from '@kovani/platform/read';
import { PanAndZoom } from './PanAndZoom';

/**
 * Flags may arrive as text: media.test.tsx opens this screen with enablePinchToZoom set to 'true'.
 */
const readParams = paramsReader('ExpandedImageView', {
  imageUrl: readText,
  isLatexImage: readFlag,
  imageFullSize: readFlag,
  enablePinchToZoom: readFlag,
});

/**
 * On a window 400 wide the zoom frame becomes 225 high, unless imageFullSize asks for the window's
 * full height.
 */
const HEIGHT_PER_WIDTH = 0.5625;

interface State extends BaseScreenState {
  /**
   * Loading covers the mounted image with a loader. Failed takes the image out of the tree, so a
   * retry, which sets loading again, mounts a new image and thereby starts a new request.
   */
  readonly picture: 'loading' | 'shown' | 'failed';
}

/** A full-screen image, such as a question's figure. */
class ExpandedImageView extends BaseScreen<BaseScreenProps, State> {
  protected override readonly offlineView = false;

  override state: State = { picture: 'loading' };

  protected override onScreenMount() {
    // Lets the back key close the picture before the root handler sees the key, as media.test.tsx
    // checks.
    this.handleBackKey();
  }

  protected override renderScreen() {
    const { picture } = this.state;
    const canZoom = readParams(this.props.navigation).enablePinchToZoom;
    // Diagrams get a white background; photos get a dark one.
    const isLight = canZoom && !this.props.theme.dark;
    // Replaces the app's theme for everything inside the provider. A picture without zoom
    // therefore stays on black even when the app is in its light theme.
    const theme = isLight ? KvTheme.lightTheme : KvTheme.darkTheme;
    const ground = isLight ? theme.colors.whitePure : theme.colors.blackPure;
    return (
      <ThemeProvider value={theme}>
        <ScreenWrapper hideToolbar statusBarColor={ground} style={{ backgroundColor: ground }}>
          <KvTouchable
            accessibilityLabel="Close"
            onPress={this._goBack}
            style={STYLES.close}
            testId="expanded_image_view_close_button"
          >
            <Icon kvIcon name="close" color={isLight ? 'black' : 'white_pure'} />
          </KvTouchable>
          {picture === 'failed' ? (
            <FailureView text={CONNECTION_FAILURE} onRetry={() => this.setState({ picture: 'loading' })} />
          ) : (
            <KvView style={STYLES.area}>
              {canZoom ? this.renderZoomable() : this.renderPicture()}
              {picture === 'loading' && <ScreenLoader style={STYLES.over} />}
            </KvView>
          )}
        </ScreenWrapper>
      </ThemeProvider>
    );
  }

  /**
   * The frame given here also limits panning, so a taller frame lets an enlarged picture move
   * further up and down.
   */
  private renderZoomable() {
    const { width, height } = windowSize();
    const isTall = readParams(this.props.navigation).imageFullSize;
    return (
      <PanAndZoom width={width} height={isTall ? height : HEIGHT_PER_WIDTH * width}>
        {this.renderPicture()}
      </PanAndZoom>
    );
  }

  private renderPicture() {
    const { imageUrl, isLatexImage } = readParams(this.props.navigation);
    // Formula images are dark on light, so invert them in dark mode.
    const isInverted = isLatexImage && this.props.theme.dark;
    // The image has to stay mounted while the loader covers it, because its own onLoad is what
    // removes the loader.
    return (
      <KvImage
        accessibilityLabel="Picture"
        source={{ uri: imageUrl }}
        resizeMode="contain"
        onLoad={() => this.setState({ picture: 'shown' })}
        onError={() => this.setState({ picture: 'failed' })}
        style={[STYLES.picture, isInverted && INVERTED]}
      />
    );
  }
}

/** Keeps the hues, as the figure in the question does: its text may refer to them. */
const INVERTED = { filter: 'invert(1) hue-rotate(180deg)' };

/**
 * The zIndex of the close button keeps it on top and within reach when an enlarged picture grows
 * beyond its frame.
 */
const STYLES = {
  close: {
    alignSelf: 'flex-end',
    width: T.SPACING_XXLARGE,
    height: T.SPACING_XXLARGE,
    alignItems: 'center',
    justifyContent: 'center',
    zIndex: 1,
  },
  area: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: T.SPACING_SMALL },
  picture: { flex: 1, width: '100%' },
  over: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
} as const;

export default connectScreen('ExpandedImageView', null, null, ExpandedImageView);
