/*
 * Shows the player's career as a tab page, with buttons to advance it, reset it, and go to
 * fashion, heroes and talents. Every update ends in `draw`, which derives the whole state from the
 * current career, its successors and the player's level. Advancing only opens a window of choices,
 * and a reset is requested once the player has agreed. The handler of the career's update then
 * shows the result.
 */
import { StringUtil, ViewManager } from "#core";
import {
  Alert,
  BindManager,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  RollTips,
  tabPageOf,
} from "#game";
import type { CareerChange } from "./CareerUpView";
import { currentCareer, successorsOf } from "./careers";

const RESET_VOUCHER = 100047;
/** Windows for choosing among one, two or three next careers. */
const CHOICES = ["CareerUpgrade1View", "CareerUpgradeView", "CareerSelectView"] as const;

export class CareerInfoView extends tabPageOf("Career/CareerInfoView") {
  override _initUI() {
    const { btnup, btnreset, btn_fashion, btn_role, btn_talent, seal } = this.ui;
    // The seal reacts too, because `btnup` is hidden at the last career. A click on the seal then
    // tells that there is no further one.
    for (const part of [btnup, seal]) part.addClickListener(() => this.advance());
    btnreset.addClickListener(() => this.askReset());
    btn_fashion.addClickListener(() => ViewManager.open("PlayerSettingView", { index: 1 }));
    btn_role.addClickListener(() => ViewManager.open("PlayerMainView", { page: "PlayerRoleView" }));
    btn_talent.addClickListener(() => ModuleUtil.openModule(ModuleId.Talent));
    // A click on a filled skill slot stops its propagation, so it doesn't close the text it has
    // just opened.
    this.view?.addClickListener(() => this.panel.hideTip());
    this.ctrlViewChangeEnter();
  }

  override _addRed() {
    const { btnup, btn_fashion, btn_role, btn_talent } = this.ui;
    RedManager.register("M_CareerUpgrade", btnup.ui.img_red);
    RedManager.register("V_Fashion", btn_fashion.ui.img_red);
    RedManager.register("M_ROLE_UPGRADE", btn_role.ui.img_red);
    RedManager.register("M_TALENT", btn_talent.ui.img_red);
  }

  ctrlViewChangeEnter() {
    this.module_open();
    this.draw();
  }

  module_open() {
    this.ui.btn_talent.setPages({
      lock: ModuleUtil.isOpen(ModuleId.Talent.id) ? "open" : "locked",
    });
  }

  /**
   * The change window opens only if the event carries a transfer. Otherwise the page is just
   * redrawn.
   */
  update_careerInfo(_event: string, transfer?: CareerChange | false) {
    if (transfer) ViewManager.open("CareerUpView", transfer);
    this.draw();
  }

  player_updateRoleInfo() {
    this.draw();
  }

  Appearance_UpdateView() {
    this.draw();
  }

  private get panel() {
    return BindManager.bindCareerInfo(this.ui.CareerInfo);
  }

  private draw() {
    const { PlayerModel } = ModelManager;
    const { career_uptip, career_uptip2, career_tip3 } = DynamicConfigData.Desc;
    const career = currentCareer();
    // The first successor's level stands for all of them, so careers offered together must require
    // the same level. It is undefined at the last career.
    const needed = successorsOf(career).at(0)?.transferLv;
    const { level } = PlayerModel;
    const isReady = needed !== undefined && level >= needed;
    this.panel.setData(career, true);
    this.setPages({ line: career.type === 0 ? "none" : "chosen" });
    this.ui.btnup.grayed = !isReady;
    this.ui.btnup.visible = needed !== undefined;
    BindManager.bindCompletionSeal(this.ui.seal).setData(needed === undefined);
    this.ui.txtlevelutip.text =
      needed === undefined
        ? career_tip3
        : StringUtil.format(isReady ? career_uptip2 : career_uptip, needed, level, needed);
    PlayerModel.careerRedCheck();
  }

  /**
   * The number of successors picks the window: three give index 2, `CareerSelectView`. `CHOICES`
   * must therefore have an entry for each number of successors in the table.
   */
  private advance() {
    const { career_notlv, career_tip2 } = DynamicConfigData.Desc;
    const successors = successorsOf(currentCareer());
    if (successors.length === 0) RollTips.show(career_tip2);
    else if (ModelManager.PlayerModel.level < successors[0].transferLv) RollTips.show(career_notlv);
    else ViewManager.open(CHOICES[successors.length - 1]);
  }

  private askReset() {
    const { career_resetip1, career_resetip2 } = DynamicConfigData.Desc;
    // The voucher changes only the question here. The request is the same in both cases, and the
    // server decides what is taken.
    const hasVoucher = ModelManager.PackModel.getItemsFromAllPackByCode(RESET_VOUCHER) > 0;
    const text = hasVoucher ? career_resetip2 : career_resetip1;
    Alert.show({
      text,
      type: "yes_no",
      align: "center",
      onYes: () => ModelManager.PlayerModel.reqCareerReset(),
    });
  }
}
