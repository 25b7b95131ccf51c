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

/** The places where a companion is drawn by itself. */
export enum BackModelPosType {
  ui = 1,
  mainUi = 2,
}

/** Ordinary ones come with the kind's level, senior ones are gained one by one and have stars. */
export enum CompanionTier {
  Ordinary = 1,
  Senior = 2,
}

export type RowsById<Row> = { readonly [key: number]: Row };
type Attribute = { id: number; value: number };

export type CompanionRow = Tables["t_MountsModel"] & { scaleAndPos1?: number[]; scaleAndPos2?: number[] };
export type LevelRow = { consum: number; att: Attribute[]; highAtt: Attribute[] };
export type SeniorStar = Tables["t_BackSeniorAttr"][number] & { modelAnimation?: string };

/** What is worn, with the skills of a senior one's star; the id is 0 when nothing is. */
export type WearRecord = [sort: CompanionTier, id: number, skills: readonly number[] | false];

/** What the red keys of the kinds begin with. */
export type CompanionRed = "M_MOUNT" | "M_HiddenWeapons" | "M_BackDecoration";

/** Stands for the reward where a companion comes without an item. */
export const NEW_COMPANION = { code: 60_006, type: GameResType.Item, amount: 1 };

/** Seconds after the login. */
const FIRST_RED_CHECK = 1;

/** What mounts, hidden weapons and back decorations have in common: one level, senior ones with stars, one that is worn. */
export abstract class MountBaseModel<Level extends LevelRow = LevelRow> extends BaseModel {
  level = 1;
  exp = 0;
  senior: Partial<Record<number, Records["SeniorCompanion"]>> = {};
  equipData: Partial<Record<number, Records["WornCompanion"]>> = {};
  private readonly lists: { [Sort in CompanionTier]?: CompanionRow[] } = {};
  private idsByCode?: Map<number, number>;

  // What a kind supplies

  abstract getModelConfigs(): RowsById<CompanionRow>;
  abstract getLevelConfigs(): RowsById<Level>;
  /** By senior id, then by star. */
  abstract getSeniorAttrConfigs(): RowsById<RowsById<SeniorStar>>;
  /** The item that is fed for experience. */
  abstract getitemId(): number;
  abstract getTitle(): string;
  /** The landscape behind all of the kind. */
  abstract readonly place: "mount" | "hiddenWeapon" | "backDecoration";
  abstract getModelId(): number;
  /** What its red keys begin with. */
  abstract getRedType(): CompanionRed;
  /** Presents a new one. */
  abstract setShowReward(id: number, reward: RewardEntry): void;
  /** Without an id, what is worn is taken off. */
  abstract reqEquip(roleId: number, id?: number | null, callback?: () => void): void;
  abstract reqLevelUp(auto?: boolean): void;
  /** The first star unlocks it. */
  abstract reqStarUpSenior(id: number, callback?: () => void): void;
  protected abstract get feedMessage(): `${"Mount" | "HiddenWeapons" | "Back"}_LevelUp`;
  protected abstract updateRedKeys(): void;
  /** The bag holds more or less of something that the kind spends. */
  protected abstract costChanged(isForStar: boolean): void;

  /** Scale, x and y; empty where the row doesn't say. */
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

  // What the tables say

  /** The senior one that an item unlocks, or 0. */
  getId(code?: number) {
    this.idsByCode ??= new Map(
      Object.values(this.getSeniorAttrConfigs()).flatMap(({ 1: first }) =>
        first?.itemId[0] ? [[first.itemId[0].code, first.id]] : [],
      ),
    );
    return (code && this.idsByCode.get(code)) || 0;
  }

  listOf(sort: CompanionTier) {
    return (this.lists[sort] ??= Object.values(this.getModelConfigs())
      .filter(({ type }) => type === sort)
      .sort((a, b) => a.sort - b.sort));
  }

  /** The first level above this one at which the trait is greater than ever before. */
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

  // What the player has

  /** Whichever role wears it. */
  get wearRecord(): WearRecord {
    const [worn] = Object.values(this.equipData);
    const id = worn?.id ?? 0;
    const row = this.wornStarRow;
    return row ? [CompanionTier.Senior, id, row.skillId] : [CompanionTier.Ordinary, id, false];
  }

  get wornId() {
    return this.wearRecord[1];
  }

  /** Only a senior one has it. */
  get wornStarRow() {
    const [worn] = Object.values(this.equipData);
    return worn && this.senior[worn.id] && this.starRow(worn.id);
  }

  /** 0 for one that isn't owned. */
  starOf(id: number) {
    return this.senior[id]?.star ?? 0;
  }

  starRow(id: number, star = this.starOf(id)): SeniorStar | undefined {
    return this.getSeniorAttrConfigs()[id]?.[star];
  }

  /** Nothing at the last star. */
  starCost(id: number) {
    return this.starRow(id, this.starOf(id) + 1)?.itemId[0];
  }

  canStarUp(id: number) {
    const cost = this.starCost(id);
    return !!cost && ModelManager.PlayerModel.isCostEnough([cost], false);
  }

  get isAtLastLevel() {
    return !this.getLevelConfigs()[this.level + 1];
  }

  /** Feeding waits for no reply, but what is on its way takes neither the bag's last item twice nor a second level. */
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

  // What changes it

  resetData(data: Records["CompanionInfo"]) {
    this.level = data.level || 1;
    this.exp = data.exp ?? 0;
    this.senior = data.senior ?? {};
    this.equipData = data.equipData ?? {};
    Scheduler.scheduleOnce(FIRST_RED_CHECK, () => this.redCheck());
  }

  /** `words` are for the first one put on and for one that replaces another. */
  protected takeWorn(equipData: this["equipData"] = {}, words?: [first: string, replaced: string]) {
    if (words) RollTips.show(words[this.wornId ? 1 : 0]);
    this.equipData = equipData;
  }

  /** Answers whether the level has risen. */
  protected takeLevel(level: number, exp = 0) {
    const hasRisen = level > this.level;
    this.level = level;
    this.exp = exp;
    return hasRisen;
  }

  protected tell(...events: CompanionEvent[]) {
    for (const event of events) Dispatcher.dispatchEvent(event);
  }

  // Red dots

  redCheck() {
    if (ModuleUtil.moduleOpen(this.getModelId(), false)) this.updateRedKeys();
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

/** With `tellsLack` the player hears what is missing. */
export const hasEnoughItems = (code: number, amount: number, tellsLack = false) =>
  ModelManager.PlayerModel.isCostEnough([itemEntry(code, amount)], tellsLack);
