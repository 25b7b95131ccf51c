/*
 * Shows one ranking at a time on a page with tabs: figures for the first places, a list for the
 * rest and a separate row for the player. Choosing a tab only stores its index and requests the
 * ranking; `Rank_GetRankData` draws it later, reading the rows back from RankModel. Tabs and
 * `BOARDS` are matched by index, so both need the same order. The selected ranking and the drawn
 * one can differ while a reply is under way.
 */
import {
  ActivityType,
  ConstConfiger,
  DynamicConfigData,
  displayName,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PODIUM,
  PrivilegeCardType,
  RankType,
  showPlayerHead,
  tabPageOf,
} from "#game";
import type { Part } from "#uikit";
import type { RankRow } from "./RankModel";
import { showWinner } from "./showWinner";

/** In the order of their tabs. */
const BOARDS: readonly { type: RankType; moduleId?: number }[] = [
  { type: RankType.Chapter },
  { type: RankType.GuildCombat, moduleId: ModuleId.Guild.id },
  { type: RankType.SingleArena, moduleId: ModuleId.SingleArena.id },
  { type: RankType.WarriorSpirit, moduleId: ModuleId.WarriorSpiritCopyView.id },
];

/**
 * A board without a `moduleId` counts as open. That makes chapters, at index 0, a start and
 * fallback that no lock can refuse.
 */
const isOpen = ({ moduleId }: (typeof BOARDS)[number]) => !moduleId || ModuleUtil.isOpen(moduleId);

export class RankServerView extends tabPageOf("Rank/RankServerView") {
  /** `subType` is ignored unless `page` is "RankServerView". */
  declare _args: { page?: string | number; subType?: RankType };
  /**
   * Index in `BOARDS` of the last board that was open when it was chosen. `subType` and
   * `hurtDatas` derive from it on each access.
   */
  private lastIndex = 0;
  /** On a slow connection, this may still be the previous tab's ranking. */
  private drawnType?: RankType;

  private get subType() {
    return BOARDS[this.lastIndex].type;
  }

  private get hurtDatas() {
    return ModelManager.RankModel.getRankList(this.subType);
  }

  override _initUI() {
    const { tabBar, list_rank, more, btn_fight, btn_fight2 } = this.ui;
    list_rank.setArrow({ bottomArrowp: more });
    for (const button of [btn_fight, btn_fight2])
      button.addClickListener(() => ModelManager.PrivilegeModel.openModule(PrivilegeCardType.k_Fight));
    for (const [index, tab] of tabBar.getRows().entries())
      tab.addClickListener(() => {
        const { moduleId } = BOARDS[index];
        // Called for the toast that a locked board shows. Its result isn't needed, because
        // `selectTab` checks the lock itself.
        if (moduleId) ModuleUtil.moduleOpen(moduleId);
        this.selectTab(index);
      });
    this.module_open();
    this.drawCardButtons();
    this.selectRequestedTab(this._args);
  }

  /** The fight continues behind the window, and may unlock a ranking. */
  module_open() {
    for (const [index, tab] of this.ui.tabBar.getRows().entries())
      tab.setPages({ lock: isOpen(BOARDS[index]) ? "open" : "locked" });
  }

  override _onUIShowAgain(args: this["_args"]) {
    this.selectRequestedTab(args);
  }

  private selectRequestedTab({ page, subType }: this["_args"]) {
    const index = page === "RankServerView" ? BOARDS.findIndex(({ type }) => type === subType) : 0;
    // `findIndex` gives -1 for a missing type or one that isn't in `BOARDS`; this turns it into 0,
    // the chapters.
    this.selectTab(Math.max(0, index));
  }

  private selectTab(index: number) {
    // A locked board leaves `lastIndex` alone, and the next line sets the bar back to it: with tab
    // 0 shown, a tap on locked tab 1 ends at 0 again.
    if (isOpen(BOARDS[index])) this.lastIndex = index;
    this.ui.tabBar.selectedIndex = this.lastIndex;
    this.Rank_outdated();
  }

  /**
   * Also the request that `selectTab` makes. Nothing is cleared here, so the old rows stay until
   * the new ones are drawn.
   */
  Rank_outdated() {
    ModelManager.RankModel.reqGetRankData(this.subType);
  }

  Rank_GetRankData(_event: string, type: RankType) {
    const { RankModel } = ModelManager;
    const { ui, subType, hurtDatas: rows } = this;
    // Drops the reply for a tab that has been left, whose rows would otherwise appear under
    // another tab.
    if (type !== subType) return;
    const others = rows.slice(PODIUM.length);
    // The place comes from the position, not from the row: the first entry after a podium of three
    // gets 3 + 1 + 0 = 4.
    ui.list_rank.fill(others, (item, row, index) => this.drawRow(item, row, PODIUM.length + 1 + index, type));
    // Only a change of ranking scrolls to the top; an update of the same one doesn't take the
    // player away from the rows being read.
    if (type !== this.drawnType) ui.list_rank.scrollPane?.scrollTop();
    this.drawnType = type;
    ui.txt_noData.visible = others.length === 0;
    for (const place of PODIUM) {
      // Undefined for a place that nobody holds, which `showWinner` draws as vacant.
      const row = rows.at(place - 1);
      showWinner(ui[`rankRole_${place}`], type, row, row && RankModel.getAttrrName(row, type));
    }
    // The second button depends on the number of rows, which may have changed with this reply.
    this.drawCardButtons();
    const own = RankModel.getMyRank(type);
    this.drawRow(ui.myRank, own, own.rank ?? 0, type);
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.drawCardButtons();
  }

  private drawRow(item: Part<"Rank/ServerRow">, row: RankRow, place: number, type: RankType) {
    const { RankModel } = ModelManager;
    const { ui } = item;
    // Pages count from 0, so place 2 selects page 1. Place 0, for a player outside the ranking,
    // and places below the podium select "other".
    item.setPages({ rankCtrl: place > 0 && place <= PODIUM.length ? place - 1 : "other" });
    ui.txt_rank.text = place > 0 ? `${place}` : DynamicConfigData.Desc.guild_tips10;
    ui.txt_name.text = displayName(row);
    ui.txt_power.text = MathUtil.toShortBigStr(row.combat ?? 0);
    ui.txt_rankStr.text = RankModel.getAttrrName(row, type);
    const isGuild = type === RankType.GuildCombat;
    item.setPages({ iconType: isGuild ? "guild" : "player" });
    // The page is one less than the icon's number: 3 selects page 2, while 0 or a missing number
    // selects page 0.
    if (isGuild) ui.guildIcon.setPages({ icon: Math.max(0, (row.guildIcon ?? 0) - 1) });
    else showPlayerHead(ui.headItem, row);
    RankModel.setClick(item, row, type);
  }

  private drawCardButtons() {
    const { btn_fight, btn_fight2 } = this.ui;
    const lastDay = ConstConfiger.getValueByKey("CombatPrivileges");
    const isOnSale = ModelManager.PrivilegeModel.btnCardTypeVisible(
      btn_fight,
      PrivilegeCardType.k_Fight,
      lastDay,
    );
    // Has one condition more than the sale itself: the selected ranking must have at least one
    // row.
    btn_fight2.visible = isOnSale && this.hurtDatas.length > 0;
  }
}
