import { LayerDepth, StringUtil, ViewManager, withDesign } from "#core";
import {
  ActivityType,
  BindManager,
  DynamicConfigData,
  MathUtil,
  ModelManager,
  RankType,
  RedManager,
  RollTips,
  showBody,
} from "#game";
import type { Part } from "#uikit";
import { timeLeftText } from "../Arena/RankRewards";
import type { RankRow } from "../Rank/RankModel";
import { RankView } from "../Rank/RankView";

type Step = Part<"Arena/ArenaStep">;

/** On the highest step nothing may stick out. */
const FIGURE = { usual: 0.215, own: 0.3, ownOnTop: 0.25 };
/** The two on the stage face each other, and don't strike at the same time. */
const FIGHTER = { size: 0.26, delay: 0.4 };
/** So many steps stay in sight above the player's own. */
const ABOVE = 2;

/** The single arena: its board is the stairs to the stage, where the two best fight. */
export class SingleArenaView extends withDesign(RankView<Step>, "Arena/SingleArenaView") {
  override _rootDepth = LayerDepth.Window;
  override _isFullScreen = false;
  override isAutoSizeToParent = true;
  protected override changeFrameTitle = false;
  private readonly model = ModelManager.ArenaModel;

  override init(args: this["_args"]) {
    args.type = RankType.SingleArena;
  }

  override _initUI() {
    const { ui } = this;
    const { reward } = DynamicConfigData.SingleArenaConst[0];
    ui.banner.url = "UI/Arena/arena_banner.jpg";
    ui.list_rank.setItemProvider(
      (index) => `ui://Arena/${this.isOwn(this._rankData[index]) ? "ArenaOwnStep" : "ArenaStep"}`,
    );
    super._initUI();
    ui.btn_record.addClickListener(() => ViewManager.open("SingleArenaRecordView"));
    ui.btn_reward.addClickListener(() => ViewManager.open("SingleArenaRankRewardView"));
    ui.btn_shop.addClickListener(() =>
      ViewManager.open("ActivityLimitShopView", { activityType: ActivityType.CrossQualifyingShop }),
    );
    ui.btn_go.addClickListener(() => this.chooseOpponent());
    ui.btn_hint.addClickListener(() => {
      const { common_tips, help_ArenaDesc1 } = DynamicConfigData.Desc;
      RollTips.showHelp(common_tips, help_ArenaDesc1);
    });
    RedManager.register("V_SingleArena", ui.btn_go.ui.img_red);
    ui.list_reward.fill(reward, (cell, { code, type, amount }) => {
      BindManager.bindItemCell(cell.ui.itemCell).setData(code, type, "");
      cell.ui.txt_num.text = `${amount}`;
    });
    this.ArenaView_update();
    this.schedule(() => this.drawTime(), 1);
    this.model.visit();
  }

  override _exit() {
    ModelManager.PackModel.setPauseOpenBox(false);
  }

  private chooseOpponent() {
    this.model.reqSingleOpponents(
      this.whileOpen((reply) => ViewManager.open("ArenaSelectBattleView", reply)),
    );
  }

  ArenaView_update() {
    const { arena_triesLeft } = DynamicConfigData.Desc;
    this.ui.btn_go.text = StringUtil.format(arena_triesLeft, this.model.getSingleArenaTimes());
    this.drawTime();
  }

  private drawTime() {
    this.ui.txt_time.text = timeLeftText(this.model.singleTimeLeft);
  }

  // The board

  arena_updateRank() {
    this.updateRankData();
  }

  protected override findAndSetMyRank(row: RankRow) {
    super.findAndSetMyRank(row);
    this.model.mySingleRank = this._myRank;
  }

  protected override updateMyRankItem(place: number) {
    this.model.myRank = place;
  }

  /** The board shows its first rows, the player's own in any case, and glides down to that. */
  protected override updateRankListWithInfo() {
    const { showNum } = this.board;
    const rows = this._rankData;
    const isListed = rows.slice(0, showNum || undefined).some((row) => this.isOwn(row));
    this._rankData = rows.filter(
      (row, place) => !showNum || place < showNum || (!isListed && this.isOwn(row)),
    );
    super.updateRankListWithInfo();
    const own = this._rankData.findIndex((row) => this.isOwn(row));
    if (own > ABOVE) this.ui.list_rank.scrollToView(own - ABOVE, true, true);
    this.showFighters();
  }

  private isOwn(row?: RankRow) {
    return row?.id === ModelManager.PlayerModel.userid;
  }

  private showFighters() {
    const { fighter_1, fighter_2 } = this.ui;
    for (const [place, holder] of [fighter_1, fighter_2].entries()) {
      showBody(holder, onFoot(this._rankData.at(place)), place ? -FIGHTER.size : FIGHTER.size);
      const strike = () => BindManager.bindRoleModelItem(holder).setAction("attack");
      this.scheduleOnce(strike, 1 + place * FIGHTER.delay);
    }
  }

  // A step

  protected override updateItemPlayerHead(item: Step, place: number, row: RankRow) {
    super.updateItemPlayerHead(item, place, row);
    const own = place > 1 ? FIGURE.own : FIGURE.ownOnTop;
    showBody(item.ui.roleModel, onFoot(row), this.isOwn(row) ? own : FIGURE.usual);
    ModelManager.RankModel.setClick(item, row, RankType.SingleArena);
  }

  protected override updateItemSpec(item: Step, _place: number, row: RankRow) {
    const { txt_name, txt_level, txt_fightPoint, txt_score } = item.ui;
    txt_level.text = StringUtil.format(DynamicConfigData.Desc.summon_level2, row.level ?? 1);
    txt_level.x = txt_name.x + txt_name.textWidth + 12;
    txt_fightPoint.text = MathUtil.toShortBigStr(row.combat ?? 0);
    txt_score.text = `${row.value ?? 0}`;
  }
}

/** Nobody rides up the stairs. */
const onFoot = (row?: RankRow) => row && { ...row, mount: 0, hiddenWeapon: 0 };
