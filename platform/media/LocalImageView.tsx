import { Image, type ImageStyle, requireNativeComponent, type StyleProp, UIManager } from 'react-native';

interface Props {
  readonly url: string;
  readonly style: StyleProp<ImageStyle>;
}

const HOST_VIEW = 'LocalImageView';

const HostView = UIManager.hasViewManagerConfig(HOST_VIEW)
  ? requireNativeComponent<Props>(HOST_VIEW)
  : undefined;

/** An image of a downloaded class, which the host decrypts. It reports no load events. */
export function LocalImageView({ url, style }: Props) {
  if (HostView) return <HostView url={url} style={style} />;
  return <Image source={{ uri: `file://${url}` }} resizeMode="contain" style={style} />;
}
