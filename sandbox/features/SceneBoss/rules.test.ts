/*
 * Plays the boss valley rules from end to end with simulated players. Each test makes its own
 * `TestWorld`, lets accounts enter, sends requests as a client would and moves the clock with
 * `world.skip`; nothing waits for real time. It then checks the replies and the messages pushed to
 * each player. The helpers cover the usual path: enter the first valley, start a fight, report
 * damage, and look for the reward mail. A hit counts only after a started fight, so the order of
 * these calls matters.
 */
import { expect, test } from "vitest";
import { DAY_MS, ErrorCode, HOUR_MS, MINUTE_MS, MoneyType, power, SECOND_MS } from "#rules";
import { CHAPTERS, opensAt } from "../../balance";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { rewardFighters } from "./bossDefeatRewards";
import { bossLifeOf } from "./bossLives";
import { SPOILS } from "./rows/t_Mail";
import { cachedProfileOf, calculateOnePower } from "./valleyBots";
import { DRUM, ENTRY, SHIELDS, valleys } from "./valleys";

const [valley] = valleys;
/**
 * The second and third boss of the first valley. The ram is the default target in the helpers.
 */
const [, ram, wolf] = valley.bosses;

/** The valley has just opened to the player. */
function enterFirstValley(world: TestWorld, account = "oneHour") {
  const hero = world.enter(account);
  // One past the opening chapter, because the `fastForward` rule compares with `>` and would not
  // raise the counter at the opening chapter itself.
  hero.inTransaction((player) => fastForwardTo(player, opensAt.sceneBoss + 1));
  const scene = hero.request("SceneBoss_EnterScene", { sceneId: valley.id, pos: { x: 700, y: -1200 } });
  // `scene` is the reply at the moment of entry. It doesn't follow later changes in the valley.
  return Object.assign(hero, { scene });
}

const start = (hero: TestPlayer, { index } = ram) =>
  hero.request("SceneBoss_StartFight", { bossIndex: index });
/**
 * Returns the damage that the server credits, which can be less than the reported `subHp`, down to
 * 0.
 */
const hit = (hero: TestPlayer, subHp: number) => hero.request("SceneBoss_SubHp", { subHp }).addHurt;

const hasSpoils = (hero: TestPlayer) =>
  (hero.request("Mail_GetMail", { page: 1 }).mailList ?? []).some(({ confId }) => confId === SPOILS);

/** As hard as a player of normal strength. */
function fightToTheEnd(world: TestWorld, hero: TestPlayer) {
  // Hits and waits take turns: an even pass reports two seconds' worth of damage, and an odd pass
  // skips two seconds. So 600 passes span 600 seconds, with `ram.damagePerSecond` as the average,
  // and `second` is close to the time that has really passed.
  for (let second = 0; second < 600; second++) {
    if (second % 2) world.skip(2 * SECOND_MS);
    else hit(hero, 2 * ram.damagePerSecond);
    // Checked after waits as well as hits, because the boss can also fall while the clock runs.
    const result = hero.last("SceneBoss_SyncBossResult");
    if (result) return { second, result };
  }
  throw new Error("the boss is still alive after 600 seconds");
}

test("before the first visit to a boss valley the list says that all bosses are awake, as they are when the player arrives", () => {
  const world = new TestWorld();
  const old = enterFirstValley(world, "oneHour1");
  // The valley must be empty again: `wakesForArrival` is false while another player is there.
  old.request("SceneBoss_LeaveScene", {});
  // A waking time of 0 means awake, so the filter keeps only the sleeping bosses.
  const asleep = (hero: TestPlayer) =>
    hero
      .request("SceneBoss_GetRebornTimes", { sceneId: valley.id })
      .rebornTimes?.filter(({ value }) => value) ?? [];
  // Nobody reports damage here, so the loop waits until a boss falls through the passing of time
  // alone.
  while (asleep(old).length === 0) world.skip(MINUTE_MS);
  // The second account has never visited a valley, so it gets zeros for the same bosses that the
  // first account sees asleep.
  expect(asleep(world.enter("oneHour2"))).toEqual([]);
  const { bossInfos = {} } = enterFirstValley(world, "oneHour2").scene;
  // The visit must keep the promise of the list: a fallen boss would show 0 HP here.
  expect(Object.values(bossInfos).filter(({ hp }) => hp === 0)).toEqual([]);
});

test("a boss valley is full of people from the first visit on, and only runs while a player is there", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  const { bossInfos = {}, playerInfos = [] } = hero.scene;
  expect(Object.values(bossInfos).map(({ hp }) => hp > 0)).toEqual([true, true, true, true]);
  // Only one player has entered, so the others in the list are bots.
  expect(playerInfos.length).toBeGreaterThan(20);
  expect(playerInfos.some(({ playerId }) => playerId === hero.player.id)).toBe(true);
  world.skip(30 * SECOND_MS);
  expect(hero.all("SceneBoss_SyncPos").length).toBeGreaterThan(5);

  hero.request("SceneBoss_LeaveScene", {});
  // A whole minute is many ticks, so a message still sent to someone who has left would show up.
  world.skip(MINUTE_MS);
  expect(hero.received.filter((name) => name.startsWith("SceneBoss_Sync"))).toEqual([]);
});

test("a player who walks alone through a boss valley sees everybody who is there, where they are", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  const pos = { x: 700, y: -1200 };
  // Turns a reply into a map from player to place, so that the state rebuilt from messages can be
  // compared with a fresh reply.
  const placesIn = ({ playerInfos = [] }: typeof hero.scene) =>
    new Map(playerInfos.map((info) => [info.playerId, info.pos]));
  const seen = placesIn(hero.scene);
  for (let second = 0; second < 300; second++) {
    world.skip(SECOND_MS / 2);
    // Reports the same spot again and again, so the player's own place stays fixed. The server
    // doesn't send `SceneBoss_SyncPos` back to the one who moved.
    hero.request("SceneBoss_Move", { pos });
    world.skip(SECOND_MS / 2);
    // Departures go first, then arrivals, then steps. Somebody who leaves and returns within one
    // second thus stays in the map, and a step overrides the place given on arrival.
    for (const { playerId } of hero.all("SceneBoss_SyncPlayerLeave")) seen.delete(playerId);
    for (const info of hero.all("SceneBoss_SyncPlayerInfo")) seen.set(info.playerId, info.pos);
    for (const step of hero.all("SceneBoss_SyncPos")) seen.set(step.playerId, step.pos);
  }
  // Entering the same valley again is allowed without leaving, and the reply lists everybody at
  // their current place.
  const there = placesIn(hero.request("SceneBoss_EnterScene", { sceneId: valley.id, pos }));
  expect(Object.fromEntries(seen)).toEqual(Object.fromEntries(there));
});

test("everybody who hit a valley's boss gets a reward, by mail after leaving the fight", () => {
  const world = new TestWorld();
  const [hero, guest] = [enterFirstValley(world), enterFirstValley(world, "oneHour2")];
  expect(start(hero).hp).toBeGreaterThan(0);
  start(guest);
  const early = hit(guest, ram.damagePerSecond);
  // The guest has dealt damage but is out of the fight when the boss falls, so the reward has to
  // come by mail.
  guest.request("SceneBoss_EndFight", {});
  const { second, result } = fightToTheEnd(world, hero);
  // `closeTo(4, -1)` accepts a difference below 10 / 2 = 5, so ranks 1 to 8 pass. The range leaves
  // room for the bots' varying damage.
  expect({ isLong: second > 60, isShort: second < 330, rank: result.rank }).toEqual({
    isLong: true,
    isShort: true,
    rank: expect.closeTo(4, -1),
  });
  expect(early).toBeGreaterThan(0);
  expect(result.reward?.length).toBeGreaterThan(2);
  // The order matters to the client: the player's own result has to arrive before the news that
  // the boss is dead.
  expect(hero.received.indexOf("SceneBoss_SyncBossResult")).toBeLessThan(
    hero.received.indexOf("SceneBoss_SyncBossDead"),
  );
  expect(hero.last("SceneBoss_SyncOdmData")?.sceneBoss.sceneInfos?.[3].timesInfos?.[1].times).toBe(1);
  expect(hasSpoils(guest)).toBe(true);

  // Late hits on a fallen boss are answered with 0 and not with an error.
  expect(hit(hero, ram.damagePerSecond)).toBe(0);
  const { rebornTime = 0 } = start(hero);
  expect(rebornTime).toBeGreaterThan(hero.player.nowInSeconds());
  // `rebornTime` is in seconds, rounded up, so this skip ends at the waking time or less than a
  // second after it, never before.
  world.skip(rebornTime * SECOND_MS - hero.player.now());
  expect(start(hero).hp).toBe(ram.hp);
});

test("a day in the boss valleys pays three kills in full and five in gold, only in the two furthest valleys, and extra for a first kill", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  hero.request("SceneBoss_LeaveScene", {});
  const mails = () =>
    (hero.request("Mail_GetMail", { page: 1 }).mailList ?? []).filter(({ confId }) => confId === SPOILS);
  /** Rewards come by mail, because the player has left the valley. */
  const payFor = (boss = ram) => {
    // The newest mail is compared before and after, since a fall that pays nothing sends no mail
    // and leaves the old one on top.
    const before = mails()[0]?.mailId;
    // Calls the reward step directly, so nine kills a day need no nine fights. The player is the
    // only fighter, which makes any positive `value` enough for first place.
    hero.inTransaction((player) => rewardFighters(player.world.league, boss, [{ player, value: 1 }]));
    const [last] = mails();
    if (!last || last.mailId.toString() === before?.toString()) return "nothing";
    // Diamonds occur only in the full reward, so they tell the two kinds apart.
    return last.gameRes?.some(({ code }) => code === MoneyType.Diamond) ? "all" : "gold";
  };
  const day = (falls: number) => Array.from({ length: falls }, () => payFor());
  // Three full rewards and five in gold make eight, so the ninth fall of the day pays nothing.
  const usual = [...Array(3).fill("all"), ...Array(5).fill("gold"), "nothing"];
  expect(day(9)).toEqual(usual);
  // The ram has used up the day's eight rewards. The wolf's first kill still pays its extra, which
  // has no diamonds and so reads as "gold"; the second kill pays nothing.
  expect([payFor(wolf), payFor(wolf)]).toEqual(["gold", "nothing"]);
  // The new day sets `paid` and `forGold` back to 0, so the same series starts again.
  world.skip(DAY_MS);
  expect(day(9)).toEqual(usual);
  world.skip(DAY_MS);
  // At the last chapter the first valley is no longer among the two furthest, so even a fresh day
  // pays nothing there.
  hero.inTransaction((player) => fastForwardTo(player, CHAPTERS));
  expect(payFor()).toBe("nothing");
});

test("damage to a boss stops at its shield, and reported damage is limited to what the player can deal", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  // The player is in the valley but hasn't started a fight, so nothing counts.
  expect(hit(hero, ram.damagePerSecond)).toBe(0);
  start(hero);
  expect([-5, 0].map((subHp) => hit(hero, subHp))).toEqual([0, 0]);
  // Strong enough to bring the boss to its shield at once.
  const giant = world.enter("everything");
  giant.request("SceneBoss_EnterScene", { sceneId: valley.id, pos: { x: 0, y: 0 } });
  start(giant);
  hit(giant, Number.MAX_SAFE_INTEGER);
  // The giant's hit raised the shield, but the message is read from the other fighter, who must
  // learn of it too.
  const { hp = 0, protectionTime = 0 } = hero.last("SceneBoss_SyncProtected") ?? {};
  // Three digits allow a difference below 0.0005 of full HP, so the surplus of the huge hit must
  // be cut off at the shield and not carried past it.
  expect({ share: hp / ram.hp, rest: protectionTime - hero.player.now() }).toEqual({
    share: expect.closeTo(SHIELDS.at[0], 3),
    rest: SHIELDS.seconds * SECOND_MS,
  });
  expect(hit(hero, ram.damagePerSecond)).toBe(0);
  // One millisecond past the end, so the shield is surely down.
  world.skip(SHIELDS.seconds * SECOND_MS + 1);
  // The saved-up time is capped at `BURST_SECONDS`, so even after the long shield one report can't
  // take a quarter of the boss's HP.
  expect(hit(hero, 1e15)).toBeLessThan(ram.hp / 4);
});

test("a player who reports impossible damage gets credit for no more than a few normal players deal", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  start(hero);
  let dealt = 0;
  // The clock moves after each pass, so each report is limited to the damage possible since the
  // last one. Only the first can draw on more saved time.
  for (let second = 0; second < 60; second++, world.skip(SECOND_MS)) {
    dealt += hit(hero, 1e15);
    // Starting the fight again doesn't reset the limit on the damage that counts.
    start(hero);
  }
  // The lower bound shows that the limit leaves room above normal damage; the upper bound shows
  // that 1e15 a second gains little.
  expect(dealt / (60 * ram.damagePerSecond)).toBeGreaterThan(1.5);
  expect(dealt / (60 * ram.damagePerSecond)).toBeLessThan(4);
});

test("the winner of a robbery's duel takes a tenth of the other's damage score, once, and nobody else can rob them meanwhile", () => {
  const world = new TestWorld();
  const [hero, rival] = [enterFirstValley(world), enterFirstValley(world, "oneHour2")];
  for (const fighter of [hero, rival]) start(fighter);
  // The hero needs a damage score of their own, so that they appear in the ranks and the gain can
  // be measured.
  for (let second = 0; second < 30; second++, world.skip(SECOND_MS)) hit(hero, ram.damagePerSecond);
  const { ranks = [] } = hero.last("SceneBoss_SyncFightingBossInfo") ?? {};
  // Reads the latest pushed ranks at each call, while `ranks` and `other` stay as they were before
  // the duel.
  const own = () =>
    hero.last("SceneBoss_SyncFightingBossInfo")?.ranks?.find(({ id }) => id === hero.player.id);
  const other = ranks.find(({ id }) => id !== hero.player.id)!;
  const before = own()!.value;
  expect(() => hero.request("SceneBoss_Rob", { playerId: hero.player.id })).toThrow("SceneBoss_CannotRob");
  const { battleInfo } = hero.request("SceneBoss_Rob", { playerId: other.id });
  expect(battleInfo).toBeDefined();
  // A target who is already in a duel gives a reply without `battleInfo`, not an error.
  expect(rival.request("SceneBoss_Rob", { playerId: other.id }).battleInfo).toBeUndefined();
  const next = ranks.find(({ id }) => id !== other.id && id !== hero.player.id)!;
  // While a duel runs, a request for another target returns the running duel, so the hero can't
  // hold two.
  expect(hero.request("SceneBoss_Rob", { playerId: next.id }).battleInfo).toEqual(battleInfo);
  world.skip(20 * SECOND_MS);
  const { addHurt } = hero.request("SceneBoss_EndRob", { result: true });
  // Just under a tenth, because the comparison uses the score that the target had before the duel.
  expect(addHurt / other.value).toBeGreaterThan(0.09);
  // The ranks are pushed with the valley tick, so the new score needs up to a second to show.
  world.skip(SECOND_MS);
  expect(own()!.value).toBe(before + addHurt);
  // The first `SceneBoss_EndRob` closed the duel, so repeating it can't take the share twice.
  expect(() => hero.request("SceneBoss_EndRob", { result: true })).toThrow("SceneBoss_CannotRob");
  expect(() => hero.request("SceneBoss_Rob", { playerId: other.id })).toThrow("SceneBoss_RobCD");
  // The client forgets the cooldown with the fight.
  start(hero);
  // With a message given, `not.toThrow` rules out only this refusal. Another error would still
  // pass.
  expect(() => hero.request("SceneBoss_Rob", { playerId: next.id })).not.toThrow("SceneBoss_RobCD");
});

test("a weak player can't rob one who is hundreds of times as strong, even if the client reports a win", () => {
  const world = new TestWorld();
  const [weak, strong] = [enterFirstValley(world), world.enter("everything")];
  strong.request("SceneBoss_EnterScene", { sceneId: valley.id, pos: { x: 700, y: -1200 } });
  for (const fighter of [weak, strong]) {
    start(fighter);
    // Both need damage on record, above all the strong one, whose score is what could be stolen.
    hit(fighter, ram.damagePerSecond);
  }
  const { battleInfo } = weak.request("SceneBoss_Rob", { playerId: strong.player.id });
  expect(battleInfo).toBeDefined();
  world.skip(20 * SECOND_MS);
  // The duel itself is allowed. Only the claimed win is turned down: the reply has 0, and the
  // error comes as a separate message.
  expect(weak.request("SceneBoss_EndRob", { result: true }).addHurt).toBe(0);
  expect(weak.last("Error")?.code).toBe(ErrorCode.DataError);
});

test("the war drum costs diamonds and can be beaten at most ten times", () => {
  const hero = enterFirstValley(new TestWorld());
  // Without a fight the drum is refused, even though the player is in the valley.
  expect(() => hero.request("SceneBoss_Hearten", { num: 1 })).toThrow("SceneBoss_BossDead");
  start(hero);
  const before = hero.ownedAmount("Diamond");
  expect(hero.request("SceneBoss_Hearten", { num: 1 }).num).toBe(1);
  expect(before - hero.ownedAmount("Diamond")).toBe(DRUM.price);
  // One of ten steps is taken, so only 1 to 9 would be accepted here.
  for (const num of [-3, 0, 99])
    expect(() => hero.request("SceneBoss_Hearten", { num })).toThrow("ParamError");
  hero.request("SceneBoss_Hearten", { num: DRUM.steps - 1 });
  // At the limit the refusal for a full drum comes first, although 1 is also outside the remaining
  // range.
  expect(() => hero.request("SceneBoss_Hearten", { num: 1 })).toThrow("SceneBoss_HeartenOver");
});

test("followers are notified a minute before a boss wakes, and when it wakes, each time and wherever they are", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  hero.request("SceneBoss_Follow", { sceneId: valley.id, bossIndex: wolf.index });
  // The notices must not depend on being in the valley.
  hero.request("SceneBoss_LeaveScene", {});
  world.skip(20 * MINUTE_MS);
  const calls = hero.all("SceneBoss_RebornFollow").map(({ rebornNow }) => !!rebornNow);
  // False is the notice a minute ahead, true the one on waking. Two pairs show that the follow
  // lasts beyond the first waking.
  expect(calls.slice(0, 4)).toEqual([false, true, false, true]);
});

test("after a long absence the boss valley works, and the reward of the last fight has come by mail", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  start(hero);
  hit(hero, ram.damagePerSecond);
  // The boss falls during the absence, so the hit from before must survive the restart for the
  // mail to be sent.
  world.restart(30 * DAY_MS + 3 * HOUR_MS);
  const again = world.enter("oneHour");
  expect(hasSpoils(again)).toBe(true);
  const awake = () =>
    (again.request("SceneBoss_GetRebornTimes", { sceneId: valley.id }).rebornTimes ?? []).filter(
      ({ value }) => !value,
    );
  // Steps of 67 minutes shift the check by 7 minutes within the hour, so a boss cycle in step with
  // the hour can't hide a gap.
  for (let hour = 0; hour < 24; hour++, world.skip(HOUR_MS + 7 * MINUTE_MS)) {
    expect(awake().length, `after ${hour} hours`).toBeGreaterThan(0);
  }
});

test("after a short loss of the connection the player is still in the boss valley and in the fight", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  const { client } = hero.player.login!;
  // Marks the client as disconnected while the time passes, without a leave request or a new
  // login.
  const lose = (time: number) => {
    client.disconnectedAt = hero.player.now();
    world.skip(time);
    client.disconnectedAt = undefined;
  };
  start(hero);
  hit(hero, ram.damagePerSecond);
  lose(20 * SECOND_MS);
  const updatesBefore = hero.all("SceneBoss_SyncFightingBossInfo").length;
  world.skip(5 * SECOND_MS);
  // More than three updates in five seconds show that the fight's regular messages go on.
  expect(hero.all("SceneBoss_SyncFightingBossInfo").length).toBeGreaterThan(updatesBefore + 3);

  lose(9 * MINUTE_MS);
  expect(hero.all("SceneBoss_SyncBossDead")).toContainEqual({ bossIndex: ram.index });
  // Messages must not pile up for a client that is away for nine minutes.
  expect(hero.received.length).toBeLessThan(1000);
  expect(hasSpoils(hero)).toBe(true);
  world.skip(10 * SECOND_MS);
  // The fight is over, but steps of others still arrive, so the visit has lasted.
  expect(hero.all("SceneBoss_SyncPos").length).toBeGreaterThan(0);
});

test("the power that players read beside a bot grows with the bot", () => {
  const world = new TestWorld();
  const hero = world.enter();
  const bot = hero.player.realm.players.findLast(({ isBot }) => isBot)!;
  const shown = () => cachedProfileOf(bot).combat;
  const update = () => hero.inTransaction(() => calculateOnePower([bot]));
  update();
  const before = shown();
  world.skip(10 * DAY_MS);
  // Time alone doesn't change the shown power. It is a cached value until `calculateOnePower`
  // runs.
  expect(shown()).toBe(before);
  update();
  expect(shown()).not.toBe(before);
  expect(shown()).toBe(hero.inTransaction(() => `${power(bot)}`));
});

test("a valley boss raises its shield for those who fight it, even if another player joins just when it is due", () => {
  const world = new TestWorld();
  const [hero, guest] = [enterFirstValley(world), enterFirstValley(world, "oneHour2")];
  start(hero);
  hero.inTransaction((player) => {
    // Writes the damage straight into the boss's life, so the shield is due but no hit has raised
    // it. Rounding up keeps the HP from ending just above the threshold.
    bossLifeOf(player, ram).dealt[player.id] = Math.ceil((1 - SHIELDS.at[0]) * ram.hp);
  });
  // The guest's start is the first request to find the shield due, so it has to raise it and tell
  // the hero.
  const { protectionTime = 0 } = start(guest);
  expect(protectionTime).toBeGreaterThan(hero.player.now());
  expect(hero.last("SceneBoss_SyncProtected")?.protectionTime).toBe(protectionTime);
});

test("followers aren't told that a boss wakes in a minute if a player's first visit has already woken it", () => {
  const world = new TestWorld();
  const hero = enterFirstValley(world);
  const wakingTime = () =>
    hero
      .request("SceneBoss_GetRebornTimes", { sceneId: valley.id })
      .rebornTimes?.find(({ key }) => key === wolf.index)?.value ?? 0;
  hero.request("SceneBoss_Follow", { sceneId: valley.id, bossIndex: wolf.index });
  hero.request("SceneBoss_LeaveScene", {});
  // A waking time of 0 (awake) also keeps the loop going. It ends once the wolf sleeps with at
  // least two minutes left, before the first notice is due.
  while (wakingTime() * SECOND_MS < hero.player.now() + 2 * MINUTE_MS) world.skip(10 * SECOND_MS);
  const planned = wakingTime() * SECOND_MS;
  enterFirstValley(world, "oneHour2");
  // Goes to 55 seconds before the planned waking, five seconds after the early notice would have
  // been sent.
  world.skip(planned - 55 * SECOND_MS - hero.player.now());
  expect([hero.all("SceneBoss_RebornFollow"), wakingTime()]).toEqual([[], 0]);
});

test("friends who enter a boss valley one after the other don't stand on the same spot", () => {
  const world = new TestWorld();
  const pos = ENTRY;
  const places = ["everything1", "everything2", "everything3"].map((account) => {
    const hero = world.enter(account);
    const { playerInfos = [] } = hero.request("SceneBoss_EnterScene", { sceneId: valley.id, pos });
    return playerInfos.find(({ playerId }) => playerId === hero.player.id)!.pos;
  });
  // Compares each pair once: three players give three distances.
  const distances = places.flatMap((place, i) =>
    places.slice(i + 1).map((other) => Math.hypot(place.x - other.x, place.y - other.y)),
  );
  expect(Math.min(...distances)).toBeGreaterThan(60);
});
