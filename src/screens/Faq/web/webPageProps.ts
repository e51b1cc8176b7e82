export interface WebPageProps {
  readonly title: string;
  readonly source: { readonly uri: string } | { readonly html: string; readonly baseUrl: string };
  /** Called with each URL that the page wants to open; returns whether the page may load it. */
  readonly onLink: (url: string) => boolean;
  /** Also called after a failed load. */
  readonly onLoadEnd?: () => void;
}
