import { BaseModel, Dispatcher, Scheduler, StringUtil } from "#core";
import { RPCReq } from "#net";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { GameResType } from "../../Configs/GameDefType";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { itemEntry } from "../Types/ResEntry";
import type { RewardEntry } from "../UI/Rewards/rewardEntries";
import { RollTips } from "../UI/RollTips";
import { ModuleUtil } from "../Utils/ModuleUtil";

declare global {
  interface EventNames {
    PlayerRoleView_BackDecoration: unknown;
  }
  interface RedDots {
    [page: `${CompanionRed}_tab${number}` | `${CompanionRed}_tab${number}_levelup`]: true;
  }
}

/** Figures have their own scale and position in windows and in the slots beside the equipment. */
export enum BackModelPosType {
  ui = 1,
  mainUi = 2,
}

/** Ordinary companions are unlocked by their common level. Senior ones are gained one by one and have stars. */
export enum CompanionTier {
  Ordinary = 1,
  Senior = 2,
}

export type RowsById<Row> = { readonly [key: number]: Row };
type Attribute = { id: number; value: number };

export type CompanionRow = Tables["t_MountsModel"] & { scaleAndPos1?: number[]; scaleAndPos2?: number[] };
export type LevelRow = { consum: number; att: Attribute[]; highAtt: Attribute[] };
export type SeniorStar = Tables["t_BackSeniorAttr"][number] & { modelAnimation?: string };

/** The id is 0 if none is worn. Only senior companions have skills, which depend on the star. */
export type WearRecord = [tier: CompanionTier, id: number, skills: readonly number[] | false];

export type CompanionRed = "M_MOUNT" | "M_HiddenWeapons" | "M_BackDecoration";

/** Shown for a new companion that doesn't come from an item. */
export const NEW_COMPANION = { code: 60_006, type: GameResType.Item, amount: 1 };

/** Seconds after login. */
const FIRST_RED_CHECK = 1;

/**
 * Mounts, hidden weapons and back decorations. Each kind has one common level, and senior companions with stars. At
 * most one of its companions is worn.
 */
export abstract class MountBaseModel<Level extends LevelRow = LevelRow> extends BaseModel {
  level = 1;
  exp = 0;
  senior: Partial<Record<number, Records["SeniorCompanion"]>> = {};
  equipData: Partial<Record<number, Records["WornCompanion"]>> = {};
  private readonly lists: { [Sort in CompanionTier]?: CompanionRow[] } = {};
  private idsByCode?: Map<number, number>;

  abstract getModelConfigs(): RowsById<CompanionRow>;
  abstract getLevelConfigs(): RowsById<Level>;
  /** By companion id and star. */
  abstract getSeniorAttrConfigs(): RowsById<RowsById<SeniorStar>>;
  /** Of the item that is fed for experience. */
  abstract getitemId(): number;
  abstract getTitle(): string;
  /** The landscape in the background. */
  abstract readonly place: "mount" | "hiddenWeapon" | "backDecoration";
  abstract getModelId(): number;
  abstract getRedType(): CompanionRed;
  /** Presents a new companion. */
  abstract setShowReward(id: number, reward: RewardEntry): void;
  /** Without an id, the worn companion is taken off. */
  abstract reqEquip(roleId: number, id?: number | null, callback?: () => void): void;
  abstract reqLevelUp(auto?: boolean): void;
  /** The first star unlocks the companion. */
  abstract reqStarUpSenior(id: number, callback?: () => void): void;
  protected abstract get feedMessage(): `${"Mount" | "HiddenWeapons" | "Back"}_LevelUp`;
  protected abstract updateRedKeys(): void;
  /** Called when the player has more or fewer of an item that feeding, taming or the next stars cost. */
  protected abstract costChanged(isForStar: boolean): void;

  /** Scale, x and y. */
  getModelPosConfig(id: number, place: BackModelPosType): readonly number[] {
    return this.getModelConfigs()[id]?.[`scaleAndPos${place}`] ?? [];
  }

  levelName(level: number) {
    return StringUtil.format(DynamicConfigData.Desc.companion_level, level);
  }

  getIsBack() {
    return false;
  }

  getSpinePath() {
    return "Spine/weapon";
  }

  getSpineAnim(_star?: SeniorStar) {
    return "animation";
  }

  protected get materials() {
    return [this.getitemId()];
  }

  // Tables

  /** Of the senior companion that an item unlocks; 0 if there is none. */
  getId(code?: number) {
    this.idsByCode ??= new Map(
      Object.values(this.getSeniorAttrConfigs()).flatMap(({ 1: first }) =>
        first?.itemId[0] ? [[first.itemId[0].code, first.id]] : [],
      ),
    );
    return (code && this.idsByCode.get(code)) || 0;
  }

  listOf(tier: CompanionTier) {
    return (this.lists[tier] ??= Object.values(this.getModelConfigs())
      .filter(({ type }) => type === tier)
      .sort((a, b) => a.sort - b.sort));
  }

  /** The next level that raises the special attribute (`highAtt`), such as dodge for mounts. */
  nextTraitLevel(level: number) {
    let best = 0;
    for (const [key, row] of Object.entries(this.getLevelConfigs())) {
      const value = row.highAtt[0]?.value ?? 0;
      if (value > best && Number(key) > level) return Number(key);
      best = Math.max(best, value);
    }
    return undefined;
  }

  /** @published */
  getNexthighAtt(level: number): Level | false {
    const next = this.nextTraitLevel(level);
    return next ? this.getLevelConfigs()[next] : false;
  }

  // Reading

  /** It doesn't matter which hero wears it. */
  get wearRecord(): WearRecord {
    const [worn] = Object.values(this.equipData);
    const id = worn?.id ?? 0;
    const row = this.wornStarRow;
    return row ? [CompanionTier.Senior, id, row.skillId] : [CompanionTier.Ordinary, id, false];
  }

  get wornId() {
    return this.wearRecord[1];
  }

  get wornStarRow() {
    const [worn] = Object.values(this.equipData);
    return worn && this.senior[worn.id] && this.starRow(worn.id);
  }

  starOf(id: number) {
    return this.senior[id]?.star ?? 0;
  }

  starRow(id: number, star = this.starOf(id)): SeniorStar | undefined {
    return this.getSeniorAttrConfigs()[id]?.[star];
  }

  starCost(id: number) {
    return this.starRow(id, this.starOf(id) + 1)?.itemId[0];
  }

  canStarUp(id: number) {
    const cost = this.starCost(id);
    return !!cost && ModelManager.PlayerModel.canPay([cost]);
  }

  get isAtLastLevel() {
    return !this.getLevelConfigs()[this.level + 1];
  }

  /** Single feedings don't wait for each other's replies. `auto` feeds up to the next level at once. */
  canFeed(auto?: boolean) {
    const sent = RPCReq.pendingBodies(this.feedMessage);
    if (sent.length === 0) return true;
    if (auto || sent.some((earlier) => earlier.auto)) return false;
    const lacking = this.getLevelConfigs()[this.level].consum - this.exp;
    return sent.length < lacking && hasEnoughItems(this.getitemId(), sent.length + 1);
  }

  protected get canLevelUp() {
    return (
      !this.isAtLastLevel &&
      hasEnoughItems(this.getitemId(), this.getLevelConfigs()[this.level].consum - this.exp)
    );
  }

  protected get canStarUpAny() {
    return this.listOf(CompanionTier.Senior).some(({ id }) => this.canStarUp(id));
  }

  // Changes

  resetData(data: Records["CompanionInfo"]) {
    this.level = data.level || 1;
    this.exp = data.exp ?? 0;
    this.senior = data.senior ?? {};
    this.equipData = data.equipData ?? {};
    Scheduler.scheduleOnce(FIRST_RED_CHECK, () => this.redCheck());
  }

  protected setWorn(equipData: this["equipData"] = {}, toasts?: [first: string, replaced: string]) {
    if (toasts) RollTips.show(toasts[this.wornId ? 1 : 0]);
    this.equipData = equipData;
  }

  protected setLevel(level: number, exp = 0) {
    const hasRisen = level > this.level;
    this.level = level;
    this.exp = exp;
    return hasRisen;
  }

  protected dispatch(...events: CompanionEvent[]) {
    for (const event of events) Dispatcher.dispatchEvent(event);
  }

  // Red dots

  redCheck() {
    if (ModuleUtil.isOpen(this.getModelId())) this.updateRedKeys();
  }

  module_open(_event: string, id: number) {
    if (id === this.getModelId()) this.redCheck();
  }

  pack_item_change(_event: string, changes: readonly { itemCode: number }[] = []) {
    const codes = new Set<number | undefined>(changes.map(({ itemCode }) => itemCode));
    const isForStar = this.listOf(CompanionTier.Senior).some(({ id }) => codes.has(this.starCost(id)?.code));
    if (isForStar || this.materials.some((code) => codes.has(code))) this.costChanged(isForStar);
  }
}

export type CompanionEvent =
  | `Battle_Update_${"Mount" | "HiddenWeapons" | "BackDecoration"}`
  | `${"Mount" | "HiddenWeapons"}${"UpgradeView_update" | "UpgradeView_updateModel" | "SeniorView_update"}`;

export const hasEnoughItems = (code: number, amount: number) =>
  ModelManager.PlayerModel.canPay([itemEntry(code, amount)]);
