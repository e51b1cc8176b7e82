import { isRecord } from '@kovani/platform/read';
import { type ComponentProps, PureComponent } from 'react';
import { Image } from 'react-native';

export type ImageSource = ComponentProps<typeof Image>['source'];

export interface KvImageProps extends Omit<ComponentProps<typeof Image>, 'source'> {
  readonly source?: ImageSource | null;
}

/** A bundled image, or a source with a URI. */
export function hasPicture(source: unknown): source is NonNullable<ImageSource> {
  if (source === undefined || source === null || source === '') return false;
  return !isRecord(source) || !('uri' in source) || Boolean(source.uri);
}

/** Renders nothing without a source, rather than an empty frame. */
export class KvImage extends PureComponent<KvImageProps> {
  override render() {
    const { source, ...props } = this.props;
    return hasPicture(source) ? <Image {...props} source={source} /> : null;
  }
}
