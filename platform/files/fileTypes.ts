export interface PickedDocument {
  /** A local copy that stays readable for as long as the upload takes. */
  readonly uri: string;
  readonly name: string;
  /** Both undefined if the provider doesn't report them. */
  readonly type?: string;
  readonly size?: number;
}

export type KeptFile = Pick<PickedDocument, 'uri' | 'name'>;

export interface PdfViewProps {
  readonly url: string;
  readonly onLoad: () => void;
  readonly onError: () => void;
}
