/*
 * Fills the widgets that companion screens share: item cells, the buttons to wear and take off,
 * the figure on its pedestal, and the facts of a senior companion. The widgets hold no companion
 * data of their own beyond what they last displayed; rows, positions, animations and wearers come
 * from the `MountBaseModel` that the caller passes, so weapons and back decorations use the same
 * code. Button listeners look up the current companion when tapped, while the `setData` methods
 * draw the state at the time of the call.
 */
import { type SpineObj, ViewManager } from "#core";
import type { Part, UIButton } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { GameResType } from "../../Configs/GameDefType";
import { AttrbuteConfiger } from "../ConfigReaders/AttrbuteConfiger";
import { PathConfiger } from "../ConfigReaders/PathConfiger";
import { pictures } from "../Consts/pictures";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { binderOf } from "../FMVC/Core/viewBaseClasses";
import { playEffect, showFigure } from "../UI/effectsAndFigures";
import { describeSkill } from "../Utils/describeSkill";
import { BackModelPosType, type CompanionRow, type MountBaseModel, type SeniorStar } from "./MountBaseModel";

/**
 * Used if the model's position settings have no scale, or 0.
 */
const DEFAULT_SCALE = { weapon: 1.1, back: 0.5 };

/** Such as "攻击+12". */
export const attributeText = ({ id, value }: { id: number; value: number }) =>
  AttrbuteConfiger.getGainStr(id, value);

export function showOwnedCount(place: Part<"HiddenWeapons/Held">, code: number) {
  BindManager.bindCostItem(place).setData(GameResType.Item, code, 1, false, true);
}

/**
 * Frame and icon come straight from the row, without an item code.
 */
export function showCompanionCell(
  { ui }: Part<"HiddenWeapons/CompanionCell">,
  { icon, color }: CompanionRow,
) {
  const cell = BindManager.bindItemCell(ui.itemCell);
  cell.setNoAmount(true);
  cell.setFrameColor(color);
  cell.setIcon(PathConfiger.getBaseItemIcon(icon));
}

type WearButtons = Record<"btn_use" | "btn_cancel", UIButton>;

/**
 * `shown` is a function so that a tap concerns the companion on display at that moment, not the
 * one from when the buttons were bound.
 */
export function bindWearButtons(
  { btn_use, btn_cancel }: WearButtons,
  model: MountBaseModel,
  shown: () => number,
) {
  btn_use.addSingleTapListener(() => model.reqEquip(ModelManager.PlayerRoleModel.roleInfo.id, shown()));
  btn_cancel.addSingleTapListener(() => {
    // `equipData` is looked up by companion and tells who wears it. The request then names only
    // the role, without a companion, which takes it off; if nobody wears it, nothing is sent.
    const worn = model.equipData[shown()];
    if (worn) model.reqEquip(worn.roleId);
  });
}

/**
 * At most one button is visible, and neither for a companion that isn't owned.
 */
export function showWearButtons({ btn_use, btn_cancel }: WearButtons, isOwned: boolean, isWorn: boolean) {
  btn_use.visible = isOwned && !isWorn;
  btn_cancel.visible = isOwned && isWorn;
}

/** A companion on a pedestal. */
export class Stone extends binderOf("HiddenWeapons/Stone") {
  /**
   * Kept to tell a new figure from a refresh of the same one.
   */
  private shown?: SpineObj;

  setData(model: MountBaseModel, row: CompanionRow, star?: SeniorStar) {
    this.ui.pedestal.url = pictures.pedestal(row.color);
    // The settings `[0, 10]` give x = 10, y = 0 and the default scale: the defaults here replace
    // only missing numbers, and `||` below also replaces a scale of 0.
    const [scale, x = 0, y = 0] = model.getModelPosConfig(row.id, BackModelPosType.ui);
    const size = scale || DEFAULT_SCALE[model.getIsBack() ? "back" : "weapon"];
    const figure = showFigure(
      this.ui.model,
      `${model.getSpinePath()}/${row.model}`,
      size,
      model.getSpineAnim(star),
    );
    figure?.setPosition(x, y);
    // Compared by identity, so a refresh that gets the same figure back doesn't repeat the
    // entrance.
    if (figure !== this.shown) this.play("come");
    this.shown = figure;
  }
}

/** The bonus from owning a senior companion, at its current and its next star, and its skill. */
export class SeniorFacts extends binderOf("HiddenWeapons/SeniorFacts") {
  /**
   * Read on each click; until `setData` has found a row, a click does nothing.
   */
  private preview?: Views["AttrNextPreView"]["_args"];

  override _initUI() {
    const { btn_preview } = this.ui;
    playEffect(btn_preview.ui.glow, "Spine/UI/p7_huanganniu", "animation", true);
    btn_preview.addClickListener(() => this.preview && ViewManager.open("AttrNextPreView", this.preview));
  }

  /** Returns the table row for this star, or for the first one if `star` is 0. */
  setData(model: MountBaseModel, id: number, star: number) {
    const { ui } = this;
    const [current, next] = [model.starRow(id, star), model.starRow(id, star + 1)];
    // At star 0 there is no current row, so the first star's row supplies the icon and the skill.
    const row = current ?? next;
    if (!row) return undefined;
    const [bonus] = row.att;
    const skill = DynamicConfigData.t_skill[row.skillId[0]];
    this.setPages({ next: next ? "some" : "none" });
    ui.icon.url = PathConfiger.getAttrIcon(bonus.id);
    // Before the first star the bonus is shown as 0: if that star gives +12, the texts read "+0"
    // and "+12".
    ui.effect1.text = attributeText(current ? bonus : { ...bonus, value: 0 });
    // Without a next star this repeats the current bonus, and the page "none" is selected.
    ui.effect2.text = attributeText((next ?? row).att[0]);
    ui.txt_des1.text = model.getTitle() + DynamicConfigData.Desc.BackDecoration_txt5;
    BindManager.bindSkillCell(ui.skillCell).setData(row.skillId[0]);
    ui.txt_skill.text = skill.skillName;
    ui.desc.ui.desc.text = describeSkill(skill);
    // The preview starts from star 1 even if the companion has none yet.
    this.preview = { configs: model.getSeniorAttrConfigs(), curId: id, star: Math.max(star, 1) };
    return row;
  }
}
