/*
 * Keeps each player's furnace: its level, paid stages, countdown and skins. `Furnace_UpStage` pays
 * the price in parts, `Furnace_LevelUp` then starts the countdown, and videos, goods or other
 * players' help bring its end forward. The level is written in `setLevel` alone, whether the
 * alarm, a speed-up, a test command or the setup of a ready-made player leads there. Received skin
 * items unlock entries in `figue`, and the attributes count all unlocked skins, not just the one
 * in use.
 */
import {
  clamp,
  clearAlarm,
  GameResType,
  MINUTE_MS,
  type Player,
  pay,
  raiseCounterTo,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  setAlarm,
  storedState,
  takeFromBag,
} from "#rules";
import { FURNACE_LEVELS, furnaceChapter, opensAt, piecesUntil, stepAt } from "../../balance";
import { DEFAULT_FURNACE_SKIN, furnaceSkins } from "./furnaceSkins";
import { refiningRules } from "./makeEquipment";

const UPGRADE = "Furnace_upgrade";
const BY_VIDEO = 1;
const VIDEO_SPEED_UP_MS = 30 * MINUTE_MS;
/** For bots and ready-made test players. */
const CHAPTERS_PER_SKIN = 40;

/**
 * `upTime` is the end of the countdown in ms, with 0 for no upgrade, whereas the table's `upTime`
 * is a duration in seconds.
 */
const furnace = storedState("Furnace", () => ({
  level: 1,
  stage: 0,
  upTime: 0,
  useFigue: DEFAULT_FURNACE_SKIN,
  figue: { [DEFAULT_FURNACE_SKIN]: { id: DEFAULT_FURNACE_SKIN } } as Record<number, Records["FurnaceFigure"]>,
  advCount: 0,
}));

const reply = (player: Player) => ({ furnace: furnace(player) });
const sendFurnace = (player: Player) => player.push("Furnace_InfoChange", reply(player));

function skinsOf(player: Player) {
  const { useFigue, figue } = furnace(player);
  return { useFigue, figue };
}

/**
 * Shared by paying a stage and starting the countdown: both are refused at the last level, which
 * has no next row, and while a countdown runs.
 */
function requireUpgradableLevel(player: Player) {
  const { level, upTime } = furnace(player);
  if (!player.tables.t_FurnaceUp[level + 1]) refuse("Furnace_FurnaceLevelError");
  if (upTime > 0) refuse("Furnace_FurnaceUP");
  return player.row("t_FurnaceUp", level);
}

function setLevel(player: Player, level: number) {
  // Without this, an alarm left from a shortened upgrade could raise the level a second time.
  clearAlarm(player, UPGRADE);
  Object.assign(furnace(player), { level, stage: 0, upTime: 0 });
}

/**
 * An end that has already come raises the level at once and sets no alarm; a later one is stored
 * and awaited.
 */
function countDownTo(player: Player, end: number) {
  if (end <= player.now()) return setLevel(player, furnace(player).level + 1);
  furnace(player).upTime = end;
  setAlarm(player, UPGRADE, end);
}

/** `whole`: total duration. Both times in ms. */
export function upgradeOf(player: Player) {
  const { level, upTime } = furnace(player);
  return upTime > 0
    ? { level, whole: player.row("t_FurnaceUp", level).upTime * SECOND_MS, end: upTime }
    : undefined;
}

/** By the help of other players. `time`: ms. */
export function shortenUpgrade(player: Player, time: number) {
  // Needs a running upgrade: with `upTime` 0 the end would lie in the past and the level would
  // rise.
  countDownTo(player, furnace(player).upTime - time);
  sendFurnace(player);
}

function buyTime(player: Player, { type, code, amount = 0 }: Requests["Furnace_SpeedUp"]["request"]) {
  const { speedUp, speedUp2 } = player.row("t_FurnaceConst", 0);
  const [{ id, time }] = type === GameResType.Money ? speedUp : speedUp2;
  if (!type || code !== id || amount < 1) refuse("Furnace_FurnaceSpeedUpErrorRes");
  // Takes no more than the rest needs: with 5,300 seconds left and 600 per item, 8.8 is rounded up
  // to 9, even if 100 are offered.
  const units = Math.min(amount, Math.ceil((furnace(player).upTime - player.now()) / (time * SECOND_MS)));
  pay(player, [{ type, code: id, amount: units }], "Furnace_SpeedUp");
  return units * time * SECOND_MS;
}

function watchVideo(player: Player) {
  // With a limit of 5, the fifth video passes because 5 is not above 5, and the sixth is refused.
  if (++furnace(player).advCount > player.row("t_FurnaceConst", 0).advCount)
    refuse("Furnace_FurnaceSpeedUpAdvMax");
  return VIDEO_SPEED_UP_MS;
}

export default rules({
  ...refiningRules,

  Login_PlayerDataEx: reply,
  Furnace_GetInfo: reply,

  Furnace_UpStage(player) {
    const { consume, consumeStage } = requireUpgradableLevel(player);
    if (++furnace(player).stage > consumeStage) refuse("ParamError");
    pay(player, consume, "Furnace_Up");
    return reply(player);
  },

  Furnace_LevelUp(player) {
    const { consumeStage, upTime } = requireUpgradableLevel(player);
    if (furnace(player).stage < consumeStage) refuse("ParamError");
    countDownTo(player, player.now() + upTime * SECOND_MS);
    return reply(player);
  },

  Furnace_SpeedUp(player, request) {
    const { upTime } = furnace(player);
    if (!upTime) refuse("Furnace_FurnaceNotUP");
    // Both helpers return the ms to take off. They run first, so a refusal leaves the end of the
    // countdown as it was.
    countDownTo(
      player,
      upTime - (request.opType === BY_VIDEO ? watchVideo(player) : buyTime(player, request)),
    );
    return reply(player);
  },

  Furnace_SetFigue(player, { id }) {
    requireOpen(player, "StoveChange");
    if (!furnace(player).figue[id]) refuse("Furnace_FurnaceSetFigueError");
    furnace(player).useFigue = id;
    return skinsOf(player);
  },

  alarms: {
    [UPGRADE](player) {
      setLevel(player, furnace(player).level + 1);
      sendFurnace(player);
    },
  },

  newDay(player) {
    if (furnace(player).advCount === 0) return;
    furnace(player).advCount = 0;
    sendFurnace(player);
  },

  items: {
    FurnaceFigue: {
      received(player, { category, effect: id = DEFAULT_FURNACE_SKIN }, stack) {
        takeFromBag(player, category, stack.id, "Furnace_FigueAttr");
        // Keyed by id, so a second copy of the same skin adds nothing.
        furnace(player).figue[id] = { id };
        player.push("Furnace_RefreshFigue", skinsOf(player));
      },
    },
  },

  attributes: (player) =>
    Object.values(furnace(player).figue).flatMap(({ id }) => player.row("t_Figue", id).attr),

  measures: { FurnaceLevel: (player) => furnace(player).level },

  fastForward(player, { chapter }) {
    setLevel(player, stepAt(furnaceChapter, FURNACE_LEVELS, chapter));
    // 100 chapters after the opening, 100 / 40 is rounded up to 3 found skins; before the opening
    // the result isn't positive and just the first skin is given.
    const found = Math.ceil((chapter - opensAt.furnaceFigures) / CHAPTERS_PER_SKIN);
    for (const { id } of furnaceSkins.slice(0, 1 + Math.max(0, found))) furnace(player).figue[id] = { id };
    for (const counter of ["FurnaceEquipTimes", "FurnaceSellEquip"] as const)
      raiseCounterTo(player, counter, Math.floor(piecesUntil(chapter)));
  },

  commands: {
    FurnaceLevelUp(player, { value1 }) {
      setLevel(player, clamp(value1, 1, FURNACE_LEVELS));
      sendFurnace(player);
    },
  },
});
