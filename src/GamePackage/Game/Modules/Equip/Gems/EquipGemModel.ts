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
    /** By deed, slot and hole; then those of a slot. */
    [hole: `${(typeof DOTS)[keyof typeof DOTS]}${number}_${number}`]: true;
    [slot: `${"V_Gem" | "V_Wash" | "M_EquipItem"}${number}`]: true;
  }
}

type EquipHoleRecord = Records["EquipHoleRecord"];

/** From this quality on a wash line is too good to lose unasked. */
const RARE_COLOR = 7;

const DOTS = {
  embed: "V_EquipGem",
  upgrade: "V_EquipUp",
  replace: "V_EquipReplace",
  wash: "V_EquipWash",
} as const;

/** The red key that says what can be done with a hole. */
export const holeRedKey = (deed: keyof typeof DOTS, slot: number, pos: number) =>
  `${DOTS[deed]}${slot}_${pos}` as const;

export const gemLevel = (code: number) => DynamicConfigData.t_item[code]?.effect ?? 1;
const gemType = (code: number) => Number(DynamicConfigData.t_item[code]?.effectStr);
const typeOfHole = (slot: number, pos: number) => DynamicConfigData.t_EquipGemPos[slot]?.[pos]?.gemType;

/** The gems and wash lines of the ten slots. They stay with a slot, whichever piece is worn in it. */
export class EquipGemModel extends BaseModel {
  /** By slot; absent until the login. */
  equipHole?: Record<number, EquipHoleRecord | undefined>;
  gemIsOpen = false;
  washIsOpen = false;
  lastOpenHole = 0;
  private hasDotTree = false;

  setEquipGem(holes: EquipGemModel["equipHole"] = {}) {
    this.equipHole = holes;
    this.lastOpenHole = this.getOpenHole();
    this.ModuleOpen_CheckFinish();
  }

  /** The gates look at records that come after the slots, so they are asked again when they know. */
  ModuleOpen_CheckFinish() {
    this.gemIsOpen = ModuleUtil.moduleOpen(ModuleId.EquipGem.id, false);
    this.washIsOpen = ModuleUtil.moduleOpen(ModuleId.EquipWash.id, false);
    this.redCheck();
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.EquipGem.id || id === ModuleId.EquipWash.id) this.ModuleOpen_CheckFinish();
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

  /** The code of the gem in a hole, if there is one. */
  getGemCode(slot: number, pos: number) {
    return this.getEquipHole(slot)?.gems?.[pos]?.code || undefined;
  }

  /** How many holes of each slot the player's level has opened. */
  getOpenHole() {
    const holes = Object.values(DynamicConfigData.t_EquipGemPosUnlock);
    return holes.filter(({ level = 0 }) => level <= ModelManager.PlayerModel.level).length;
  }

  /** The gems of the bag that fit a hole. */
  getGems(slot: number, pos: number) {
    return bagGems().filter((gem) => gemType(gem.getItemCode()) === typeOfHole(slot, pos));
  }

  /** The row of the plainest gem that fits a hole. */
  getSampleGem(slot: number, pos: number): Tables["t_item"] | undefined {
    const codes = Object.keys(DynamicConfigData.t_EquipGemAtt).map(Number);
    return DynamicConfigData.t_item[codes.find((code) => gemType(code) === typeOfHole(slot, pos)) ?? 0];
  }

  /** Whether the next wash would take a rare line away. */
  getHaveHighColor(slot: number) {
    const lines = Object.values(this.getEquipHole(slot)?.washs ?? {});
    return lines.some(({ lock, color = 0 }) => !lock && color >= RARE_COLOR);
  }

  /** Without an item the hole's gem is taken off. */
  reqEquipDressGem(type: number, pos: number, itemId?: number | null) {
    RPCReq.sendOrder("Equip_DressGem", { type, pos, itemId: itemId ?? undefined }, this.storing(type));
  }

  reqEquipGemUpLevel(type: number, pos: number) {
    RPCReq.sendOrder("Equip_GemUpLevel", { type, pos }, this.storing(type));
  }

  reqEquipWashLock(type: number, pos: number, lock: boolean) {
    RPCReq.sendConcurrently("Equip_WashLock", { type, pos, lock }, this.storing(type, false));
  }

  /** Not before the player can have seen what the last one brought. */
  reqEquipWash(type: number) {
    RPCReq.sendOrder("Equip_Wash", { type }, this.storing(type));
  }

  private storing(slot: number, checksDots = true) {
    return ({ equipHole }: { equipHole: EquipHoleRecord }) => {
      this.equipHole = { ...this.equipHole, [slot]: equipHole };
      Dispatcher.dispatchEvent("equiphole_change");
      if (checksDots) this.redCheck();
    };
  }

  // Red dots

  redCheck() {
    if (!this.equipHole || !(this.gemIsOpen || this.washIsOpen)) return;
    if (!this.hasDotTree) buildDotTree();
    this.hasDotTree = true;
    const open = upTo(this.getOpenHole());
    const { washCost } = DynamicConfigData.t_EquipWashCost[1];
    const mayWash = this.washIsOpen && ModelManager.PlayerModel.isCostEnough(washCost, false);
    const emptyTypes = EQUIP_SLOTS.flatMap((slot) =>
      open.flatMap((pos) => (this.getGemCode(slot, pos) ? [] : typeOfHole(slot, pos))),
    );
    for (const slot of EQUIP_SLOTS) {
      const isWorn = Boolean(ModelManager.EquipModel.getWearEquipByType(slot));
      for (const pos of open) {
        const code = this.getGemCode(slot, pos);
        const fitting = this.getGems(slot, pos);
        const light = (deed: keyof typeof DOTS, isDue: unknown) =>
          RedManager.updateValue(holeRedKey(deed, slot, pos), isWorn && isDue);
        light("embed", !code && fitting.length > 0);
        light("replace", code && fitting.some((gem) => gemLevel(gem.getItemCode()) > gemLevel(code)));
        // Merging comes second to filling the holes.
        light("upgrade", code && !emptyTypes.includes(typeOfHole(slot, pos)) && this.mayUpgrade(code));
        light("wash", mayWash && !this.getEquipHole(slot)?.washs);
      }
    }
  }

  /** The gem in the hole is one of those that make the next. */
  private mayUpgrade(code: number) {
    const step = DynamicConfigData.t_EquipGemUpLevel[code];
    return step && this.gemsWorth(code) >= step.num - 1;
  }

  /** How many gems of a code the bag comes to, once those of lower levels are merged. */
  gemsWorth(code: number): number {
    const lower = Object.values(DynamicConfigData.t_EquipGemUpLevel).find(
      ({ nextCode }) => nextCode === code,
    );
    const merged = lower ? Math.floor(this.gemsWorth(lower.code) / lower.num) : 0;
    return ModelManager.PackModel.getGemBag().getAmountByCode(code) + merged;
  }
}

const bagGems = () => [...ModelManager.PackModel.getGemBag().getItemsByType(ItemType.EquipGem).values()];

function buildDotTree() {
  const holes = upTo(Object.keys(DynamicConfigData.t_EquipGemPosUnlock).length);
  for (const slot of EQUIP_SLOTS) {
    const keys = (...deeds: (keyof typeof DOTS)[]) =>
      deeds.flatMap((deed) => holes.map((pos) => holeRedKey(deed, slot, pos)));
    RedManager.addMap(`V_Gem${slot}`, keys("embed", "upgrade", "replace"));
    RedManager.addMap(`V_Wash${slot}`, keys("wash"));
    RedManager.addMap(`M_EquipItem${slot}`, [`V_Gem${slot}`, `V_Wash${slot}`]);
  }
}
