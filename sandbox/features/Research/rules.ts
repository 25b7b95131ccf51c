/*
 * Answers the client's research requests and feeds finished levels into the player's attributes
 * and measures. Requests that start research first pass `requireIdle`, which also ends a research
 * whose time is up, then check and pay, and only then change the state through `startResearch`.
 * Shortening by video, items or diamonds computes a number of seconds and leaves the rest to
 * `runUntil`. A research that ends by alarm or in `requireIdle` is remembered in `untold` until
 * the client asks for it.
 */
import {
  GameResType,
  grant,
  isIntegerWithin,
  measure,
  moneyAmount,
  type Player,
  pay,
  ResearchEffectType,
  raiseCounterTo,
  refuse,
  requireOpen,
  resEntries,
  rules,
} from "#rules";
import { MAX_SPEED_UPS_AT_ONCE } from "../../../src/GamePackage/Game/Modules/Research/sharedWithServer";
import { opensAt } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { plan, SECONDS_OF_HASTE } from "./autoResearch";
import {
  ALARM,
  effectsOf,
  finish,
  isUnlocked,
  nextLevelOf,
  researchRecord,
  researchState,
  runUntil,
  secondsFor,
  startResearch,
} from "./researchState";

const BY_VIDEO = 1;
const VIDEO_SECONDS = 30 * 60;
/**
 * May remain unpaid when a player finishes research with diamonds: the client doesn't charge for the last seconds,
 * because they pass while the player decides.
 */
const GRACE_SECONDS = 4;
/**
 * Values of `opType` in `Research_ResearchAuto`; `BY_VIDEO` belongs to `Research_ReduceTime`.
 */
const [WITH_ITEMS, WITH_DIAMONDS] = [1, 2];

const constants = (player: Player) => player.row("t_ResearchConst", 0);

/**
 * `nowData` is the same record that `data` holds for the running node, and undefined when nothing
 * runs.
 */
function researchDataOf(player: Player): Records["ResearchRecord"] {
  const { levels, running, adTimes } = researchState(player);
  const data = Object.fromEntries(Object.keys(levels).map((id) => [id, researchRecord(player, +id)]));
  return { data, adTimes, nowData: running ? data[running.id] : undefined };
}

/**
 * `running` is read before `finish` sets it to null, as its id is still needed for `untold`.
 */
function endRunning(player: Player) {
  const { running } = researchState(player);
  if (!running) return;
  finish(player, running.id);
  researchState(player).untold = running.id;
}

/** Ends research whose time is over on the client. */
function requireIdle(player: Player) {
  requireOpen(player, "Research", "Research_ResearchNotOpen");
  // Compares with the client's clock, so the research may be ended here before its alarm goes off.
  // `finish` clears that alarm, so the level isn't counted twice.
  if ((researchState(player).running?.sec ?? 0) > player.secondsOnClient())
    refuse("Research_ResearchOnGoing");
  endRunning(player);
}

/** For no more than the time left. Returns the seconds to subtract. */
function buyTime(
  player: Player,
  left: number,
  { type, amount = 0 }: Requests["Research_ReduceTime"]["request"],
) {
  if (type === GameResType.Item && amount >= 1) {
    // Rounded up, since the last item may be used only in part, and capped so that surplus items
    // aren't charged.
    const items = Math.min(amount, Math.ceil(left / SECONDS_OF_HASTE));
    pay(player, [amountOf("researchHaste", items)], "Research_ResearchResuceTime");
    return items * SECONDS_OF_HASTE;
  }
  if (type !== GameResType.Money || amount < 0) refuse("Research_ErrorData");
  const { diamondCount } = constants(player);
  // Only whole minutes that `amount` covers are charged, and no more than needed: with 130 seconds
  // left, at most 3.
  const minutes = Math.min(Math.floor(amount / diamondCount), Math.ceil(left / 60));
  pay(player, [moneyAmount("Diamond", minutes * diamondCount)], "Research_ResearchResuceTime");
  // With 123 seconds left and 2 minutes paid, 3 remain, so 124 are subtracted and the research
  // ends. With 125 left, 5 remain, and it goes on.
  return 60 * minutes + (left - 60 * minutes <= GRACE_SECONDS ? GRACE_SECONDS : 0);
}

function watchVideo(player: Player) {
  // Counts this video before comparing, so exactly `adTimes` videos a day pass.
  if (++researchState(player).adTimes > constants(player).adTimes) refuse("Research_AdvertTimesDone");
  return VIDEO_SECONDS;
}

/**
 * Sums `para[0]` over the nodes' current rows. Attribute rows, whose `para[0]` is an attribute id,
 * are left out by the comparison of types.
 */
const total = (kind: keyof typeof ResearchEffectType) => (player: Player) =>
  effectsOf(player).reduce(
    (sum, { type, para }) => sum + (type === ResearchEffectType[kind] ? para[0] : 0),
    0,
  );

export default rules({
  Login_PlayerDataEx: (player) => ({ research: researchDataOf(player) }),

  Research_Research(player, { id }) {
    const { levels } = researchState(player);
    requireIdle(player);
    if (!isUnlocked(player.tables.t_Research[id] ?? refuse("Research_ResearchNotExist"), levels))
      refuse("Research_ResearchNotUnlock");
    // Must come after `requireIdle`, which may just have finished a level of this very node.
    const { cost, time } = nextLevelOf(player, id, levels) ?? refuse("Research_ResearchMaxLevel");
    pay(player, cost, "Research_Research");
    startResearch(player, id, secondsFor(player, time));
    return { data: researchRecord(player, id) };
  },

  Research_ReduceTime(player, request) {
    const { id, sec } = researchState(player).running ?? refuse("Research_ResearchNotGoing");
    const left = sec - player.nowInSeconds();
    runUntil(
      player,
      id,
      sec - (request.opType === BY_VIDEO ? watchVideo(player) : buyTime(player, left, request)),
    );
    // Has no `sec` if the time bought or watched ended the research.
    return { data: researchRecord(player, id) };
  },

  Research_GetLastResearch(player) {
    // Read before `untold` is reset, so that a finished research is reported once. A running one
    // takes precedence.
    const id = researchState(player).running?.id ?? researchState(player).untold;
    researchState(player).untold = 0;
    return id ? { last: researchRecord(player, id) } : {};
  },

  Research_ResearchAuto(player, { opType, show }) {
    requireIdle(player);
    if (!measure(player, "ResearchAuto")) refuse("Research_ResearchAutoNotOpen");
    if (opType !== WITH_ITEMS && opType !== WITH_DIAMONDS) refuse("Research_ErrorData");
    const { steps, cost } = plan(player, opType === WITH_DIAMONDS);
    // With `show` the client only learns the cost; nothing is paid or started.
    if (!show) {
      pay(player, cost, "Research_Research");
      // The order matters, as later steps can depend on levels finished by earlier ones. Steps of
      // 0 seconds finish at once, and only the last can have time left to run.
      for (const { id, seconds } of steps) startResearch(player, id, seconds);
      player.push("Research_Refresh", { research: researchDataOf(player) });
    }
    return { consume: resEntries(cost) };
  },

  Research_QuickBuy(player, { amount }) {
    requireOpen(player, "Research", "Research_ResearchNotOpen");
    if (!isIntegerWithin(amount, 1, MAX_SPEED_UPS_AT_ONCE)) refuse("Research_ErrorData");
    pay(player, constants(player).price, "Research_BuySpeedItem", amount);
    grant(player, [amountOf("researchHaste", amount)], "Research_BuySpeedItem");
    return {};
  },

  alarms: {
    [ALARM]: endRunning,
  },

  newDay(player) {
    // Without videos watched there is nothing to reset or to tell the client.
    if (researchState(player).adTimes === 0) return;
    researchState(player).adTimes = 0;
    player.push("Research_RefreshAdTimes", { adTimes: 0 });
  },

  attributes: (player) =>
    effectsOf(player).flatMap(({ type, para: [id, value] }) =>
      type === ResearchEffectType.Attr ? { id, value } : [],
    ),

  measures: {
    ResearchTime: total("ResearchTime"),
    OnhookOnline: total("OnhookOnline"),
    OnhookOffline: total("OnhookOffline"),
    IronAxeLimit: total("IronAxeLimit"),
  },

  fastForward(player, { chapter }) {
    const { levels } = researchState(player);
    // Past the opening chapter, the first node gets level 1 unless it has an entry already.
    if (chapter > opensAt.research) levels[player.rows("t_Research")[0].id] ??= 1;
    // Rows are numbered from 1, so their count is the highest level. Nodes due by this chapter are
    // completed.
    for (const { id, onTime } of player.rows("t_Research"))
      if (onTime <= chapter) levels[id] = Object.keys(player.row("t_ResearchData", id)).length;
    // Both counters are raised to the sum of levels, as if each level had been begun and finished.
    const done = Object.values(levels).reduce((sum, level) => sum + level, 0);
    for (const counter of ["BeginResearchCount", "ResearchCount"] as const)
      raiseCounterTo(player, counter, done);
  },
});
