/*
 * Draws the research tree floor by floor, with a panel for the chosen node and a countdown for the
 * running research. Taps become requests to `ResearchModel`, whose `research_change` event redraws
 * the tree, while the request callbacks run `redraw` to restart the countdown. The countdown notes
 * the running level in `watched`, and a later `research_change` that finds this level finished
 * opens the result window. An offer of the card for automatic research waits in `isCardDue` until
 * that window is gone.
 */
import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  Alert,
  type AlertHandle,
  BindManager,
  DynamicConfigData,
  GameResType,
  GuildHelpType,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  PrivilegeAddType,
  RedManager,
  ResearchEffectType,
  RollTips,
  serverTime,
  showProgress,
  TimeLib,
  WXSubscribeType,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { nodeKey } from "./ResearchModel";
import { itemsFor, SPEED_UP_ITEM, speedUpResearch, speedUpResearchByVideo, videosLeft } from "./speedUps";

/** When this node is complete, the player is offered the card for automatic research. */
const MILESTONE = 1001;
/** In halves of the distance between neighbouring nodes. */
const WIDEST_LINK = 3;

const hasCard = () => ModelManager.PrivilegeModel.hadPrivilege(PrivilegeAddType.ResearchAuto);
const offerCard = () => ModuleUtil.openModule(ModuleId.ResearchCardView, false);

export class ResearchView extends windowOf("Research/ResearchView") {
  override _rootDepth = LayerDepth.PopWindow;
  override showMoneyType = [SPEED_UP_ITEM, { type: GameResType.Money, code: MoneyType.Crystal }];
  private readonly model = ModelManager.ResearchModel;
  /**
   * Filtering also drops the hole at element 0, so index 0 here is floor 1 and `drawFloor` adds 1
   * for display.
   */
  private readonly floors = this.model.getFloorData().filter((nodes) => nodes.length > 0);
  private chosen = 0;
  private wasMilestoneFull = this.model.getIsFullById(MILESTONE);
  private isCardDue = false;
  /** The running research, whose result will be shown when it ends. */
  private watched?: { id: number; level: number };
  private speedUpQuestion?: AlertHandle;

  /**
   * One function object for every use: `unschedule` needs the scheduled one, and `getLastResearch`
   * drops duplicates among its callbacks by identity.
   */
  private readonly redraw = this.whileOpen(() => this.drawCountdown());

  override _initUI() {
    const { showItemPanel, btn_speed, btn_video, btn_sharehelp, btn_one } = this.ui;
    const { research_notActive } = DynamicConfigData.Desc;
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    showItemPanel.ui.btn_upgrade.addSingleTapListener(() => this.research());
    showItemPanel.ui.btn_gray.addClickListener(() => RollTips.show(research_notActive));
    btn_speed.addClickListener(() => (this.speedUpQuestion = speedUpResearch(this.redraw)));
    btn_video.addSingleTapListener(() => speedUpResearchByVideo(this.redraw));
    btn_sharehelp.addSingleTapListener(() => this.askForHelp());
    btn_one.addClickListener(() => this.researchAll());
    ModelManager.PrivilegeModel.setIconAd(btn_video);
    this.drawCountdown();
    this.chooseFirstOpen();
  }

  /**
   * A reload replaces all data, so the choice starts afresh; otherwise the player's choice stays.
   * `takeCurrent` sends this event before it sets `nowData`, so the countdown is left to `redraw`,
   * run by a request's callback or the next tick.
   */
  research_change(_event: string, isReload?: boolean) {
    if (isReload) {
      this.watched = undefined;
      this.drawCountdown();
      this.chooseFirstOpen();
    } else this.choose(this.chosen);
    // Has to precede `view_close`, which holds the card offer back if this has opened the result
    // window.
    this.celebrate();
    const isFull = this.model.getIsFullById(MILESTONE);
    // Compares with the value at the previous event, so a node that stays full brings no further
    // offer. `||=` keeps an offer that is still waiting.
    this.isCardDue ||= isFull !== this.wasMilestoneFull && !hasCard();
    this.wasMilestoneFull = isFull;
    this.view_close();
  }

  /** A new privilege card may make the research faster. */
  research_attrChange() {
    this.drawChosen();
  }

  /**
   * While the result window is open the offer stays due, for a later call to make. The flag is
   * cleared before opening, so one offer isn't made twice.
   */
  view_close() {
    if (!this.isCardDue || ViewManager.isOpenView("ResearchEndView")) return;
    this.isCardDue = false;
    offerCard();
  }

  /**
   * `drawCountdown` calls this too, because the model raises `adTimes` after a video without
   * sending this event.
   */
  research_videoTimeChange() {
    const { btn_video } = this.ui;
    btn_video.text = `${videosLeft()}/${DynamicConfigData.t_ResearchConst[0].adTimes}`;
    btn_video.grayed = videosLeft() === 0;
  }

  private askForHelp() {
    ModelManager.GuildModel.askForHelp(GuildHelpType.Research, this.model.getLevelId(), this.redraw);
  }

  private celebrate() {
    const { watched } = this;
    // `watched.level` is the level being researched, and `getLevelById` counts finished ones:
    // while level 3 runs it gives 2, so nothing happens; once the result is in, it gives 3 and the
    // window opens.
    if (!watched || this.model.getLevelById(watched.id) < watched.level) return;
    this.watched = undefined;
    if (this.model.getIsFullById(this.chosen)) this.chooseFirstOpen();
    ViewManager.open("ResearchEndView", { ...watched, ...KEEP_OPENER_VISIBLE });
  }

  /**
   * Takes the first node below its maximum in floor order, even a locked one, or the very first
   * node if all are full. Counts on at least one floor.
   */
  private chooseFirstOpen() {
    const id = this.floors.flat().find((node) => !this.model.getIsFullById(node)) ?? this.floors[0][0];
    const floor = this.floors.findIndex((nodes) => nodes.includes(id));
    this.choose(id);
    // Aims one floor past the node's own, up to the last: of 10 floors, index 3 scrolls to 4 and
    // index 9 stays at 9.
    this.ui.list_research.scrollToView(Math.min(floor + 1, this.floors.length - 1));
  }

  private get isAllDone() {
    return this.floors.flat().every((node) => this.model.getIsFullById(node));
  }

  private choose(id: number) {
    this.chosen = id;
    this.setPages({ allDone: this.isAllDone ? "yes" : "no" });
    this.ui.list_research.fill(this.floors, (row, nodes, index) => this.drawFloor(row, nodes, index));
    this.drawChosen();
  }

  private drawFloor(row: Part<"Research/ResearchFloor">, nodes: number[], index: number) {
    const { model } = this;
    const below = this.floors[index + 1] ?? [];
    // A floor can have at most three nodes, and each node has three lines, one for each possible
    // place on the next floor.
    const items = [row.ui.item_1, row.ui.item_2, row.ui.item_3];
    row.setPages({ numCtrl: nodes.length - 1 });
    row.ui.txt_floor.text = StringUtil.format(DynamicConfigData.Desc.research_floor, index + 1);
    nodes.forEach((id, index) => {
      const item = items[index];
      this.drawNode(item, id);
      item.setPages({ selectedCtrl: id === this.chosen ? "yes" : "no" });
      item.addClickListener(() => this.choose(id));
      RedManager.register(nodeKey(id), item.ui.img_red);
      [item.ui.line1, item.ui.line2, item.ui.line3].forEach((line, to) => {
        // Both rows are centred, so the row lengths shift the distance. From a single node to two
        // below, the results are -1 (left) and 1 (right); 0 is straight down. From the first of
        // three to the last of three it is 4, which the style caps at `WIDEST_LINK`.
        const halfSteps = 2 * (to - index) + nodes.length - below.length;
        // The length check must come first: past the end `below[to]` is undefined and has no
        // config to read `lock` from. On the last floor `below` is empty, which hides all lines.
        line.visible =
          to < below.length && model.getConfigById(below[to]).lock.some((lock) => lock.id === id);
        line.setPages({
          styleCtrl: Math.min(Math.abs(halfSteps), WIDEST_LINK),
          dirCtrl: halfSteps < 0 ? "left" : "right",
          activeCtrl: model.getIsFullById(id) ? "yes" : "no",
        });
      });
    });
  }

  private stateOf(id: number) {
    return this.model.getIsFullById(id) ? "full" : this.model.getIsUnlockedById(id) ? "open" : "locked";
  }

  private drawNode(item: Part<"Research/ResearchNode">, id: number) {
    const { model } = this;
    const { pg_exp, loader_type, txt_name } = item.ui;
    const level = model.getLevelById(id);
    const isRunning = model.getSecById(id) > serverTime();
    item.setPages({ stateCtrl: this.stateOf(id), timeCtrl: isRunning ? "runs" : "rests" });
    txt_name.text = model.getConfigById(id).name;
    showProgress(pg_exp, level, model.getMaxLevelById(id));
    // At level 0 the icon is that of level 1, the first one to be gained.
    loader_type.url = `UI/Research/research_icon${model.getAttrConfigById(id, level || 1)?.icon}.png`;
  }

  /**
   * Undefined at the maximum level. While a level is running this is that same level, since only
   * finished ones count.
   */
  private get nextLevel() {
    return this.model.getAttrConfigById(this.chosen, this.model.getLevelById(this.chosen) + 1);
  }

  private drawChosen() {
    const { model, chosen: id, nextLevel } = this;
    const panel = this.ui.showItemPanel;
    const { btn_gray, btn_upgrade, seal, txt_lockDes, txt_effect1, txt_effect2, txt_time, showItem } =
      panel.ui;
    const level = model.getLevelById(id);
    const state = this.stateOf(id);
    const isSingle = state === "open" && model.getMaxLevelById(id) === 1;
    panel.setPages({ stateCtrl: isSingle ? "single" : state, begun: level > 0 ? "yes" : "no" });
    this.drawNode(showItem, id);
    this.ui.txt_title.text = model.getConfigById(id).name;
    txt_lockDes.text = model.getUnlockDes(id);
    // At level 0 both texts describe level 1. At the maximum, `describe` finds no row for the
    // second and returns an empty text.
    txt_effect1.text = model.describe(id, level || 1);
    txt_effect2.text = model.describe(id, level + 1);
    btn_gray.visible = state === "locked";
    btn_upgrade.visible = state === "open";
    BindManager.bindCompletionSeal(seal).setData(state === "full", id);
    this.drawButton();
    if (!nextLevel) return;
    const speed =
      model.getAttrByType(ResearchEffectType.ResearchTime) +
      ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.ResearchReduceTime);
    // `time` is in minutes and `speed` in ten-thousandths; the bonuses are added up and divide the
    // time. With a time of 30 and bonuses of 2000 and 3000, 1800 / 1.5 gives 1200 seconds.
    txt_time.text = TimeLib.getTimeFormatOneDay3(Math.ceil((60 * nextLevel.time) / (1 + speed / 10_000)));
    BindManager.bindCostButton(btn_upgrade).setData(nextLevel.cost[0]);
  }

  /** The chosen research has just ended. Until its result arrives, the button shows the price of the finished level. */
  private get isResultDue() {
    return this.model.getSecById(this.chosen) > 0 && this.model.getTimeLeft() === 0;
  }

  private drawButton() {
    this.ui.showItemPanel.ui.btn_upgrade.grayed =
      !this.nextLevel || this.model.getTimeLeft() > 0 || this.isResultDue;
  }

  private research() {
    const { PlayerModel } = ModelManager;
    // Checked again here because the countdown redraws the button only once a second, so the time
    // may have run out since.
    if (!this.nextLevel || this.isResultDue) return;
    PlayerModel.wxSubscrip(WXSubscribeType.ResearchFinish);
    if (!PlayerModel.isCostEnough(this.nextLevel.cost)) return;
    // The callback runs after the model has stored the new record, so `redraw` finds it in
    // `nowData` and starts the countdown.
    this.model.reqResearch(
      this.chosen,
      this.whileOpen(() => this.redraw()),
    );
  }

  private researchAll() {
    if (this.isAllDone) RollTips.show(DynamicConfigData.Desc.research_allDone);
    else if (hasCard()) ViewManager.open("ResearchAutoView", KEEP_OPENER_VISIBLE);
    else offerCard();
  }

  private drawCountdown() {
    const { model } = this;
    const left = model.getTimeLeft();
    // Taps, replies and the timer all lead here. Without this, each extra call would start another
    // chain of ticks beside the running one.
    this.unschedule(this.redraw);
    this.setPages({ timeCtrl: left > 0 ? "runs" : "rests" });
    this.research_videoTimeChange();
    this.drawButton();
    // Once the time is over, there is nothing left to shorten, so an open question is closed.
    if (left === 0 && this.speedUpQuestion) Alert.close(this.speedUpQuestion[1]);
    // The server may have a result that the player hasn't seen yet.
    if (!model.nowData || left === 0) return model.getLastResearch(this.redraw);
    const { id, level } = model.nowData;
    this.watched = { id, level };
    // The ticks go on only while time is left. At 0 `redraw` is handed to `getLastResearch`
    // instead, which calls it once a result has arrived.
    this.scheduleOnce(this.redraw, 1);
    this.ui.btn_sharehelp.grayed = !ModelManager.GuildModel.canAskForHelp(
      GuildHelpType.Research,
      model.getLevelId(),
    );
    this.ui.txt_researching.text = model.getConfigById(id).name;
    this.ui.txt_countdwon.text = TimeLib.getTimeFormatOneDay3(left);
    BindManager.bindCostButton(this.ui.btn_speed).setData({ ...SPEED_UP_ITEM, amount: itemsFor(left) });
  }
}
