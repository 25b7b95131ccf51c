/*
 * Lets the player step through the levels of a dungeon, then fight with a ticket or a video, or
 * claim the level below again. The selected level, `curLevel`, is the state that the buttons, the
 * fight and the sweep share; `choose` keeps it in range and redraws. Fights by ticket and sweeps
 * check the ticket first, while the video path fights once its ticket has arrived. Changes of
 * progress and results of fights come in through methods that bear the names of events.
 */
import { Dispatcher, ViewManager, withDesign } from "#core";
import {
  CopyType,
  clamp,
  DynamicConfigData,
  ItemConfiger,
  MathUtil,
  ModelManager,
  PathConfiger,
  PrivilegeAddType,
  RollTips,
} from "#game";
import { SkillChoice } from "../CopyModel";
import { showPrize } from "../dungeonWindowParts";
import { EntryWindow } from "./entryWindowBases";

/**
 * The player selects a level and fights, or "sweeps" the level below, which gives that level's reward again without a
 * fight.
 */
export class CopyEnterView extends withDesign(EntryWindow, "Copy/CopyEnterView") {
  protected override isLarge = true;
  curLevel = 1;

  /**
   * One above the level reached, but no higher than the last in the table: of 10 levels, 7 gives
   * 8, and 10 stays 10.
   */
  get maxLevel() {
    return ModelManager.CopyModel.getNextLevel(this.copyId);
  }

  override _initUI() {
    const { copyId } = this;
    const { ui } = this.ui.copyEnter;
    Dispatcher.dispatchEvent("openView_mark", "CopyEnterView", copyId);
    this.initEntry(this.ui.copyEnter);
    ui.loader_scene.url = `UI/Copy/copyScene_${copyId}.png`;
    ui.loader_flag.url = `UI/Copy/copyFlag_${copyId}.png`;
    showPrize(ui.loader_type, this.copyConfig.cointype);
    ui.rewardIcon2.url = ItemConfiger.getItemIconByCode(this.copyConfig.cointype);
    ui.btn_sub.addClickListener(() => this.choose(this.curLevel - 1));
    ui.btn_add.addClickListener(() => this.choose(this.curLevel + 1));
    ui.btn_enter.addClickListener(() => this.enter());
    ui.btn_videoEnter.addClickListener(() =>
      this.earnTicket(copyId, () => {
        // Goes past `enter`, so `saveLevels` keeps its value, and unlike there the window closes.
        this.openFight();
        this.closeView();
      }),
    );
    ui.btn_sweep.addClickListener(() => this.sweep());
    ui.checkBox.addClickListener(() => this.setChoice());
    // Draws the window for the first time. It comes after `initEntry`, because `showAdmission`
    // draws nothing without the entry.
    this.copypass_refresh();
  }

  copypass_refresh() {
    const { CopyModel } = ModelManager;
    // With level 5 reached and level 3 entered last, this selects 4. After a lost fight at level 6
    // it asks for 7, which `choose` brings back to 6.
    this.choose((CopyModel.saveLevels[this.copyId] ?? CopyModel.getCopyLevel(this.copyId)) + 1);
  }

  battle_onCopyResult() {
    // The ticket of a reward request still under way counts as spent, so the window needn't wait
    // for the bag to change.
    if (!ModelManager.CopyModel.hasTicket(this.copyId)) this.closeView();
  }

  private choose(level: number) {
    this.curLevel = clamp(level, 1, this.maxLevel);
    this.updateUI();
  }

  updateUI() {
    const { copyId, curLevel, maxLevel } = this;
    const { copyEnter } = this.ui;
    const { ui } = copyEnter;
    const isHighest = curLevel === maxLevel;
    ui.rewardlist.fill(DynamicConfigData.t_Copy[copyId][curLevel].rewardList, (card, { code, amount }) => {
      card.ui.title.text = ItemConfiger.getItemNameByCode(code);
      card.ui.txt_amount.text = MathUtil.toMoneyStr(amount);
      card.ui.icon.url = PathConfiger.getItemIcon(code);
    });
    // Level 1 has no level below it to step down to or to sweep.
    ui.btn_sweep.enabled = ui.btn_sub.enabled = curLevel > 1;
    ui.btn_add.enabled = !isHighest;
    ui.txt_level.text = ui.txt_level1.text = `${curLevel}`;
    if (ModelManager.PrivilegeModel.hadPrivilege(PrivilegeAddType.CopySweep))
      ui.btn_enter.text = ui.btn_videoEnter.text =
        DynamicConfigData.Desc[isHighest ? "copy_challenge" : "copy_mopUp"];
    ui.checkBox.selected = ModelManager.CopyModel.getCopyFlag(copyId) === SkillChoice.Automatic;
    copyEnter.setPages({
      stateCtrl: isHighest ? "highest" : "cleared",
      mountCopy: copyId === CopyType.MountCopy ? "yes" : "no",
    });
    this.showAdmission();
  }

  /** For example at midnight, or when the choice of automatic skills was saved. */
  readonly copy_copyInfoChange = this.updateUI;

  private checkTicket() {
    const hasTicket = ModelManager.CopyModel.requireTicket(this.copyId);
    if (!hasTicket) RollTips.show(DynamicConfigData.Desc.copy_noTimes);
    return hasTicket;
  }

  /** The entry window stays open behind the fight. */
  private enter() {
    // The order matters: a missing ticket is reported even while the reward of a won fight is
    // pending.
    if (!this.checkTicket() || ModelManager.CopyModel.mustWait()) return;
    // Stored for `copypass_refresh`, which moves on from the level entered, not from the highest
    // one reached.
    ModelManager.CopyModel.saveLevels[this.copyId] = this.curLevel;
    this.openFight();
  }

  private openFight() {
    const { copyId: id, curLevel: level } = this;
    ViewManager.open(id === CopyType.MountCopy ? "MountFightView" : "CopyFightView", { id, level });
  }

  private sweep() {
    const { copyId: id, curLevel } = this;
    if (!this.checkTicket() || curLevel <= 1) return;
    // With level 6 selected, this claims level 5. The window closes at once and is opened again by
    // the callback given to `showReward`.
    ModelManager.CopyModel.reqSweep(id, curLevel - 1, (reward) =>
      RollTips.showReward(reward, () => ViewManager.open("CopyEnterView", { id })),
    );
    this.closeView();
  }

  private setChoice() {
    const { copyId: id } = this;
    const flag = this.ui.copyEnter.ui.checkBox.selected ? SkillChoice.Automatic : SkillChoice.ByHand;
    // The model keeps the old flag until the reply, so a redraw in between sets the box back to
    // the old choice.
    ModelManager.CopyModel.reqSetFlag(id, flag);
  }
}
