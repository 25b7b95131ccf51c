/*
 * Keeps the gems and wash lines of each equipment slot as the server last sent them, and works out
 * the red dots for them. Requests to set, merge, lock or reroll share one reply handler, which
 * replaces the slot's record, announces `equiphole_change` and usually checks the dots again.
 * Changes to the bag, money, level or unlocked features lead to the same `redCheck`. That check
 * does nothing until login has filled `equipHole` and at least one of the two features is open.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  DynamicConfigData,
  EQUIP_SLOTS,
  ItemType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  RedManager,
  upTo,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    EquipGemModel: EquipGemModel;
  }
  interface RedDots {
    /** Gems and rerolls of an equipment slot. */
    [hole: `${(typeof DOTS)[keyof typeof DOTS]}${number}_${number}`]: true;
    [slot: `${"V_Gem" | "V_Wash" | "M_EquipItem"}${number}`]: true;
  }
}

type EquipHoleRecord = Records["EquipHoleRecord"];

/** Quality from which an attribute counts as rare. */
const RARE_COLOR = 7;

const DOTS = {
  embed: "V_EquipGem",
  upgrade: "V_EquipUp",
  replace: "V_EquipReplace",
  wash: "V_EquipWash",
} as const;

/**
 * For example, `embed` for slot 3 and position 2 gives `V_EquipGem3_2`. Views must register their
 * dots with the same key.
 */
export const holeRedKey = (action: keyof typeof DOTS, slot: number, pos: number) =>
  `${DOTS[action]}${slot}_${pos}` as const;

export const gemLevel = (code: number) => DynamicConfigData.t_item[code]?.effect ?? 1;
/**
 * `NaN` for a code without a row in `t_item`. As `NaN` equals nothing, such an item fits no hole.
 */
const gemType = (code: number) => Number(DynamicConfigData.t_item[code]?.effectStr);
const typeOfHole = (slot: number, pos: number) => DynamicConfigData.t_EquipGemPos[slot]?.[pos]?.gemType;

/**
 * Gems and rerollable attributes ("wash lines") of the ten equipment slots. They stay when another piece is worn in the
 * slot.
 */
export class EquipGemModel extends BaseModel {
  /** By equipment slot; undefined until login. */
  equipHole?: Record<number, EquipHoleRecord | undefined>;
  gemIsOpen = false;
  washIsOpen = false;
  /**
   * Number of open holes at the last comparison, so that a new player level that opens no hole
   * skips the dot check.
   */
  lastOpenHole = 0;
  private hasDotTree = false;

  setEquipGem(holes: EquipGemModel["equipHole"] = {}) {
    this.equipHole = holes;
    this.lastOpenHole = this.getOpenHole();
    this.ModuleOpen_CheckFinish();
  }

  /** Which features are unlocked is only known once all models have their login data. */
  ModuleOpen_CheckFinish() {
    this.gemIsOpen = ModuleUtil.isOpen(ModuleId.EquipGem.id);
    this.washIsOpen = ModuleUtil.isOpen(ModuleId.EquipWash.id);
    this.redCheck();
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.EquipGem.id || id === ModuleId.EquipWash.id) this.ModuleOpen_CheckFinish();
  }

  pack_equipGem_change() {
    this.redCheck();
  }

  player_updateLevel() {
    if (this.getOpenHole() === this.lastOpenHole) return;
    this.lastOpenHole = this.getOpenHole();
    this.redCheck();
  }

  money_change(_event: string, changed: Record<number, boolean> = {}) {
    if (changed[MoneyType.EquipWash]) this.redCheck();
  }

  getEquipHole(slot: number) {
    return this.equipHole?.[slot];
  }

  /**
   * An empty hole may have no record or a code of 0. Both give undefined, so callers can simply
   * test for a code.
   */
  getGemCode(slot: number, pos: number) {
    return this.getEquipHole(slot)?.gems?.[pos]?.code || undefined;
  }

  /** Number of open holes per slot. */
  getOpenHole() {
    // With unlock levels 10, 20 and 30, a player at level 25 has two open holes. A row without a
    // level counts as open from the start.
    const holes = Object.values(DynamicConfigData.t_EquipGemPosUnlock);
    return holes.filter(({ level = 0 }) => level <= ModelManager.PlayerModel.level).length;
  }

  /** Every hole has a gem of the highest level. */
  get isAtLastLevel() {
    const holes = upTo(Object.keys(DynamicConfigData.t_EquipGemPosUnlock).length);
    return EQUIP_SLOTS.every((slot) =>
      holes.every((pos) => {
        // A gem is at its highest level if `t_EquipGemUpLevel` has no row for it. Locked holes are
        // included, so an empty one makes the result false.
        const code = this.getGemCode(slot, pos);
        return code && !DynamicConfigData.t_EquipGemUpLevel[code];
      }),
    );
  }

  getGems(slot: number, pos: number) {
    return bagGems().filter((gem) => gemType(gem.getItemCode()) === typeOfHole(slot, pos));
  }

  /** The lowest gem that fits the hole. */
  getSampleGem(slot: number, pos: number): Tables["t_item"] | undefined {
    const codes = Object.keys(DynamicConfigData.t_EquipGemAtt).map(Number);
    // Integer keys are listed in ascending order, so `find` returns the smallest code that fits.
    return DynamicConfigData.t_item[codes.find((code) => gemType(code) === typeOfHole(slot, pos)) ?? 0];
  }

  /** Whether the next reroll would replace a rare attribute. */
  getHaveHighColor(slot: number) {
    const lines = Object.values(this.getEquipHole(slot)?.washs ?? {});
    return lines.some(({ lock, color = 0 }) => !lock && color >= RARE_COLOR);
  }

  /** Without `itemId` it removes the hole's gem. */
  reqEquipDressGem(type: number, pos: number, itemId?: number | null) {
    RPCReq.sendOrder("Equip_DressGem", { type, pos, itemId: itemId ?? undefined }, this.storing(type));
  }

  reqEquipGemUpLevel(type: number, pos: number) {
    RPCReq.sendOrder("Equip_GemUpLevel", { type, pos }, this.storing(type));
  }

  reqEquipWashLock(type: number, pos: number, lock: boolean) {
    // Whether a line is locked plays no part in any dot, so the reply skips that check.
    RPCReq.sendConcurrently("Equip_WashLock", { type, pos, lock }, this.storing(type, false));
  }

  reqEquipWash(type: number) {
    // A lock changes the price, and what is rerolled.
    if (!RPCReq.mustWaitFor("Equip_WashLock")) RPCReq.purchase("Equip_Wash", { type }, this.storing(type));
  }

  /**
   * Makes the reply handler for one slot. The record is stored before the event goes out, because
   * windows read the new gem from this model while handling it.
   */
  private storing(slot: number, checksDots = true) {
    return ({ equipHole }: { equipHole: EquipHoleRecord }) => {
      this.equipHole = { ...this.equipHole, [slot]: equipHole };
      Dispatcher.dispatchEvent("equiphole_change");
      if (checksDots) this.redCheck();
    };
  }

  redCheck() {
    if (!this.equipHole || !(this.gemIsOpen || this.washIsOpen)) return;
    if (!this.hasDotTree) buildDotTree();
    this.hasDotTree = true;
    const open = upTo(this.getOpenHole());
    const { washCost } = DynamicConfigData.t_EquipWashCost[1];
    const mayWash = this.washIsOpen && ModelManager.PlayerModel.canPay(washCost);
    // Gem types of all open holes that are still empty, in every slot, even those where no piece
    // is worn.
    const emptyTypes = EQUIP_SLOTS.flatMap((slot) =>
      open.flatMap((pos) => (this.getGemCode(slot, pos) ? [] : typeOfHole(slot, pos))),
    );
    for (const slot of EQUIP_SLOTS) {
      const isWorn = Boolean(ModelManager.EquipModel.getWearEquipByType(slot));
      for (const pos of open) {
        const code = this.getGemCode(slot, pos);
        const fitting = this.getGems(slot, pos);
        // Without a worn piece in the slot, all its dots are switched off, even if fitting gems
        // are in the bag.
        const updateDot = (action: keyof typeof DOTS, isDue: unknown) =>
          RedManager.updateValue(holeRedKey(action, slot, pos), isWorn && isDue);
        updateDot("embed", !code && fitting.length > 0);
        // A gem of the same level isn't enough: a level 3 gem is only marked for replacement if
        // the bag has a fitting one of level 4 or more.
        updateDot("replace", code && fitting.some((gem) => gemLevel(gem.getItemCode()) > gemLevel(code)));
        // Merging would use up gems that fit an empty hole.
        updateDot("upgrade", code && !emptyTypes.includes(typeOfHole(slot, pos)) && this.mayUpgrade(code));
        // Only reminds the player of slots that have no wash lines yet. The value is the same for
        // each open position of the slot.
        updateDot("wash", mayWash && !this.getEquipHole(slot)?.washs);
      }
    }
  }

  /** The hole's gem counts as one of those to merge. */
  private mayUpgrade(code: number) {
    const step = DynamicConfigData.t_EquipGemUpLevel[code];
    // If a merge takes 3 gems, 2 more besides the one in the hole are enough.
    return step && this.obtainableCount(code) >= step.num - 1;
  }

  /**
   * Counts the gems of this code in the bag plus those that could be merged from lower levels, all
   * the way down. With 1 in the bag, 7 of the level below and 3 per merge, the result is 1 +
   * floor(7 / 3) = 3. The recursion ends at a gem that no row leads to, so the rows must not form
   * a circle.
   */
  obtainableCount(code: number): number {
    const lower = Object.values(DynamicConfigData.t_EquipGemUpLevel).find(
      ({ nextCode }) => nextCode === code,
    );
    const merged = lower ? Math.floor(this.obtainableCount(lower.code) / lower.num) : 0;
    return ModelManager.PackModel.getGemBag().getAmountByCode(code) + merged;
  }
}

const bagGems = () => [...ModelManager.PackModel.getGemBag().getItemsByType(ItemType.EquipGem).values()];

/**
 * Covers locked holes too, because the tree is built only once and isn't extended when a hole
 * opens later.
 */
function buildDotTree() {
  const holes = upTo(Object.keys(DynamicConfigData.t_EquipGemPosUnlock).length);
  for (const slot of EQUIP_SLOTS) {
    const keys = (...actions: (keyof typeof DOTS)[]) =>
      actions.flatMap((action) => holes.map((pos) => holeRedKey(action, slot, pos)));
    RedManager.addMap(`V_Gem${slot}`, keys("embed", "upgrade", "replace"));
    RedManager.addMap(`V_Wash${slot}`, keys("wash"));
    RedManager.addMap(`M_EquipItem${slot}`, [`V_Gem${slot}`, `V_Wash${slot}`]);
  }
}
