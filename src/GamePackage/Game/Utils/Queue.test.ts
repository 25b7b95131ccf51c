/*
 * Checks that a queue keeps its order while items are added and removed in turn.
 */
import { expect, test } from "vitest";
import { Queue } from "./Queue";

test("a queue returns its items in the order in which they were added", () => {
  const queue = new Queue<number>();
  const out: (number | undefined)[] = [];
  for (let item = 0; item < 6; item++) {
    queue.enqueue(item);
    if (item % 2) out.push(queue.dequeue());
  }
  // Three items are left; removing the first of them makes the queue cut its array.
  while (queue.size()) out.push(queue.dequeue());
  expect([...out, queue.dequeue(), queue.size()]).toEqual([0, 1, 2, 3, 4, 5, undefined, 0]);
});
