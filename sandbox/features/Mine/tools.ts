/** The mine and the den share the digging tools: shovels, rockets and bombs. */
import {
  canPay,
  grant,
  isOpen,
  itemAmount,
  MINUTE_MS,
  measure,
  onlineJob,
  ownedAmount,
  type Player,
  pay,
  refuse,
  SECOND_MS,
  storedState,
} from "#rules";
import { type MineItemType, SHOVEL, TOOLS } from "../../../src/GamePackage/Game/Digging/groundRules";

/** Prefixes of the den's and the mine's messages. */
const GAMES = ["NewMine", "Mine"] as const;
/** Without bonuses, refilling all shovels takes as long as filling the idle chest. */
const REFILL_TIME = 6 * MINUTE_MS;
/** Of each kind. */
const START_ROCKETS_AND_BOMBS = 3;

/** When the next free shovel arrives, in ms since 1970; 0 if none is due. */
const shovelTimer = storedState("Mine.rack", () => ({ next: 0 }));
/** Today, by item. */
const watchedVideos = storedState("Mine.videos", (): Record<number, Records["MineVideos"]> => ({}));

export const toolAmount = (player: Player, tool: MineItemType, amount = 1) =>
  itemAmount(player.row("t_MineItem", tool).itemCode, amount);
export const ownedTools = (player: Player, tool: MineItemType) =>
  Number(ownedAmount(player, toolAmount(player, tool)));

export const shovelCap = (player: Player) =>
  player.row("t_MineItem", SHOVEL).highcore +
  measure(player, "IronAxeLimit") +
  measure(player, "MineItemAdd");
const missingShovels = (player: Player) => shovelCap(player) - ownedTools(player, SHOVEL);

/** What the client needs besides the item amounts. */
export const toolsOf = (player: Player) => ({
  itemSec: Math.ceil(shovelTimer(player).next / SECOND_MS),
  adTimes: watchedVideos(player),
});

export function grantDueShovels(player: Player) {
  const { next } = shovelTimer(player);
  if (next === 0 || next > player.now()) return;
  const due = 1 + Math.floor((player.now() - next) / REFILL_TIME);
  const count = Math.min(due, missingShovels(player));
  setNext(player, count < missingShovels(player) ? next + due * REFILL_TIME : 0);
  if (count > 0) grant(player, [toolAmount(player, SHOVEL, count)], "Mine_RefreshItem");
}
const refill = onlineJob("Mine.refill", grantDueShovels);

/**
 * Call it before the number of shovels changes, because the client updates its countdown when it receives the new
 * number.
 */
function setNext(player: Player, next: number) {
  shovelTimer(player).next = next;
  if (next) refill.plan(player, next);
  else refill.cancel(player);
  const { itemSec } = toolsOf(player);
  for (const game of GAMES) player.push(`${game}_RefreshItemSec`, { itemSec });
}

/**
 * Also stops the timer if the player has the maximum. `used`: shovels that are being used, but weren't taken from the
 * player yet.
 */
export function startShovelTimer(player: Player, used = 0) {
  if (player.isBot || !isOpen(player, "Mine")) return;
  const isLacking = missingShovels(player) + used > 0;
  if (isLacking !== shovelTimer(player).next > 0) setNext(player, isLacking ? player.now() + REFILL_TIME : 0);
}

export function use(player: Player, tool: MineItemType, count = 1) {
  if (!canPay(player, [toolAmount(player, tool)], count)) refuse("Mine_MineItemResNum");
  if (tool === SHOVEL) startShovelTimer(player, count);
  pay(player, [toolAmount(player, tool)], "Mine_UseItem", count);
}

export function grantStartTools(player: Player) {
  const startTools = TOOLS.map((tool) =>
    toolAmount(player, tool, tool === SHOVEL ? shovelCap(player) : START_ROCKETS_AND_BOMBS),
  );
  grant(player, startTools, "Mine_InitItem");
}

export const toolOf = (player: Player, itemCode: number) =>
  TOOLS.find((tool) => player.row("t_MineItem", tool).itemCode === itemCode) ?? refuse("Mine_NotMineItem");

/**
 * The client itself counts the video for the `game` in which it was watched, so the server sends the new count only for
 * the other one.
 */
export function earnByVideo(player: Player, itemCode: number, game: (typeof GAMES)[number]) {
  const tool = toolOf(player, itemCode);
  const { adnumber, add } = player.row("t_MineItem", tool);
  const video = (watchedVideos(player)[itemCode] ??= { code: itemCode, times: 0 });
  if (++video.times > adnumber) refuse("Mine_MineItemAdTimesDone");
  grant(player, [toolAmount(player, tool, add)], "Mine_GetAdTimes");
  for (const other of GAMES)
    if (other !== game) player.push(`${other}_RefreshAdTimes`, { adTimes: watchedVideos(player) });
}

export function forgetVideos(player: Player) {
  if (Object.keys(watchedVideos(player)).length === 0) return;
  for (const code of Object.keys(watchedVideos(player))) delete watchedVideos(player)[+code];
  for (const game of GAMES) player.push(`${game}_RefreshAdTimes`, { adTimes: {} });
}
