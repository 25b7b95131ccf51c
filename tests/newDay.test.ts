/*
 * Opens each window one minute before midnight, after a request that changes what it shows, and
 * lets midnight pass while it stays open. Its text must then equal that of the same window opened
 * anew, and must differ from yesterday's, so a window whose text doesn't depend on the day can't
 * pass.
 */
import { expect, test } from "vitest";
import { ModelManager, SummonType } from "#game";
import { MINUTE, playing } from "./client";

const client = playing("everything");

/** Windows with a day's counts or prices: their arguments, and a request that changes what they show. */
const cases = {
  SummonVideoView: () => {
    const args = { type: SummonType.GodEquip };
    return [args, client.request("Summon_AdvertSummon", args)];
  },
  ArenaBuyItemView: () => [{}, client.request("Arena_BuyTimes", {})],
  SingleArenaBuyItemView: () => [{}, client.request("SingleArena_BuyTimes", { curTimes: 1, num: 2 })],
  CqBuyItemView: () => [{}, client.request("CrossQualifying_BuyTimes", { num: 2 })],
  GuildDonateView: () => [{}, client.request("Guild_SignUp", {})],
};

test.each(Object.entries(cases))(
  "%s shows the new day's state if it stays open at midnight",
  async (name, prepare) => {
    const view = name as "GuildDonateView";
    await client.skip(ModelManager.ServerTimeModel.getTodayLastSeconds() - MINUTE);
    // Awaiting the array doesn't await the promise inside it, so the request is awaited separately
    // before the window is read.
    const [args, used] = await prepare();
    await used;
    await client.comeBack();
    await client.stopFighting();
    await client.goHome();
    const open = async () => {
      await client.open(view, args as never);
      return client.text(view);
    };
    const yesterday = await open();
    await client.skip(MINUTE);
    await client.wait(2);
    const kept = client.text(view);
    await client.goHome();
    expect(kept).toBe(await open());
    expect(kept).not.toBe(yesterday);
  },
);
