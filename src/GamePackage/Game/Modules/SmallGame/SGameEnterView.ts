/*
 * Lets the player choose a level on a path of stations and start its game, both in an event and in
 * the trial game; `model.isAct()` tells which. The choice is kept in the model: select() stores it
 * there, and redraw() reads it back along with the progress and the open days. So whatever
 * changes, be it a win, a new day or the screen's size, a redraw is enough to bring the window up
 * to date.
 */
import { StringUtil, ViewManager } from "#core";
import { clamp, DynamicConfigData, type EventWindowArgs, ItemCell, PlayerFigure, upTo } from "#game";
import { KitEvent } from "#uikit";
import { globals } from "../../../../main/globals";
import type { Level } from "./Match3GameModel";
import { smallGameOf } from "./SmallGameWindow";

/** From the upper left corner of the chosen level's marker. */
const FIGURE_OFFSET = { x: 54, y: 26 };
/** Levels for which the path has room. */
const STATIONS = 7;

/** The level selection. In an event, each day unlocks a level. */
export class SGameEnterView extends smallGameOf("Match3Game/SGameEnterView") {
  override _preInit(args: EventWindowArgs) {
    super._preInit(args);
    // The base class assigns the trial game's model in its own _preInit(), so this must follow the
    // call above.
    this.backgroundPath = `Bg/${this.model.getContent()?.activeBg ?? "smallgameAutumn"}.jpg`;
  }

  override _initUI() {
    const { bgLoader, btn_chanllenge, btn_close, btn_test, timePill, txt_title } = this.ui;
    const { model } = this;
    bgLoader.url = this.backgroundPath;
    txt_title.text = model.getContent()?.gameName ?? DynamicConfigData.Desc.smallGame_herbs;
    btn_close.addClickListener(() => this.closeView());
    btn_chanllenge.addClickListener(() => this.challenge());
    btn_test.addClickListener(() => model.ReqSmallGamePass());
    // This button passes the level without a game, so it appears only in the trial game and
    // outside release builds.
    btn_test.visible = !model.isAct() && !globals.__IS_RELEASE__;
    // In the trial game, the player's appearance may not be known yet.
    if (model.isAct()) PlayerFigure.addOwnBody(this.ui.figure);
    if (model.isAct()) {
      model.setActKey();
      this.showTimeLeft(timePill.ui.lbl_time);
    } else {
      // Must come first, because showTrialTime() reads the remaining seconds at once.
      model.startRemain();
      this.showTrialTime(timePill.ui.lbl_time);
    }
    // Makes the first choice and draws the window, just as after a win.
    this.smallGame_Passed();
    // The levels' positions depend on the screen's height.
    this.view?.on(KitEvent.SizeChanged, () => this.redraw());
  }

  smallGame_Passed() {
    const { model } = this;
    const highest = model.getFightMaxLv();
    // If no row has this level, the choice is cleared, and challenge() has nothing to start.
    this.select(model.getRewardCfgs().find(({ level }) => level === highest));
    model.showRewards();
  }

  /** In the trial game, the player's data may arrive after the window has opened. */
  ModuleOpen_CheckFinish() {
    this.smallGame_Passed();
  }

  serverTime_crossDay() {
    // A new day shortens the waiting times and may open a level. The player's choice stays.
    this.redraw();
  }

  private select(row?: Level) {
    this.model.setCurConfig(row);
    this.redraw();
  }

  private challenge() {
    const { model } = this;
    const view = model.getGameViewName();
    if (!view || !model.curCfg || !model.isCanEnter(model.curCfg, true, true)) return;
    // The game must open in the same frame: _exit() looks a frame later whether to show the
    // rewards.
    this.closeView();
    // The arguments tell the game which activity it belongs to, and openEnterView() hands them
    // back on return.
    ViewManager.open(view, this._args);
  }

  private redraw() {
    const { btn_chanllenge, reward_list, txt_level } = this.ui;
    const { model } = this;
    const { smallGame_again, smallGame_level, smallGame_play, smallGame_tomorrow } = DynamicConfigData.Desc;
    const [chosen, passed] = [model.getCurLv(), model.getPassLevel()];
    const rows = model.getRewardCfgs();
    // The path shows the levels around the chosen one.
    const first = clamp(chosen - Math.ceil(STATIONS / 2), 0, Math.max(0, rows.length - STATIONS));
    // Places count from 1. With 12 levels and level 6 chosen, `first` is 6 - 4 = 2, so the
    // stations show levels 3 to 9 with the chosen one in the middle. Near the ends the clamp keeps
    // all stations in use.
    for (const place of upTo(STATIONS)) {
      const station = this.ui[`station${place as 1}`];
      // The index can't be negative, so at() doesn't count from the end. Past the last row it
      // gives undefined, and the station is hidden.
      const row = rows.at(first + place - 1);
      station.visible = !!row;
      if (!row) continue;
      // A level for day 5 has a wait of 2 on day 3. Zero or less leaves the label empty.
      const wait = row.openDays ? row.openDays - model.getOpenDay() : 0;
      const isOpen = model.isCanEnter(row);
      station.setPages({
        passType: row.level <= passed ? "passed" : isOpen ? "open" : "locked",
        selectType: row.level === chosen ? "chosen" : "other",
      });
      if (row.level === chosen)
        this.ui.figure.setPosition(station.x + FIGURE_OFFSET.x, station.y + FIGURE_OFFSET.y);
      station.text = String(row.level);
      station.ui.txt_wait.text = wait > 0 ? StringUtil.format(smallGame_tomorrow, wait) : "";
      station.addClickListener(() => model.isCanEnter(row, true, true) && this.select(row));
    }
    txt_level.text = chosen ? StringUtil.format(smallGame_level, chosen) : "";
    ItemCell.fill(reward_list, model.getConfigReward(model.curCfg));
    // Without a chosen level `chosen` is 0, which must not count as passed.
    const isPassed = chosen > 0 && chosen <= passed;
    this.setPages({ rewardType: isPassed ? "passed" : "open" });
    btn_chanllenge.text = isPassed ? smallGame_again : smallGame_play;
  }
}
