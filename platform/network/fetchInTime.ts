/** A `fetch` that rejects if the response doesn't start within the time limit. */
export async function fetchInTime(
  url: string,
  options: RequestInit,
  milliseconds: number,
): Promise<Response> {
  const abort = new AbortController();
  const limit = setTimeout(() => abort.abort(), milliseconds);
  try {
    return await fetch(url, { ...options, signal: abort.signal });
  } finally {
    clearTimeout(limit);
  }
}
