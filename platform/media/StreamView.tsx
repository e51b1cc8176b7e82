import { lazy, Suspense } from 'react';
import type { RTCVideoViewProps } from 'react-native-webrtc';
import type { StreamViewProps } from './webrtcTypes';

/** The library's view is a native component: a string, which `lazy` refuses. */
const NativeStream = lazy(async () => {
  const { RTCView } = await import('react-native-webrtc');
  return { default: (props: RTCVideoViewProps) => <RTCView {...props} /> };
});

/** The picture of a WebRTC stream. Its sound plays whether or not it is shown. */
export function StreamView({ streamUrl, objectFit = 'contain', ...rest }: StreamViewProps) {
  return (
    <Suspense>
      <NativeStream streamURL={streamUrl} objectFit={objectFit} {...rest} />
    </Suspense>
  );
}
