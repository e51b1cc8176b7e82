const streams = new Map<string, MediaStream>();
let count = 0;

/** Browsers have no URLs for streams, so views find them here. */
export function registerStream(stream: MediaStream): string {
  count += 1;
  const url = `stream:${count}`;
  streams.set(url, stream);
  return url;
}

export const findStream = (url: string): MediaStream | undefined => streams.get(url);

export const forgetStream = (url: string): void => void streams.delete(url);
