/*
 * Lets the player pick an opponent for an arena fight. The first list comes with the arguments, so
 * the opener must have loaded it; later ones are requested after a rank change or a tap on
 * refresh. All lists go through `drawOpponents`, which also ends the waiting state. The number of
 * tries is drawn apart from the list, so a new ticket doesn't reload the opponents.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  type BagChangeRecord,
  ColorUtil,
  DynamicConfigData,
  displayName,
  ItemCell,
  ModelManager,
  RollTips,
  showPlayerHead,
  showRivalPower,
  windowOf,
} from "#game";
import { triesText } from "../Arena/sharedByArenas";

type Opponents = Requests["SingleArena_GetChallengeList"]["reply"];

/** The list is hidden for this long before new opponents are requested. */
const REFRESH_SECONDS = 1;

export class ArenaSelectBattleView extends windowOf("Arena/ArenaSelectBattleView") {
  declare _args: Opponents;
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ArenaModel;

  override _initUI() {
    const { txt_myFight, list_reward, btn_refresh, btn_buyItem } = this.ui;
    txt_myFight.text = ModelManager.PlayerRoleModel.getShowCombat();
    ItemCell.fill(list_reward, DynamicConfigData.SingleArenaConst[0].reward);
    btn_refresh.addClickListener(() => this.refreshSoon());
    btn_buyItem.addClickListener(() => this.buyTickets());
    this.drawTimes();
    this.drawOpponents(this._args);
  }

  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    if (changes.some(({ itemCode }) => itemCode === this.model.singleTicket)) this.drawTimes();
  }

  ArenaView_update() {
    this.drawTimes();
  }

  /**
   * No waiting state is set here, so the old list stays visible until the reply replaces it.
   */
  arena_updateRank() {
    this.loadOpponents();
  }

  private drawTimes() {
    this.ui.btn_buyItem.ui.txt_itemNum.text = triesText(
      this.model.getSingleArenaTimes(),
      this.model.singleTries,
    );
  }

  private buyTickets() {
    // The table has one entry for each purchase, so its size is the limit. With ten entries, a
    // player who has bought ten times gets the tip instead of the window.
    const maxPurchases = Object.keys(DynamicConfigData.SingleArenaPurchase).length;
    if (this.model.singleBuyTimes >= maxPurchases) RollTips.show(DynamicConfigData.Desc.arena_desc16);
    else ViewManager.open("SingleArenaBuyItemView");
  }

  private refreshSoon() {
    // The list disappears at once, while the request goes out only after the delay. The page is
    // set back when the reply is drawn.
    this.setPages({ wait: "yes" });
    this.scheduleOnce(this.loadOpponents, REFRESH_SECONDS);
  }

  /**
   * An arrow function, so that `this` is still the view when the scheduler calls it.
   */
  private readonly loadOpponents = () => {
    this.model.reqSingleOpponents(this.whileOpen((reply) => this.drawOpponents(reply)));
  };

  private drawOpponents({ challengeInfo = [] }: Opponents) {
    this.setPages({ wait: "no" });
    // Sorts a copy, highest score first, and leaves the reply as it was: 900, 1200 and 1000 are
    // shown as 1200, 1000 and 900. A reply without a list counts as an empty one.
    const byScore = challengeInfo.toSorted((a, b) => b.score - a.score);
    this.ui.txt_noData.visible = byScore.length === 0;
    this.ui.list_rank.fill(byScore, ({ ui }, opponent) => {
      const { playerId, score, combat } = opponent;
      showPlayerHead(ui.heroCell, opponent);
      ui.txt_name.text = displayName(opponent);
      ui.txt_score.text = `${score}`;
      showRivalPower(ui.txt_fightPoint, combat, ColorUtil.textColor);
      // The challenge names the player's id, not the row, so the sorting can't change who is
      // fought.
      ui.btn_battle.addClickListener(() => this.model.reqSingleChallenge(playerId));
    });
  }
}
