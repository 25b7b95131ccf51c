import { Dispatcher } from "#core";
import type { Part, UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { itemEntry } from "../Types/ResEntry";
import { RollTips } from "../UI/RollTips";
import type { PlanSlots, RosterRow, SkillOrPetModel } from "./SkillOrPetModel";

/** `pos` is only set if the window was opened from a slot. */
interface Page {
  id: number;
  pos?: number;
}

export type RosterList = readonly Page[] | PlanSlots;

/** Each window adds the list to page through under a name of its own. */
export interface PagerArgs<Row> {
  index?: number;
  equipPos?: number;
  /** The only skill or pet to show, if there is no list to page through. */
  config?: Row;
  /** Instead of the player's own. */
  level?: number;
  isTips?: boolean;
  isShare?: boolean;
}

/** Also equips and upgrades the one shown. */
export class SkillOrPetPager<Row extends RosterRow> {
  private readonly pages: readonly Page[];
  private index = 0;

  constructor(
    private readonly model: SkillOrPetModel<Row>,
    list: RosterList | undefined,
    { config, index, equipPos }: PagerArgs<Row>,
    /** `missing`: the player doesn't own the skill or pet. */
    private readonly toasts: { missing: string; raised: string },
  ) {
    this.pages = list ? Object.values(list) : config ? [config] : [];
    if (list) this.index = index ?? this.pages.findIndex(({ pos }) => pos === equipPos);
  }

  get row() {
    return this.model.rows[this.pages[this.index].id];
  }

  get level() {
    return this.model.levelOf(this.row.id);
  }

  private get isWorn() {
    return this.model.positionOf(this.row.id) !== undefined;
  }

  bindPageButtons({ btn_left, btn_right }: Record<"btn_left" | "btn_right", UIObject>, onTurned: () => void) {
    const turnPage = (by: number) => () => {
      this.index = (this.index + by + this.pages.length) % this.pages.length;
      onTurned();
    };
    btn_left.visible = btn_right.visible = this.pages.length > 1;
    btn_left.addClickListener(turnPage(-1));
    btn_right.addClickListener(turnPage(1));
  }

  showButtons({ btn_equip, btn_strenth, seal }: Part<"UIPublic/RosterFoot">["ui"]) {
    const { descAuto323: takeOff, skill_equip: putOn } = DynamicConfigData.Desc;
    const isInSlot = this.pages[this.index].pos !== undefined;
    btn_equip.text = isInSlot ? takeOff : putOn;
    btn_equip.grayed = !isInSlot && (!this.level || this.isWorn);
    btn_strenth.grayed = !this.level || !this.model.canLevelUp(this.row, this.level);
    const isComplete = this.level > 0 && this.model.nextCost(this.row, this.level) === undefined;
    btn_strenth.visible = !isComplete;
    BindManager.bindCompletionSeal(seal).setData(isComplete, this.row);
  }

  /**
   * Removes the skill or pet instead if the window was opened from its slot. After `noSlotEvent`, the screen behind
   * lets the player choose which one to replace.
   */
  equip(close: () => void, noSlotEvent: "SkillEquip_select" | "PetEquip_select") {
    const { model, index, row } = this;
    const { pos } = this.pages[index];
    if (!this.level) return RollTips.show(this.toasts.missing);
    if (model.isMoving(row.id)) return;
    if (pos !== undefined) return model.place(0, pos, close);
    if (this.isWorn) return RollTips.show(DynamicConfigData.Desc.common_skill_hadEquip);
    if (model.freePosition >= 0) return model.place(row.id, model.freePosition, close);
    close();
    Dispatcher.dispatchEvent(noSlotEvent, index, row.itemId);
  }

  raise(onRaised: () => void) {
    const { model, row, level } = this;
    const amount = model.nextCost(row, level);
    if (!level) return RollTips.show(this.toasts.missing);
    if (amount === undefined) return RollTips.show(DynamicConfigData.Desc.common_maxlevel);
    if (!ModelManager.PlayerModel.checkCostEnough(itemEntry(row.itemId, amount))) return;
    model.reqLevelUp(row.id, () => {
      onRaised();
      RollTips.show(this.toasts.raised);
    });
  }
}
