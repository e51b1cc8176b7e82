import {
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { useState } from 'react';
import { WebView } from 'react-native-webview';
import type { WebPageProps } from './webPageProps';

export function WebPage({ title, source, onLink, onLoadEnd }: WebPageProps) {
  const [attempt, setAttempt] = useState(0);
  return (
    <WebView
      key={attempt}
      accessibilityLabel={title}
      source={source}
      javaScriptEnabled
      allowsFullscreenVideo
      setSupportMultipleWindows={false}
      originWhitelist={ANY}
      // Embedded frames load by themselves; only moves of the whole page are links.
      onShouldStartLoadWithRequest={({ url, isTopFrame }) =>
        isTopFrame === false ? url.startsWith('https://') : onLink(url)
      }
      onLoadEnd={onLoadEnd}
      startInLoadingState
      renderLoading={() => <ScreenLoader style={STYLES.over} />}
      renderError={() => (
        <KvView style={STYLES.over}>
          <FailureView text={CONNECTION_FAILURE} onRetry={() => setAttempt(attempt + 1)} />
        </KvView>
      )}
    />
  );
}

/** URLs outside the whitelist would go to the system unchecked, so match all and filter them here. */
const ANY = ['*'];

const STYLES = KvStyleSheet.create({
  over: { ...KvStyleSheet.absoluteFill, backgroundColor: T.COLOR_WHITE },
});
