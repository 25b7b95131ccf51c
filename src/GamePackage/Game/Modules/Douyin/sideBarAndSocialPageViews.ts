/*
 * Two windows that send the player out of the game and hand out a reward for it afterwards. Both
 * display the task state from DouyinModel as a page of c1, leave claims to the model, and redraw
 * when a claim succeeds.
 */
import { LayerDepth } from "#core";
import { DynamicConfigData, ItemCell, ModelManager, RedManager, ShareData, TaskState, windowOf } from "#game";
import { SDKUtil } from "#login";
import { globals } from "../../../../main/globals";

/**
 * Keys of the t_Douyin rows that hold the two windows' rewards.
 */
const SIDE_BAR = 1;
const SOCIAL_PAGE = 2;

/** Opens the app's side bar, and rewards players who come back from there. */
export class DouyinView extends windowOf("Douyin/DouyinView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.DouyinModel;

  override _initUI() {
    const { btn_go, list } = this.ui.win.ui;
    this.model.markShown();
    // The player may have come back from the side bar since the last check, so the scene is asked
    // for again, and the state redrawn if it matches.
    this.model.checOpen(this.whileOpen(() => this.showState()));
    this.showState();
    ItemCell.fill(list, DynamicConfigData.t_Douyin[SIDE_BAR].reward);
    RedManager.register("M_DOUYIN_REWARD", btn_go.ui.img_red);
    btn_go.addClickListener(() => this.go());
  }

  private showState() {
    this.ui.win.setPages({ c1: this.model.getStatus() });
  }

  private go() {
    const showState = this.whileOpen(() => this.showState());
    // Read once, so a claim that changes the status can't lead into the second branch.
    const state = this.model.getStatus();
    if (state === TaskState.Ready) this.model.reqGetReward(showState);
    if (state === TaskState.Open) this.model.openDouyin(this.whileOpen(() => this.closeView()));
  }
}

/** Opens the game's social page, and rewards players who have visited it. */
export class FacebookView extends windowOf("Douyin/FacebookView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.DouyinModel;

  override _initUI() {
    const { btn_go, btn_getReward, list } = this.ui.win.ui;
    RedManager.register("M_FACEBOOK_DO", btn_go.ui.img_red);
    RedManager.register("M_FACEBOOK_REWARD", btn_getReward.ui.img_red);
    ItemCell.fill(list, DynamicConfigData.t_Douyin[SOCIAL_PAGE].reward);
    btn_go.addClickListener(() => this.visit());
    btn_getReward.addClickListener(() => this.model.reqGetReward3(this.whileOpen(() => this.showState())));
    this.showState();
  }

  private showState() {
    this.ui.win.setPages({ c1: this.model.getFacebookStatus() });
  }

  private visit() {
    const { fackbookUrl } = ShareData;
    // Agents without an address of their own get the default one.
    SDKUtil.openURL(fackbookUrl[globals.__AGENT_CODE__] ?? fackbookUrl.defaultAgent);
    // Opening the page already counts as the visit, so the reward can be claimed when the window
    // is opened again.
    this.model.markVisited();
    this.closeView();
  }
}
