/** Spirits are items in the player's bag, with levels and slots stored here. */

import { grant, ItemType, itemsIn, type Player, type Reason, refuse, storedState, takeFromBag } from "#rules";
import { amountOf, itemAmount } from "../../currenciesAndMaterials";
import { dustIn } from "./spiritLevels";

/**
 * Levels are stored by the spirit's uuid and slots by number. The bag itself knows nothing of
 * levels, so whatever removes a spirit has to clear its level here too, as `removeSpirit` does.
 */
export const spiritState = storedState("WarriorSpirit", () => ({
  warriorSpiritData: {} as Record<string, Records["SpiritLevel"]>,
  warriorSpiritEquip: {} as Record<number, Records["SpiritSlot"]>,
}));

/** In the order in which the player got them. */
export function ownedSpirits(player: Player) {
  const { warriorSpiritData } = spiritState(player);
  return itemsIn(player, "WarriorSpirit").flatMap(({ id, code, uuid }) => {
    // The bag's list can hold other things; returning an empty array makes `flatMap` leave them
    // out.
    if (!uuid || player.row("t_item", code).type !== ItemType.WarriorSpirit) return [];
    const { quality, mutuallyExclusive } = player.row("t_WarriorSpiritType", code);
    // A spirit without a stored level counts as level 1, so granting one needs no entry here. The
    // result is a snapshot: a later `setLevel` does not change it.
    return { id, code, uuid, quality, mutuallyExclusive, level: warriorSpiritData[uuid]?.level ?? 1 };
  });
}

export type OwnedSpirit = ReturnType<typeof ownedSpirits>[number];

/**
 * Reads the whole bag once, so that looking up several spirits does not scan it again for each.
 */
const byUuid = (player: Player) => new Map(ownedSpirits(player).map((spirit) => [spirit.uuid, spirit]));

/**
 * Returns the spirits in the order of the request. One unknown uuid refuses the whole request, so
 * callers never get a partial list.
 */
export function spiritsByUuid(player: Player, uuids: readonly string[] = []) {
  // A missing list counts as empty and is refused. Duplicates are too, so that one spirit cannot
  // be counted twice: two equal uuids make a set of size 1.
  if (uuids.length === 0 || new Set(uuids).size < uuids.length) refuse("ParamError");
  const owned = byUuid(player);
  return uuids.map((uuid) => owned.get(uuid) ?? refuse("WarriorSpirit_NotGet"));
}

/** Without those that a test command has removed from the bag. */
export function inlaidSpirits(player: Player) {
  const slots = Object.values(spiritState(player).warriorSpiritEquip);
  if (slots.length === 0) return [];
  const owned = byUuid(player);
  // The slot's `pos` is added to the spirit, and a slot whose uuid is no longer in the bag yields
  // nothing.
  return slots.flatMap(({ uuid, pos }) => {
    const spirit = owned.get(uuid);
    return spirit ? { ...spirit, pos } : [];
  });
}

/**
 * Compares uuids, because a player can own several spirits of the same code. It reads the slots
 * alone and does not look into the bag.
 */
export const isInlaid = (player: Player, { uuid }: OwnedSpirit) =>
  Object.values(spiritState(player).warriorSpiritEquip).some((slot) => slot.uuid === uuid);

/**
 * Levels count from 1 and the rows from 0, so level 1 is row 0.
 */
export const levelRow = (player: Player, { code, level }: OwnedSpirit) =>
  player.row("t_WarriorSpiritLevel", code)[level - 1];

/**
 * Replaces the stored entry and leaves the spirit that was passed in at its old level. The
 * returned object is a separate copy, so changing it does not touch the stored state.
 */
export function setLevel(player: Player, { uuid }: OwnedSpirit, level: number) {
  spiritState(player).warriorSpiritData[uuid] = { uuid, level };
  return { uuid, level };
}

/**
 * Finds the new spirit by its position: `ownedSpirits` keeps the order of acquisition, so the last
 * one is the one just granted. This holds only as long as nothing else is granted in between.
 */
export function grantSpirit(player: Player, code: number, reason: Reason) {
  grant(player, [itemAmount(code)], reason);
  const all = ownedSpirits(player);
  return all[all.length - 1];
}

/**
 * The bag needs the item's `id`, the stored level its uuid. The bag comes first, so that the level
 * survives if taking the item fails.
 */
export function removeSpirit(player: Player, { id, uuid }: OwnedSpirit, reason: Reason) {
  takeFromBag(player, "WarriorSpirit", id, reason);
  delete spiritState(player).warriorSpiritData[uuid];
}

/**
 * Adds up only what went into levels, not what the spirits themselves are worth. An empty list
 * gives 0, which `dustReward` turns into no reward at all.
 */
export const dustOf = (spirits: readonly OwnedSpirit[]) =>
  spirits.reduce((sum, { level }) => sum + dustIn(level), 0);
/**
 * An amount of 0 gives an empty list, so players are not shown or sent a reward of nothing.
 */
export const dustReward = (amount: number) => (amount > 0 ? [amountOf("spiritDust", amount)] : []);
