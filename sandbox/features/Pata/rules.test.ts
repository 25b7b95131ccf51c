/*
 * Plays the tower's rules through a test world: a player enters at a named stage of progress,
 * sends requests, and the replies, pushes and errors are checked. Test commands move the player to
 * the chapter or floor that a case needs. The last test needs no world, as it adds up the rewards
 * in the balance tables.
 */
import { expect, test } from "vitest";
import { DAY_MS, FightAttrType, GamePlayType, grant, MINUTE_MS, MoneyType, RankType, TestType } from "#rules";
import { FIRST_MOUNT_FLOOR, OPENS_ANYWAY_AFTER, opensAt, TOWER_FLOORS } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { TestWorld } from "../../servers/testWorld";
import { heroes, piecesForStage, STAGES } from "../PlayerRole/heroes";
import { floors } from "./towerBalance";

/**
 * Puts the heroes on places 1, 2 and so on: squadOf(1, 4) has hero 1 on place 1 and hero 4 on
 * place 2. It serves both as a request and as the expected state.
 */
const squadOf = (...ids: number[]) => ({
  battleRoles: Object.fromEntries(ids.map((id, i) => [i + 1, { pos: i + 1, id }])),
});
/**
 * Names no floor, so the check for a floor that was already won elsewhere is skipped.
 */
const WON = { failed: false, deadRoles: [] };

test("the reward for a won tower floor follows the reply, in the tower's own popup; the daily reward comes in another, once a day", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // The stored level is the next floor to win, not the last one won.
  const { level = 0 } = hero.baseData.tower ?? {};
  expect(hero.request("Tower_EndChallenge", WON).data.level).toBe(level + 1);
  expect(hero.received.slice(-2)).toEqual(["reply", "Agent_PostGameRewardRes"]);
  expect(hero.last("Agent_PostGameRewardRes")?.type).toBe(GamePlayType.Tower);
  const gold = hero.ownedAmount("Gold");
  // The daily reward belongs to the next floor, and the win has just raised that to level + 1.
  const promised = hero.player.row("t_Pata", level + 1).reward.find(({ code }) => code === MoneyType.Gold);
  hero.request("Tower_GetDailyReward", {});
  expect(hero.ownedAmount("Gold") - gold).toBe(promised?.amount);
  expect(hero.received).toContain("Agent_PostGameRewardRes");
  expect(hero.last("Agent_PostGameRewardRes")?.type).not.toBe(GamePlayType.Tower);
  // Must come before the restart, since a new day allows the reward again.
  expect(() => hero.request("Tower_GetDailyReward", {})).toThrow("Tower_DailyRewardHadGot");
  world.restart(DAY_MS);
  const again = world.enter("oneHour");
  expect(again.baseData.tower).toMatchObject({ level: level + 1, dayReward: false });
  const { rankData = [], myRankData } = again.request("Rank_GetRankData", { rankType: RankType.Tower });
  // The leaderboard counts floors won, one less than the stored level of level + 1.
  expect(myRankData?.value).toBe(level);
  // Ranks start at 1, the list at 0.
  expect(rankData[(myRankData?.rank ?? 0) - 1].id).toBe(again.player.id);
  expect(rankData[0].value).toBeGreaterThan(level);
});

// Place 3 is within the heroes' range but its floor isn't won yet. Place 4 needs no floor at all,
// so it is refused just for lying beyond the heroes' places.
test.each([
  ["no hero", squadOf(), "Tower_NoBattleRole"],
  ["one hero twice", squadOf(1, 1), "Tower_DataError"],
  ["a hero whom the player doesn't own", squadOf(1, 4), "Role_RoleNotGet"],
  ["a hero on a locked place", { battleRoles: { 3: { pos: 3, id: 1 } } }, "Tower_BattlePosInvalid"],
  ["a hero on a pet's place", { battleRoles: { 4: { pos: 4, id: 1 } } }, "Tower_BattlePosInvalid"],
])("a squad for the tower with %s isn't saved", (_case, squad, error) => {
  expect(() => new TestWorld().enter("oneHour").request("Tower_SaveBattleRoles", squad)).toThrow(error);
});

test("defeated heroes leave the tower's squad, even after a win, and return to it after a rest", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // Hero 3 isn't in the squad. The refusal leaves the state as it was, so the next request still
  // counts for the same floor.
  expect(() => hero.request("Tower_EndChallenge", { failed: true, deadRoles: [3] })).toThrow(
    "Tower_RoleNotInBattle",
  );
  // A hero reported twice must be listed as resting once.
  const { data } = hero.request("Tower_EndChallenge", { failed: false, deadRoles: [1, 1] });
  expect([data.deadRoles, Object.keys(data.battleRoles ?? {})]).toEqual([[1], ["2"]]);
  expect(() => hero.request("Tower_SaveBattleRoles", squadOf(1))).toThrow("Tower_DeadNotBattle");
  // Exactly the resting time. Hero 1 then gets the lowest free place, which is the one he left.
  world.skip(3 * MINUTE_MS);
  expect(hero.last("Tower_PushInfo")?.data).toMatchObject({ deadRoles: [], ...squadOf(1, 2) });
});

test("when the tower opens, the player's first hero is already in the squad", () => {
  const hero = new TestWorld().enter("fresh");
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.tower + OPENS_ANYWAY_AFTER + 1 });
  expect(hero.last("Tower_PushInfo")?.data).toMatchObject(squadOf(1));
});

test("the tower floor that gives the first mount leaves the mounts alone if a chapter has already unlocked them", () => {
  const hero = new TestWorld().enter("tenMinutes");
  const command = (type: TestType, value1: number, value2?: number) =>
    hero.request("Test_Cmd", { type, value1, value2 });
  // Unlocks the mounts by chapter, before the tower can give the first one.
  command(TestType.Chapters, opensAt.mount + OPENS_ANYWAY_AFTER + 1);
  hero.inTransaction((player) => grant(player, [amountOf("mountFeed", 1000)], "Test_Panel"));
  expect(hero.request("Mount_LevelUp", { auto: true }).level).toBe(2);
  // Strong enough for the win check, which would otherwise refuse a floor this far ahead.
  command(TestType.AddAttr, FightAttrType.attack, 1_000_000);
  // Sets the next floor, so the win that follows is the one that would give the mount.
  command(TestType.Tower, FIRST_MOUNT_FLOOR);
  hero.request("Tower_EndChallenge", WON);
  expect(hero.received).not.toContain("Mount_ActivateMount");
});

test("a tower win is refused if the tower is locked, if there is no higher floor, or if the player is far too weak", () => {
  const world = new TestWorld();
  expect(() => world.enter("tenMinutes").request("Tower_EndChallenge", WON)).toThrow("Tower_TowerNotOpen");
  expect(() => world.enter("everything").request("Tower_EndChallenge", WON)).toThrow("Tower_LevelIsMax");
  const hero = world.enter("oneHour");
  // The message is matched in part, so any error that contains "DataError" passes.
  for (const floor of [TOWER_FLOORS, 40]) {
    hero.request("Test_Cmd", { type: TestType.Tower, value1: floor });
    expect(() => hero.request("Tower_EndChallenge", WON)).toThrow("DataError");
  }
});

test("the tower's floors give every hero's card once, and enough pieces for all upgrades", () => {
  // Adds up what the first wins of all floors pay of one resource.
  const paid = (code: number) =>
    floors
      .flatMap(({ first }) => first)
      .reduce((sum, resource) => sum + (resource.code === code ? resource.amount : 0), 0);
  const needed = Array.from({ length: STAGES }, (_, i) => piecesForStage(i + 1)).reduce((a, b) => a + b);
  // The first hero's card is never paid, because every player starts with him.
  expect(heroes.map(({ card }) => paid(card))).toEqual([0, 1, 1, 1]);
  for (const { pieces } of heroes) expect(paid(pieces)).toBeGreaterThanOrEqual(needed);
});
