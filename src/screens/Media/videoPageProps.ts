export interface VideoPageProps {
  readonly address: string;
  /** Asked to load the page anew after a failure. */
  readonly onRetry: () => void;
}
