/*
 * Shows a building's present and next level, and lets its owner upgrade it, shorten the running
 * upgrade with tea or ask the guild for help. `manorBuildInfo_change` fills in what depends on the
 * level and ends with `showCountdown`, which also runs every second and after a request for help.
 * The countdown belongs to whichever building is being upgraded, not necessarily the one on show.
 * With a `playerId` the window shows another player's building, without countdown or upgrade.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  GuildHelpType,
  itemEntry,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  serverTime,
  showProgress,
  TimeLib,
  windowOf,
} from "#game";

/** By which one tea shortens an upgrade. */
const TEA_SECONDS = 300;
const EFFECTS = 3;
const WHEEL = 1;

/** Also upgrades the building. */
export class BuildingInfoView extends windowOf("Manor/BuildingInfoView") {
  /**
   * With `playerId`, `info` is shown as it was passed in. Without it, only the id is taken from
   * `info`, and the rest is looked up in the model.
   */
  declare _args: { info: Records["ManorBuildingRecord"]; playerId?: number };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ManorModel;

  override _initUI() {
    const { ui } = this;
    const { id } = this._args.info;
    ui.bannerLoader.url = `UI/Manor/buildingBanner_${id}.png`;
    ui.frame.text = this.nameOf(id);
    // Ids begin at 1, pages at 0.
    this.setPages({ typeCtrl: id - 1 });
    ui.btn_up.addClickListener(() => this.upgrade());
    ui.btn_speed.addClickListener(() => this.speedUp());
    ui.btn_sharehelp.addSingleTapListener(() =>
      ModelManager.GuildModel.askForHelp(
        GuildHelpType.DrugManor,
        this.helpKey,
        this.whileOpen(() => this.showCountdown()),
      ),
    );
    this.schedule(() => this.showCountdown(), 1);
    this.manorBuildInfo_change();
  }

  private nameOf = (id: number) => DynamicConfigData.Desc[`manor_building${id as 1 | 2 | 3}`];

  /** An upgrade may finish while the window is open. */
  private get info() {
    const { info, playerId } = this._args;
    // The own building is looked up at each access, so `rows` and `helpKey` follow a new level
    // without being told.
    return playerId ? info : this.model.getBuildingInfo(info.id);
  }

  /**
   * Indexed by level. The row of a level also holds the cost and the time of the step to the next
   * one.
   */
  private get rows() {
    return DynamicConfigData.t_ManorBuilding[this.info.id];
  }

  /** Identifies the upgrade in requests for the guild's help. */
  private get helpKey() {
    const { id, level } = this.info;
    // Building 2 at level 15 gives 20015. The key changes with the level, so a new upgrade is a
    // new request.
    return 10_000 * id + level;
  }

  manorBuildInfo_change() {
    const { ui, rows } = this;
    const { id, level } = this.info;
    // Undefined at the highest level, which turns on the seal and empties the texts of the next
    // level's effects.
    const next: (typeof rows)[number] | undefined = rows[level + 1];
    ui.txt_level_old.text = `Lv.${level}`;
    ui.txt_level_new.text = `Lv.${level + 1}`;
    this.setPages({ maxCtrl: next ? "no" : "yes" });
    BindManager.bindCompletionSeal(ui.seal).setData(!next);
    const { Desc } = DynamicConfigData;
    // The wheel's normal text promises more for an upgrade.
    ui.txt_desc.text =
      id === WHEEL && !next ? Desc.manor_wheelDone : Desc[`manor_buildingEff${id as 1 | 2 | 3}`];
    for (let slot = 1; slot <= EFFECTS; slot++) {
      // Labels count from 1, the effects in a row from 0. A slot without an effect leaves its
      // labels empty.
      const [now, later] = [rows[level].type[slot - 1], next?.type[slot - 1]];
      const [name, value] = now ? this.model.getBuildingEffectInfo(now) : ["", ""];
      const number = slot as 1 | 2 | 3;
      ui[`txt_attrName${number}`].text = name;
      ui[`txt_attr${number}_old`].text = value;
      ui[`txt_attr${number}_new`].text = later ? this.model.getBuildingEffectInfo(later)[1] : "";
    }
    BindManager.bindCostButton(ui.btn_up).setData(rows[level].cost[0]);
    this.showCountdown();
  }

  private showCountdown() {
    const { ui } = this;
    // For another player's building the own upgrade must not show, so it is treated as if none
    // were running.
    const [upgradingId, end] = this._args.playerId ? [0, 0] : this.model.getUpdatingBuildInfo();
    // The model may still name an upgrade whose end has passed. It then counts as finished.
    const left = upgradingId ? Math.max(0, end - serverTime()) : 0;
    this.setPages({ timeCtrl: left > 0 ? "yes" : "no" });
    ui.countDown.visible = left > 0;
    // Gray during any upgrade in the manor, but in the player's own manor a tap still reaches
    // `upgrade`.
    ui.btn_up.grayed = left > 0 || Boolean(this._args.playerId);
    ui.btn_up.touchable = !this._args.playerId;
    // Help is offered only in the window of the very building that is being upgraded.
    const isUpgrading = left > 0 && upgradingId === this.info.id;
    this.setPages({ help: isUpgrading ? "yes" : "no" });
    ui.btn_sharehelp.grayed = !ModelManager.GuildModel.canAskForHelp(GuildHelpType.DrugManor, this.helpKey);
    if (left === 0) {
      // The upgrade has finished, so there is nothing left to speed up.
      if (ViewManager.isOpenView("UseItemView")) ViewManager.close("UseItemView");
      return;
    }
    const { t_ManorBuilding, Desc } = DynamicConfigData;
    // The table gives minutes. For 10 minutes `whole` is 600, and with 150 seconds left the bar
    // stands at 450.
    const whole = 60 * t_ManorBuilding[upgradingId][this.model.getBuildingInfo(upgradingId).level].time;
    ui.txt_builders.text = StringUtil.format(Desc.manor_building, this.nameOf(upgradingId));
    ui.txt_time.text = TimeLib.GetTimeFormatDay1(left);
    showProgress(ui.pg_time, whole - left, whole, "");
  }

  private upgrade() {
    const { id, level } = this.info;
    const [upgradingId, end] = this.model.getUpdatingBuildInfo();
    // The upgrade has just ended. Until the new level arrives, the button shows the price of the finished one.
    if (upgradingId === id && end <= serverTime()) return;
    const { cost } = this.rows[level];
    if (ModelManager.PlayerModel.isCostEnough(cost)) this.model.BuildingLevelUp(id);
  }

  /**
   * Suggests as many teas as cover the time left: 301 seconds need 2. At least one is suggested,
   * even if the time has just run out.
   */
  private speedUp() {
    const [, end] = this.model.getUpdatingBuildInfo();
    const leftTime = end - serverTime();
    ViewManager.open("UseItemView", {
      itemConfig: itemEntry(DynamicConfigData.t_ManorConst[0].itemCode, 1),
      leftTime,
      amount: Math.max(1, Math.ceil(leftTime / TEA_SECONDS)),
      place: "UI/Manor/buildingSite.png",
      okCb: (count) => this.model.reqBuildSpeedUp(count),
      ...KEEP_OPENER_VISIBLE,
    });
  }
}
