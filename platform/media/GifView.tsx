/*
 * Shows a GIF in the host's native view, with the handle's two methods sent to it as named
 * commands. Whether the native view exists is asked once, when the module loads. Without it `view`
 * stays null, so seeking and pausing do nothing.
 */
import { type ComponentRef, useImperativeHandle, useRef } from 'react';
import { Image, requireNativeComponent, StyleSheet, UIManager, View } from 'react-native';
import { sendViewCommand } from '../host/viewCommands';
import type { GifProps } from './gifProps';

const HOST_VIEW = 'KVGifView';

const HostView = UIManager.hasViewManagerConfig(HOST_VIEW)
  ? requireNativeComponent<Omit<GifProps, 'ref'>>(HOST_VIEW)
  : undefined;

/** A GIF that can be paused and sought. A host without the view shows a plain image. */
export function GifView({ ref, ...props }: GifProps) {
  const view = useRef<ComponentRef<typeof View>>(null);
  useImperativeHandle(ref, () => {
    return {
      seekToTime: (time, shouldPlay) => sendViewCommand(view.current, 'seekToTime', [time, shouldPlay]),
      pauseGif: () => sendViewCommand(view.current, 'pauseGif', []),
    };
  }, []);

  if (HostView) {
    // `isDownloaded` and `playBackSpeed` reach only the native view; the plain image ignores them.
    return <HostView {...props} ref={view} />;
  }
  return (
    <View style={props.style}>
      <Image
        source={{ uri: props.src }}
        resizeMode="contain"
        style={StyleSheet.absoluteFill}
        onLoad={props.onLoad}
      />
    </View>
  );
}
