/** Features that players may skip without getting stuck. Add new ones of this kind here. */
import {
  ActivityType,
  ModuleId,
  type ModuleName,
  measure,
  meetsConditions,
  power,
  rulesOf,
  SECOND_MS,
} from "#rules";
import { TURNS } from "../../sandbox/features/ActivityLuckyPlate/wheelPrizes";
import { winChance } from "../../sandbox/features/Battle/duels";
import { nextDigStep, openSlots } from "../../sandbox/features/Mine/autoDig";
import { runnerState } from "../../sandbox/features/RunChampionship/season";
import { expectedMetresAt, SEGMENT_METRES } from "../../sandbox/features/RunChampionship/track";
import { KILLS } from "../../sandbox/features/SceneBoss/killRewardBalance";
import type { Ground } from "../../src/GamePackage/Game/Digging/groundRules";
import { playEvents } from "./events";
import { fish } from "./fishing";
import { greetFriends, playTeamDungeon } from "./friendsAndTeams";
import { playGuild } from "./guild";
import type { HeadlessPlayer } from "./HeadlessPlayer";
import { garden } from "./manor";
import { claimFirstWeekRewards } from "./newPlayerEvents";
import { parkMounts } from "./parking";
import { playRankingEvents } from "./rankingEvents";

/** By the name under which the diamonds from them are counted. */
export const optionalFeatures: Record<string, { module: ModuleName; play(me: HeadlessPlayer): void }> = {
  arena: { module: "SingleArena", play: fightInArena },
  crossArena: { module: "CrossQualifying", play: playCrossArena },
  ladder: { module: "ArenaView", play: playLadder },
  run: { module: "RunChampionship", play: playRunChampionship },
  mine: { module: "Mine", play: mine },
  teamCopy: { module: "Copy_5", play: (me) => me.whileOnline(() => playTeamDungeon(me)) },
  friends: { module: "friend", play: greetFriends },
  sceneBoss: { module: "SceneBoss", play: (me) => me.whileOnline(() => fightSceneBosses(me)) },
  fishing: { module: "FishGame", play: fish },
  guild: { module: "Guild", play: playGuild },
  manor: { module: "Manor", play: garden },
  parking: { module: "Parking", play: parkMounts },
  events: { module: "ActTreasure", play: playEvents },
  wheel: { module: "OnlineTurntable", play: spinWheel },
  "first weeks": { module: "SevenDaySign", play: claimFirstWeekRewards },
  races: { module: "RankActivityMain", play: playRankingEvents },
};

/**
 * Passes between the start and the end of a fight in the arena, the cross arena and the ladder.
 */
const FIGHT_MS = 5 * SECOND_MS;
/**
 * Reported as the length of each run. The simulated clock doesn't move for it.
 */
const MAX_RUN_MS = 60 * SECOND_MS;

/** `isBetween`: in the middle of a session. The long first one counts as several. */
export function playOptionalFeatures(me: HeadlessPlayer, isBetween: boolean) {
  for (const [name, { module, play }] of Object.entries(optionalFeatures)) {
    // Evaluated anew for each feature, because playing an earlier one may complete the main task
    // and bring up one that needs another window.
    const isNeededForMainTask = () =>
      me.player.row("t_Task", measure(me.player, "MainTask")).windowId === ModuleId[module].id;
    // A player who skips optional features, or is in the middle of a session, still plays the one
    // that the main task points to. Otherwise that task could hold up the ones behind it.
    if ((me.playsOptionalFeatures && !isBetween) || isNeededForMainTask())
      me.countDiamonds(name, () => play(me));
  }
}

/** Per visit at most as many bosses as pay the full reward in a day. */
function fightSceneBosses(me: HeadlessPlayer) {
  // The last scene in table order whose conditions the player meets. With none, there is nothing
  // to enter.
  const valley = me.player.rows("SceneBossConfig").findLast((row) => meetsConditions(me.player, row));
  if (!valley) return;
  const [x, y] = valley.pos;
  const { bossInfos = {} } =
    me.tryRequest("SceneBoss_EnterScene", { sceneId: valley.id, pos: { x, y } }) ?? {};
  // Bosses without HP are left out before the slice, so they don't use up the visit's limit.
  const awake = Object.values(bossInfos).filter(({ hp }) => hp > 0);
  for (const { bossIndex } of awake.slice(0, KILLS.paid)) {
    me.tryRequest("SceneBoss_StartFight", { bossIndex });
    me.tryRequest("SceneBoss_SubHp", { subHp: 1000 });
    me.tryRequest("SceneBoss_EndFight", {});
  }
  me.tryRequest("SceneBoss_LeaveScene", {});
}

/** Only today's free spins. */
function spinWheel(me: HeadlessPlayer) {
  const { player } = me;
  // A missing hook or missing data counts as zero turns, so a spin is still tried. One call spins
  // at most once.
  const data = player.inTransaction(() =>
    rulesOf(player).exclusiveHooks.events.OnlineTurntable?.data?.(player),
  );
  if ((data?.onlineTurntable?.times ?? 0) < TURNS.times)
    me.tryRequest("Activity_OnlineTurntable_ChooseReward", {});
}

/**
 * Alternates between collecting from open slots and digging one step. `ground` is replaced by the
 * grids of each reply, so the next step is chosen from the current state. It ends when no step is
 * left or a dig is refused.
 */
function mine(me: HeadlessPlayer) {
  const codeOf = (tool: number) => me.player.row("t_MineItem", tool).itemCode;
  let ground: Ground = me.loginData().mine?.grids ?? [];
  for (;;) {
    // `place` counts from 0 and the request's `pos` from 1, so place 0 is sent as 1. A refused
    // reward keeps the ground as it was.
    for (const { place, slot } of openSlots(ground))
      ground = me.tryRequest("Mine_GetRoomReward", { pos: place + 1, idx: slot })?.info.grids ?? ground;
    // The callback limits the choice to tools whose item the player owns.
    const next = nextDigStep(ground, (tool) => me.ownedAmount(codeOf(tool)) > 0, true);
    const reply = next && me.tryRequest("Mine_UseItem", { pos: next.place + 1, itemCode: codeOf(next.tool) });
    if (!reply) return;
    ground = reply.info.grids;
  }
}

/** Also spends the arena points, on reroll locks. */
function fightInArena(me: HeadlessPlayer) {
  // `combat` is a string, so it must be converted: as text, "10" would sort before "9".
  const byPower = (a: { combat: string }, b: { combat: string }) => Number(a.combat) - Number(b.combat);
  // Takes the weakest rival from a fresh list each time, until the list is empty or a start is
  // refused.
  for (;;) {
    const offered = me.tryRequest("SingleArena_GetChallengeList", {})?.challengeInfo ?? [];
    const [rival] = offered.toSorted(byPower);
    if (!rival || !me.tryRequest("SingleArena_StartChallenge", { playerId: rival.playerId })) break;
    me.world.skip(FIGHT_MS);
    // Nothing is drawn at random: the fight counts as won if the chance is above one half, so a
    // chance of exactly 0.5 loses.
    const result = winChance(power(me.player), Number(rival.combat), true) > 0.5;
    me.tryRequest("SingleArena_EndChallenge", { result, battleRand: [] });
  }
  me.repeatUntilRefused("Activity_BuyGift", {
    activityType: ActivityType.CrossQualifyingShop,
    id: 1,
    num: 1,
  });
}

/**
 * Plays the positioning matches first, then applies for both stages, and finally challenges the
 * others in the room, from the weakest to the strongest.
 */
function playCrossArena(me: HeadlessPlayer) {
  const isLikelyWin = (own: bigint | number, other: string) => winChance(own, Number(other), true) > 0.5;
  for (;;) {
    const [robot] = me.tryRequest("CrossQualifying_GetInfo", {})?.result?.matchList ?? [];
    if (!robot || !me.tryRequest("CrossQualifying_StartPositioningMatch", { challengeId: robot.value }))
      break;
    me.world.skip(FIGHT_MS);
    // Positioning matches are reported as won without an estimate, unlike the challenges below.
    me.tryRequest("CrossQualifying_EndPositioningMatch", { result: true });
  }
  for (const stage of [1, 2]) me.tryRequest("CrossQualifying_Apply", { stage });
  const room = me.tryRequest("CrossQualifying_GetRoomInfo", {})?.roomInfo ?? [];
  for (const { playerId, combat } of room.toSorted((a, b) => Number(a.combat) - Number(b.combat))) {
    // A refused rival is passed over, and the next one is still tried. `continue` also avoids
    // skipping time for a fight that didn't start.
    if (!me.tryRequest("CrossQualifying_StartChallenge", { playerId })) continue;
    me.world.skip(FIGHT_MS);
    me.tryRequest("CrossQualifying_EndChallenge", { result: isLikelyWin(power(me.player), combat) });
  }
}

function playLadder(me: HeadlessPlayer) {
  for (const type of [1, 2]) me.tryRequest("Arena_GetArenaReward", { type });
  while (me.tryRequest("Arena_StartChallenge", {})) {
    me.world.skip(FIGHT_MS);
    // If the win gets no reply, the same fight is reported as lost, so that it doesn't stay open
    // when the next one starts.
    me.tryRequest("Arena_EndChallenge", { result: true }) ??
      me.tryRequest("Arena_EndChallenge", { result: false });
  }
}

/**
 * Lengthens the distance by one segment per run, up to what is expected at this chapter. With
 * segments of 100 metres, a distance of 300 and 450 expected, it runs to 400 and stops, because
 * 500 is too far.
 */
function playRunChampionship(me: HeadlessPlayer) {
  me.tryRequest("RunChampionship_GetReward", { type: 1 });
  // Must be a function: the runner's distance is read again after each run.
  const nextDistance = () => runnerState(me.player).value + SEGMENT_METRES;
  while (
    nextDistance() <= expectedMetresAt(me.chapter) &&
    me.tryRequest("RunChampionship_EndChallenge", { value: nextDistance(), battleTime: MAX_RUN_MS })
  );
}
