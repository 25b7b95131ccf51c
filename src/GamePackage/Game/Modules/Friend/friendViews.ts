/*
 * Draws the friend window and its four pages: friends, recommended players, applicants and blocked
 * players. `FriendMainView` owns the tabs and one button whose meaning depends on the open tab.
 * The pages share `FriendGameView`, which asks the model for data, redraws when the matching event
 * arrives and lets subclasses replace the source of players and the buttons of a row. Taps only
 * send requests through `FriendModel`, and the rows change once it reports new data.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  displayName,
  GameResType,
  IconFlyUtil,
  ItemConfiger,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  playerRow,
  RelationshipType,
  RollTips,
  screenCenterOf,
  showPlayerBody,
  showPlayerHead,
  type TabArgs,
  TweenUtil,
  tabbedWindowOf,
  tabPageOf,
  textOf,
} from "#game";
import { createPart, type Part, type UIObject } from "#uikit";
import type { FriendInfo } from "./FriendModel";

/**
 * The values serve as tab index and as page of a row's `tabCtrl`, so they have to match the order
 * of `TABS`.
 */
export enum FriendEnterType {
  k_Game = 0,
  k_Recommend = 1,
  k_Apply = 2,
  k_Blacklist = 3,
}

const TABS = [
  { page: "FriendGameView", title: "friend_Game_title", red: "M_friend_isCanGet" },
  { page: "FriendRecommendView", title: "friend_Recommend_title" },
  { page: "FriendApplyView", title: "friend_Apply_title", red: "M_friend_isApplay" },
  { page: "FriendBlacklistView", title: "friend_Blacklist_title" },
] as const;

/**
 * Pages of the row's `rankCtrl`, from the top of the list. Later rows use "other".
 */
const PLACES = ["first", "second", "third"] as const;
const HEART_FLIGHT_SECONDS = 0.6;

/** Even with a high hat, the figures stay below the list's upper edge. */
const FIGURE_SCALE = 0.154;

/** Up to this many players leave room for the picture of a boat below them. */
const FEW = 2;

const model = () => ModelManager.FriendModel;

export class FriendMainView extends tabbedWindowOf("Friend/FriendMainView") {
  declare _args: TabArgs;
  override _rootDepth = LayerDepth.PopWindow;

  override init(args: TabArgs) {
    args.viewData = TABS;
  }

  override _initUI() {
    const { win, content, btn_refreshOrGet } = this.ui;
    this._pageNode = content;
    this._frame = win;
    this.moneyBar = BindManager.bindMoneyBar(win.ui.moneyComp);
    win.ui.closeButton.addClickListener(() => this.closeView());
    btn_refreshOrGet.addSingleTapListener(() => this.refreshOrGet());
    // Fills in the hearts and the button at once instead of waiting for the first event.
    this.friend_RecommendCd();
  }

  override _viewChangeCallBack() {
    // The shared button means something else on the recommended page, so its state is recomputed
    // with each change of tab.
    this.friend_RecommendCd();
  }

  private get showsRecommended() {
    return this.viewCtrl?.selectedIndex === FriendEnterType.k_Recommend;
  }

  private refreshOrGet() {
    if (!this.showsRecommended) {
      // Asks `hasHearts` and not `canDealHearts`: with the day's maximum reached, the tap still
      // goes out although the button is grey.
      if (model().hasHearts()) model().reqOneKeySendGotHeart();
      else RollTips.show(DynamicConfigData.Desc.friend_noHearts);
    } else if (model().getRecommendLeftTime() <= 0) model().reqRecommend(false);
    else RollTips.show(this.ui.txt_timeTip.text);
  }

  friend_RecommendCd() {
    const got = [model().getTodayGotHeart(), model().getTodayGotHeartMax()];
    this.ui.hearts.ui.txt_hearts.text = StringUtil.format(DynamicConfigData.Desc.friend_hearts, ...got);
    // Stops a running countdown before a new one may start, and ends it when the player has left
    // the recommended page.
    this.unschedule(this.tick);
    // Holds for the pages with hearts. On the recommended page `tick` overwrites it right below.
    this.ui.btn_refreshOrGet.grayed = !model().canDealHearts();
    if (!this.showsRecommended) return;
    this.schedule(this.tick, 1);
    this.tick();
  }

  friend_updatList() {
    // On the recommended page the countdown rules the button, so changes of hearts must not touch
    // it.
    if (!this.showsRecommended) this.friend_RecommendCd();
  }

  /**
   * An arrow function in a field, so that `schedule` and `unschedule` get the same reference with
   * `this` bound. It stops itself at 0, and its last text is what a tap during the wait shows.
   */
  private readonly tick = () => {
    const { friend_str1, friend_str2 } = DynamicConfigData.Desc;
    const left = model().getRecommendLeftTime();
    const isFree = left <= 0;
    this.ui.txt_timeTip.text = isFree ? friend_str1 : StringUtil.format(friend_str2, left);
    this.ui.btn_refreshOrGet.grayed = !isFree;
    if (isFree) this.unschedule(this.tick);
  };

  /**
   * Opening passes the view and restoring passes only its name, hence two handlers for the same
   * reaction.
   */
  view_open(_event: string, view: { _viewName: string }) {
    this.closeForChat(view._viewName);
  }

  view_restore(_event: string, name: string) {
    this.closeForChat(name);
  }

  private closeForChat(name: string) {
    if (name === ModuleId.Chat.view) this.closeView();
  }
}

/** The list of friends, and the base class of the other pages. */
export class FriendGameView extends tabPageOf("Friend/FriendGameFriendView") {
  override showMoneyType = this._commonMoneyType;
  readonly pageType: FriendEnterType = FriendEnterType.k_Game;
  /**
   * Undefined means that the players don't come from a relationship. Such a page has to override
   * `players` and `isListLoaded`, which rely on it.
   */
  readonly listType: RelationshipType | undefined = RelationshipType.Friend;
  readonly emptyText: keyof Texts = "friend_str4";
  /** As last drawn, by player id. */
  private readonly hearts = new Map<number, "none" | "give" | "collect">();

  override _initUI() {
    this.ui.list_info.setArrow({ bottomArrowp: this.ui.more });
    const button = this.emptyListButton();
    BindManager.bindEmptyList(this.ui.noFriend).setData(textOf(this.emptyText), button);
    this.setPages({ wayCtrl: button ? "button" : "none" });
    // Comes in addition to the request, because a list of friends or blocked players that is
    // already loaded isn't asked for again and would bring no event.
    this.refreshList();
    this.reqInit();
  }

  protected emptyListButton(): { title: string; go(): void } | undefined {
    const page = "FriendRecommendView";
    const go = () => ViewManager.open("FriendMainView", { page });
    return { title: textOf("friend_Recommend_title"), go };
  }

  ctrlViewChangeEnter() {
    // Changes nothing for friends once they are requested, but fetches applicants and proposals
    // again.
    this.reqInit();
  }

  override _onUIShowAgain() {
    this.reqInit();
  }

  reqInit() {
    model().reqFriendInfo(this.listType);
  }

  friend_updatList(_event: string, kind: RelationshipType) {
    if (kind === this.listType) this.refreshList();
  }

  protected players(): FriendInfo[] {
    const kind = this.listType!;
    // Entries without `playerInfo` can't be drawn and are left out.
    return model()
      .getPlayerKeyList(kind)
      .flatMap((id) => model().getPlayerMiniInfo(Number(id), kind)?.playerInfo ?? []);
  }

  protected isListLoaded() {
    return model().isListLoaded(this.listType!);
  }

  refreshList() {
    const players = this.players();
    // While the answer is still missing, the page must not claim that there is nobody.
    const isEmpty = players.length === 0 && this.isListLoaded();
    // Two players still count as "few", three as "many". A list that is still loading is "few" as
    // well.
    this.setPages({ dataCtrl: isEmpty ? "none" : players.length > FEW ? "many" : "few" });
    this.ui.list_info.fill(players, (row, player, index) => this.drawRow(row, player, index));
  }

  private drawRow(row: Part<"Friend/FriendRow">, player: FriendInfo, index: number) {
    const { playerHead, txt_rank, txt_name, txt_powerOrTip, txt_last_oneline } = row.ui;
    const { combat = "0", logoutMS, onlineFlag, playerId, serverId } = player;
    const isRanked = this.pageType === FriendEnterType.k_Game;
    // Index 0 gives "first" and index 3 finds no place and gives "other", as do all rows outside
    // the list of friends.
    row.setPages({ tabCtrl: this.pageType, rankCtrl: (isRanked && PLACES[index]) || "other" });
    row.setPages({ presence: onlineFlag ? "there" : "away" });
    // The first three rows show their place through `rankCtrl`, and the fourth begins with the
    // number 4.
    txt_rank.text = index < PLACES.length ? "" : String(index + 1);
    showPlayerHead(playerHead, { head: player.head, miniPlayer: player });
    BindManager.bindPlayerCell(playerHead).setPlayer(serverId, playerId);
    txt_name.text = displayName(player);
    txt_powerOrTip.text = MathUtil.toShortBigStr(combat);
    txt_last_oneline.text = model().getTimeFormat(logoutMS, onlineFlag);
    this.bindRowButtons(row, player);
  }

  protected bindRowButtons({ ui }: Part<"Friend/FriendRow">, player: FriendInfo) {
    const { flag, drugManorLevel } =
      model().getPlayerMiniInfo(player.playerId, RelationshipType.Friend) ?? {};
    const [canGet, canSend] = [model().checkFlagCanGet(flag), model().checkFlagCanSend(flag)];
    // Collecting goes first, so with both possible the first tap collects and the next one sends.
    const state = canGet ? "collect" : canSend ? "give" : "none";
    // The heart flies only when the state has changed since the last drawing: to the gold after
    // collecting, to the friend's head after sending. On the first drawing nothing is known and
    // nothing flies. The new state must be stored after this comparison.
    const before = this.hearts.get(player.playerId);
    if (before === "collect" && !canGet) this.flyHeart(ui.heart, IconFlyUtil.goldIcon);
    if (before === "give" && state === "none") this.flyHeart(ui.heart, ui.playerHead);
    this.hearts.set(player.playerId, state);
    ui.heart.setPages({ state });
    ui.heart.ui.iconMoney.url = ItemConfiger.getItemIconByCode(MoneyType.Gold, GameResType.Money);
    ui.heart.addClickListener(() => {
      if (canGet) model().reqAddOrDelete(true, RelationshipType.GotHeart, player);
      else if (canSend) model().reqAddOrDelete(true, RelationshipType.SendHeart, player);
      else RollTips.show(DynamicConfigData.Desc.friend_str8);
    });
    ui.icon_guild.addClickListener(() => {
      if (!ModuleUtil.moduleOpen(ModuleId.Territory.id)) return;
      // Checked after the player's own unlocking. A missing level or 0 means that the friend has
      // no manor to visit yet.
      if (!drugManorLevel) return RollTips.show(DynamicConfigData.Desc.manor_str1);
      ViewManager.open("ManorOtherView", { playerId: player.playerId, playerName: player.name });
      ViewManager.close("FriendMainView");
    });
  }

  private flyHeart(from: UIObject, to?: UIObject) {
    const { view } = this;
    // The view or the target may be gone by now, and then the flight is simply left out.
    if (!view || !to?.isValid) return;
    const heart = view.addChild(createPart("Friend/FlyingHeart"));
    // Both ends are converted from the screen to the view's own coordinates, as the heart is the
    // view's child.
    const start = view.globalToLocal(screenCenterOf(from));
    // Otherwise the flying heart would catch taps meant for the rows below.
    heart.touchable = false;
    // Makes the position refer to the heart's centre, matching the centres it flies between.
    heart.setPivot(0.5, 0.5, true);
    heart.setPosition(start.x, start.y);
    TweenUtil.moveTo(heart, {
      to: view.globalToLocal(screenCenterOf(to)),
      time: HEART_FLIGHT_SECONDS,
      ease: "quadIn",
      // Each flight creates its own part, which would stay in the view without this.
      onComplete: () => heart.dispose(),
    });
  }
}

export class FriendRecommendView extends FriendGameView {
  override readonly pageType = FriendEnterType.k_Recommend;
  override readonly listType = undefined;
  override readonly emptyText = "friend_str5";
  /**
   * Stands in for the model's loaded kinds, which don't cover proposals. It stays true from the
   * first event on.
   */
  private hasRecommended = false;

  override reqInit() {
    model().reqRecommend();
  }

  friend_recommendUpdate() {
    // The event also comes when a player is taken out, for instance after an application, so an
    // emptied list then shows its text.
    this.hasRecommended = true;
    this.refreshList();
  }

  protected override isListLoaded() {
    return this.hasRecommended;
  }

  protected override emptyListButton() {
    return undefined;
  }

  protected override players() {
    return model().recommondList;
  }

  protected override bindRowButtons({ ui }: Part<"Friend/FriendRow">, player: FriendInfo) {
    const { career, playerId: id, useAppearance } = player;
    const worn = playerRow({ id, miniPlayer: { career, useAppearance } });
    // The mount and the hidden weapon are set to 0 whatever `playerRow` returns.
    showPlayerBody(ui.figure, { ...worn, mount: 0, hiddenWeapon: 0 }, FIGURE_SCALE);
    ui.btn_add_friend.addClickListener(() =>
      model().reqAddOrDelete(true, RelationshipType.ApplyFriend, player),
    );
  }
}

export class FriendApplyView extends FriendGameView {
  override readonly pageType = FriendEnterType.k_Apply;
  override readonly listType = RelationshipType.BeAppliedFriend;
  override readonly emptyText = "friend_str6";

  protected override bindRowButtons({ ui }: Part<"Friend/FriendRow">, player: FriendInfo) {
    // Both buttons send the same kind: adding `BeAppliedFriend` accepts the application and
    // removing it refuses.
    const answer = (isWelcome: boolean) => () =>
      model().reqAddOrDelete(isWelcome, RelationshipType.BeAppliedFriend, player);
    ui.btn_add_friend.addClickListener(answer(true));
    ui.btn_refuse.addClickListener(answer(false));
  }
}

export class FriendBlacklistView extends FriendGameView {
  override readonly pageType = FriendEnterType.k_Blacklist;
  override readonly listType = RelationshipType.BlackList;
  override readonly emptyText = "friend_str7";

  override _initUI() {
    super._initUI();
    // After the base class, which sets up the empty list's part.
    this.ui.noFriend.icon = "ui://Friend/icon_blocked";
  }

  protected override emptyListButton() {
    // Without a button the base class sets `wayCtrl` to "none".
    return undefined;
  }

  protected override bindRowButtons({ ui }: Part<"Friend/FriendRow">, player: FriendInfo) {
    // Goes through a question first, and the row stays until the server confirms the release.
    ui.btn_refuse.addClickListener(() => model().askToUnblock(player));
  }
}
