/*
 * Draws a window with one ranking or a group of them, looked up in the configuration by the type
 * in `_args`. Opening it or tapping a tab runs `updateRankData`, which sets title and column heads
 * at once and requests the rows; `drawBoard` then stores rows and own rank before it draws them.
 * The selected tab is an index into `_groupData`, and what depends on `board` follows it.
 * Subclasses replace single steps or fill in the empty hooks.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  DynamicConfigData,
  displayName,
  ModelManager,
  PODIUM,
  type PodiumPlace,
  RankConfiger,
  type RankType,
  showClickablePlayerHead,
  showMedal,
  TranslationManager,
  Window,
} from "#game";
import type { ListOf, Part, UIComponent, UIList, UIObject } from "#uikit";
import type { RankRow } from "./RankModel";

export type BoardRow = Part<"Rank/BoardRow">;

/** Rows that show other values may lack the rest. */
type RowChildren = Pick<BoardRow["ui"], "txt_rank" | "rankIcon" | "txt_name" | "txt_level"> &
  Partial<BoardRow["ui"]>;
type AnyRow = UIComponent & { ui: RowChildren } & Pick<BoardRow, "setPages">;

/**
 * What the window's layout has to offer. Only the list and the text for missing rows are required:
 * without `list_type` the first board of the group is used, and without `rankHead` or `myRankItem`
 * their steps are skipped.
 */
interface Children<Row> {
  list_type?: ListOf<"UIPublic/PageTab">;
  rankHead?: Part<"Rank/RankHead">;
  list_rank: {
    fill<Entry>(entries: readonly Entry[], render: (row: Row, entry: Entry, index: number) => void): void;
  } & UIList;
  myRankItem?: Row;
  txt_noData: UIObject;
}

const TAB_TAP = 100;

/** Base of windows with a ranking, or with a group of rankings on tabs. */
export class RankView<Row extends AnyRow = BoardRow> extends Window {
  declare _args: {
    type: RankType;
    /** The ranking belongs to this event, which may set a minimum value for being listed. */
    actData?: { showContent?: { conditionDesc?: string; condition?: number } };
  };
  declare view: UIComponent & { ui: Children<Row> };
  override _rootDepth = LayerDepth.PopWindow;

  /** To that of the selected ranking. */
  protected changeFrameTitle = true;
  /** The list begins with the next place. */
  protected readonly podiumSize: number = PODIUM.length;
  /**
   * In the order of the tabs. Empty until `_initUI` has found the group, so `board` can't be used
   * before that.
   */
  protected _groupData: Tables["t_rank"][] = [];
  protected _rankData: RankRow[] = [];
  /** 0 if the player isn't in the ranking. */
  protected _myRank = 0;

  // For subclasses to override

  /** Called at the end of drawing a row. `index` is missing for the separate one with the player's own rank. */
  protected updateItemSpec(_item: Row, _place: number, _row: RankRow, _isMine: boolean, _index?: number) {}
  /** Called before the list is filled, `updateRankEnd` after it. */
  protected updateRankInfo(_type: RankType) {}
  protected updateRankEnd(_type: RankType) {}
  /**
   * Called after `updateRankEnd` for each podium place, also for one that nobody holds. `_row` is
   * then missing, which lets an override clear the place.
   */
  protected updateRoleItem(_place: PodiumPlace, _row?: RankRow) {}

  /**
   * Follows the tab selected at the moment of the call, so it can change between a request and its
   * reply.
   */
  protected get board() {
    return this._groupData[this.getCruRankType()];
  }

  protected get _openType(): RankType {
    return this.board.rankType;
  }

  /**
   * A position in `_groupData`, not a `RankType`; 0 for a window without tabs.
   */
  protected getCruRankType() {
    return this.view.ui.list_type?.selectedIndex ?? 0;
  }

  override _initUI() {
    const { list_type: tabs, myRankItem } = this.view.ui;
    const { type } = this._args;
    const group = RankConfiger.getGroupByType(type);
    if (!group) {
      console.error(`t_rank has no board of the type ${type}`);
      return this.closeView();
    }
    // Has to be set before `updateRankData`, which reads `board` for the type, title and heads.
    this._groupData = group;
    if (myRankItem) this.prepareMyRow(myRankItem);
    if (tabs) {
      // A single board hides the tabs but still fills them, so that the selection below works the
      // same way for a group of any size.
      tabs.visible = group.length > 1;
      tabs.fill(group, (tab, { groupTab }) => {
        tab.title = groupTab;
        tab.addClickListener(() => this.updateRankData(), TAB_TAP);
      });
      // Has to come before the first request, which takes its type from the selected tab. In a
      // group of chapters and tower, opening the tower's ranking selects index 1.
      tabs.selectedIndex = group.findIndex(({ rankType }) => rankType === type);
    }
    this.updateRankData();
  }

  private prepareMyRow(item: Row) {
    const { conditionDesc, condition } = this._args.actData?.showContent ?? {};
    item.setPages({ c2: "own" });
    // Until the ranking has been loaded, the row would say that the player isn't in it.
    item.visible = false;
    // A minimum of 0 counts as none, and the text for the limit isn't touched.
    if (!conditionDesc || !condition) return;
    const what = TranslationManager.translateSpecialText(conditionDesc);
    const limit = StringUtil.format(DynamicConfigData.Desc.Rank_txt7, what, condition);
    if (item.ui.txt_limitRank) item.ui.txt_limitRank.text = limit;
  }

  // Loading and showing

  protected updateRankData() {
    // Kept for the callback, so that `drawBoard` can compare the requested type with the one
    // selected when the reply arrives.
    const type = this._openType;
    this.setWinTtile(this.board.name);
    this.updateRankHead();
    ModelManager.RankModel.reqGetRankData(
      type,
      this.whileOpen(() => this.drawBoard(type)),
    );
  }

  Rank_outdated() {
    this.updateRankData();
  }

  protected drawBoard(type: RankType) {
    // After quick taps on the tower and then on chapters, the tower's reply ends here and only the
    // chapters are drawn.
    if (type !== this._openType) return;
    const { RankModel } = ModelManager;
    this.setRankDataAndUpdateRankTxt(RankModel.getRankList(type));
    // Comes before the list, so that hooks called while the list is drawn can already use
    // `_myRank`.
    this.findAndSetMyRank(RankModel.getMyRank(type));
    this.updateRankListWithInfo();
  }

  protected setWinTtile(text: string) {
    if (this.changeFrameTitle) this._frame.text = text;
  }

  /** With two columns, the second one's title is on the right. */
  protected updateRankHead() {
    const head = this.view.ui.rankHead?.ui;
    if (!head) return;
    const { attrName1, attrName2, attrName3 } = this.board;
    head.txt_attrName1.text = attrName1;
    head.txt_attrName2.text = attrName3 ? attrName2 : "";
    head.txt_attrName3.text = attrName3 || attrName2;
  }

  protected setRankDataAndUpdateRankTxt(rows: readonly RankRow[]) {
    // A copy, so a subclass can sort or trim it without changing the model's array. It includes
    // the podium, so index 0 is the first place.
    this._rankData = [...rows];
    const { txt_noData } = this.view.ui;
    const { rank_nobody, rank_nobodyElse } = DynamicConfigData.Desc;
    // The text also appears if everyone listed fits on the podium. With a podium of three, two
    // rows show `rank_nobodyElse` and no rows show `rank_nobody`; with a podium size of 0, only an
    // empty ranking shows it.
    txt_noData.visible = rows.length <= this.podiumSize;
    txt_noData.text = rows.length > 0 ? rank_nobodyElse : rank_nobody;
  }

  protected findAndSetMyRank(row: RankRow) {
    this._myRank = row.rank ?? 0;
    const { myRankItem } = this.view.ui;
    if (myRankItem) myRankItem.visible = true;
    this.updateMyRankItem(this._myRank, row);
  }

  protected updateMyRankItem(place: number, row: RankRow) {
    const { myRankItem } = this.view.ui;
    if (myRankItem) this.updateRankItem(myRankItem, place, row, true);
  }

  protected updateRankListWithInfo() {
    const { list_rank } = this.view.ui;
    this.updateRankInfo(this._openType);
    // A row's own rank comes first. If it is missing or 0, the position counts: index 0 after a
    // podium of three gives 0 + 3 + 1 = 4.
    list_rank.fill(this._rankData.slice(this.podiumSize), (item, row, index) =>
      this.updateRankItem(item, row.rank || index + this.podiumSize + 1, row, false, index),
    );
    // Every draw goes back to the top, including an update of the ranking that is already shown.
    list_rank.scrollPane?.scrollTop();
    this.updateRankEnd(this._openType);
    // Goes through `PODIUM` and not `podiumSize`, so a subclass whose list starts with the first
    // place gets these calls too.
    for (const place of PODIUM) this.updateRoleItem(place, this._rankData.at(place - 1));
  }

  // Rows

  protected updateRankItem(item: Row, place: number, row: RankRow, isMine: boolean, index?: number) {
    this.updateItemBaseInfo(item, place);
    this.updateItemPlayerHead(item, place, row);
    this.updateItemAttr(item, place, row);
    // Last, so that an override can change what the steps above have set.
    this.updateItemSpec(item, place, row, isMine, index);
  }

  protected updateItemBaseInfo(item: Row, place: number) {
    showMedal(item, place);
    // After `showMedal`, so that "none" is the page that remains for a player outside the ranking.
    if (place <= 0) item.setPages({ rankCtrl: "none" });
    item.ui.txt_rank.text = `${place}`;
  }

  protected updateItemPlayerHead({ ui }: Row, _place: number, row: RankRow) {
    ui.txt_name.text = displayName(row);
    // Empty for a missing level, and for level 0.
    ui.txt_level.text = row.level ? `Lv.${row.level}` : "";
    if (!ui.headItem) return;
    // A `showHero` of 1 hides the head, and the next line then doesn't fill it.
    ui.headItem.visible = this.board.showHero !== 1;
    if (ui.headItem.visible) showClickablePlayerHead(ui.headItem, row);
  }

  protected updateItemAttr(item: Row, _place: number, { value = 0, exParam }: RankRow) {
    const { txt_attr1, txt_attr1_2, txt_attr2 } = item.ui;
    const { attrName3, attrShow } = this.board;
    // Rows that show other values lack these texts. They are left as they are, and a subclass can
    // fill them in `updateItemSpec`.
    if (!txt_attr1 || !txt_attr1_2 || !txt_attr2) return;
    item.setPages({ columns: attrName3 ? "three" : "two" });
    txt_attr1.text = `${value}`;
    // `attrShow` adds the board's wording, such as 层 after a value of the tower, while `txt_attr1`
    // above gets the bare number.
    txt_attr1_2.text = StringUtil.format(attrShow, StringUtil.transValue(value));
    txt_attr2.text = StringUtil.format(
      attrShow,
      exParam?.param1 ? StringUtil.transValue(exParam.param1) : "",
    );
  }
}
