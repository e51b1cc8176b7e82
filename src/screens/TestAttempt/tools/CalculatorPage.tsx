/*
 * Shows the calculator in a web view, and a failure message with a retry in its place when loading
 * fails. The injected script adds a viewport tag to the page.
 */
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { useState } from 'react';
import { WebView } from 'react-native-webview';

/** Keeps quick taps on the keys from zooming the page. */
const FIX_SCALE = `
  var viewport = document.createElement('meta');
  viewport.name = 'viewport';
  viewport.content = 'initial-scale=1, maximum-scale=1, user-scalable=0';
  document.head.appendChild(viewport);
  true;`;

export function CalculatorPage({ url }: { readonly url: string }) {
  const [hasFailed, setFailed] = useState(false);
  // Clearing the flag mounts a new web view, which loads the address from the start.
  if (hasFailed) return <FailureView text={CONNECTION_FAILURE} onRetry={() => setFailed(false)} />;
  return (
    <WebView
      source={{ uri: url }}
      injectedJavaScript={FIX_SCALE}
      setSupportMultipleWindows={false}
      startInLoadingState
      onError={() => setFailed(true)}
    />
  );
}
