/*
 * Follows blessings through the interface: the free activation, later ones by video, slow
 * connections and the pack that makes them permanent. Each test enters as a different player, so
 * activations in one don't affect the next. The states compared are the names of the pages that
 * the view sets on each blessing.
 */
import { expect, test, vi } from "vitest";
import { ModelManager, RedManager } from "#game";
import { SDKUtil } from "#login";
import { MINUTE, playing } from "../../../../../tests/client";
import { BLESSING_IDS } from "./BlessModel";

const client = playing("oneHour");
const second = () => client.find("BlessView", "blessWin.blessItem_2").pageOf("stateCtrl");

test("the first activation of a blessing is free, later ones need a video, and the red dot returns when all blessings have ended", async () => {
  // Counts the video as watched at once, so the activation is requested within the tap.
  const video = vi.spyOn(SDKUtil, "playVideo").mockImplementation((_kind, _id, watched) => watched());
  await client.open("BlessView");
  expect([second(), RedManager.getTips("V_Bless")]).toEqual(["first", true]);
  await client.tap("BlessView", "blessWin.blessItem_2.btn_get");
  await client.wait(0.5);
  expect([second(), RedManager.getTips("V_Bless")]).toEqual(["running", false]);
  await client.skip(31 * MINUTE);
  await client.wait(1);
  expect([second(), RedManager.getTips("V_Bless")]).toEqual(["resting", true]);
  // With slow replies, the first tap's request is still pending at the second tap, so the view
  // must not play another video. That is why just one call is expected below.
  client.sandbox.game.faults.set({ slow: 300 }, 1000);
  for (const _tap of [1, 2]) await client.tap("BlessView", "blessWin.blessItem_2.btn_video");
  await client.wait(1);
  expect([second(), video.mock.calls.map(([kind, id]) => [kind, id])]).toEqual(["running", [[8, 2]]]);
});

test("on a slow connection, a second tap on each blessing shows no error", async () => {
  await client.enter("oneHour2");
  await client.open("BlessView");
  client.sandbox.game.faults.set({ slow: 300 });
  // The free button has no check for a pending request in the view, so this relies on how the
  // model sends it.
  for (const type of BLESSING_IDS)
    for (const _tap of [1, 2]) await client.tap("BlessView", `blessWin.blessItem_${type}.btn_get`);
  await client.wait(1);
  client.sandbox.game.faults.set({ slow: 0 });
  const { BlessModel } = ModelManager;
  expect(BLESSING_IDS.map((type) => BlessModel.getIsActive(type)[0])).toEqual([true, true, true]);
  // The text would say that the blessing is already in effect.
  expect(client.text()).not.toContain("祝福正在生效");
});

test("buying the pack activates all three blessings permanently, and the fifth activation gives the first VIP level", async () => {
  await client.enter("oneHour3");
  await client.open("BlessGiftView");
  await client.open("BlessView");
  // Two single activations and the three from the pack make five, which is what the first VIP
  // level takes.
  for (const type of [1, 2] as const) await client.tap("BlessView", `blessWin.blessItem_${type}.btn_get`);
  await client.tap("BlessView", "blessWin.giftWin.btn_buy");
  await client.takeReward();
  expect(client.isSeen("BlessGiftView")).toBe(false);
  // Checked after an hour, when timed blessings would have ended, and again after a new login,
  // when the state comes from the server.
  for (const later of [() => client.skip(60 * MINUTE), () => client.comeBack()]) {
    await later();
    await client.open("BlessView");
    expect([client.isSeen("BlessView", "blessWin.giftWin"), second()]).toEqual([false, "running"]);
    expect(client.text("BlessView", "blessWin.vipItem")).toContain("VIP1");
  }
  await client.tap("BlessView", "blessWin.vipItem");
  await client.screen("VipView");
  expect(client.text("VipView")).toContain("VIP1");
});
