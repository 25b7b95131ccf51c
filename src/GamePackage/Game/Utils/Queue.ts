/** Adding and removing take constant time on average. */
export class Queue<Item> {
  private items: Item[] = [];
  private head = 0;

  enqueue(item: Item) {
    this.items.push(item);
    return this.size();
  }

  dequeue(): Item | undefined {
    if (this.size() === 0) return;
    const item = this.items[this.head++];
    // Cuts off the removed items once they fill more than half of the array: with 6 items, the
    // fourth removal copies the remaining 2.
    if (this.head * 2 > this.items.length) {
      this.items = this.items.slice(this.head);
      this.head = 0;
    }
    return item;
  }

  size() {
    return this.items.length - this.head;
  }
}
