/*
 * Answers the client's requests about the boss valleys and connects boss lives, visits, duels and
 * the valley tick. `SceneBoss_EnterScene` starts a visit, which holds the player's place and
 * current fight; hits, the drum and robberies need that fight. Damage goes into the boss's life,
 * shared by those who fight it, and the hit that empties it triggers the defeat and the rewards.
 * Follows, daily counts and the damage allowance are kept in the player's own state, so they
 * outlast a visit.
 */
import {
  BURST_SECONDS,
  battleSpeedFactor,
  isIntegerWithin,
  meetsConditions,
  type Player,
  pay,
  raiseCounterTo,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
} from "#rules";
import { opensAt } from "../../balance";
import { maxSingleTargetDamagePerSecond } from "../Battle/cheatChecks";
import { dropsIn, rewardFighters } from "./bossDefeatRewards";
import {
  addDamage,
  bossLifeOf,
  defeatBoss,
  hpOf,
  onBossDefeat,
  raiseDueShield,
  scheduleNextDefeat,
  valleyOf,
  wakeBoss,
} from "./bossLives";
import {
  bossOf,
  followsOf,
  sceneBossState,
  scheduleWakingNotices,
  sendSummary,
  summaryOf,
} from "./playerState";
import {
  endVisit,
  fightersOf,
  freePlaceAt,
  infoOf,
  positionInValley,
  presenceOf,
  sendToPlayers,
  startVisit,
  type Visit,
  visitOf,
  visitors,
} from "./playersInValleys";
import { endRob, leaveDuel, rob } from "./robbing";
import { DRUM, MAX_FOLLOWED, type Valley, valleys } from "./valleys";
import {
  countAt,
  earlierChatLines,
  raiseShieldAndNotify,
  scheduleTick,
  valleyTick,
  visiblePeople,
} from "./valleyTick";

// Connects defeats with rewards: the code below only calls `defeatBoss` and never pays anybody
// itself.
onBossDefeat(rewardFighters);

const HUNDRED_PERCENT = 10_000;

const valleyWith = (id: number) =>
  valleys.find((valley) => valley.id === id) ?? refuse("SceneBoss_NotFindSceneId");

function endFight(visit: Visit) {
  visit.fight = undefined;
  leaveDuel(visit);
}

function leave(player: Player) {
  // Kept in a variable, because the valley is still needed after `endVisit` to tell those who
  // remain.
  const visit = visitOf(player);
  if (!visit) return;
  endFight(visit);
  endVisit(player);
  sendToPlayers(visitors(player, visit.valley), "SceneBoss_SyncPlayerLeave", { playerId: player.id });
}

function bossIn(sceneId: number, index: number) {
  const boss = bossOf(index);
  // An unknown index gives undefined, which matches no valley, so it is refused as well.
  return boss?.valley === sceneId ? boss : refuse("ParamError");
}

/** All bosses of a valley wake on the player's first visit to any valley, unless others are there. */
const wakesForArrival = (player: Player, valley: Valley) =>
  !sceneBossState(player).hasCome && visitors(player, valley).every((other) => other === player);

export default rules({
  Login_PlayerDataEx: (player) => ({ sceneBoss: summaryOf(player) }),

  Login_PlayerDataFinished(player) {
    for (const index of sceneBossState(player).follows) scheduleWakingNotices(player, index);
  },

  fastForward(player, { chapter }) {
    if (!player.isBot && chapter > opensAt.sceneBoss) raiseCounterTo(player, "SceneBossCount", 1);
  },

  newDay(player) {
    // Resets the counts of offline players too; only the message needs a session.
    Object.assign(sceneBossState(player), { paid: 0, forGold: 0 });
    if (player.hasSession) sendSummary(player);
  },

  // Also outside the valleys

  SceneBoss_GetRebornTimes(player, { sceneId }) {
    const valley = valleyWith(sceneId);
    // Uses the same test as `SceneBoss_EnterScene`, so the list shows what an arrival would find.
    const areAwake = wakesForArrival(player, valley);
    const rebornTimes = valley.bosses.map((boss) => ({
      key: boss.index,
      value: areAwake ? 0 : Math.ceil(bossLifeOf(player, boss).wakes / SECOND_MS),
    }));
    return { sceneId, rebornTimes, followInfos: followsOf(player) };
  },

  SceneBoss_Follow(player, { sceneId, bossIndex }) {
    requireOpen(player, "SceneBoss");
    bossIn(sceneId, bossIndex);
    const { follows } = sceneBossState(player);
    if (follows.includes(bossIndex)) return {};
    // The limit counts per valley, not over all follows.
    if (follows.filter((index) => bossOf(index)?.valley === sceneId).length >= MAX_FOLLOWED)
      refuse("SceneBoss_FollowOver", MAX_FOLLOWED);
    follows.push(bossIndex);
    scheduleWakingNotices(player, bossIndex);
    return {};
  },

  SceneBoss_Unfollow(player, { bossIndex }) {
    const state = sceneBossState(player);
    state.follows = state.follows.filter((index) => index !== bossIndex);
    return {};
  },

  SceneBoss_GetDropRecord: (player, { sceneId }) => ({
    records: dropsIn(player.world.league, valleyWith(sceneId).id),
  }),

  // Inside a valley

  SceneBoss_EnterScene(player, { sceneId, pos }) {
    requireOpen(player, "SceneBoss");
    const valley = valleyWith(sceneId);
    if (!meetsConditions(player, player.row("SceneBossConfig", sceneId)))
      refuse("SceneBoss_ConditionNotEnough");
    const { league } = player.world;
    // Entering the same valley again skips the leave message, so the others don't see the player
    // vanish.
    if (visitOf(player)?.valley !== valley) leave(player);
    const others = visitors(player, valley).filter((other) => other !== player);
    // Must come before `hasCome` is set, since the test reads it; the other way round no boss
    // would wake.
    if (wakesForArrival(player, valley)) for (const boss of valley.bosses) wakeBoss(player, boss);
    sceneBossState(player).hasCome = true;
    const visit = { valley, ...freePlaceAt(positionInValley(pos), others) };
    startVisit(player, visit);
    const people = visiblePeople(league, valley, others.length === 0);
    people.set(player, presenceOf(visit));
    sendToPlayers(others, "SceneBoss_SyncPlayerInfo", infoOf(player, presenceOf(visit)));
    scheduleTick(league);
    return {
      bossInfos: Object.fromEntries(
        valley.bosses.map((boss) => [
          boss.index,
          {
            bossIndex: boss.index,
            fightingNum: countAt(people, boss.index),
            hp: hpOf(boss, bossLifeOf(player, boss), player.now()),
          },
        ]),
      ),
      playerInfos: [...people].map(([one, presence]) => infoOf(one, presence)),
    };
  },

  SceneBoss_LeaveScene(player) {
    leave(player);
    return {};
  },

  SceneBoss_Move(player, { pos }) {
    const visit = visitOf(player);
    if (!visit) return {};
    Object.assign(visit, positionInValley(pos));
    const { x, y } = visit;
    const others = visitors(player, visit.valley).filter((other) => other !== player);
    visiblePeople(player.world.league, visit.valley).set(player, presenceOf(visit));
    sendToPlayers(others, "SceneBoss_SyncPos", { playerId: player.id, pos: { x, y } });
    return {};
  },

  // During a fight. The others in the valley learn of its start and end from `valleyTick`, within a second.

  SceneBoss_StartFight(player, { bossIndex }) {
    const visit = visitOf(player);
    const boss = bossOf(bossIndex);
    if (!visit || !boss || valleyOf(boss) !== visit.valley) return refuse("SceneBoss_NotFindSceneId");
    const life = bossLifeOf(player, boss);
    const now = player.now();
    // Comes before the check for a fallen boss, so switching to one also ends the old fight and
    // its duel.
    endFight(visit);
    if (life.fell) return { rebornTime: Math.ceil(life.wakes / SECOND_MS) };
    // Others in the fight must be told of a shield that is due now. The newcomer isn't among them
    // yet and gets `protectionTime` in the reply.
    if (fightersOf(player, boss).length > 0) raiseShieldAndNotify(player.world.league, boss, life);
    else raiseDueShield(boss, life, now, false);
    // Measured once per fight, so a change in strength counts from the next start.
    const maxDamagePerSecond = maxSingleTargetDamagePerSecond(player);
    visit.fight = { boss, since: now, maxDamagePerSecond, drum: 0, robCD: 0 };
    return {
      hp: hpOf(boss, life, now),
      ...(life.shieldUntil > now && { protectionTime: life.shieldUntil }),
    };
  },

  SceneBoss_EndFight(player) {
    const visit = visitOf(player);
    if (visit) endFight(visit);
    return {};
  },

  /** Never returns an error: clients send this many times a second, and still for a moment after the boss's defeat. */
  SceneBoss_SubHp(player, { subHp }) {
    const fight = visitOf(player)?.fight;
    // Written as a negation so that NaN is turned away too; `subHp <= 0` would let it through.
    if (!fight || !(subHp > 0)) return { addHurt: 0 };
    const { boss, maxDamagePerSecond, drum } = fight;
    const now = player.now();
    const { league } = player.world;
    const life = bossLifeOf(player, boss);
    const state = sceneBossState(player);
    // With a maximum of 1,000 per second, normal speed, two drum steps and `adds` at 500, this
    // gives 1,000 × 1.1 / 1,000 = 1.1 per millisecond.
    const damagePerMs =
      (maxDamagePerSecond * battleSpeedFactor(player) * (1 + (drum * DRUM.adds) / HUNDRED_PERCENT)) /
      SECOND_MS;
    // `struckUntil` marks the time already used up by credited damage. Unused time is saved, but
    // for no longer than `BURST_SECONDS`.
    const from = Math.max(state.struckUntil, now - BURST_SECONDS * SECOND_MS);
    // Read before `addDamage` records this hit.
    const isFirst = !life.dealt[player.id];
    const addHurt = addDamage(boss, life, player, Math.min(subHp, damagePerMs * (now - from)), now);
    // Uses up only the time that the credited damage needs. At 2 per millisecond, 4,000 damage
    // moves the mark by 2,000 ms and the rest stays available.
    state.struckUntil = from + addHurt / damagePerMs;
    if (isFirst) scheduleNextDefeat(league);
    raiseShieldAndNotify(league, boss, life);
    // `fell` keeps a boss from being defeated, and paid for, twice.
    if (hpOf(boss, life, now) === 0 && !life.fell) defeatBoss(league, boss, life, now);
    return { addHurt };
  },

  SceneBoss_Hearten(player, { num }) {
    const fight = visitOf(player)?.fight ?? refuse("SceneBoss_BossDead");
    if (fight.drum >= DRUM.steps) refuse("SceneBoss_HeartenOver");
    if (!isIntegerWithin(num, 1, DRUM.steps - fight.drum)) refuse("ParamError");
    // With two steps taken and `num` 3, this picks the third to fifth rows, so the rows must be in
    // step order.
    const steps = player.rows("SceneBossHearten").slice(fight.drum, fight.drum + num);
    pay(
      player,
      steps.flatMap(({ cost }) => cost),
      "SceneBoss_HeartenCost",
    );
    fight.drum += num;
    return { num: fight.drum };
  },

  SceneBoss_Rob: (player, { playerId }) => rob(player, playerId),
  SceneBoss_EndRob: (player, { result }) => endRob(player, result),

  realmAlarms: { "SceneBoss.beat": valleyTick, "SceneBoss.falls": scheduleNextDefeat },

  chatChannels: {
    SceneBoss(player) {
      const visit = visitOf(player);
      if (!visit) return undefined;
      const { league } = player.world;
      return {
        realm: league,
        id: visit.valley.id,
        members: visitors(player, visit.valley),
        earlierBotMessages: () => earlierChatLines(league, visit.valley),
      };
    },
  },
});
