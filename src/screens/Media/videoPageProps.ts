export interface VideoPageProps {
  readonly url: string;
  /** Called to reload the page after an error. */
  readonly onRetry: () => void;
}
