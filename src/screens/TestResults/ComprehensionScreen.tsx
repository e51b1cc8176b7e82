/*
 * Shows one comprehension passage on a scrolling page. The HTML goes straight from the route's
 * parameters to the view that renders it, without a request or a look at the store. Tapping an
 * image opens it on a screen of its own with pinch to zoom.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { readText } from '@kovani/platform/read';

/**
 * The route carries the whole passage and not an id, so the caller must already have the text.
 */
const readParams = paramsReader('Comprehension', { comprehensionHtml: required(readText) });

class ComprehensionScreen extends BaseScreen<ConnectedProps<null>> {
  protected override readonly offlineView = false;

  protected override renderScreen() {
    const { navigation, theme } = this.props;
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={PAGE}>
          <HtmlContent
            html={readParams(navigation).comprehensionHtml}
            imagesMaxWidth={T.SCREEN_WIDTH - 64}
            customFontColor={theme.colors.black}
            onImageClicked={(url) =>
              navigationHelper.goToImageScreen(navigation, url, { enablePinchToZoom: true })
            }
          />
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

/**
 * Kept at module level, so every render passes the same style object.
 */
const PAGE = { padding: T.SPACING_SMALL, paddingBottom: T.SPACING_XXXLARGE };

export default connectScreen('Comprehension', null, null, ComprehensionScreen);
