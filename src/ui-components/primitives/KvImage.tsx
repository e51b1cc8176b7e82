/*
 * Wraps the platform's `Image` so that a failed picture can load again. An error subscribes to
 * `onPictureRetry`; its callback raises `attempt`, which is the image's `key`, so React mounts a
 * new one. The subscription ends with that callback or on unmount.
 */
import { isRecord } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { type ComponentProps, PureComponent } from 'react';
import { Image } from 'react-native';
import { onPictureRetry } from '../images/onPictureRetry';

export type ImageSource = ComponentProps<typeof Image>['source'];

export interface KvImageProps extends Omit<ComponentProps<typeof Image>, 'source'> {
  readonly source?: ImageSource | null;
}

/** A bundled image, or a source with a URI. */
export function hasPicture(source: unknown): source is NonNullable<ImageSource> {
  if (source === undefined || source === null || source === '') return false;
  // A bundled image has no `uri` and passes; `{ uri: '' }` doesn't.
  return !isRecord(source) || !('uri' in source) || Boolean(source.uri);
}

/** Renders nothing without a source, rather than an empty frame. */
export class KvImage extends PureComponent<KvImageProps, { readonly attempt: number }> {
  override state = { attempt: 0 };
  #retry?: Subscription;

  readonly #onError: KvImageProps['onError'] = (event) => {
    this.props.onError?.(event);
    // Further errors before the retry keep the one subscription.
    this.#retry ??= onPictureRetry(() => {
      this.#stopWaiting();
      this.setState(({ attempt }) => ({ attempt: attempt + 1 }));
    });
  };

  #stopWaiting() {
    this.#retry?.remove();
    this.#retry = undefined;
  }

  override componentWillUnmount() {
    this.#stopWaiting();
  }

  override render() {
    // `props` still holds the caller's `onError`; the handler set after the spread replaces it and
    // calls it.
    const { source, ...props } = this.props;
    return hasPicture(source) ? (
      <Image key={this.state.attempt} {...props} onError={this.#onError} source={source} />
    ) : null;
  }
}
