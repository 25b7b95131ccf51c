/*
 * Plays donations, help for others and requests for help through the client's windows, and
 * compares what these show with the model and the red dots. The tests share one client, so time
 * skipped and help given carry over, except where `openRunningUpgrade` enters anew.
 */
import { expect, test } from "vitest";
import { ChatTypeI, DynamicConfigData, ModelManager, RedManager } from "#game";
import { HOUR, playing } from "../../../../../tests/client";

const client = playing("everything");
const model = () => ModelManager.GuildModel;

test("each donation to the guild counts at once, and after the day's last one the red dot disappears", async () => {
  await client.stopFighting();
  // Donations can have a price, so the player needs something to pay with.
  await client.give("Diamond", 1000);
  const isLit = () => RedManager.getTips("M_GUILD_DONATE");
  await client.open("GuildDonateView");
  // The model is asked only once; from then on the loop counts by itself, so the button's text
  // must fall by one with each tap.
  for (let left = model().donationsLeft; left > 0; left--) {
    expect([client.text("GuildDonateView", "btn_donate"), isLit()]).toEqual([
      expect.stringContaining(`剩余次数：${left}`),
      true,
    ]);
    await client.tap("GuildDonateView", "btn_donate");
    await client.wait(1);
  }
  // The window closes by itself after the last donation.
  expect([client.visibleViews().includes("GuildDonateView"), isLit()]).toEqual([false, false]);
});

test("a request for help leaves the list once the player has helped; after the day's last paid help, new requests show no red dot", async () => {
  const { rewardMax } = DynamicConfigData.t_FactionConst[0];
  const isLit = () => RedManager.getTips("M_GUILD_HELP");
  const somebodyAsks = async () => {
    // Moves on hour by hour, for at most 12, until a request is there. If none comes the result is
    // undefined, which `expect.anything()` further down rejects.
    for (let hours = 0; hours < 12 && model().helpData.length === 0; hours++) await client.skip(HOUR);
    return model().helpData[0];
  };
  await client.open("GuildHelpView");
  for (let paid = 1; paid <= rewardMax; paid++) {
    const request = await somebodyAsks();
    expect(isLit()).toBe(true);
    // The list is filled in the order of `helpData`, so row 0 is the request just returned.
    await client.tap("GuildHelpView", "list.0.btn_help");
    await client.wait(1);
    expect(model().helpData).not.toContain(request);
    expect(client.text("GuildHelpView", "pay")).toContain(`${paid}/${rewardMax}`);
  }
  const request = await somebodyAsks();
  // The request is there, yet the dot stays dark because helping no longer pays.
  expect([request, isLit()]).toEqual([expect.anything(), false]);
  // A request that has ended without the player's help disappears from the list.
  await client.skip(12 * HOUR);
  expect(model().helpData).not.toContain(request);
});

/** Returns the button that asks the guild for help. */
async function openRunningUpgrade() {
  // Each case needs a player who hasn't asked yet, or the button would be grayed from the start.
  await client.enterNew("everything");
  await client.stopFighting();
  await client.give("BuildingPoint", 500);
  await client.request("DrugManor_BuildingLevelUp", { id: 3 });
  await client.comeBack(1);
  await client.open("BuildingInfoView", { info: ModelManager.ManorModel.getBuildingInfo(3) });
  return client.find("BuildingInfoView", "btn_sharehelp");
}

// In the first case the request arrives at once. In the second the server refuses it, and the
// button may only turn gray after the message has been resent.
test.each([
  ["", false],
  [", also if the request was only delivered when it was resent", true],
])(
  "an upgrade for which the player has already asked the guild's help doesn't offer the button again%s",
  async (_case, isRefused) => {
    const button = await openRunningUpgrade();
    const { ChatModel } = ModelManager;
    expect(button.grayed).toBe(false);
    if (isRefused) {
      // The server mutes the player for a minute, and the client doesn't know it.
      await client.command("Chat", 1);
      // With this the client believes that the player may chat, so the request does go out and is
      // refused by the server.
      ChatModel.banChatTime = 0;
    }
    await client.tap(button);
    await client.wait(1);
    expect(button.grayed).toBe(!isRefused);
    // One second more than the mute lasts.
    if (isRefused) await client.skip(61);
    for (const msgId of Object.keys(ChatModel.timeMsgIdMap)) ChatModel.resend(ChatTypeI.Guild, Number(msgId));
    await client.wait(1);
    expect(button.grayed).toBe(true);
  },
);

test("a player whose double tap asks the guild for help reads that it was asked, not that it had been asked before", async () => {
  const button = await openRunningUpgrade();
  client.tapsTwice = true;
  await client.tap(button);
  // Reset at once, because the client is shared and later taps would be doubled too.
  client.tapsTwice = false;
  // `askForHelp` shows this text when a request is already on record, as it could be by the second
  // tap.
  expect(client.text()).not.toContain(DynamicConfigData.Desc.guild_help_record);
});
