/**
 * Gems and rerollable attributes ("wash lines") belong to the slots. They only strengthen the player while a piece is
 * worn in the slot.
 */
import {
  type Dice,
  dice,
  FightAttrType,
  grant,
  itemAmount,
  itemsIn,
  levelOf,
  ownedAmount,
  type Player,
  type PlayerProgress,
  pay,
  type Rules,
  refuse,
  requireOpen,
  storedState,
  takeFromBag,
} from "#rules";
import { gemLevelAt, incomeBetween, oneTo, opensAt } from "../../balance";
import { SLOTS } from "./equipmentCatalogue";
import { gems } from "./gemCatalogue";
import { wornPieces } from "./ownedEquipment";

type SlotRecord = Records["EquipHoleRecord"];

const slotRecords = storedState("Equip.holes", (): Record<number, SlotRecord> => ({}));

export const slotRecordsOf = (
  player: Player,
): Readonly<Record<number, SlotRecord | undefined>> & Record<number, SlotRecord> => slotRecords(player);

/**
 * Refuses while the slot is empty. The first use stores a bare record, so what the rules change on
 * the result is kept.
 */
function slotOf(player: Player, type: number) {
  if (!wornPieces(player)[type]) refuse("EquipGem_NotWearEquip");
  return (slotRecords(player)[type] ??= { type });
}

/**
 * A hole that was emptied keeps its entry without a code, and is skipped here.
 */
const gemsIn = ({ gems = {} }: SlotRecord) => Object.values(gems).flatMap(({ code }) => code ?? []);
const linesOf = ({ washs = {} }: SlotRecord) => Object.values(washs);

/**
 * Computed from the records on each call, so taking a piece off drops its slot's attributes while
 * gems and lines stay stored. The regular attribute grows with each wash: a table value of 2 after
 * 15 washes gives 30.
 */
export function slotAttributes(player: Player) {
  return Object.values(slotRecords(player))
    .filter(({ type }) => wornPieces(player)[type])
    .flatMap((slot) => [
      ...gemsIn(slot).flatMap((code) => player.row("t_EquipGemAtt", code).att),
      ...linesOf(slot).flatMap(({ id, value = 0 }) => (id ? { id, value } : [])),
      ...player
        .row("t_EquipWashRegularAtt", slot.type)
        .att.map(({ id, value }) => ({ id, value: value * (slot.regularTimes ?? 0) })),
    ]);
}

/** The highest total level before the player last put a gem in or took one out. */
const gemRecord = storedState("Equip.gemRecord", () => ({ highest: 0 }));

/**
 * The stored record changes only in Equip_DressGem, so the present total must be compared too, or
 * later insertions and upgrades would not count. Slots without a piece are included.
 */
export function highestGemLevel(player: Player) {
  const inserted = Object.values(slotRecords(player)).flatMap(gemsIn);
  const total = inserted.reduce((sum, code) => sum + (player.row("t_item", code).effect ?? 0), 0);
  return Math.max(gemRecord(player).highest, total);
}

const gemTypeOf = (player: Player, type: number, pos: number) =>
  (player.row("t_EquipGemPos", type)[pos] ?? refuse("ParamError")).gemType;

/** Missing gems are merged from lower levels. */
function spendGems(player: Player, code: number, need: number) {
  // Pays what is held, then asks the level below for the rest. With 1 held of 3 needed and 3 lower
  // gems to a merge, it goes on to spend 6 of the lower code. It refuses when no lower level
  // exists.
  const held = Math.min(need, Number(ownedAmount(player, itemAmount(code))));
  pay(player, [itemAmount(code, held)], "EquipGem_GemUpLevel");
  if (held === need) return;
  const lower = player.rows("t_EquipGemUpLevel").find(({ nextCode }) => nextCode === code);
  if (!lower) refuse("EquipGem_ItemNotEnough");
  spendGems(player, lower.code, lower.num * (need - held));
}

const openLines = (player: Player, washTimes: number) =>
  player.rows("t_EquipWashPos").flatMap(({ id, times }) => (times <= washTimes ? id : []));

/**
 * Attribute and colour are drawn separately by weight. The colour's id multiplies the step: step 5
 * with colour 3 gives 15.
 */
function rollLine(player: Player, pos: number, random: Dice): Records["WashLineRecord"] {
  const { attrId, step } = random.pick(player.rows("t_EquipWashAtt"), ({ weight }) => weight);
  const color = random.pick(player.rows("t_EquipWashColor"), ({ weight }) => weight).id;
  return { pos, id: attrId, value: step * color, color };
}

function wash(player: Player, slot: SlotRecord, times = 1) {
  const random = dice(player, "Equip.wash");
  // Counted before the lines are chosen, so a line that opens at 10 washes is already filled by
  // the tenth. A larger `times` raises the counts but rolls each line once, since only the last
  // roll would remain.
  slot.washTimes = slot.regularTimes = (slot.washTimes ?? 0) + times;
  const lines = (slot.washs ??= {});
  for (const pos of openLines(player, slot.washTimes))
    if (!lines[pos]?.lock) lines[pos] = rollLine(player, pos, random);
}

const { attackPercent, hpPercent } = FightAttrType;
/** For bots and ready-made test players, the first attribute of each slot is the best of up to this many rolls. */
const FIRST_ATTRIBUTE_ROLLS = 3;

export function prepareSlots(player: Player, progress: PlayerProgress) {
  const { chapter } = progress;
  const gemLevel = chapter > opensAt.gems ? gemLevelAt(chapter) : 0;
  const open = player
    .rows("t_EquipGemPosUnlock")
    .filter((hole) => gemLevel > 0 && hole.level <= progress.level);
  const [usualPrice] = player.row("t_EquipWashCost", 3).washCost;
  const stones = chapter > opensAt.washing ? incomeBetween("washStones", opensAt.washing, chapter) : 0;
  // The stones are split evenly over the slots at the price for three unlocked lines: 1000 stones
  // at 5 each make 20 washes for each of ten slots.
  const washes = Math.floor(stones / usualPrice.amount / SLOTS.length);
  for (const [index, type] of SLOTS.entries()) {
    // A fractional gem level is spread over the slots: at 3.45 the first six get level 3 and the
    // last four level 4. A level without a gem in the catalogue leaves the holes empty.
    const level = Math.floor(gemLevel + index / SLOTS.length);
    const set = open.map(({ id: pos }) => {
      const gem = gems.find((one) => one.type === gemTypeOf(player, type, pos) && one.level === level);
      return [pos, { pos, code: gem?.code }];
    });
    // Replaces the whole record, so the wash counts start again from zero. This must come before
    // `wash`, which adds to them.
    slotRecords(player)[type] = { type, gems: Object.fromEntries(set) };
    if (washes === 0) continue;
    wash(player, slotRecords(player)[type], washes);
    // A real player would have locked a good first attribute while rerolling.
    const seen = oneTo(Math.min(washes, FIRST_ATTRIBUTE_ROLLS)).map(() =>
      rollLine(player, 1, dice(player, "Equip.wash")),
    );
    // Only the two percentage attributes count, so one of them beats a roll of another attribute
    // however large.
    const worth = ({ id, value = 0 }: Records["WashLineRecord"]) =>
      id === attackPercent || id === hpPercent ? value : 0;
    Object.assign(slotRecords(player)[type].washs ?? {}, { 1: seen.sort((a, b) => worth(b) - worth(a))[0] });
  }
}

export const gemAndRerollRules: Rules = {
  Equip_DressGem(player, { type, pos, itemId }) {
    requireOpen(player, "EquipGem");
    const slot = slotOf(player, type);
    const gemType = gemTypeOf(player, type, pos);
    if (levelOf(player) < player.row("t_EquipGemPosUnlock", pos).level) refuse("EquipGem_LevelNotEnough");
    const set = (slot.gems ??= {});
    const before = set[pos]?.code;
    // Must run before the hole changes, because taking out a gem or putting in a weaker one lowers
    // the total.
    gemRecord(player).highest = highestGemLevel(player);
    // With an item, the gem goes in and replaces any earlier one; without, the hole is emptied.
    // The earlier code was read beforehand so that the old gem can be returned after its entry is
    // overwritten.
    if (itemId) {
      const { code } =
        itemsIn(player, "EquipGem").find(({ id }) => id === itemId) ?? refuse("EquipGem_ItemNotExist");
      if (gems.find((gem) => gem.code === code)?.type !== gemType) refuse("ParamError");
      takeFromBag(player, "EquipGem", itemId, "EquipGem_Dress", 1);
      set[pos] = { pos, code };
    } else if (before) set[pos] = { pos };
    else refuse("EquipGem_NotWearGem");
    if (before) grant(player, [itemAmount(before)], "EquipGem_UnDress");
    return { equipHole: slot };
  },

  Equip_GemUpLevel(player, { type, pos }) {
    requireOpen(player, "EquipGem");
    const slot = slotOf(player, type);
    const gem = slot.gems?.[pos];
    if (!gem?.code) return refuse("EquipGem_NotWearGem");
    const { num, nextCode } = player.tables.t_EquipGemUpLevel[gem.code] ?? refuse("EquipGem_GemMaxLevel");
    // The gem in the hole counts as one of those merged: if 3 are needed, 2 are paid for.
    spendGems(player, gem.code, num - 1);
    gem.code = nextCode;
    return { equipHole: slot };
  },

  Equip_WashLock(player, { type, pos, lock }) {
    const slot = slotOf(player, type);
    const line = slot.washs?.[pos];
    // Unlocking a line that does not exist is accepted and changes nothing.
    if (line) line.lock = Boolean(lock);
    else if (lock) refuse("ParamError");
    if (lock && linesOf(slot).every((one) => one.lock)) refuse("EquipWash_CannotLockAll");
    return { equipHole: slot };
  },

  Equip_Wash(player, { type }) {
    requireOpen(player, "EquipWash");
    const slot = slotOf(player, type);
    const locked = linesOf(slot).filter(({ lock }) => lock).length;
    // Priced by the lines present before this wash: four lines with one locked cost row 3 for
    // washing plus row 1 for the lock. The first wash has no lines yet and pays row 1.
    const { washCost } = player.row("t_EquipWashCost", Math.max(1, linesOf(slot).length - locked));
    const lockCost = locked > 0 ? player.row("t_EquipWashCost", locked).lockCost : [];
    pay(player, [...washCost, ...lockCost], "EquipWash_Wash");
    wash(player, slot);
    return { equipHole: slot };
  },
};
