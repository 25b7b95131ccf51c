/** Today's kills, and the bosses that the player follows. */
import { byId, MINUTE_MS, measure, onlineJob, type Player, type Realm, SECOND_MS, storedState } from "#rules";
import { FIRST_KILLS } from "../../../src/GamePackage/Game/Modules/SceneBoss/sharedWithServer";
import { bossLifeOf, endOf } from "./bossLives";
import { KILLS } from "./killRewardBalance";
import { bosses, CROSS_SERVER, valleys } from "./valleys";

/**
 * `met`: bosses whose first-kill reward was paid. `struckUntil` limits the damage in a report to what the player can
 * deal between this time and now. Each report moves the time on.
 */
export const sceneBossState = storedState("SceneBoss", () => ({
  paid: 0,
  forGold: 0,
  hasTitle: false,
  hasCome: false,
  met: [] as number[],
  follows: [] as number[],
  struckUntil: 0,
}));

export const paidKillsPerDay = (player: Player) =>
  KILLS.paid + (measure(player, "SceneBossDrop") > 0 ? KILLS.withCard : 0);

export const bossOf = (index: number) => bosses.find((boss) => boss.index === index);

/** When the boss wakes next or, if it is awake, when it woke. In seconds since 1970. */
function wakingOf(player: Player, index: number) {
  const boss = bossOf(index);
  if (!boss) return 0;
  const { born, wakes } = bossLifeOf(player, boss);
  return Math.ceil((wakes || born) / SECOND_MS);
}

export const followsOf = (player: Player): Records["SceneBossFollows"][] =>
  valleys.flatMap(({ id }) => {
    const here = sceneBossState(player).follows.filter((index) => bossOf(index)?.valley === id);
    const followInfo = here.map((key) => ({ key, value: wakingOf(player, key) }));
    return here.length > 0 ? [{ sceneType: id, followInfo }] : [];
  });

export function summaryOf(player: Player): Records["SceneBossSummary"] {
  const { paid, forGold, follows, met } = sceneBossState(player);
  const timesInfos = byId([
    { id: 1, times: paid },
    { id: 2, times: forGold },
  ]);
  return {
    sceneInfos: byId([
      { id: CROSS_SERVER, timesInfos },
      { id: FIRST_KILLS, timesInfos: byId(met.map((id) => ({ id, times: 1 }))) },
    ]),
    followNum: follows.length,
    followInfos: followsOf(player),
  };
}

export const sendSummary = (player: Player) =>
  player.push("SceneBoss_SyncOdmData", { sceneBoss: summaryOf(player) });

/** Notices that are later than this are dropped: they would no longer be true. */
const NOTICE_VALID_MS = 10 * SECOND_MS;

const wakingNotice = onlineJob(
  "SceneBoss.call",
  (player, bossIndex: number, at: number, rebornNow: boolean) => {
    const boss = bossOf(bossIndex);
    const isFresh = player.now() < (rebornNow ? at : at - MINUTE_MS) + NOTICE_VALID_MS;
    if (!boss || !isFresh || !sceneBossState(player).follows.includes(bossIndex)) return;
    // A player's first visit may have woken the boss earlier.
    const { born, wakes } = bossLifeOf(player, boss);
    if (at !== born && at !== wakes) return;
    player.push("SceneBoss_RebornFollow", { sceneId: boss.valley, bossIndex, rebornNow });
  },
);

/** When the boss wakes or falls. If nobody is in the valley, nothing else would plan the next notices. */
const nextLook = onlineJob("SceneBoss.look", scheduleWakingNotices);

export function scheduleWakingNotices(player: Player, bossIndex: number) {
  const boss = bossOf(bossIndex);
  if (!boss || !sceneBossState(player).follows.includes(bossIndex)) return;
  const life = bossLifeOf(player, boss);
  const { wakes } = life;
  nextLook.plan(player, wakes || endOf(boss, life), bossIndex);
  if (wakes <= player.now()) return;
  if (wakes - MINUTE_MS > player.now()) wakingNotice.plan(player, wakes - MINUTE_MS, bossIndex, wakes, false);
  wakingNotice.plan(player, wakes, bossIndex, wakes, true);
}

export function scheduleFollowerNotices(league: Realm, bossIndex: number) {
  for (const player of league.players)
    if (!player.isBot && player.hasSession && sceneBossState(player).follows.includes(bossIndex))
      scheduleWakingNotices(player, bossIndex);
}
