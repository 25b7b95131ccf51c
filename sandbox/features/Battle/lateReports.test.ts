import { afterEach, expect, test } from "vitest";
import { DAY_MS, HOUR_MS, MINUTE_MS, SECOND_MS, startOfDay, TestType } from "#rules";
import { opensAt } from "../../balance";
import { startSandbox } from "../../servers";
import { ManualClock } from "../../servers/ManualClock";
import { GameClient } from "../../servers/testClient";
import { PLANTS } from "../Manor/gardenBalance";
import { valleys } from "../SceneBoss/valleys";

const clock = new ManualClock();
let sandbox: Awaited<ReturnType<typeof startSandbox>>;
afterEach(() => sandbox.close());

async function enter(chapter: number, accounts = ["oneHour1"]) {
  sandbox = await startSandbox({ clock, commands: true });
  const players = await Promise.all(accounts.map((account) => new GameClient(sandbox).enter(account)));
  for (const player of players)
    await player.request("Test_Cmd", { type: TestType.Chapters, value1: chapter + 1 });
  return players;
}

/** As after a reload: the report is resent before the login. `reasons`: why the result doesn't count. */
async function reportAfter(away: number, hero: GameClient, name: string, body: object) {
  const { words } = hero.last("SwitchConfirm");
  await hero.close();
  clock.advance(away);
  const back = new GameClient(sandbox);
  const account = await back.authenticate("oneHour1");
  const report = await back.request(name, body, words + 1);
  await back.push("DoLogin", { playerId: account!.body.userDataSeq[0].playerId });
  const reasons = back.pushes
    .filter((push) => push.name === "Battle_DuelEnded")
    .map(({ body }) => body.reason);
  return { back, report, reasons };
}

test.each([
  ["1 minute", MINUTE_MS, { won: true }, []],
  ["1 hour", HOUR_MS, { won: true }, []],
  ["2 days, when the mount has left", 2 * DAY_MS, { won: false, isLate: true }, ["parking_late"]],
])(
  "a robbery that was won when the connection was lost counts if it is reported after %s, or the player reads why not",
  async (_case, away, outcome, reasons) => {
    const [hero] = await enter(opensAt.parking);
    const { intUid: id } = hero.last("SwitchConfirm");
    const yard = await hero.request("Parking_Info", { playerId: id });
    const { pos, playerId } = yard!.body.parkingInfo.parking[1];
    const data = { parkingPlayerId: id, opplayerId: playerId, pos };
    const begun = await hero.request("Parking_StartChallenge", { data });
    clock.advance(20 * SECOND_MS);
    const claim = { ...data, result: true, battleRand: [], reduceHp: begun!.body.toHp };
    const late = await reportAfter(away, hero, "Parking_EndChallenge", { data: claim });
    expect(late).toMatchObject({ report: { body: outcome }, reasons });
  },
);

const [{ seed, time }] = PLANTS;

test.each([
  ["bot", 1, []],
  ["bot", 60, []],
  ["player", 1, []],
  ["player", 4, ["manor_late"]],
])(
  "a %s who steals is driven away, or the owner reads why not, if the win is reported after %i min",
  async (kind, away, reasons) => {
    const [owner, thief] = await enter(opensAt.manor, ["oneHour1", "oneHour2"]);
    const { intUid: playerId } = owner.last("SwitchConfirm");
    await owner.request("DrugManor_PlantSeed", { id: 1, seedId: seed });
    clock.advance(time * MINUTE_MS);
    if (kind === "player") await thief.request("DrugManor_StealDrug", { playerId, id: 1 });
    clock.advance(30 * SECOND_MS);
    const bed = async (client: GameClient) =>
      (await client.request("DrugManor_QueryDrugManor"))!.body.info.land.find(
        ({ id }: { id: number }) => id === 1,
      );
    const { playerInfo } = await bed(owner);
    expect(playerInfo.playerId === thief.last("SwitchConfirm").intUid).toBe(kind === "player");
    await owner.request("DrugManor_StartChallenge", { playerId: playerInfo.playerId, id: 1 });
    clock.advance(20 * SECOND_MS);
    const late = await reportAfter(away * MINUTE_MS, owner, "DrugManor_EndChallenge", { result: true });
    const isDrivenAway = (await bed(late.back)).playerInfo.banish === true;
    expect({ reasons: late.reasons, isDrivenAway }).toEqual({ reasons, isDrivenAway: reasons.length === 0 });
  },
);

test("a player who won a duel at a boss and comes back after twelve minutes reads why the win doesn't count", async () => {
  const [hero] = await enter(opensAt.sceneBoss);
  const [{ id: sceneId, bosses }] = valleys;
  await hero.request("SceneBoss_EnterScene", { sceneId, pos: { x: 700, y: -1200 } });
  await hero.request("SceneBoss_StartFight", { bossIndex: bosses[1].index });
  clock.advance(3 * SECOND_MS);
  await hero.settle();
  const { ranks } = hero.last("SceneBoss_SyncFightingBossInfo");
  const { battleInfo } = (await hero.request("SceneBoss_Rob", { playerId: ranks[0].id }))!.body;
  expect(battleInfo).toBeDefined();
  const { reasons } = await reportAfter(12 * MINUTE_MS, hero, "SceneBoss_EndRob", { result: true });
  expect(reasons).toEqual(["SceneBoss_robLate"]);
});

test("a player whose last damage to the Dreamland boss is reported on the next day reads that it doesn't count", async () => {
  const [hero] = await enter(opensAt.guildBoss);
  const { infos } = (await hero.request("Guild_GetRecommendGuild"))!.body;
  await hero.request("Guild_JoinGuildReq", { id: infos[0].id });
  const midnight = startOfDay(clock.now()) + DAY_MS;
  clock.advance(midnight + 12 * HOUR_MS - clock.now());
  expect((await hero.request("Guild_BossLimitApply"))!.error).toBeUndefined();
  clock.advance(35 * MINUTE_MS);
  const report = { score: 1000, hpPercent: 1 };
  const { reasons } = await reportAfter(DAY_MS, hero, "Guild_BossLimitSync", report);
  expect(reasons).toEqual(["dream_late"]);
});
