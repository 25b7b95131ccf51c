/*
 * Shows the arena's ranking with the player's own step in view, and leads to the opponents,
 * records, rewards and shop. RankView supplies the general course of loading and drawing a
 * ranking, and the overrides here choose the rows, add the player's own and fill in each step. The
 * player's rank is copied to ArenaModel, where the window of rank rewards reads it. Tries and the
 * countdown are drawn separately from the ranking, on events and once a second.
 */
import { LayerDepth, StringUtil, ViewManager, withDesign } from "#core";
import {
  ActivityType,
  type BagChangeRecord,
  DynamicConfigData,
  isOwnRow,
  MathUtil,
  ModelManager,
  RankType,
  RedManager,
  RollTips,
  showPlayerBody,
} from "#game";
import type { Part } from "#uikit";
import { timeLeftText } from "../Arena/RankRewardsWindow";
import { fillFightRewards, showFighters, withoutMount } from "../Arena/sharedByArenas";
import type { RankRow } from "../Rank/RankModel";
import { RankView } from "../Rank/RankView";

type Step = Part<"Arena/ArenaStep">;

/** The figures' swords must not cover the names. On the highest step there is less room above the figure. */
const FIGURE_SCALES = { usual: 0.215, own: 0.27, ownOnTop: 0.25 };
/** Steps that stay visible above the player's own. */
const ROWS_ABOVE = 2;

/** The server's own arena: a ranking drawn as steps that lead to a stage, on which the two best players fight. */
export class SingleArenaView extends withDesign(RankView<Step>, "Arena/SingleArenaView") {
  override _rootDepth = LayerDepth.Window;
  override _isFullScreen = false;
  override isAutoSizeToParent = true;
  protected override isLarge = true;
  protected override changeFrameTitle = false;
  protected override readonly podiumSize = 0;
  private readonly model = ModelManager.ArenaModel;

  /**
   * Replaces whatever type the opener passed, so that the inherited code works on this arena's
   * ranking.
   */
  override init(args: this["_args"]) {
    args.type = RankType.SingleArena;
  }

  override _initUI() {
    const { ui } = this;
    const { reward } = DynamicConfigData.SingleArenaConst[0];
    ui.banner.url = "UI/Arena/arena_banner.jpg";
    // Set before `super._initUI()`, so that it is in place whenever the base class fills the list.
    // It looks up rows by index, so `_rankData` must hold exactly the rows being drawn.
    ui.list_rank.setItemProvider(
      (index) => `ui://Arena/${isOwnRow(this._rankData[index]) ? "ArenaOwnStep" : "ArenaStep"}`,
    );
    ui.list_rank.setArrow({ bottomArrowp: ui.more });
    super._initUI();
    ui.btn_record.addClickListener(() => {
      ViewManager.open("SingleArenaRecordView");
      this.updateRankData();
    });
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
    fillFightRewards(ui.list_reward, reward);
    this.ArenaView_update();
    // Time passes without an event, so the countdown and the gray of the button need a redraw
    // every second.
    this.schedule(() => this.drawTime(), 1);
    this.model.visit();
  }

  override _exit() {
    this.model.openBoxes();
  }

  private chooseOpponent() {
    // Challenges by other players may have changed this player's rank.
    this.updateRankData();
    // The window draws its list from its arguments as soon as it opens, so it has to wait for the
    // reply.
    this.model.reqSingleOpponents(
      this.whileOpen((reply) => ViewManager.open("ArenaSelectBattleView", reply)),
    );
  }

  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    if (changes.some(({ itemCode }) => itemCode === this.model.singleTicket)) this.ArenaView_update();
  }

  /**
   * Handles the event, and also serves as the plain redraw for the first display and for new
   * tickets.
   */
  ArenaView_update() {
    const { arena_triesLeft } = DynamicConfigData.Desc;
    this.ui.btn_go.text = StringUtil.format(arena_triesLeft, this.model.getSingleArenaTimes());
    this.drawTime();
  }

  private drawTime() {
    const left = this.model.singleTimeLeft;
    this.ui.txt_time.text = timeLeftText(left);
    // Only exactly 0 grays the button, so this relies on the model's time stopping there.
    this.ui.btn_go.grayed = left === 0;
  }

  arena_updateRank() {
    this.updateRankData();
  }

  /**
   * The base class works out `_myRank`, so it has to run before the rank is copied.
   */
  protected override findAndSetMyRank(row: RankRow) {
    super.findAndSetMyRank(row);
    this.model.mySingleRank = this._myRank;
  }

  /**
   * Only stores the place. The player's own row is drawn as a step in the list.
   */
  protected override updateMyRankItem(place: number) {
    this.model.myRank = place;
  }

  protected override updateRankListWithInfo() {
    // A `showNum` of 0 means no limit: it becomes undefined, and `slice` then keeps all rows
    // instead of none.
    const rows = this._rankData.slice(0, this.board.showNum || undefined);
    const isBelow = this._myRank > 0 && !rows.some(isOwnRow);
    // With 50 rows displayed and the player at place 63, their row is added as the 51st step. A
    // rank of 0 adds nothing, nor does a player who is already among the rows.
    this._rankData = isBelow ? [...rows, ModelManager.RankModel.getMyRank(RankType.SingleArena)] : rows;
    // The base class draws from `_rankData`, so the rows must be cut and completed before this
    // call, and scrolling has to wait until after it.
    super.updateRankListWithInfo();
    const own = this._rankData.findIndex(isOwnRow);
    // If the player's step has index 10, the list scrolls to index 8, which leaves two steps above
    // it. Up to index 2 the list stays where it is.
    if (own > ROWS_ABOVE) this.ui.list_rank.scrollToView(own - ROWS_ABOVE, true, true);
    // Takes the fighters from the ranking's own rows, so an added row is never mistaken for one of
    // the best two. In a shorter ranking a fighter can be undefined.
    showFighters(this, [rows.at(0), rows.at(1)]);
  }

  protected override updateItemPlayerHead(item: Step, place: number, row: RankRow) {
    super.updateItemPlayerHead(item, place, row);
    // Only the player's own figure is enlarged: to 0.25 on the first place and 0.27 on the others.
    // Everyone else has 0.215.
    const own = place > 1 ? FIGURE_SCALES.own : FIGURE_SCALES.ownOnTop;
    showPlayerBody(item.ui.roleModel, withoutMount(row), isOwnRow(row) ? own : FIGURE_SCALES.usual);
    ModelManager.RankModel.setClick(item, row, RankType.SingleArena);
  }

  protected override updateItemSpec(item: Step, _place: number, row: RankRow) {
    const { txt_name, txt_level, txt_fightPoint, txt_score } = item.ui;
    txt_level.text = StringUtil.format(DynamicConfigData.Desc.summon_level2, row.level ?? 1);
    // The level stands right behind the name, so the name's text must be set by now. A name at 100
    // that is 80 wide puts the level at 192.
    txt_level.x = txt_name.x + txt_name.textWidth + 12;
    txt_fightPoint.text = MathUtil.toShortBigStr(row.combat ?? 0);
    txt_score.text = `${row.value ?? 0}`;
  }
}
