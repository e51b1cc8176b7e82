const MAX_LENGTH = 3000;
const KEPT_ON_OVERFLOW = 1000;

/** The senders of reactions that wait to be shown, oldest first. */
export class ReactionQueue {
  /** The members whose tiles are on screen; nobody else's reaction is shown. */
  visibleUids: ReadonlySet<string> = new Set();
  #uids: string[] = [];

  add(uid: string): void {
    if (this.#uids.push(uid) > MAX_LENGTH) this.#uids = this.#uids.slice(-KEPT_ON_OVERFLOW);
  }

  /** Drops the reactions that it passes over. */
  takeBatch(size: number): readonly string[] {
    const batch: string[] = [];
    let taken = this.#uids.length;
    for (const [index, uid] of this.#uids.entries()) {
      if (batch.length >= size) break;
      if (!this.visibleUids.has(uid)) continue;
      batch.push(uid);
      taken = index + 1;
    }
    this.#uids.splice(0, taken);
    return batch;
  }
}
