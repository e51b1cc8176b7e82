import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { findStream } from './streams.web';
import type { StreamViewProps } from './webrtcTypes';

/** The picture of a WebRTC stream. Its sound plays whether or not it is shown. */
export function StreamView({ streamUrl, objectFit = 'contain', style, testID }: StreamViewProps) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    if (video.current) video.current.srcObject = findStream(streamUrl) ?? null;
  }, [streamUrl]);
  return (
    <View style={style} testID={testID}>
      <video
        ref={video}
        autoPlay
        muted
        playsInline
        style={{ position: 'absolute', width: '100%', height: '100%', objectFit }}
      />
    </View>
  );
}
