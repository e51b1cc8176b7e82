/*
 * Plays a video page full screen on a dark ground. The URL is read and tested once, when the
 * screen is created, and the result guards both paths: rendering leaves the player out for a
 * rejected URL, and mounting shows a toast and goes back.
 */
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { VideoPage } from './VideoPage';

const readParams = paramsReader('VideoEmbed', { videoUrl: readText });

interface State extends BaseScreenState {
  readonly attempt: number;
}

/** Plays a video from its embed URL. */
class VideoEmbedScreen extends BaseScreen<BaseScreenProps, State> {
  protected override readonly offlineView = false;

  override state: State = { attempt: 1 };

  readonly #url = readParams(this.props.navigation).videoUrl;
  /** The page runs scripts, so only HTTPS is allowed. */
  readonly #isSecure = /^https:\/\//i.test(this.#url);

  protected override onScreenMount() {
    // A missing videoUrl fails the test too, and so does plain http.
    if (this.#isSecure) return;
    showToast('This video could not be opened.');
    this.goBack();
  }

  /**
   * Going from attempt 1 to 2 changes the key of VideoPage, so React drops the failed page and
   * mounts a new one, though the URL is the same.
   */
  readonly #retry = () => this.setState(({ attempt }) => ({ attempt: attempt + 1 }));

  protected override renderScreen() {
    return (
      <ThemeProvider value={KvTheme.darkTheme}>
        <ScreenWrapper hideToolbar style={GROUND}>
          {this.#isSecure && <VideoPage key={this.state.attempt} url={this.#url} onRetry={this.#retry} />}
        </ScreenWrapper>
      </ThemeProvider>
    );
  }
}

const GROUND = { backgroundColor: KvTheme.darkTheme.colors.blackPure };

export default connectScreen('VideoEmbedScreen', null, null, VideoEmbedScreen);
