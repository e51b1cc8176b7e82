export type ImageSource = 'camera' | 'gallery';

export interface LocalImage {
  /** The file's URL on the device. */
  readonly uri: string;
  readonly name: string;
  /** Pixels and bytes, if the picker reports them. */
  readonly width?: number;
  readonly height?: number;
  readonly fileSize?: number;
}

export interface ResizeOptions {
  readonly maxWidth: number;
  readonly maxHeight: number;
  /** JPEG quality from 0 to 100. */
  readonly quality: number;
}
