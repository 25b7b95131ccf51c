/*
 * Plays the fishing game through requests to a test world, as a client would. The helpers open the
 * feature, cast, ask what bit and report the result of the gauge. A cast must come before a query,
 * and a fish that fights is won only by a successful report after that. Bites are random, so the
 * tests repeat casts until they have the case they need.
 */
import { expect, test } from "vitest";
import { ChatShareType, ChatTypeI, DAY_MS, TestType } from "#rules";
import { FISHING, opensAt } from "../../balance";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { BAITS, waters } from "./fishKindsPlacesAndBaits";

/**
 * Sent by the client as the outcome, and also compared with the outcome of a cast.
 */
const [SUCCESS, FAIL] = [1, 2];
const [near, deep] = waters;

function begin(world = new TestWorld()) {
  const hero = world.enter("oneHour");
  // A new player hasn't reached the chapter that opens fishing, so a test command moves them past
  // it.
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.fishing + 1 });
  return hero;
}

const cast = (hero: TestPlayer, code = BAITS.worm, id = near.id) =>
  hero.request("FishGame_StartFish", { id, code });
const query = (hero: TestPlayer, result = SUCCESS) => hero.request("FishGame_QueryFishInfo", { result });
const reportGauge = (hero: TestPlayer, result = SUCCESS) => hero.request("FishGame_GetHighFish", { result });

/** `fights`: whether the fish must be won with the tension gauge. */
function hook(hero: TestPlayer, fights: boolean) {
  // Failed casts and fish of the other sort are passed over. For a fish that doesn't fight, the
  // query has already delivered it when this returns; one that fights still waits for
  // `reportGauge`.
  for (;;) {
    if (cast(hero).result === SUCCESS && query(hero).isQte === fights) return;
  }
}

test("each cast of the fishing line gives at most one fish, however often the client asks, and none after the next cast", () => {
  const hero = begin();
  hook(hero, false);
  // The client must hear of the new fish before the money, and of both before the reply.
  expect(hero.received.indexOf("FishWiki_SyncNewFishData")).toBeLessThan(
    hero.received.indexOf("Money_Update"),
  );
  expect(hero.received.indexOf("Money_Update")).toBeLessThan(hero.received.indexOf("reply"));
  expect(() => query(hero)).toThrow("FishGame_NoFishInfo");
  expect(() => reportGauge(hero)).toThrow("FishGame_NoFishInfo");

  // A second query is refused while the fish fights, and a new cast discards it, so the late
  // report finds nothing and pays nothing.
  hook(hero, true);
  const coins = hero.ownedAmount("FishGame");
  expect(() => query(hero)).toThrow("FishGame_NoFishInfo");
  cast(hero);
  expect(() => reportGauge(hero)).toThrow("FishGame_NoFishInfo");
  expect(hero.ownedAmount("FishGame")).toBe(coins);

  // A lost fight is a valid report: it answers with id 0 instead of an error, and brings no coins.
  hook(hero, true);
  expect(reportGauge(hero, FAIL)).toEqual({ id: 0, isQte: true });
  expect(hero.ownedAmount("FishGame")).toBe(coins);

  hook(hero, true);
  reportGauge(hero);
  expect(() => reportGauge(hero)).toThrow("FishGame_NoFishInfo");
});

test("a locked fishing place and an item that is no bait are refused, and cost nothing", () => {
  const hero = begin();
  const worms = hero.ownedAmount(BAITS.worm);
  // The hero gets golden bait first, so the refusal below can't come from a lack of it.
  hero.request("Test_Cmd", { type: TestType.AddRas, value1: 3, value2: BAITS.golden, value3: 5 });
  expect(() => cast(hero, BAITS.worm, deep.id)).toThrow("FishGame_PlaceNoUnlock");
  expect(() => cast(hero, 5000)).toThrow("FishGame_ErrorData");
  expect(() => cast(hero, BAITS.golden)).toThrow("FishGame_ErrorData");
  expect([hero.ownedAmount(BAITS.worm), hero.ownedAmount(BAITS.golden)]).toEqual([worms, 5]);
});

test("the first evening fills most of the near shore's handbook and upgrades the rod, and each day brings new worms", () => {
  const world = new TestWorld();
  const hero = begin(world);
  // Ends only because casts use up bait, whether or not something bites.
  for (const bait of [BAITS.hopper, BAITS.worm])
    while (hero.ownedAmount(bait) > 0) {
      if (cast(hero, bait).result === SUCCESS && query(hero).isQte) reportGauge(hero);
    }
  let level = 1;
  // Upgrades until the server refuses the next one, which is the expected end and not a failure.
  for (;;) {
    try {
      level = hero.request("FishGame_LevelUp", {}).level ?? level;
    } catch {
      break;
    }
  }
  expect(level).toBeGreaterThanOrEqual(4);
  // The rod must stay below the level that the second place asks for, so one evening can't open
  // it.
  expect(level).toBeLessThan(deep.rod);
  // Entering again after the restart shows that the handbook and the rod's level were stored, and
  // that a new day refills the worms.
  world.restart(DAY_MS);
  const again = world.enter("oneHour");
  const kinds = again.baseData.fishWiki?.fishDatas?.length;
  expect(kinds).toBeGreaterThanOrEqual(5);
  expect(kinds).toBeLessThan(near.fish.length);
  expect(again.ownedAmount(BAITS.worm)).toBe(FISHING.worms);
  expect(again.last("FishGame_SyncFishGameInfo")?.info.level).toBe(level);
});

test("a fish shared in the chat is the one that was caught, even if the handbook has a better one of its kind", () => {
  const world = new TestWorld();
  const hero = begin(world);
  hero.request("Test_Cmd", { type: TestType.AddRas, value1: 3, value2: BAITS.worm, value3: 500 });
  const caught: Records["FishRecord"][] = [];
  // True once the latest catch is weaker than an earlier one of its kind. Only then do the
  // handbook's fish and the caught fish differ, which the test needs to tell them apart.
  const isSold = () => {
    const fish = caught.at(-1);
    return caught.some((other) => other.fishId === fish?.fishId && other.attVal > fish.attVal);
  };
  while (!isSold()) {
    // Without a fight the query itself delivers the fish, so the last sync message belongs to this
    // catch.
    hook(hero, false);
    caught.push(hero.last("FishWiki_SyncNewFishData")!.fish!);
  }
  const data = JSON.stringify(caught.at(-1));
  const message = { chatType: ChatTypeI.World, playerId: 0, serverId: 1, content: "看" };
  hero.request("Chat_SendMessage", { ...message, shareType: ChatShareType.ObtainFish, exInfo: [{ data }] });
  expect(JSON.parse(hero.last("Chat_ChatMsg")?.infos[0].exInfo?.[0].data ?? "")).toEqual(caught.at(-1));
  const { fishId } = caught.at(-1)!;
  const kept = world.enter("oneHour").baseData.fishWiki?.fishDatas?.find((fish) => fish.fishId === fishId);
  const values = caught.filter((fish) => fish.fishId === fishId).map(({ attVal }) => attVal);
  // Sharing the weaker fish must leave the best value of its kind in the handbook.
  expect(kept?.attVal).toBe(Math.max(...values));
});
