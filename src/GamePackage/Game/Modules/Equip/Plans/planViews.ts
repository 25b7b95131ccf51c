/*
 * Lets the player look through the equipment loadouts, rename them and put one on. The main view
 * is the frame with a single tab page, and `EquipPlanView` does the work. Events from the model
 * refill the tabs and then show the selected loadout again, while a tap on a tab only changes
 * which one is shown. Wearing and renaming go to the server through `EquipModel`.
 */
import { Dispatcher, LayerDepth, type SpineObj, ViewManager } from "#core";
import {
  AppearanceType,
  AttrbuteConfiger,
  AttrRow,
  BindManager,
  DynamicConfigData,
  EQUIP_SLOTS,
  type EquipRecord,
  EquipType,
  ModelManager,
  ModuleId,
  PlayerFigure,
  planName,
  RollTips,
  SpineUtil,
  type TabArgs,
  tabbedWindowOf,
  tabPageOf,
} from "#game";
import { escapeMarkup } from "#uikit";
import { MAX_PLAN_NAME_LENGTH } from "../sharedWithServer";
import { planEquipPanel } from "./planEquipPanel";

/** `type` of basic attributes in `t_AttEnum`. */
const BASIC = 1;

export class EquipPlanMainView extends tabbedWindowOf("EquipPlan/EquipPlanMainView") {
  override _rootDepth = LayerDepth.PopWindow;

  override init(args: TabArgs) {
    // The page list is written into the arguments that the caller passed, so whatever the caller
    // had there as `viewData` is replaced.
    args.viewData = [{ page: "EquipPlanView", mid: ModuleId.EquipNewTipsView.id }];
  }

  override _initUI() {
    const { btn_hint } = this.ui;
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.Equip_Plan_Desc, btn_hint));
  }
}

/** A loadout's pieces, their total attributes, and the player's figure with its weapon. */
export class EquipPlanView extends tabPageOf("EquipPlan/EquipPlanView") {
  private readonly model = ModelManager.EquipModel;
  /**
   * The loadout being looked at, which starts as the worn one and may then differ from it. The
   * initializer reads `model`, so it has to stay below that field.
   */
  private planId = this.model.equipSquadId;
  private figure?: SpineObj;

  override _initUI() {
    const stage = BindManager.bindFigureStage(this.ui.model);
    stage.setData({});
    this.figure = PlayerFigure.addOwnBody(stage.holder);
    this.figure.setScale(stage.heroScale);

    this.ui.baseList.setArrow({ bottomArrowp: this.ui.more });
    this.ui.btn_use.addClickListener(() => this.model.reqWearPlan(this.planId));
    // Comes last, because it ends in `showWeapon`, which does nothing as long as there is no
    // figure.
    this.equip_plan_change();
  }

  /** After a switch of loadouts, the server sends the removed pieces only after its reply. */
  equip_change() {
    this.equip_plan_change();
  }

  equip_plan_change() {
    const { tabBar } = this.ui;
    const { planIds, equipSquads, equipSquadId } = this.model;
    tabBar.fill(planIds, (tab, id) => {
      // Names are typed by players, so markup in them is escaped to appear as plain text.
      tab.text = escapeMarkup(planName({ id, name: equipSquads[id]?.name }));
      tab.setPages({ inUse: id === equipSquadId ? "yes" : "no" });
      tab.addClickListener(() => this.showPlan(id));
      tab.ui.btn_setName.addClickListener(() => this.rename(id));
    });
    tabBar.selectedIndex = planIds.indexOf(this.planId);
    this.showPlan(this.planId);
  }

  private rename(id: number) {
    const store = (name: string) =>
      this.model.reqPlanName(id, name, () => Dispatcher.dispatchEvent("equip_plan_change"));
    ViewManager.open("SkillPlanSetNameView", { limitNum: MAX_PLAN_NAME_LENGTH, callBack: store });
  }

  private showPlan(id: number) {
    const { magicEquipPanel, baseList, txt_empty } = this.ui;
    const panel = BindManager.addBind(planEquipPanel, magicEquipPanel);
    // Empty slots give an empty list, which `flatMap` drops, so `pieces` holds real records only.
    const pieces = EQUIP_SLOTS.flatMap((type) => this.model.getPlanEquipByType(id, type) ?? []);
    // The panel has to know the loadout before `updateInfo`, or it would draw the pieces of the
    // previous one.
    this.planId = panel.equipSquadId = id;
    panel.updateInfo();
    this.setPages({ isEquip: id === this.model.equipSquadId ? "yes" : "no" });
    const isBasic = (attribute: { id: number }) => DynamicConfigData.t_AttEnum[attribute.id]?.type === BASIC;
    const base = totals(pieces, "baseAttr");
    // Basic attributes come first, then the other base ones, then the special ones. Filtering
    // keeps the order that `totals` has sorted within each group.
    AttrRow.fill(baseList, [
      ...base.filter(isBasic),
      ...base.filter((one) => !isBasic(one)),
      ...totals(pieces, "specialAttr"),
    ]);
    txt_empty.visible = pieces.length === 0;
    this.showWeapon(this.model.getPlanEquipByType(id, EquipType.Attack));
  }

  /** Outfits include their own weapon. */
  private showWeapon(weapon?: EquipRecord) {
    const { figure } = this;
    const { PlayerModel } = ModelManager;
    const { Fashion, Weapon } = AppearanceType;
    // With an outfit or a weapon appearance in use, the figure stays as it is, whatever weapon the
    // loadout holds.
    if (!figure || [Fashion, Weapon].some((kind) => PlayerModel.useAppearance[kind]?.useId)) return;
    const useId = weapon && this.model.getEquipConfigById(weapon.id)?.appearance[0]?.appearanceId;
    // A new figure first gets its career's weapon.
    figure.addLoadCompleteListener(() =>
      SpineUtil.changeWeapon(figure, PlayerModel.getCareerId(), { useId }),
    );
  }
}

/**
 * Adds up one kind of attribute over all the pieces and sorts the sums. A piece without that kind
 * counts as having none.
 */
function totals(pieces: readonly EquipRecord[], kind: "baseAttr" | "specialAttr") {
  return AttrbuteConfiger.sort(
    AttrbuteConfiger.sum(pieces.flatMap((piece) => Object.values(piece[kind] ?? {}))),
  );
}
