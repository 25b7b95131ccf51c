/** Single pieces for taps, batches for automatic refining. */
import {
  dice,
  EquipType,
  increaseCounter,
  isOpen,
  levelOf,
  measure,
  type Player,
  pay,
  type Reason,
  type Rules,
  refuse,
  storedState,
} from "#rules";
import { STRICTEST_QUALITY } from "../../../src/GamePackage/Game/Modules/Stove/sharedWithServer";
import { SLOTS } from "../Equip/equipmentCatalogue";
import {
  addWaiting,
  byUuid,
  grantSaleProceeds,
  type Piece,
  qualityOf,
  upgradesAmong,
  wornPieces,
} from "../Equip/ownedEquipment";
import { createPiece, withUuid } from "../Equip/pieceCreation";

/** The second sword is meant to be sold. */
const FIRST_PIECES: [slot: EquipType, quality: number][] = [
  [EquipType.Attack, 2],
  [EquipType.Clothing, 1],
  [EquipType.Shoe, 2],
  [EquipType.Attack, 1],
];
/** Levels by which a new piece may be below the player's own. */
const LEVEL_SPREAD = 2;
/**
 * Weight of a slot without a worn piece, against 1 for the others. With one empty slot and four
 * filled ones, the empty one gets 4 of 8 chances.
 */
const EMPTY_SLOT_WEIGHT = 4;

const production = storedState("Furnace.production", () => ({ lastTime: 0 }));

/**
 * `made` is the number of pieces made before this one. 0 to 3 give the fixed first pieces, at
 * level 1. From 4 on, `at` returns undefined and the dice decide: quality by the weights of the
 * furnace's level, where the first weight stands for quality 1, then the slot, then a level that
 * never falls below 1.
 */
function roll(player: Player, made: number) {
  const fixed = FIRST_PIECES.at(made);
  if (fixed) return createPiece(player, ...fixed, 1);
  const random = dice(player, "Furnace");
  const { randomQuality } = player.row("t_FurnaceUp", measure(player, "FurnaceLevel"));
  const quality = random.pick(
    randomQuality.map((_, i) => i + 1),
    (_, i) => randomQuality[i].weight,
  );
  const slot = random.pick(SLOTS, (type) => (wornPieces(player)[type] ? 1 : EMPTY_SLOT_WEIGHT));
  return createPiece(
    player,
    slot,
    quality,
    Math.max(1, levelOf(player) - random.int(0, LEVEL_SPREAD)),
    random,
  );
}

function produce(player: Player, count: number, reason: Reason) {
  pay(player, player.row("t_FurnaceConst", 0).consume, reason, count);
  const state = production(player);
  // Each batch needs a different time: the client uses it to tell batches apart.
  state.lastTime = Math.max(player.now(), state.lastTime + 1);
  // Has to be read before the counter rises, so that each piece gets its own number. After 2
  // pieces, a batch of 3 rolls as 2, 3 and 4: the last two fixed pieces and a random one.
  const made = measure(player, "FurnaceEquipTimes");
  increaseCounter(player, "FurnaceEquipTimes", count);
  return Array.from({ length: count }, (_, i) => withUuid(player, roll(player, made + i), state.lastTime));
}

/**
 * The card's value works twice: any value but 0 allows batches even while `StoveAuto` is closed,
 * and it replaces the furnace's own limit if it is higher. With a limit of 5 and a card value of
 * 30, up to 30 pieces are allowed.
 */
function produceBatch(player: Player, count: number) {
  const byCard = measure(player, "FurnaceThirty");
  if (!byCard && !isOpen(player, "StoveAuto")) refuse("Furnace_FurnaceAutoRefineNotGet");
  // Written as a negation so that undefined and NaN are refused too; `count < 1` would let them
  // pass.
  if (!(count >= 1)) refuse("ParamError");
  const { autoMaxCount } = player.row("t_FurnaceUp", measure(player, "FurnaceLevel"));
  if (count > Math.max(autoMaxCount, byCard)) refuse("Furnace_FurnaceLevelError");
  return produce(player, count, "Furnace_AutoEquip");
}

/**
 * An automatic batch may be sold completely. Then there is nothing to announce, and the push is
 * left out.
 */
function handOver(player: Player, pieces: Piece[]) {
  addWaiting(player, pieces);
  if (pieces.length > 0) player.push("Equip_ActivateEquip", { addEquipData: byUuid(pieces) });
}

/** Late in the game, most pieces are above the strictest minimum. So it rises to the quality of the worn piece. */
function minimumQuality(player: Player, type: EquipType, chosen = 0) {
  // An empty slot or a choice below the strictest leaves the chosen minimum as it is. Otherwise a
  // worn piece of a quality two above the choice raises it by two.
  const worn = wornPieces(player)[type];
  return worn && chosen >= STRICTEST_QUALITY ? Math.max(chosen, qualityOf(player, worn)) : chosen;
}

/**
 * A single piece reaches the client in the reply alone. Batches go through `handOver`, which also
 * pushes the pieces that are kept.
 */
export const refiningRules: Rules = {
  Furnace_GetEquip(player) {
    const pieces = produce(player, 1, "Furnace_GetEquip");
    addWaiting(player, pieces);
    return { equipData: byUuid(pieces) };
  },

  Furnace_GetEquipByCount(player, { count }) {
    const pieces = produceBatch(player, count);
    handOver(player, pieces);
    return { equipData: byUuid(pieces) };
  },

  Furnace_SetAutoRefine(player, filter) {
    // The client sends two zeros for an attribute pair that the filter doesn't use.
    const groups = [
      [filter.autoSAttrType1, filter.autoSAttrType2],
      [filter.autoSAttrType3, filter.autoSAttrType4],
    ].filter((group) => group.some(Boolean));
    const pieces = produceBatch(player, filter.autoMaxCount);
    // Compares the batch as a whole, before it is split. An upgrade is kept even if its quality is
    // too low, but not if it lacks the wanted attributes.
    const upgrades = upgradesAmong(player, pieces);
    const passes = (piece: Piece) => {
      // An id of 0 counts as present, so the pair [5, 0] asks for attribute 5 only. Both ids of a
      // pair must be met, but one pair is enough, and without pairs every piece is wanted.
      const has = (id: number) => !id || piece.baseAttr?.[id] || piece.specialAttr?.[id];
      const isWanted = groups.length === 0 || groups.some((group) => group.every(has));
      const isFine = qualityOf(player, piece) >= minimumQuality(player, piece.type, filter.autoQuality);
      return isWanted && (isFine || upgrades.includes(piece));
    };
    // Sold pieces are never added to the waiting ones. They lose `uuid` and `acquireTime`, and the
    // same list is used for the reply and for the proceeds.
    const sellList = pieces
      .filter((piece) => !passes(piece))
      .map(({ uuid, acquireTime, ...soldPiece }) => soldPiece);
    handOver(player, pieces.filter(passes));
    return { sellList, ...grantSaleProceeds(player, sellList) };
  },
};
