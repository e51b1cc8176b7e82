export interface VideoPageProps {
  readonly address: string;
  /** Called to reload the page after an error. */
  readonly onRetry: () => void;
}
