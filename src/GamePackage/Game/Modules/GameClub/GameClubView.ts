/*
 * Fills the club window and keeps the platform's buttons in step with it. The window has an
 * official page and a club page, and the club page has its own tabs for newcomers, activities,
 * tasks and posts. Changes of page, tab, join state or window order end in updateGameClubState,
 * which shows or hides the platform's buttons. Pages and tabs also store what the player has seen,
 * after which the model checks the red dots again. The model's event gameClub_taskUpdate redraws
 * the tasks after a report or a claimed reward.
 */
import { FileCacheManager, LayerDepth } from "#core";
import {
  byUrgency,
  clubButtonOver,
  DateUtil,
  DynamicConfigData,
  GlobalUtil,
  ItemCell,
  ModelManager,
  type RedKey,
  RedManager,
  RollTips,
  showGoal,
  TaskState,
  windowOf,
} from "#game";
import type { ClubButton } from "#host";
import { escapeMarkup, type ListOf, type Part } from "#uikit";
import { clubContent, type HotPost, newsTimeOf, pictureOf } from "./clubContent";
import { LAST_SEEN_KEY } from "./GameClubModel";

/**
 * The numbers go to setPages as pages of the window's typeCtrl, so they have to match the layout.
 */
enum Page {
  Club = 0,
  Official = 1,
}

/**
 * Pages of the club panel's own typeCtrl. The tabs stand in another order on screen, which
 * listTabs decides, so a value here isn't an index in the list.
 */
enum Tab {
  Activities = 0,
  Newcomers = 1,
  Tasks = 2,
  Posts = 3,
}

/**
 * An entry that isn't listed gets no button at all, so the positions of those after it move up.
 */
interface TabEntry<Kind> {
  kind: Kind;
  title: keyof Texts;
  red: RedKey;
  isListed: boolean;
}

/** More wouldn't fit. */
const POSTS = 3;
/** Seconds. The platform's buttons can only be placed after the opening animation. */
const OPENING_TIME = 0.5;

/** News, tasks with rewards, and buttons that open the club. */
export class GameClubView extends windowOf("GameClub/GameClubView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GameClubModel;
  private readonly content = clubContent();
  /**
   * The list may be an array or a record, and Object.values takes both. Of five published posts
   * the first three stay; without any, the tab for posts isn't listed.
   */
  private readonly posts = Object.values(this.content.hotPost?.list ?? {}).slice(0, POSTS);
  private page = Page.Club;
  private tab = Tab.Tasks;
  /** Drawn over the game by the platform. */
  private clubButton?: ClubButton;
  /**
   * Empty until layButtons has run, so changes of page or tab before that have nothing to toggle
   * here.
   */
  private postButtons: ClubButton[] = [];
  /** While an alert covers their place. */
  private hideGameClubBtn = false;

  private get panel() {
    return this.ui.win.ui.gameClubPanel.ui;
  }

  override _initUI() {
    const { account, btn_close, loader_banner2 } = this.ui.win.ui;
    const { btn_getReward, btn_go, list_reward, loader_index, loader_new } = this.panel;
    const { gameCircleBanner, homePage, officialAccountBanner } = this.content;
    // While this is set, the model asks the platform for new club data whenever the player returns
    // to the app.
    this.model.setIsOpen(true);
    btn_close.addClickListener(() => this.closeView());
    account.ui.btn_copy.addClickListener(() => {
      const { GameClub_account, GameClub_copied } = DynamicConfigData.Desc;
      void GlobalUtil.copyTextToClipboard(GameClub_account, () => RollTips.show(GameClub_copied));
    });
    btn_getReward.addClickListener(() => this.claimJoining());
    RedManager.register("GameClub_joinReward", btn_getReward.ui.img_red);
    RedManager.register("GameClub_task", btn_go.ui.img_red);
    loader_new.url = pictureOf(gameCircleBanner?.image_name);
    loader_index.url = pictureOf(homePage?.image_name) || "Bg/gameClub_main.png";
    loader_banner2.url = pictureOf(officialAccountBanner?.image_name);
    ItemCell.fill(list_reward, this.model.joinTask.reward);
    this.listTabs();
    this.refreshTaskList();
    this.panel.list_hot.fill(this.posts, (row, post) => this.drawPost(row, post));
    this.showPage(Page.Club);
    // No page shows the news about the players' chat group, so their red dot would never go out.
    this.markSeen(LAST_SEEN_KEY.qq, newsTimeOf(this.content.qqGroupBanner));
    this.scheduleOnce(() => this.layButtons(), OPENING_TIME);
  }

  /**
   * The first entry is undefined if the window closes before layButtons has made the button.
   */
  override _exit() {
    this.model.setIsOpen(false);
    for (const button of [this.clubButton, ...this.postButtons]) button?.destroy();
  }

  // Pages and tabs

  private listTabs() {
    const { gameCircleBanner, homePage, officialAccountBanner } = this.content;
    const pages: TabEntry<Page>[] = [
      {
        kind: Page.Official,
        title: "GameClub_desc3",
        red: "GameClub_Official",
        isListed: !!officialAccountBanner?.image_name,
      },
      {
        kind: Page.Club,
        title: "GameClub_desc1",
        red: "GameClub_Main",
        isListed: !!gameCircleBanner?.image_name,
      },
    ];
    // The order here is the order on screen. With everything published, Newcomers has index 0,
    // Activities 1, Tasks 2 and Posts 3.
    const tabs: TabEntry<Tab>[] = [
      {
        kind: Tab.Newcomers,
        title: "GameClub_desc5",
        red: "GameClub_joinReward",
        isListed: !!gameCircleBanner?.image_name,
      },
      {
        kind: Tab.Activities,
        title: "GameClub_desc4",
        red: "GameClub_Circle",
        isListed: !!homePage?.image_name,
      },
      { kind: Tab.Tasks, title: "GameClub_desc6", red: "GameClub_task", isListed: true },
      { kind: Tab.Posts, title: "GameClub_desc7", red: "GameClub_hot", isListed: this.posts.length > 0 },
    ];
    const { list_tab } = this.ui.win.ui;
    fillTabs(list_tab, pages, (page) => this.showPage(page));
    // Replaces the selection of index 0 made by fillTabs. The club stands last, so with both pages
    // listed this gives 1, matching the page that _initUI shows.
    list_tab.selectedIndex = list_tab.numItems - 1;
    // The tasks are listed in every case, so there is a first entry even if the operators have
    // published nothing.
    const [first] = fillTabs(this.panel.list_tab1, tabs, (tab) => this.showGameClubTab(tab));
    this.showGameClubTab(first.kind);
  }

  showPage(page: Page) {
    this.page = page;
    this.ui.win.setPages({ typeCtrl: page });
    // The model compares this day with today, so the official page's red dot goes out now and can
    // light again tomorrow.
    if (page === Page.Official) this.saveDay(LAST_SEEN_KEY.official);
    this.updateGameClubState();
  }

  showGameClubTab(tab: Tab) {
    this.tab = tab;
    this.ui.win.ui.gameClubPanel.setPages({ typeCtrl: tab });
    // The popup at login counts from this day. With an interval of 3 and a visit on day 100, it is
    // due on days 103 and 106, but not again on day 100.
    this.saveDay(LAST_SEEN_KEY.opened);
    // Opening the tab is enough for the posts. The news on the activities tab counts as seen only
    // when a platform button is tapped there.
    if (tab === Tab.Posts) this.markSeen(LAST_SEEN_KEY.hot, newsTimeOf(this.content.hotPost));
    this.checkShowGameClubBtn();
  }

  private saveDay(key: string) {
    this.markSeen(key, DateUtil.getOppostieDays());
  }

  /**
   * A banner that isn't announced has no news time and is stored as 0. If it is later announced
   * with time 7, that differs from 0 and lights the red dot. The model checks the dots even if the
   * stored value was already right.
   */
  private markSeen(key: string, value = 0) {
    if (FileCacheManager.getIntForKey(key, 0) !== value) FileCacheManager.setIntForKey(key, value);
    this.model.redCheck();
  }

  // Tasks

  gameClub_taskUpdate() {
    this.refreshTaskList();
  }

  refreshTaskList() {
    const { model } = this;
    // The join task has its own button on the panel. The filter also makes a new array, so sorting
    // it doesn't reorder the model's data.
    const tasks = model.tasks.filter((task) => task !== model.joinTask);
    this.panel.list_task.fill(
      tasks.sort((a, b) => byUrgency(model.progressOf(a), model.progressOf(b))),
      (row, task) => this.drawTask(row, task),
    );
    // The same update may have changed the join task, on which the button to the club depends.
    this.checkShowGameClubBtn();
  }

  private drawTask(row: Part<"GameClub/ClubTaskRow">, task: Tables["t_GameCommunityTask"]) {
    const { btn_get, list_reward, pg_num, txt_title } = row.ui;
    const { count, desc, recordId, reward } = task;
    const state = this.model.progressOf(task);
    txt_title.text = desc;
    row.setPages({ stateCtrl: state });
    ItemCell.fill(list_reward, reward);
    // The platform's count can go beyond the goal: 7 likes for a goal of 5 show as 5 of 5. A task
    // without a record shows 0.
    showGoal(pg_num, Math.min(this.model.taskRecords[recordId]?.value ?? 0, count), count);
    btn_get.touchable = state === TaskState.Ready;
    btn_get.addClickListener(() => this.model.reqGameClubGetReward(recordId));
  }

  getJoinState() {
    return this.model.progressOf(this.model.joinTask);
  }

  private claimJoining() {
    // While the join task is still open, a tap shows a message and no request is sent.
    if (this.getJoinState() === TaskState.Open) RollTips.show(DynamicConfigData.Desc.Roll_Tip9);
    else this.model.reqGameClubGetReward(this.model.joinTask.recordId);
  }

  private drawPost(row: Part<"GameClub/PostRow">, { author, head_image, image_name, title = "" }: HotPost) {
    row.setPages({ title: title ? "some" : "none" });
    // Titles and author names are published text, so characters that would be read as markup are
    // escaped.
    row.ui.txt_title.text = escapeMarkup(title);
    row.ui.heroCell.ui.iconLoader.url = pictureOf(head_image);
    row.ui.txt_playerName.text = escapeMarkup(author);
    row.ui.loader_banner.url = pictureOf(image_name);
  }

  // The platform's buttons

  private layButtons() {
    this.clubButton = clubButtonOver(this.panel.btn_go);
    this.clubButton?.onTap?.(() => {
      // This isn't a retry, so it does nothing within five seconds of the last request, and a
      // refusal leads on to asking for permission.
      this.model.getGameClubData();
      this.markShownNewsSeen();
    });
    // Rows and posts have the same order because the list was filled from this.posts. A button
    // that couldn't be made is left out by the empty array.
    this.postButtons = this.panel.list_hot.getRows().flatMap(({ ui }, i) => {
      return this.createWxButton(ui.btn_go, this.posts[i].post_id) ?? [];
    });
    // Page, tab or top window may have changed during the delay, so the new buttons get the
    // present state at once.
    this.updateGameClubState();
  }

  private createWxButton(over: Parameters<typeof clubButtonOver>[0], post: string) {
    const button = clubButtonOver(over, { openlink: post, hasRedDot: false });
    button?.onTap?.(() => this.markShownNewsSeen());
    return button;
  }

  /**
   * Several tabs share the button to the club, so the open tab decides what was seen: for tasks
   * the day, for activities the time of the banner. On the other tabs nothing is stored.
   */
  markShownNewsSeen() {
    if (this.tab === Tab.Tasks) this.saveDay(LAST_SEEN_KEY.tasks);
    if (this.tab === Tab.Activities)
      this.markSeen(LAST_SEEN_KEY.circle, newsTimeOf(this.content.gameCircleBanner));
  }

  view_open() {
    this.updateGameClubState();
  }

  view_change() {
    this.updateGameClubState();
  }

  /**
   * The model sends this before its alert about the missing permission, and gameClub_showBtn when
   * that alert closes.
   */
  gameClub_hideBtn() {
    this.hideGameClubBtn = true;
    this.updateGameClubState();
  }

  gameClub_showBtn() {
    this.hideGameClubBtn = false;
    this.updateGameClubState();
  }

  checkShowGameClubBtn() {
    const state = this.getJoinState();
    this.ui.win.ui.gameClubPanel.setPages({ stateCtrl: state });
    // Newcomers see the button only until they have joined; on the other tabs it stays. This must
    // come before updateGameClubState, which reads the visibility for the platform's button.
    this.panel.btn_go.visible = this.tab !== Tab.Newcomers || state === TaskState.Open;
    this.updateGameClubState();
  }

  /** The platform's buttons would also cover windows in front of this one. */
  private updateGameClubState() {
    const isOnTop = ModelManager.GuideModel.getTopView()?.window === this && !this.hideGameClubBtn;
    const isClub = isOnTop && this.page === Page.Club;
    toggle(this.clubButton, isClub && this.panel.btn_go.visible);
    for (const button of this.postButtons) toggle(button, isClub && this.tab === Tab.Posts);
  }
}

/**
 * Returns the listed entries in their order on screen, so that the caller can open the first one
 * itself.
 */
function fillTabs<Kind>(
  list: ListOf<"UIPublic/Chip">,
  entries: TabEntry<Kind>[],
  open: (kind: Kind) => void,
) {
  const listed = entries.filter(({ isListed }) => isListed);
  list.fill(listed, (button, { kind, red, title }) => {
    button.text = DynamicConfigData.Desc[title];
    RedManager.register(red, button.ui.img_red);
    button.addClickListener(() => open(kind));
  });
  list.selectedIndex = 0;
  return listed;
}

/**
 * The button is undefined before layButtons has run, or if none could be made.
 */
function toggle(button: ClubButton | undefined, isShown: boolean) {
  if (isShown) button?.show();
  else button?.hide();
}
