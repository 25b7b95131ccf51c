/*
 * Shows the trial's tower with three floors at a time, the reward of the current floor, and
 * buttons for fighting, the daily reward, the ranking and wishes. Methods named after events
 * redraw what the event affects: WarriorSpirit_copy the whole window, the other two just the daily
 * reward button. A fight opens in its own window, and the tower is drawn again once the model has
 * the server's reply.
 */
import { StringUtil, ViewManager } from "#core";
import {
  DynamicConfigData,
  ItemCell,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RankType,
  RedManager,
  RollTips,
  showFigure,
  windowOf,
} from "#game";

const MIN_FIGHT_INTERVAL_MS = 500;
const GUARDIAN_SCALE = 0.64;

export const floorName = (floor: number) =>
  StringUtil.format(DynamicConfigData.Desc.WarriorSpirit_str17, floor);

export class WarriorSpiritCopyView extends windowOf("WarriorSpirit/WarriorSpiritCopyView") {
  protected override backgroundPath = "Bg/spiritTrial.jpg";
  private readonly model = ModelManager.WarriorSpiritCopyModel;
  private foughtAt = 0;

  override _initUI() {
    this.ui.scene.url = this.backgroundPath;
    const { btn_fight, btn_reward, btn_rank, btn_wish, btn_hint } = this.ui;
    const wishModuleId = ModuleId.WarriorSpiritLottery.id;
    btn_fight.addClickListener(() => this.fight());
    // The dot can stay on, because the whole button is hidden when there is nothing to claim.
    btn_reward.ui.img_red.visible = true;
    btn_reward.addClickListener(() => this.model.reqGetDayReward());
    btn_rank.addClickListener(() =>
      ModuleUtil.openModule(ModuleId.Rank.id, true, {
        page: "RankServerView",
        subType: RankType.WarriorSpirit,
      }),
    );
    btn_wish.visible = ModuleUtil.isOpen(wishModuleId);
    btn_wish.addClickListener(() => ModuleUtil.openModule(wishModuleId));
    RedManager.register(ModelManager.WarriorSpiritLotteryModel.getRedName(), btn_wish.ui.img_red);
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.WarriorSpirit_str19, btn_hint));
    this.WarriorSpirit_copy();
  }

  WarriorSpirit_copyDayReward() {
    this.ui.btn_reward.visible = this.model.isHaveDayReward();
  }

  /** A new day may have begun. */
  Warrior_LvChange() {
    this.WarriorSpirit_copyDayReward();
  }

  WarriorSpirit_copy() {
    const { ui, model } = this;
    const { list_node: tower } = ui;
    // Once all floors are cleared this stays at the top floor instead of going past it.
    const current = model.getCopyLv();
    this.WarriorSpirit_copyDayReward();
    this.setPages({ climb: model.isAllCleared ? "top" : "onward" });
    ui.txt_lv.text = floorName(current);
    ItemCell.fill(ui.list_reward, model.getWarriorCopyConfig(current)?.firstReward);
    // While climbing, the tower is placed its own height above nodeY: 900 with a height of 600
    // gives 300. After the last floor it is placed directly at nodeYTop.
    tower.y = model.isAllCleared ? ui.nodeYTop.y : ui.nodeY.y - tower.height;

    const { pos0, pos1, pos2, title0, title1, title2 } = tower.ui;
    // Slot 0 takes the highest floor. With 4 floors cleared the list 5, 6, 7 becomes 7, 6, 5 and
    // the current floor is in slot 2. With everything cleared the list runs downwards from the top
    // floor, so the current one is in slot 0.
    const fromTheTop = model.getShowList().sort((a, b) => b - a);
    fromTheTop.forEach((floor, index) => {
      const [terrace, caption] = [[pos0, pos1, pos2][index], [title0, title1, title2][index]];
      // Just below the top the list runs past the last floor; such a floor has no row and
      // therefore no guardian.
      const guardian = model.getWarriorCopyConfig(floor)?.show;
      showFigure(terrace.ui.spine, guardian && `Spine/${guardian}`, GUARDIAN_SCALE);
      caption.ui.txt_lv.text = floorName(floor);
      caption.setPages({ c_bg: floor === current ? "current" : "other" });
    });
  }

  /**
   * The order of the checks matters: checkLv may show a toast, so it comes last and stays silent
   * for quick taps and pending results. After a fight opened at 1000 ms, a tap at 1400 is ignored
   * and one at 1500 passes the time check. Refused taps don't restart the interval.
   */
  private fight() {
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    if (now - this.foughtAt < MIN_FIGHT_INTERVAL_MS || this.model.isResultPending() || !this.model.checkLv())
      return;
    this.foughtAt = now;
    ViewManager.open("WarriorSpiritFightView");
  }
}
