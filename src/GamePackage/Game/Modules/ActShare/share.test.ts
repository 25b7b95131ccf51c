import { expect, test } from "vitest";
import { ModelManager, RedManager } from "#game";
import { DAY, HOUR, playing } from "../../../../../tests/client";

const client = playing("oneHour", { device: { kind: "wechat" } });
const VIEW = "ActShareView";
const isLit = () => Boolean(RedManager._tipsValue.V_ACTIVITY_28);
const bodyOf = (id: number) => ({ activityType: 28, id });

test("the first invitation of the day counts, and brings a new player an hour later", async () => {
  expect(isLit()).toBe(true);
  await client.open(VIEW);
  await client.wait(0.5);
  expect(isLit()).toBe(false);
  for (let share = 0; share < 2; share++) {
    await client.tap(VIEW, "win.list_task.1.btn_share");
    await client.wait(3);
  }
  expect([client.text(VIEW, "win.list_task.0.progress"), isLit()]).toEqual(["1/7次", true]);
  const before = client.money("Diamond");
  await client.tap(VIEW, "win.list_task.0.btn_get");
  await client.takeReward();
  expect([client.money("Diamond") - before, isLit()]).toEqual([10, false]);
  await expect(client.request("Activity_ShareToNewer_GetTaskReward", bodyOf(1))).rejects.toThrow(
    "CanNotGetTaskReward",
  );
  await client.skip(HOUR);
  await client.wait(2);
  expect(client.text(VIEW, "win.list_task.1.txt_num")).toBe("当前人数：1/1");
  await client.tap(VIEW, "win.list_task.1.btn_get");
  await client.takeReward();
  // Claimed tasks move to the end of the list.
  expect(client.text(VIEW, "win.list_task.3.task_desc")).toBe("邀请一位新朋友");
  await expect(client.request("Activity_ShareToNewer_GetTaskReward", bodyOf(2))).rejects.toThrow(
    "HadGotShareReward",
  );
  // A refused claim shows no toast.
  ModelManager.ActShareModel.getShareReward(28, 2);
  await client.wait(1);
  expect(client.text()).not.toContain("邀请奖励已领取");
  await client.skip(DAY);
  expect(isLit()).toBe(true);
});

test("an invitation counts although the connection has died while the player was in the host app", async () => {
  await client.enterNew("oneHour");
  await client.open(VIEW);
  await client.wait(0.5);
  await client.tap(VIEW, "win.list_task.0.btn_share");
  client.sandbox.game.freeze();
  await client.wait(20);
  expect(client.text(VIEW, "win.list_task.0.progress")).toBe("1/7次");
});
