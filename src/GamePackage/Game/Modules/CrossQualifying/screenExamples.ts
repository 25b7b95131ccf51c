/*
 * Sets up the game's state for example screens of the cross-server contest. Each entry names a
 * screen and may have steps that run before or after it opens. The helpers build on one another:
 * `placed` gives the player a tier, `signedUp` adds the sign-up, and `inContestGroup` adds two
 * fights. The contest follows the week, so the helpers move the client to fixed weekdays.
 */
import { ModelManager, serverTime, TimeLib } from "#game";
import { type ClientDriver, DAY, HOUR } from "../../../../../tests/driver/ClientDriver";

const PAGE = { page: "CrossQualifyingView" };
const STRONG = { player: "everything" } as const;

/** Actions of the test command "CrossQualifying". */
const TO_DAN = 2;
const TO_SCORE = 3;

/** `time`: in seconds after the beginning of Monday, in this week or, if that time is over, in the next one. */
const comeBackAt = (client: ClientDriver, time: number) => {
  // The week's length minus the time left in it. If 5 days are left, 2 have passed.
  const sinceMonday = 7 * DAY - TimeLib.nextWeekBeginTime() + serverTime();
  // The added week keeps the remainder from being negative. From Thursday 10:00 to Tuesday 10:00
  // is -2 days, which becomes 5.
  return client.comeBack((time - sinceMonday + 7 * DAY) % (7 * DAY));
};
/**
 * Days are counted from Monday as 0, each at 10:00.
 */
const [TUESDAY, THURSDAY, FRIDAY] = [1, 3, 4].map((day) => day * DAY + 10 * HOUR);

/** On Monday, between two stages. */
const NIGHT = 2 * HOUR;

/** On a day when players can sign up. */
const placed = async (client: ClientDriver) => {
  await client.command("CrossQualifying", TO_DAN, 4);
  await comeBackAt(client, THURSDAY);
};

const signedUp = async (client: ClientDriver) => {
  await placed(client);
  await client.request("CrossQualifying_Apply", { stage: 2 });
};

const inContestGroup = async (client: ClientDriver) => {
  await signedUp(client);
  await comeBackAt(client, FRIDAY);
  // One win against the last of the group, then one defeat by the second. The group is requested
  // again each time, as the first fight may change its order.
  for (const result of [true, false]) {
    const { roomInfo = [] } = await client.request("CrossQualifying_GetRoomInfo", {});
    const rival = roomInfo.at(result ? -1 : 1)?.playerId ?? 0;
    await client.request("CrossQualifying_StartChallenge", { playerId: rival });
    await client.skip(30);
    await client.request("CrossQualifying_EndChallenge", { result, battleRand: [] });
  }
  await client.comeBack(DAY);
};

export default {
  "ArenaMainView:positioning": { ...STRONG, args: PAGE, after: (client) => client.wait(2) },
  "ArenaMainView:early": {
    ...STRONG,
    before: async (client) => {
      await placed(client);
      // `placed` ends on Thursday, so this is Tuesday of the following week.
      await comeBackAt(client, TUESDAY);
    },
    args: PAGE,
    after: (client) => client.wait(2),
  },
  "ArenaMainView:onlooker": {
    ...STRONG,
    before: async (client) => {
      await client.command("CrossQualifying", TO_DAN, 4);
      await comeBackAt(client, NIGHT);
    },
    args: PAGE,
    after: (client) => client.wait(2),
  },
  "ArenaMainView:waiting": {
    ...STRONG,
    before: placed,
    args: PAGE,
    after: (client) => client.wait(2),
  },
  "ArenaMainView:signedUp": {
    ...STRONG,
    before: placed,
    args: PAGE,
    after: async (client) => {
      await client.tap("CrossQualifyingView", "btn_sign");
      await client.wait(2);
    },
  },
  "ArenaMainView:room": { ...STRONG, before: inContestGroup, args: PAGE, after: (client) => client.wait(3) },
  "ArenaMainView:risen": {
    ...STRONG,
    before: async (client) => {
      await inContestGroup(client);
      await client.command("CrossQualifying", TO_SCORE, 500);
      // The stage was fought on Friday, so this night belongs to the next week.
      await comeBackAt(client, NIGHT);
    },
    args: PAGE,
    after: (client) => client.wait(2),
  },
  CqTipsView: { ...STRONG, before: placed, strip: { frames: 4, every: 0.1 } },
  CqRewardView: { ...STRONG, before: placed },
  "CqRewardView:new": STRONG,
  CqBuyItemView: STRONG,
  CqRecordView: { ...STRONG, before: inContestGroup },
  CqRankView: { ...STRONG, args: (client) => client.request("CrossQualifying_GetFinalRankData", {}) },
  CrossQualifyingFightView: {
    ...STRONG,
    open: async (client) => {
      const { CrossQualifyingModel: model } = ModelManager;
      // The list comes with a reply from the server. The condition stays false while the list is
      // empty and then yields the list itself, so a first robot exists.
      const [{ value }] = await client.until(() => model.getMatchList().length > 0 && model.getMatchList());
      model.reqStartPositioningMatch(value);
      await client.screen("CrossQualifyingFightView");
    },
    strip: { frames: 12, every: 2 },
  },
} satisfies Examples;
