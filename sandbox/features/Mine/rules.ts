/*
 * Answers the mine's requests: single blows, prizes of open rooms, automatic digging and tools for
 * videos. A blow goes through `strike`, which checks and digs; `rewardsFor` turns the finds into
 * entries, and `grant` pays them. Ground and depth are in the state behind `shaft`, and a blow may
 * scroll them. `digAutomatically` repeats blows in the same way, but pays the finds and spends the
 * tools together at the end.
 */
import {
  clamp,
  grant,
  increaseCounter,
  isIntegerWithin,
  measure,
  mergeAmounts,
  type Player,
  raiseCounterTo,
  refuse,
  requireOpen,
  rules,
} from "#rules";
import {
  digRefusal,
  GROUND_CELLS,
  type Ground,
  isRoom,
  type MineItemType,
  roomAt,
  TOOLS,
} from "../../../src/GamePackage/Game/Digging/groundRules";
import { AUTO_MINING_DEPTH } from "../../../src/GamePackage/Game/Modules/Mine/sharedWithServer";
import { opensAt } from "../../balance";
import { nextDigStep } from "./autoDig";
import { depthAt, isTool, prizesOf } from "./buriedPrizes";
import { type Find, findsOf, resourceAmounts, rewardsFor, slotsOf } from "./digRewards";
import { dig, groundOf, shaft, startShaft } from "./shaft";
import {
  earnByVideo,
  forgetVideos,
  grantDueShovels,
  grantStartTools,
  ownedTools,
  startShovelTimer,
  toolAmount,
  toolOf,
  toolsOf,
  use,
} from "./tools";

/**
 * Keyed by the answers of `digRefusal`; `strike` turns them into the error that the client
 * receives.
 */
const DENIALS = {
  dug: "Mine_CanNotClickSpace",
  notDug: "Mine_ErrorData",
  dark: "Mine_NearNotSpace",
} as const;
/** Values of `type` in the request for automatic digging. */
const [DOWN, BY_FINDS] = [1, 2];
const DEEPEST = 1_000_000;

/**
 * Copies the list but not the cells in it, which `takePrizes` changes in place.
 */
const infoOf = (player: Player) => ({ depth: shaft(player).depth, grids: [...groundOf(player)] });
const recordOf = (player: Player) => ({ ...infoOf(player), ...toolsOf(player) });
const placeOf = (pos: number) => (isIntegerWithin(pos, 1, GROUND_CELLS) ? pos - 1 : refuse("Mine_ErrorData"));

/**
 * The check must come first, because `dig` itself refuses nothing. `before` and `after` don't
 * include scrolling, so `place` fits both. Spending the tool is left to the caller.
 */
function strike(player: Player, place: number, tool: MineItemType) {
  const denial = digRefusal(groundOf(player), place, tool);
  if (denial) refuse(DENIALS[denial]);
  const { before, after } = dig(player, place, tool);
  increaseCounter(player, "MineCount");
  return findsOf(before, after, place, tool);
}

/**
 * Marks the slots as taken in the stored cell but pays nothing: the caller must grant the finds,
 * and check beforehand that the room is open. Taking slot 2 after slot 1 leaves `rewards` with the
 * keys 1 and 2.
 */
function takePrizes(player: Player, place: number, isWanted: (find: Omit<Find, "place">) => boolean): Find[] {
  const cell = groundOf(player)[place];
  const finds = slotsOf(cell).filter(isWanted);
  cell.rewards = { ...cell.rewards, ...Object.fromEntries(finds.map(({ slot }) => [slot, { slot }])) };
  return finds.map((find) => ({ place, ...find }));
}

const isOpenRoom = (ground: Ground, place: number) =>
  isRoom(ground[place]) && ground[place].flag === true && roomAt(ground, place).anchor === place;

/** Until no usable tool is left. Returns what the player keeps: tools that were found and used up are left out. */
function digAutomatically(player: Player, takesFinds: boolean) {
  // Tools used so far. They stay in the player's stock until the loop is over.
  const used = new Map(TOOLS.map((tool) => [tool, 0]));
  const reward: Records["MineRewardEntry"][] = [];
  // Owned, minus used, plus found on the way. With 3 shovels owned, 5 used and 4 found, 2 are
  // left, although more were used than the player had at first.
  const left = (tool: MineItemType) => {
    const { code } = toolAmount(player, tool);
    const found = resourceAmounts(reward.filter((entry) => entry.code === code));
    return ownedTools(player, tool) - used.get(tool)! + found.reduce((sum, { amount }) => sum + amount, 0);
  };
  for (;;) {
    const { depth } = shaft(player);
    const next = nextDigStep(groundOf(player), (tool) => left(tool) > 0, takesFinds);
    if (!next) break;
    used.set(next.tool, used.get(next.tool)! + 1);
    const finds = strike(player, next.place, next.tool);
    // Must be read again after each blow, because `strike` replaces the stored cells and may
    // scroll them.
    const ground = groundOf(player);
    for (let place = 0; place < GROUND_CELLS; place++)
      if (isOpenRoom(ground, place))
        // Always take tools, because they allow further digging.
        finds.push(...takePrizes(player, place, ({ prize }) => takesFinds || isTool(prize)));
    reward.push(...rewardsFor(player, finds, depth));
  }
  // Must come before the tools are spent: in the example of 3 owned and 5 used, the stock covers
  // the 5 only once the 4 found ones are in it.
  const gained = grant(player, mergeAmounts(resourceAmounts(reward)), "Mine_AutoMine");
  for (const [tool, count] of used) if (count > 0) use(player, tool, count);
  const toolsLeft = new Map(TOOLS.map((tool) => [toolAmount(player, tool).code, ownedTools(player, tool)]));
  // Lists no more of a tool than the player still has: of 4 found shovels with 2 left, 2 are
  // listed. Other resources have no entry in `toolsLeft` and keep their full amount.
  return gained
    .map((entry) => ({ ...entry, amount: Math.min(entry.amount, toolsLeft.get(entry.code) ?? Infinity) }))
    .filter(({ amount }) => amount > 0);
}

function requireMine(player: Player) {
  requireOpen(player, "Mine", "Mine_MineNotOpen");
  return shaft(player);
}

export default rules({
  Login_PlayerDataEx: (player) => ({ mine: recordOf(player) }),

  Mine_UseItem(player, { pos, itemCode }) {
    // Takes the number out of the state before `strike` can scroll the ground, as the finds belong
    // to the old depth.
    const { depth } = requireMine(player);
    const tool = toolOf(player, itemCode);
    // The tool is spent before the blow is checked, so a refusal in `strike` or `placeOf` has to
    // undo the whole request.
    use(player, tool);
    const reward = rewardsFor(player, strike(player, placeOf(pos), tool), depth);
    grant(player, resourceAmounts(reward), "Mine_MineReward");
    return { info: infoOf(player), reward };
  },

  Mine_GetRoomReward(player, { pos, idx }) {
    const { depth } = requireMine(player);
    const place = placeOf(pos);
    const ground = groundOf(player);
    // The order matters: the number of prizes is looked up only once the cell is known to be an
    // open room's anchor.
    if (!isOpenRoom(ground, place) || !isIntegerWithin(idx, 1, prizesOf(ground[place].id).length))
      refuse("Mine_NoRewardGrid");
    if (ground[place].rewards?.[idx]) refuse("Mine_RoomRewardHadGot");
    const reward = rewardsFor(
      player,
      takePrizes(player, place, ({ slot }) => slot === idx),
      depth,
    );
    grant(player, resourceAmounts(reward), "Mine_MineReward");
    return { info: infoOf(player), reward };
  },

  Mine_AutoMine(player, { type }) {
    const { depth } = requireMine(player);
    if (!measure(player, "AutoMine") && depth < AUTO_MINING_DEPTH) refuse("Common_NotOpen");
    if (type !== DOWN && type !== BY_FINDS) refuse("Mine_ErrorData");
    // Otherwise a player without tools would get an empty list instead of a refusal.
    if (!TOOLS.some((tool) => ownedTools(player, tool) > 0)) refuse("Mine_MineItemResNum");
    const reward = digAutomatically(player, type === BY_FINDS);
    return { info: infoOf(player), reward };
  },

  Mine_GetAdItem(player, { itemCode }) {
    requireMine(player);
    earnByVideo(player, itemCode, "Mine");
    return {};
  },

  Login_PlayerDataFinished: grantDueShovels,
  opened: { Mine: grantStartTools },
  newDay: forgetVideos,
  // Research can raise the limit of free shovels: then the timer for the next one must run again.
  counterIncreased: { ResearchCount: (player) => startShovelTimer(player) },

  measures: {
    // Both measures give the depth of the top visible row, so a blow raises them only when it
    // scrolls the ground.
    MineDepth: (player) => shaft(player).depth,
    MineLevel: (player) => shaft(player).depth,
  },

  // Starts a new shaft at the depth that fits the chapter and raises the counter of blows as if
  // each metre had taken one.
  fastForward(player, { chapter }) {
    if (chapter <= opensAt.mine) return;
    startShaft(player, depthAt(chapter));
    raiseCounterTo(player, "MineCount", depthAt(chapter));
  },

  commands: {
    Mine(player, { value1 }) {
      startShaft(player, clamp(value1, 0, DEEPEST));
      // `startShaft` has emptied the cells; `recordOf` creates the new ones through `groundOf`
      // before they are sent.
      player.push("Mine_Refresh", { mine: recordOf(player) });
    },
  },
});
