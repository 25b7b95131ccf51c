import { table } from "../../../table";
import { diamonds } from "../../Gift/giftFormat";

/** `recordEvent`: the platform's number for what the player must do. */
const task = (recordId: number, recordEvent: number, desc: string, amount: number) => ({
  recordId,
  recordEvent,
  count: 1,
  desc,
  reward: [diamonds(amount)],
});

export default table({
  key: "recordId",
  rows: [
    task(1, 1, "加入游戏圈", 100),
    task(2, 4, "给一篇帖子点赞", 20),
    task(3, 5, "回复一篇帖子", 30),
    task(4, 6, "发表一篇帖子", 50),
  ],
});
