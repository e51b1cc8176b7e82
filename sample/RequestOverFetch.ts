/** The part of `XMLHttpRequest` that uploads use, on top of `fetch`, which reaches the sample service. */
export class RequestOverFetch extends EventTarget {
  readonly upload = new EventTarget();
  status = 0;
  statusText = '';
  responseText = '';
  #target = { method: '', url: '' };
  readonly #headers: Record<string, string> = {};
  #received = new Headers();

  open(method: string, url: string) {
    this.#target = { method, url };
  }

  setRequestHeader(name: string, value: string) {
    this.#headers[name] = value;
  }

  /**
   * Ignores the case of the name. Null before a response has arrived, or if it lacks the header.
   */
  getResponseHeader(name: string) {
    return this.#received.get(name);
  }

  async send(body: Blob) {
    const { method, url } = this.#target;
    try {
      // `fetch` rejects only when no response comes, so a status such as 500 still ends in `load`,
      // and listeners must check `status`.
      const response = await fetch(url, { method, headers: this.#headers, body });
      this.status = response.status;
      this.statusText = response.statusText;
      this.#received = response.headers;
      this.responseText = await response.text();
      // Comes after the fields are filled, body included, because listeners read them from this
      // object.
      this.dispatchEvent(new Event('load'));
    } catch {
      this.dispatchEvent(new Event('error'));
    }
  }

  abort() {
    this.dispatchEvent(new Event('abort'));
  }
}
