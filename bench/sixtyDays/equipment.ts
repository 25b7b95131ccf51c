/*
 * Turns materials into stronger gear: equipment from the furnace, gems, rerolled attributes and
 * magic pieces. The functions share no progress of their own but read bags and records from the
 * player again after requests, since a successful one changes what the next comparison must see.
 * Loops end when a request is refused or nothing better is left.
 */
import { BagType, FightAttrType, GameResType, itemsIn, measure } from "#rules";
import { goods } from "../../sandbox/currenciesAndMaterials";
import { SLOTS } from "../../sandbox/features/Equip/equipmentCatalogue";
import { gems } from "../../sandbox/features/Equip/gemCatalogue";
import { slotRecordsOf } from "../../sandbox/features/Equip/gemsAndRerolls";
import { type Piece, waitingPieces, wornPieces } from "../../sandbox/features/Equip/ownedEquipment";
import { magicPieces } from "../../sandbox/features/MagicEquip/magicEquipmentCatalogue";
import type { HeadlessPlayer } from "./HeadlessPlayer";

const { attack, attackPercent, hpPercent } = FightAttrType;

/**
 * Base attack alone decides. A missing piece is worth 0, so an empty slot takes any piece with
 * attack.
 */
const worth = (piece?: Piece) => piece?.baseAttr?.[attack]?.value ?? 0;

export function refine(me: HeadlessPlayer) {
  const { player } = me;
  const count = () =>
    Math.min(
      me.ownedAmount("stamina"),
      player.row("t_FurnaceUp", measure(player, "FurnaceLevel")).autoMaxCount,
    );
  // Falls back to making a single piece when the batch gets no reply.
  const make = () =>
    me.tryRequest("Furnace_GetEquipByCount", { count: count() }) ?? me.tryRequest("Furnace_GetEquip", {});
  while (make()) {
    // Wearing comes before selling, or the better pieces would be sold too. The worn piece is
    // looked up each time: with 8 worn, waiting pieces of 10 and 12 are both put on in turn.
    for (const piece of waitingPieces(player))
      if (worth(piece) > worth(wornPieces(player)[piece.type]))
        me.tryRequest("Equip_EquipEquip", { uuid: piece.uuid, type: piece.type });
    me.tryRequest("Equip_EquipSell", { uuids: waitingPieces(player).map(({ uuid }) => uuid) });
  }
}

/**
 * Spends all the haste first, so that a stage which it finishes can be followed by the next at
 * once.
 */
export function upgradeFurnace(me: HeadlessPlayer) {
  const haste = { opType: 2, type: GameResType.Item, code: goods.furnaceHaste.code };
  me.tryRequest("Furnace_SpeedUp", { ...haste, amount: me.ownedAmount("furnaceHaste") });
  me.repeatUntilRefused("Furnace_UpStage", {});
  me.tryRequest("Furnace_LevelUp", {});
}

/** Sets the best gems that the player owns, then upgrades those with the lowest level first. */
export function setGems(me: HeadlessPlayer) {
  const { player } = me;
  const holes = SLOTS.flatMap((type) =>
    Object.values(player.row("t_EquipGemPos", type)).map(({ pos, gemType }) => ({ type, pos, gemType })),
  );
  const codeIn = ({ type, pos }: { type: number; pos: number }) =>
    slotRecordsOf(player)[type]?.gems?.[pos]?.code ?? 0;
  // The unlock rows set how many turns there are, but a turn handles all holes of its gem type.
  for (const { gemType } of holes.slice(0, player.rows("t_EquipGemPosUnlock").length)) {
    const codes = gems.filter(({ type }) => type === gemType).map(({ code }) => code);
    const ofType = holes.filter((hole) => hole.gemType === gemType);
    // Takes the gem with the highest code as the best.
    const best = () =>
      itemsIn(player, "EquipGem")
        .filter(({ code }) => codes.includes(code))
        .sort((a, b) => b.code - a.code)
        .at(0);
    const lowestFirst = () => ofType.toSorted((a, b) => codeIn(a) - codeIn(b));
    for (const { type, pos } of lowestFirst())
      if ((best()?.code ?? 0) > codeIn({ type, pos }))
        me.tryRequest("Equip_DressGem", { type, pos, itemId: best()?.id });
    // Empty holes have code 0, which `find` passes over. The order is worked out again after each
    // upgrade, and a refusal for the lowest gem ends the turn.
    for (let lowest = lowestFirst().find(codeIn); lowest; lowest = lowestFirst().find(codeIn))
      if (!me.tryRequest("Equip_GemUpLevel", { type: lowest.type, pos: lowest.pos })) break;
  }
}

/**
 * Always in the slot where that was done least often. Keeps the best attack or HP attribute locked as long as the
 * player can pay for that.
 */
export function rerollAttributes(me: HeadlessPlayer) {
  const holeOf = (type: number) => slotRecordsOf(me.player)[type];
  // Attributes other than these two count as 0, so they are never worth a lock.
  const usefulness = ({ id, value = 0 }: Records["WashLineRecord"]) =>
    id === attackPercent || id === hpPercent ? value : 0;
  for (;;) {
    // A slot without a record counts as 0 times. Sorting is stable, so the earlier slot in `SLOTS`
    // wins a tie.
    const [type] = SLOTS.toSorted((a, b) => (holeOf(a)?.washTimes ?? 0) - (holeOf(b)?.washTimes ?? 0));
    const lines = Object.values(holeOf(type)?.washs ?? {}).sort((a, b) => usefulness(b) - usefulness(a));
    // From worst to best, so old locks are released before the best line is locked.
    for (const line of lines.toReversed()) {
      // A single line is never locked, because nothing would be left to reroll.
      const lock =
        line === lines[0] && lines.length > 1 && usefulness(line) > 0 && me.ownedAmount("washLocks") > 0;
      if (lock !== Boolean(line.lock)) me.tryRequest("Equip_WashLock", { type, pos: line.pos, lock });
    }
    if (!me.tryRequest("Equip_Wash", { type })) return;
  }
}

const magic = new Map(magicPieces.map((piece) => [piece.code, piece]));
export const rankOf = ({ code }: { code: number }) => magic.get(code)?.rank ?? 0;
const slotOf = ({ code }: { code: number }) => magic.get(code)?.slot;

/** Upgrades pieces with their duplicates, and wears the best that the level allows. */
export function manageMagicEquipment(me: HeadlessPlayer) {
  const spare = () => itemsIn(me.player, "GodEquip").toSorted((a, b) => rankOf(a) - rankOf(b));
  // An empty slot gives a piece with code 0, so callers can compare without a special case.
  const wornFor = (piece: { code: number }) =>
    itemsIn(me.player, "GodEquipEquiped").find((worn) => slotOf(worn) === slotOf(piece)) ?? {
      id: 0,
      code: 0,
    };
  // Uses up the given piece as material for an equal one, preferably the worn one, otherwise
  // another spare. Gives a falsy value without an equal piece or a next level.
  const advance = ({ id, code }: { id: number; code: number }) => {
    const twin = spare().find((other) => other.code === code && other.id !== id);
    const [bagType, itemId] =
      wornFor({ code }).code === code
        ? [BagType.GodEquipEquiped, wornFor({ code }).id]
        : [BagType.GodEquip, twin?.id];
    return (
      itemId && magic.get(code)?.next && me.tryRequest("Bag_UpLevel", { bagType, itemId, materialIds: [id] })
    );
  };
  // `some` stops at the first success, and the bag is then read again, since the old list still
  // holds the used piece.
  while (spare().some(advance));
  // Best first: if the level forbids a piece, the next lower one gets its chance, and once one is
  // worn the weaker ones fail the comparison.
  for (const piece of spare().reverse())
    if (rankOf(piece) > rankOf(wornFor(piece))) me.tryRequest("GodEquip_Wear", { itemId: piece.id });
  // Pieces that still have a next level are kept as material for later duplicates.
  const useless = spare().filter(
    (piece) => !magic.get(piece.code)?.next && rankOf(piece) <= rankOf(wornFor(piece)),
  );
  me.tryRequest("Bag_Decompose", { bagType: BagType.GodEquip, itemIds: useless.map(({ id }) => id) });
  me.tryRequest("GodEquip_Strengthen", { partType: 0 });
}
