import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvTheme, withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
import { readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { VideoPage } from './VideoPage';

interface State extends BaseScreenState {
  readonly attempt: number;
}

/** Plays a video by the address of its page. */
class VideoEmbedScreen extends BaseScreen<BaseScreenProps, State> {
  override state: State = { attempt: 1 };

  readonly #address = readText(getAppropriateParams(this.props)?.videoUrl);
  /** The page's scripts run, so nobody between here and its server may change them. */
  readonly #isSecure = /^https:\/\//i.test(this.#address);

  protected override onScreenMount() {
    if (this.#isSecure) return;
    showToast('This video could not be opened.');
    this.goBack();
  }

  readonly #retry = () => this.setState(({ attempt }) => ({ attempt: attempt + 1 }));

  override render() {
    return (
      <ThemeProvider value={KvTheme.darkTheme}>
        <ScreenWrapper hideToolbar style={GROUND}>
          {this.#isSecure && (
            <VideoPage key={this.state.attempt} address={this.#address} onRetry={this.#retry} />
          )}
        </ScreenWrapper>
      </ThemeProvider>
    );
  }
}

const GROUND = { backgroundColor: KvTheme.darkTheme.colors.blackPure };

export default withKvTheme(VideoEmbedScreen);
