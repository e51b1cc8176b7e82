/*
 * Plays a lesson in a WebView whose page holds a single `video` element without a source. The
 * script injected on load sets the URL and the first play state; later changes of `play` are
 * injected through the ref, so the page itself stays the same.
 */
import { useEffect, useRef } from 'react';
import { WebView } from 'react-native-webview';
import { KvStyleSheet, KvView } from '../../primitives/KvPrimitives';
import { type KvPlayerProps, lessonVideoUrl } from './lessonVideo';

/** Plays a lesson inline, over the course thumbnail. */
export function KvPlayer(props: KvPlayerProps) {
  const { play = false } = props;
  const url = lessonVideoUrl(props);
  const page = useRef<WebView>(null);
  useEffect(() => page.current?.injectJavaScript(turn(play)), [play]);
  // Stays below the hooks, because React needs them to run in the same order on every render.
  if (!url) return null;
  return (
    <KvView onStartShouldSetResponder={CAPTURE_TAPS} style={KvStyleSheet.absoluteFill}>
      <WebView
        ref={page}
        source={PAGE}
        injectedJavaScript={`document.querySelector('video').src = ${JSON.stringify(url)}; ${turn(play)}`}
        allowsInlineMediaPlayback
        mediaPlaybackRequiresUserAction={false}
        scrollEnabled={false}
      />
    </KvView>
  );
}

/**
 * The closing `true` gives the script a plain final value, which react-native-webview expects of
 * injected code.
 */
const turn = (play: boolean) => `document.querySelector('video').${play ? 'play' : 'pause'}(); true;`;

/** Keeps taps in the player from reaching the card. */
const CAPTURE_TAPS = () => true;

const PAGE = {
  html:
    '<meta name="viewport" content="width=device-width"><style>body{margin:0;background:#000}' +
    'video{display:block;width:100vw;height:100vh}</style><video controls playsinline></video>',
};
