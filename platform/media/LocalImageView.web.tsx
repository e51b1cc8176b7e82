/*
 * Shows an image whole within its box, taking `url` unchanged as the source.
 */
import { Image, type ImageStyle, type StyleProp } from 'react-native';

export function LocalImageView({
  url,
  style,
}: {
  readonly url: string;
  readonly style: StyleProp<ImageStyle>;
}) {
  return <Image source={{ uri: url }} resizeMode="contain" style={style} />;
}
