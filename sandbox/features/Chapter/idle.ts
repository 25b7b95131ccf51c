/** What comes in by the minute: a little while the player is there and the monsters pay, more while they are away. */
import {
  attribute,
  grant,
  increaseCounter,
  MINUTE_MS,
  measure,
  memory,
  mergeAmounts,
  moneyAmount,
  type Player,
  type ResourceAmount,
  refuse,
  resEntries,
  SECOND_MS,
} from "#rules";
import { MAX_IDLE_MINUTES } from "../../balance";
import { dailyPay } from "../../catalogue";
import { canUse } from "../Storehouse/rules";
import { chapterProgress, currentChapterFight } from "./progress";

export type IdleMode = "online" | "offline";

/** Things other than gold and stamina drop in steps of so many minutes. */
const DROP_MINUTES = 10;
/** Sums of fractions miss a whole number by this at most. */
const HAIR = 1e-9;
/** Who is silent for so long was away, logged in or not: a client asks every five minutes, a slow one a bit later. */
const ABSENCE = 6 * MINUTE_MS;

const nothing = () => ({ gold: 0, stamina: 0, things: resEntries([]) });

/**
 * Milliseconds not yet paid for, when the player was last heard of, and the fractions of things that are owed. `brought` is
 * what waits of absences: each pays by the chapter of its time, whenever it is collected.
 */
export const idleState = memory("Chapter.idle", () => ({
  online: 0,
  offline: 0,
  seenAt: 0,
  spareMinutes: 0,
  owed: {} as Record<number, number>,
  brought: nothing(),
}));

/** Books the time since the player was last heard of. */
export function countTime(player: Player) {
  const state = idleState(player);
  const passed = player.now() - (state.seenAt || player.now());
  const presence: IdleMode = passed >= ABSENCE ? "offline" : "online";
  addTime(player, presence, passed);
  state.seenAt = player.now();
  bookAbsences(player);
}

function bookAbsences(player: Player) {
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

/** Time online gathers up to the limit. Each absence has one of its own: what nobody has claimed takes nothing from the next. */
export function addTime(player: Player, presence: IdleMode, milliseconds: number) {
  const state = idleState(player);
  if (presence === "online") state.online = limited(player, state.online + milliseconds);
  else state.offline += limited(player, milliseconds);
}

function limited(player: Player, milliseconds: number) {
  const usual = player.row("t_ChapterConst", 0).maxRewardTime * MINUTE_MS;
  // Summing the attributes up is dear, and this runs at every kill.
  if (milliseconds <= usual) return milliseconds;
  return Math.min(milliseconds, usual + Number(attribute(player, "hangLimitAdd")) * MINUTE_MS);
}

/** Seconds online beyond the whole minutes. */
export const spareSeconds = (player: Player) =>
  Math.floor((idleState(player).online % MINUTE_MS) / SECOND_MS);

/** What so many minutes bring at the present chapter, and the fractions that they leave. */
export function incomeOf(player: Player, presence: IdleMode, minutes: number) {
  const { coinIncome = 0, coinIncome1 = 0, equipAutoRefineTime } = currentChapterFight(player);
  const { spareMinutes, owed } = idleState(player);
  const dropping = minutes + spareMinutes;
  // The client shows the rates of gold and stamina, and tells the time from the gold: bonuses go to the things.
  const studied = measure(player, presence === "online" ? "OnhookOnline" : "OnhookOffline");
  const bonus = 1 + (Number(attribute(player, "hangRewardAdd")) + studied) / 10_000;
  const part = (bonus * (dropping - (dropping % DROP_MINUTES))) / MAX_IDLE_MINUTES;
  const drops = dailyPay("idle", chapterProgress(player).maxId - 1)
    .filter((line) => canUse(player, line))
    .map((line) => ({
      ...line,
      amount: line.amount * part + (owed[line.code] ?? 0) + HAIR,
    }));
  return {
    gold: minutes * (presence === "online" ? coinIncome1 : coinIncome),
    stamina: equipAutoRefineTime ? Math.floor((60 * minutes) / equipAutoRefineTime) : 0,
    things: drops
      .map((line) => ({ ...line, amount: Math.floor(line.amount) }))
      .filter(({ amount }) => amount > 0),
    left: {
      spareMinutes: dropping % DROP_MINUTES,
      owed: Object.fromEntries(drops.map(({ code, amount }) => [code, amount % 1])),
    },
  };
}

const wholeMinutes = (player: Player, presence: IdleMode) =>
  Math.floor(idleState(player)[presence] / MINUTE_MS);

/** What waits for the player, and what of the memory changes once it is paid. */
function waiting(player: Player, presence: IdleMode) {
  countTime(player);
  if (presence === "offline") return { ...idleState(player).brought, left: { brought: nothing() } };
  const { left, ...income } = incomeOf(player, presence, wholeMinutes(player, presence));
  return { ...income, left: { ...left, online: 0 } };
}

export function preview(player: Player, presence: IdleMode) {
  const { gold, stamina, things } = waiting(player, presence);
  return { coin: String(gold), equipAutoRefine: String(stamina), things: resEntries(things) };
}

export function collect(player: Player, presence: IdleMode) {
  const { gold, stamina, things, left } = waiting(player, presence);
  if (gold === 0) refuse("Chapter_LessTimeReward");
  Object.assign(idleState(player), left);
  const moneys: ResourceAmount[] = [moneyAmount("Gold", gold), moneyAmount("Talent", stamina)];
  grant(player, moneys, "Chapter_HangReward");
  increaseCounter(player, "GetHangReward");
  const paid = grant(player, things, "Chapter_HangReward");
  return { coin: String(gold || ""), equipAutoRefine: String(stamina || ""), things: paid };
}
