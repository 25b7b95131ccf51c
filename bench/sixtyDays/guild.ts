/*
 * Plays a simulated player's guild life through requests and moves the simulated clock where
 * fights take time. An ordinary visit joins a guild if needed, answers help requests, fights the
 * trial until refused, then shops and raises talents. The boss fight runs separately, because it
 * skips ahead to a fixed period, but shares the damage estimate and the help step.
 */
import { ActivityType, attribute, MINUTE_MS, SECOND_MS } from "#rules";
import { attackAt, damageAt } from "../../sandbox/balance";
import { GRACE_MS, nextPeriod } from "../../sandbox/features/DreamlandBoss/fightTimesAndBots";
import { guildIdOf } from "../../sandbox/features/Guild/guilds";
import { openBotRequests } from "../../sandbox/features/Guild/mutualHelp";
import { TRIAL_SECONDS } from "../../sandbox/features/Guild/trialBalance";
import type { HeadlessPlayer } from "./HeadlessPlayer";

/** Part of `calculatedDamagePerSecond` that a player with normal progress really deals. */
const DAMAGE_SHARE = 0.85;
/** After which a player is usually beaten. The whole fight lasts ten minutes. */
const DREAMLAND_FIGHT_SECONDS = 250;

/**
 * Builds entries keyed by player id. `Object.fromEntries` keeps the last entry of a repeated key,
 * so one call answers at most one request per player.
 */
function help(me: HeadlessPlayer) {
  const { player } = me;
  const asked = openBotRequests(player.realm, guildIdOf(player)).map(({ playerId, helpId, level }) => [
    playerId,
    { playerId, helpValue: { [helpId]: { helpId, status: [{ key: level, value: 1 }] } } },
  ]);
  me.tryRequest("Guild_Help", { helpMap: {}, helpList: Object.fromEntries(asked) });
}

/**
 * Scales the planned damage by the player's real attack: twice `attackAt(chapter)` gives twice
 * `damageAt(chapter)`.
 */
const calculatedDamagePerSecond = ({ player, chapter }: HeadlessPlayer) =>
  (Number(attribute(player, "finalAttack")) * damageAt(chapter)) / attackAt(chapter);

function playGuildTrial(me: HeadlessPlayer) {
  const score = Math.floor(DAMAGE_SHARE * TRIAL_SECONDS * calculatedDamagePerSecond(me));
  const fight = () => {
    // Time passes before the request, so the refused attempt that ends the loop costs time too.
    me.world.skip((TRIAL_SECONDS / 2) * SECOND_MS);
    return me.tryRequest("Guild_EndGuildBoss", { battleTime: TRIAL_SECONDS * SECOND_MS, score, id: 1 });
  };
  while (fight());
  for (const type of [1, 2]) me.tryRequest("Guild_GuildBossRewared", { type });
}

/**
 * Without an accepted application no time is skipped.
 */
export function fightDreamlandBoss(me: HeadlessPlayer) {
  const { player } = me;
  if (!me.tryRequest("Guild_BossLimitApply", {})) return;
  const { start, end } = nextPeriod(player.realm);
  me.world.skip(start + 5 * MINUTE_MS - player.now());
  // 0.85 * 250 makes this 212.5 seconds' worth of calculated damage.
  const score = Math.floor(DAMAGE_SHARE * DREAMLAND_FIGHT_SECONDS * calculatedDamagePerSecond(me));
  me.tryRequest("Guild_BossLimitSync", { score, hpPercent: 0 });
  help(me);
  // `skip` takes a duration, so the current time is subtracted again.
  me.world.skip(end + 2 * GRACE_MS - player.now());
}

export function playGuild(me: HeadlessPlayer) {
  if (guildIdOf(me.player) === 0)
    for (const { id, joinInfo } of me.tryRequest("Guild_GetRecommendGuild", {})?.infos ?? [])
      if (joinInfo.type === 0) me.tryRequest("Guild_JoinGuildReq", { id });
  me.repeatUntilRefused("Guild_SignUp", {});
  help(me);
  playGuildTrial(me);
  for (const id of [1, 2, 3, 4, 5])
    me.tryRequest("Activity_BuyGift", { activityType: ActivityType.GuildShop, id, num: 1 });
  for (const { talentId: id } of me.player.rows("t_FactionGiftAtt"))
    me.repeatUntilRefused("Guild_TalentLevelUp", { id });
}

/**
 * From 0 to 1. Talents without data add nothing to the levels but count in the maximum: levels 5
 * and 15 of 10 and 30 give 0.5.
 */
export function guildTalentProgress(me: HeadlessPlayer) {
  const known = Object.values(me.loginData().guild?.talentData ?? {});
  const all = me.player.rows("t_FactionGiftAtt").reduce((sum, { levelMax }) => sum + levelMax, 0);
  return known.reduce((sum, { level }) => sum + level, 0) / all;
}
