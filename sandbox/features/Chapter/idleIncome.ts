/** Idle time pays more gold offline than online, because online the player also earns money by killing monsters. */
import {
  attribute,
  grant,
  increaseCounter,
  MINUTE_MS,
  measure,
  mergeAmounts,
  moneyAmount,
  type Player,
  type ResourceAmount,
  refuse,
  resEntries,
  SECOND_MS,
  storedState,
} from "#rules";
import { MAX_IDLE_MINUTES } from "../../balance";
import { dailyPay } from "../../currenciesAndMaterials";
import { canUse } from "../HeldRewards/rules";
import { chapterProgress, currentChapterFight } from "./progress";

export type IdleMode = "online" | "offline";

/** Rewards other than gold and stamina are given in steps of this many minutes. */
const DROP_MINUTES = 10;
/** For fractions of rewards that are added up. */
const ROUNDING_TOLERANCE = 1e-9;
/**
 * A player counts as offline, even if logged in, if none of the requests that call `countTime` arrives for this
 * long. Clients send one every five minutes.
 */
const OFFLINE_AFTER_MS = 6 * MINUTE_MS;

const noIncome = () => ({ gold: 0, stamina: 0, things: resEntries([]) });

/**
 * `online`, `offline`: idle milliseconds that aren't paid yet. `seenAt`: time up to which the idle time was counted.
 * `spareMinutes`, `owed`: minutes and fractions of items that are too small to be paid yet. `brought`: unclaimed income
 * of offline times; it depends on the chapter at that time, not on when it is claimed.
 */
export const idleState = storedState("Chapter.idle", () => ({
  online: 0,
  offline: 0,
  seenAt: 0,
  spareMinutes: 0,
  owed: {} as Record<number, number>,
  brought: noIncome(),
}));

export function countTime(player: Player) {
  const state = idleState(player);
  const passed = player.now() - (state.seenAt || player.now());
  const presence: IdleMode = passed >= OFFLINE_AFTER_MS ? "offline" : "online";
  addTime(player, presence, passed);
  state.seenAt = player.now();
  storeOfflineIncome(player);
}

function storeOfflineIncome(player: Player) {
  const state = idleState(player);
  const minutes = wholeMinutes(player, "offline");
  if (minutes < 1) return;
  const { gold, stamina, things, left } = incomeOf(player, "offline", minutes);
  const { brought } = state;
  Object.assign(state, left, {
    offline: state.offline % MINUTE_MS,
    brought: {
      gold: brought.gold + gold,
      stamina: brought.stamina + stamina,
      things: resEntries(mergeAmounts([...brought.things, ...things])),
    },
  });
}

/** The maximum idle time limits all unclaimed online time together, but each offline period separately. */
export function addTime(player: Player, presence: IdleMode, milliseconds: number) {
  const state = idleState(player);
  if (presence === "online") state.online = capIdleTime(player, state.online + milliseconds);
  else state.offline += capIdleTime(player, milliseconds);
}

function capIdleTime(player: Player, milliseconds: number) {
  const usual = player.row("t_ChapterConst", 0).maxRewardTime * MINUTE_MS;
  // Calculating the player's attributes is slow, and this runs at every kill.
  if (milliseconds <= usual) return milliseconds;
  return Math.min(milliseconds, usual + Number(attribute(player, "hangLimitAdd")) * MINUTE_MS);
}

export const spareSeconds = (player: Player) =>
  Math.floor((idleState(player).online % MINUTE_MS) / SECOND_MS);

/** In whole amounts. `left`: minutes and fractions kept for the next time. */
export function incomeOf(player: Player, presence: IdleMode, minutes: number) {
  const { coinIncome = 0, coinIncome1 = 0, equipAutoRefineTime } = currentChapterFight(player);
  const { spareMinutes, owed } = idleState(player);
  const pendingMinutes = minutes + spareMinutes;
  // Bonuses don't apply to gold and stamina: the client displays their rates without bonuses, and calculates the idle
  // time from the gold.
  const researchBonus = measure(player, presence === "online" ? "OnhookOnline" : "OnhookOffline");
  const bonus = 1 + (Number(attribute(player, "hangRewardAdd")) + researchBonus) / 10_000;
  const part = (bonus * (pendingMinutes - (pendingMinutes % DROP_MINUTES))) / MAX_IDLE_MINUTES;
  const drops = dailyPay("idle", chapterProgress(player).maxId - 1)
    .filter((resource) => canUse(player, resource))
    .map((resource) => ({
      ...resource,
      amount: resource.amount * part + (owed[resource.code] ?? 0) + ROUNDING_TOLERANCE,
    }));
  return {
    gold: minutes * (presence === "online" ? coinIncome1 : coinIncome),
    stamina: equipAutoRefineTime ? Math.floor((60 * minutes) / equipAutoRefineTime) : 0,
    things: drops
      .map((resource) => ({ ...resource, amount: Math.floor(resource.amount) }))
      .filter(({ amount }) => amount > 0),
    left: {
      spareMinutes: pendingMinutes % DROP_MINUTES,
      owed: Object.fromEntries(drops.map(({ code, amount }) => [code, amount % 1])),
    },
  };
}

const wholeMinutes = (player: Player, presence: IdleMode) =>
  Math.floor(idleState(player)[presence] / MINUTE_MS);

/** `left`: the values that the stored state gets when this income is paid. */
function unclaimedIncome(player: Player, presence: IdleMode) {
  countTime(player);
  if (presence === "offline") return { ...idleState(player).brought, left: { brought: noIncome() } };
  const { left, ...income } = incomeOf(player, presence, wholeMinutes(player, presence));
  return { ...income, left: { ...left, online: 0 } };
}

export function preview(player: Player, presence: IdleMode) {
  const { gold, stamina, things } = unclaimedIncome(player, presence);
  return { coin: String(gold), equipAutoRefine: String(stamina), things: resEntries(things) };
}

export function collect(player: Player, presence: IdleMode) {
  const { gold, stamina, things, left } = unclaimedIncome(player, presence);
  if (gold === 0) refuse("Chapter_LessTimeReward");
  Object.assign(idleState(player), left);
  const moneys: ResourceAmount[] = [moneyAmount("Gold", gold), moneyAmount("Talent", stamina)];
  grant(player, moneys, "Chapter_HangReward");
  increaseCounter(player, "GetHangReward");
  const paid = grant(player, things, "Chapter_HangReward");
  return { coin: String(gold || ""), equipAutoRefine: String(stamina || ""), things: paid };
}
