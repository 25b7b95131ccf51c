import {
  BURST_SECONDS,
  battleClock,
  didInAll,
  isWithin,
  meets,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
  SECOND,
} from "#rules";
import { opensAt } from "../../balance";
import { mostToOne } from "../Battle/strength";
import { beat, countAt, keepBeating, lookAround, shield, spokenBefore } from "./beat";
import { bossOf, callFor, followsOf, hunter, summaryOf, tellHunter } from "./hunters";
import { awaitFalls, fall, guard, hpOf, lifeOf, onFall, rouse, strike, valleyOf } from "./lives";
import { endRob, leaveDuel, rob } from "./robbing";
import { dropsIn, shareOut } from "./spoils";
import { DRUM, MOST_FOLLOWED, valleys } from "./valleys";
import { begin, end, infoOf, placeIn, presenceOf, tell, type Visit, visitOf, visitors } from "./visits";

onFall(shareOut);

const WHOLE = 10_000;

const valleyWith = (id: number) =>
  valleys.find((valley) => valley.id === id) ?? refuse("SceneBoss_NotFindSceneId");

/** With the fight goes the duel for its merit. */
function endFight(visit: Visit) {
  visit.fight = undefined;
  leaveDuel(visit);
}

function leave(player: Player) {
  const visit = visitOf(player);
  if (!visit) return;
  endFight(visit);
  end(player);
  tell(visitors(player, visit.valley), "SceneBoss_SyncPlayerLeave", { playerId: player.id });
}

/** A boss that the player may follow: one of that valley. */
function bossIn(sceneId: number, index: number) {
  const boss = bossOf(index);
  return boss?.valley === sceneId ? boss : refuse("ParamError");
}

export default rules({
  Login_PlayerDataEx: (player) => ({ sceneBoss: summaryOf(player) }),

  Login_PlayerDataFinished(player) {
    for (const index of hunter(player).follows) callFor(player, index);
  },

  prepare(player, { chapter }) {
    if (!player.isFellow && chapter > opensAt.sceneBoss) didInAll(player, "SceneBossCount", 1);
  },

  newDay(player) {
    Object.assign(hunter(player), { paid: 0, forGold: 0 });
    if (player.mayHear) tellHunter(player);
  },

  // From outside. Clients ask for the times at every login.

  SceneBoss_GetRebornTimes(player, { sceneId }) {
    const { bosses } = valleyWith(sceneId);
    const rebornTimes = bosses.map((boss) => ({
      key: boss.index,
      value: Math.ceil(lifeOf(player, boss).wakes / SECOND),
    }));
    return { sceneId, rebornTimes, followInfos: followsOf(player) };
  },

  SceneBoss_Follow(player, { sceneId, bossIndex }) {
    requireOpen(player, "SceneBoss");
    bossIn(sceneId, bossIndex);
    const { follows } = hunter(player);
    if (follows.includes(bossIndex)) return {};
    if (follows.filter((index) => bossOf(index)?.valley === sceneId).length >= MOST_FOLLOWED)
      refuse("SceneBoss_FollowOver", MOST_FOLLOWED);
    follows.push(bossIndex);
    callFor(player, bossIndex);
    return {};
  },

  SceneBoss_Unfollow(player, { bossIndex }) {
    const state = hunter(player);
    state.follows = state.follows.filter((index) => index !== bossIndex);
    return {};
  },

  SceneBoss_GetDropRecord: (player, { sceneId }) => ({
    records: dropsIn(player.world.league, valleyWith(sceneId).id),
  }),

  // In a valley

  SceneBoss_EnterScene(player, { sceneId, pos }) {
    requireOpen(player, "SceneBoss");
    const valley = valleyWith(sceneId);
    if (!meets(player, player.row("SceneBossConfig", sceneId))) refuse("SceneBoss_ConditionNotEnough");
    const { league } = player.world;
    if (visitOf(player)?.valley !== valley) leave(player);
    const others = visitors(player, valley).filter((other) => other !== player);
    const state = hunter(player);
    if (!state.hasCome && others.length === 0) for (const boss of valley.bosses) rouse(player, boss);
    state.hasCome = true;
    const visit = { valley, ...placeIn(pos) };
    begin(player, visit);
    const people = lookAround(league, valley);
    people.set(player, presenceOf(visit));
    tell(others, "SceneBoss_SyncPlayerInfo", infoOf(player, presenceOf(visit)));
    keepBeating(league);
    return {
      bossInfos: Object.fromEntries(
        valley.bosses.map((boss) => [
          boss.index,
          {
            bossIndex: boss.index,
            fightingNum: countAt(people, boss.index),
            hp: hpOf(boss, lifeOf(player, boss), player.now()),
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
    Object.assign(visit, placeIn(pos));
    const { x, y } = visit;
    const others = visitors(player, visit.valley).filter((other) => other !== player);
    lookAround(player.world.league, visit.valley).set(player, presenceOf(visit));
    tell(others, "SceneBoss_SyncPos", { playerId: player.id, pos: { x, y } });
    return {};
  },

  // In a fight. The others in the valley see it with the next beat.

  SceneBoss_StartFight(player, { bossIndex }) {
    const visit = visitOf(player);
    const boss = bossOf(bossIndex);
    if (!visit || !boss || valleyOf(boss) !== visit.valley) return refuse("SceneBoss_NotFindSceneId");
    const life = lifeOf(player, boss);
    const now = player.now();
    endFight(visit);
    if (life.fell) return { rebornTime: Math.ceil(life.wakes / SECOND) };
    guard(boss, life, now, false);
    visit.fight = { boss, since: now, most: mostToOne(player), drum: 0 };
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

  /** Never refused: it comes many times a second, also a moment after the boss has fallen. */
  SceneBoss_SubHp(player, { subHp }) {
    const fight = visitOf(player)?.fight;
    if (!fight || !(subHp > 0)) return { addHurt: 0 };
    const { boss, most, drum } = fight;
    const now = player.now();
    const { league } = player.world;
    const life = lifeOf(player, boss);
    const state = hunter(player);
    const pace = (most * battleClock(player) * (1 + (drum * DRUM.adds) / WHOLE)) / SECOND;
    const from = Math.max(state.struckUntil, now - BURST_SECONDS * SECOND);
    const isFirst = !life.dealt[player.id];
    const addHurt = strike(boss, life, player, Math.min(subHp, pace * (now - from)), now);
    state.struckUntil = from + addHurt / pace;
    if (isFirst) awaitFalls(league);
    shield(league, boss, life);
    if (hpOf(boss, life, now) === 0 && !life.fell) fall(league, boss, life, now);
    return { addHurt };
  },

  SceneBoss_Hearten(player, { num }) {
    const fight = visitOf(player)?.fight ?? refuse("SceneBoss_BossDead");
    if (fight.drum >= DRUM.steps) refuse("SceneBoss_HeartenOver");
    if (!isWithin(num, 1, DRUM.steps - fight.drum)) refuse("ParamError");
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
  SceneBoss_EndRob: (player, { result }) => ({ addHurt: endRob(player, result) }),

  realmAlarms: { "SceneBoss.beat": beat, "SceneBoss.falls": awaitFalls },

  channels: {
    SceneBoss(player) {
      const visit = visitOf(player);
      if (!visit) return undefined;
      const { league } = player.world;
      return {
        place: league,
        id: visit.valley.id,
        members: visitors(player, visit.valley),
        spokenBefore: () => spokenBefore(league, visit.valley),
      };
    },
  },
});
