import { lazy, Suspense } from 'react';
import type { StreamViewProps } from './webrtcTypes';

const RTCView = lazy(async () => ({ default: (await import('react-native-webrtc')).RTCView }));

/** The picture of a WebRTC stream. Its sound plays whether or not it is shown. */
export function StreamView({ streamUrl, objectFit = 'contain', ...rest }: StreamViewProps) {
  return (
    <Suspense>
      <RTCView streamURL={streamUrl} objectFit={objectFit} {...rest} />
    </Suspense>
  );
}
