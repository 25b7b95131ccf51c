/**
 * Calls them in the order in which they were added. One that is removed during a call isn't called any more; one that
 * is added during a call is first called the next time.
 */
export class CallbackList<Args extends unknown[]> {
  /** Replaced, never modified, so that a running call keeps its own list. */
  private entries: { listener: (...args: Args) => void; isGone: boolean }[] = [];

  constructor(private readonly onError?: (error: unknown) => void) {}

  get size() {
    return this.entries.length;
  }

  add(listener: (...args: Args) => void) {
    this.entries = [...this.entries, { listener, isGone: false }];
  }

  /** If a callback was added several times, only the first entry is removed. */
  remove(listener: (...args: Args) => void) {
    const leaving = this.entries.find((entry) => entry.listener === listener);
    if (!leaving) return;
    leaving.isGone = true;
    this.entries = this.entries.filter((entry) => entry !== leaving);
  }

  clear() {
    for (const entry of this.entries) entry.isGone = true;
    this.entries = [];
  }

  call(...args: Args) {
    for (const entry of this.entries) {
      if (entry.isGone) continue;
      try {
        entry.listener(...args);
      } catch (error) {
        if (!this.onError) throw error;
        this.onError(error);
      }
    }
  }
}
