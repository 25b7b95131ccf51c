import { expect, test, vi } from "vitest";
import { Clock } from "#engine";
import { GlobalUtil } from "./GlobalUtil";
import { Queue } from "./Queue";

test("calls with one key come together, after the last of them", () => {
  const owner = { calls: 0 };
  function call(this: typeof owner) {
    this.calls++;
  }
  for (let count = 0; count < 3; count++) {
    GlobalUtil.delayCallOnce("key", call, owner);
    Clock.tick(0.05);
  }
  GlobalUtil.delayCallOnce("other", vi.fn());
  expect(owner.calls).toBe(0);
  Clock.tick(0.05);
  expect(owner.calls).toBe(1);
  Clock.tick(1);
  expect(owner.calls).toBe(1);
});

test("a queue gives back in order what it got", () => {
  const queue = new Queue<number>();
  const out: (number | undefined)[] = [];
  for (let item = 0; item < 6; item++) {
    queue.enqueue(item);
    if (item % 2) out.push(queue.dequeue());
  }
  while (queue.size()) out.push(queue.dequeue());
  expect([...out, queue.dequeue(), queue.size()]).toEqual([0, 1, 2, 3, 4, 5, undefined, 0]);
});
