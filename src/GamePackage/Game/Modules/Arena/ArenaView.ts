/*
 * Shows the ladder's ranking together with the player's rank tier, tickets and the time left, and
 * leads to the ladder's other windows. It builds on `RankView`, whose hooks it overrides to store
 * the player's place, scroll to their row and draw the storeys. Events redraw single parts or load
 * the ranking again. Fights start from the main button or from a row, and both ways pass through
 * `challenge`, which checks for a ticket first.
 */
import { LayerDepth, ViewManager, withDesign } from "#core";
import {
  ArenaStatus,
  type BagChangeRecord,
  BindManager,
  DynamicConfigData,
  isOwnRow,
  ModelManager,
  RankType,
  RedManager,
  RollTips,
  showRivalPower,
  TimeLib,
} from "#game";
import type { Part } from "#uikit";
import type { RankRow } from "../Rank/RankModel";
import { RankView } from "../Rank/RankView";
import { fillFightRewards, triesText } from "./sharedByArenas";

type Storey = Part<"Arena/LadderStorey">;

/** Stay visible when the list scrolls to the player's own row. */
const ROWS_ABOVE_OWN = 2;

/** The cross-server ladder, drawn as a tower. */
export class ArenaView extends withDesign(RankView<Storey>, "Arena/ArenaView") {
  override _rootDepth = LayerDepth.Window;
  protected override isLarge = true;
  protected override changeFrameTitle = false;
  protected override readonly podiumSize = 0;
  private readonly model = ModelManager.ArenaModel;
  /**
   * Has to stay below `model`: fields are initialised in order, and the getter reads it.
   */
  private shownSeasonKey = this.seasonKey;

  override init(args: this["_args"]) {
    // Set here so that the window shows the ladder whatever the caller passed.
    args.type = RankType.Arena;
  }

  override _initUI() {
    const { ui, model } = this;
    super._initUI();
    ui.banner.url = "UI/Arena/arena_ladder.jpg";
    ui.btn_close.addClickListener(() => this.closeView());
    ui.btn_go.addClickListener(() => this.challenge());
    ui.btn_team.addClickListener(() => ViewManager.open("ArenaTeamView"));
    ui.btn_record.addClickListener(() => ViewManager.open("ArenaRecordView"));
    ui.btn_reward.addClickListener(() => ViewManager.open("ArenaRankRewardView"));
    ui.btn_buyItem.addClickListener(() => this.buyTicket());
    ui.btn_hint.addClickListener(() => {
      const { common_tips, help_ladderDesc } = DynamicConfigData.Desc;
      RollTips.showHelp(common_tips, help_ladderDesc);
    });
    RedManager.checkDayRed("V_ACTIVITY_25_DAY", true);
    RedManager.register("V_ACTIVITY_25_hasTimes", ui.btn_go.ui.img_red);
    RedManager.register("V_ACTIVITY_25_TEAM", ui.btn_team.ui.img_red);
    this.drawDan();
    this.drawTickets();
    this.drawTime();
    this.schedule(() => this.drawTime(), 1);
    // A player with an unseen tier gets the tips window alone; `visit` could open a reward window
    // at the same moment.
    if (model.isNew) ViewManager.open("ArenaTipsView");
    else model.visit();
  }

  override _exit() {
    // Reporting a duel pauses the opening of reward boxes. The model ends the pause once it finds
    // none of the arena windows open.
    this.model.openBoxes();
  }

  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    if (changes.some(({ itemCode }) => itemCode === this.model.ticket)) this.drawTickets();
  }

  /** In a new season, the player has other opponents, and maybe another rank tier (dan). */
  ArenaView_update() {
    // The event also follows changes such as a saved setting from the server; without this check,
    // each one would load the ranking again.
    if (this.shownSeasonKey === this.seasonKey) return;
    this.shownSeasonKey = this.seasonKey;
    this.drawDan();
    this.updateRankData();
  }

  private get seasonKey() {
    // Changes when either the phase's end or the tier does, so a new season is noticed even if the
    // player keeps the same tier.
    return `${this.model.nextTime} ${this.model.getCurBan()}`;
  }

  private drawDan() {
    const dan = this.model.getCurBan();
    this.setPages({ season: this.model.status === ArenaStatus.Reward ? "settling" : "on" });
    BindManager.bindArenaTitle(this.ui.arenaTitle).setData(dan);
    fillFightRewards(this.ui.list_reward, DynamicConfigData.t_ArenaReward[dan].reward);
  }

  arena_updateRank() {
    this.updateRankData();
  }

  private drawTickets() {
    this.ui.btn_go.ui.txt_itemNum.text = triesText(
      this.model.tickets,
      DynamicConfigData.t_ArenaConst[0].number,
    );
  }

  private drawTime() {
    this.ui.txt_time.text = TimeLib.GetTimeFormatDay1(this.model.timeLeft);
  }

  private buyTicket() {
    // With a `number1` of 5, a player holding 4 tickets may buy more, while one holding 5 is told
    // to use them first.
    if (this.model.tickets >= DynamicConfigData.t_ArenaConst[0].number1)
      RollTips.show(DynamicConfigData.Desc.arena_useFirst);
    else ViewManager.open("ArenaBuyItemView");
  }

  /**
   * Rows pass their player's id; the main button passes none and leaves the choice to the server.
   */
  private challenge(playerId?: number) {
    if (this.model.tickets > 0) this.model.reqStartChallenge(playerId);
    else this.buyTicket();
  }

  /**
   * Draws nothing here, but keeps the place in the model for other windows.
   */
  protected override updateMyRankItem(place: number) {
    this.model.myRank = place;
  }

  protected override updateRankListWithInfo() {
    super.updateRankListWithInfo();
    // The index is -1 if the player isn't in the list, and the comparison below then skips
    // scrolling too. An own row at index 7 scrolls the list to index 5; at index 2 or less the
    // list stays where it is.
    const own = this._rankData.findIndex(isOwnRow);
    if (own > ROWS_ABOVE_OWN) this.ui.list_rank.scrollToView(own - ROWS_ABOVE_OWN, true, true);
  }

  protected override updateItemSpec(item: Storey, place: number, row: RankRow) {
    const { ui } = item;
    const { arena_nofigthSelf } = DynamicConfigData.Desc;
    const zone = zoneAt(place, this.model.getCurBan());
    item.setPages({ selfCtrl: isOwnRow(row) ? "own" : "other", extendCtrl: zone ? "zone" : "none" });
    ui.txt_dan.text = zone;
    showRivalPower(ui.txt_fightPoint, row.combat);
    ui.txt_score.text = `${row.value ?? 0}`;
    ui.btn_fight.addClickListener(() =>
      isOwnRow(row) ? RollTips.show(arena_nofigthSelf) : this.challenge(row.id),
    );
  }
}

/**
 * Labels the first place of each zone: promoted to the next rank tier, staying, demoted. The highest tier has no first
 * zone, the lowest no last one.
 */
function zoneAt(place: number, dan: number) {
  const { arena_dan1, arena_dan2, arena_dan3 } = DynamicConfigData.Desc;
  // `maintain` holds the first and last place that keep the tier. With 11 and 40, place 1 gets
  // `arena_dan1`, place 11 `arena_dan2` and place 41 `arena_dan3`; other places get an empty
  // label.
  const [first, last] = DynamicConfigData.t_Arena[dan].maintain;
  // Must be tested before place 1: where the staying zone itself starts at 1, that place has to be
  // labelled as staying, not as promoted.
  if (place === first) return arena_dan2;
  if (place === 1) return arena_dan1;
  return place === last + 1 ? arena_dan3 : "";
}
