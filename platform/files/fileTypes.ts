export interface PickedDocument {
  /** A local copy that stays readable for as long as the upload takes. */
  readonly uri: string;
  readonly name: string;
  /** Both undefined if the provider doesn't report them. */
  readonly type?: string;
  readonly size?: number;
}

export type KeptFile = Pick<PickedDocument, 'uri' | 'name'>;

export interface SentFile {
  /** The file's URL or path. */
  readonly uri: string;
  readonly type: string;
  readonly name?: string;
}

/** Its message is for the learner, in place of one that names no reason. */
export class StorageFullError extends Error {
  override readonly message = 'Your phone’s storage is almost full. Free up some space, then try again.';
}

export const failureText = (error: unknown, otherwise: string): string =>
  error instanceof StorageFullError ? error.message : otherwise;

export interface PdfViewProps {
  readonly url: string;
  readonly onLoad: () => void;
  readonly onError: () => void;
}
