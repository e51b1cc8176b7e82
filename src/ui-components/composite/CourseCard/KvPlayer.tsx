import { useEffect, useRef } from 'react';
import { WebView } from 'react-native-webview';
import { KvStyleSheet, KvView } from '../../primitives/KvPrimitives';
import { type KvPlayerProps, videoAddress } from './lessonVideo';

/** Plays a lesson of the course over the picture that it stands on. */
export function KvPlayer(props: KvPlayerProps) {
  const { play = false } = props;
  const address = videoAddress(props);
  const page = useRef<WebView>(null);
  useEffect(() => page.current?.injectJavaScript(turn(play)), [play]);
  if (!address) return null;
  return (
    <KvView onStartShouldSetResponder={KEEPS_TAPS} style={KvStyleSheet.absoluteFill}>
      <WebView
        ref={page}
        source={PAGE}
        injectedJavaScript={`document.querySelector('video').src = ${JSON.stringify(address)}; ${turn(play)}`}
        allowsInlineMediaPlayback
        mediaPlaybackRequiresUserAction={false}
        scrollEnabled={false}
      />
    </KvView>
  );
}

const turn = (play: boolean) => `document.querySelector('video').${play ? 'play' : 'pause'}(); true;`;

/** What the learner taps in the player is not for the card. */
const KEEPS_TAPS = () => true;

const PAGE = {
  html:
    '<meta name="viewport" content="width=device-width"><style>body{margin:0;background:#000}' +
    'video{display:block;width:100vw;height:100vh}</style><video controls playsinline></video>',
};
