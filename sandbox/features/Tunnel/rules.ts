/*
 * Answers the requests of a player in the den: digging, taking a prize, fighting, and earning
 * tools by video. A request with a position first passes `requireCell`, and digging or taking a
 * prize also passes `requireAccess`; only then is a tool spent or a cell changed. Prizes are paid
 * by `giveReward`, and the reply to a move describes the den after it, by `infoOf`.
 */
import {
  grant,
  increaseCounter,
  isIntegerWithin,
  measure,
  type Player,
  refuse,
  requireOpen,
  rules,
} from "#rules";
import {
  type DenRefusal,
  denRefusal,
  isBrick,
  isDenBeast,
  MARTEN_ID,
} from "../../../src/GamePackage/Game/Digging/denRules";
import { DUG_CELL, GROUND_CELLS, SHOVEL } from "../../../src/GamePackage/Game/Digging/groundRules";
import { resourceAmounts, rewardsFor } from "../Mine/digRewards";
import { earnByVideo, toolOf, toolsOf, use } from "../Mine/tools";
import { applyTool, collect, den, denOf, descend, fight, remainingPrizes, visibleCells } from "./den";

/**
 * `satisfies` makes the compiler demand a name for every refusal. `notDug` shares its name with a
 * position out of range.
 */
const ERROR_NAMES = {
  dug: "Mine_CanNotClickSpace",
  notDug: "Mine_ErrorData",
  dark: "Mine_NearNotSpace",
  guarded: "Mine_NearHadMonster",
} as const satisfies Record<DenRefusal, string>;

const infoOf = (player: Player) => ({ depth: den(player).depth, grids: visibleCells(denOf(player)) });

/**
 * `pos` counts from 1 and `place` from 0, so `pos` 10 is `cells[9]`.
 */
function requireCell(player: Player, pos: number) {
  requireOpen(player, "Tunnel", "Mine_MineNotOpen");
  if (!isIntegerWithin(pos, 1, GROUND_CELLS)) refuse("Mine_ErrorData");
  const cells = denOf(player);
  return { cells, place: pos - 1, cell: cells[pos - 1] };
}

function requireAccess(player: Player, place: number, tool = SHOVEL) {
  const refusal = denRefusal(denOf(player), place, tool);
  if (refusal) refuse(ERROR_NAMES[refusal]);
}

/** Crystal heaps are as large as those at the player's depth in the mine. */
function giveReward(player: Player, finds: Parameters<typeof rewardsFor>[1]) {
  // The same amounts are granted and sent in the reply, so the two can't differ.
  const reward = rewardsFor(player, finds, measure(player, "MineDepth"));
  grant(player, resourceAmounts(reward), "Mine_MineReward");
  return reward;
}

export default rules({
  Login_PlayerDataEx: (player) => ({ newMine: { ...infoOf(player), ...toolsOf(player) } }),

  NewMine_UseItem(player, { pos, itemCode }) {
    const { cells, place, cell } = requireCell(player, pos);
    const tool = toolOf(player, itemCode);
    requireAccess(player, place, tool);
    // Prizes and animals have their own requests, so a tool is refused on their cells.
    if (!isBrick(cell.id) && cell.id !== DUG_CELL) refuse("Mine_ErrorData");
    use(player, tool);
    const { finds, beaten } = applyTool(cells, place, tool);
    increaseCounter(player, "MineCount");
    return { info: infoOf(player), monster: beaten, reward: giveReward(player, finds) };
  },

  NewMine_GetReward(player, { pos }) {
    const { place, cell } = requireCell(player, pos);
    requireAccess(player, place);
    const prizes = collect(cell);
    if (prizes.length === 0) refuse("Mine_NoRewardGrid");
    return {
      reward: giveReward(
        player,
        prizes.map((prize) => ({ place, prize })),
      ),
      info: infoOf(player),
    };
  },

  NewMine_KillMonster(player, { pos }) {
    const { cells, cell } = requireCell(player, pos);
    if (!isDenBeast(cell.id)) refuse("Mine_NoMonsterGrid");
    // Another animal takes one blow per request, at the price of a shovel, and pays no reward.
    if (cell.id !== MARTEN_ID) {
      use(player, SHOVEL);
      fight(cell);
      return { info: infoOf(player) };
    }
    // Must come before `descend`, which moves the player to the next section: this pays the prizes
    // still lying here and uncovers the cells for a last look.
    const [reward, grids] = [giveReward(player, remainingPrizes(cells)), visibleCells(cells, true)];
    descend(player);
    return { info: infoOf(player), reward, grids };
  },

  NewMine_GetAdItem(player, { itemCode }) {
    requireOpen(player, "Tunnel", "Mine_MineNotOpen");
    earnByVideo(player, itemCode, "NewMine");
    return {};
  },
});
