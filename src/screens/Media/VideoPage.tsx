/*
 * Shows a video page in a native web view, with a loader over it at first and a failure view if
 * loading fails. The retry is left to the parent, which mounts the component anew.
 */
import { KvStyleSheet, KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { WebView } from 'react-native-webview';
import type { VideoPageProps } from './videoPageProps';

/** A web view for a video page; autoplay is allowed. */
export function VideoPage({ url, onRetry }: VideoPageProps) {
  return (
    <WebView
      allowsFullscreenVideo
      javaScriptEnabled
      mediaPlaybackRequiresUserAction={false}
      originWhitelist={SAFE_ORIGINS}
      renderError={() => (
        <KvView style={STYLES.over}>
          <FailureView text={CONNECTION_FAILURE} onRetry={onRetry} />
        </KvView>
      )}
      renderLoading={() => <ScreenLoader style={STYLES.over} />}
      setSupportMultipleWindows={false}
      source={{ uri: url }}
      startInLoadingState
      style={STYLES.page}
    />
  );
}

/**
 * The web view checks later navigations against this list as well, so a link to a plain http page
 * does not load inside it.
 */
const SAFE_ORIGINS = ['https://*'];

const STYLES = KvStyleSheet.create({
  page: { flex: 1, backgroundColor: 'transparent' },
  over: { ...KvStyleSheet.absoluteFill },
});
