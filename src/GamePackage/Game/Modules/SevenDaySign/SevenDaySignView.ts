/*
 * Shows the week's prizes and which of them are signed, due or still to come. Opening the window
 * starts the model's timer for the automatic sign-in; the button does the same at once or, after
 * that, closes the window. The model holds the day and the status, and the window redraws from
 * them when a reply or a new day arrives.
 */
import { StringUtil } from "#core";
import {
  ActivityType,
  BindManager,
  clamp,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  PlayerFigure,
  RollTips,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { LAST_DAY } from "./SevenDaySignModel";

/**
 * Only the first reward of a day is named, with its amount if there is more than one.
 */
function prizeOf(day: number) {
  const { code, type, amount } = DynamicConfigData.t_Sign[day].reward[0];
  const name = ItemConfiger.getItemNameByCode(code, type);
  return amount > 1 ? StringUtil.format(DynamicConfigData.Desc.sign_prize, name, amount) : name;
}

/** Seven lanterns along a mountain path. Opening the window is enough to sign in. */
export class SevenDaySignView extends windowOf("SevenDaySign/SevenDaySignView") {
  protected override backgroundPath = "Bg/SevenDaySign.jpg";
  private readonly model = ModelManager.SevenDaySignModel;
  /**
   * Set between the tap and the next day, so that a second tap closes the window even if the reply
   * is slow or never comes.
   */
  private hasTapped = false;

  override _initUI() {
    const { ui } = this;
    ui.blackbg.url = this.backgroundPath;
    // So that taps don't reach the screen below.
    ui.blackbg.addClickListener(() => {});
    for (const [i, cell] of this.cells.entries()) {
      this.showPrize(cell.ui, i + 1);
      cell.addClickListener(() => RollTips.show(DynamicConfigData.Desc.sign_day_get));
    }
    this.showSeventh();
    this.showToday();
    ui.btn_sure.addClickListener(() => this.sign());
    this.model.signSoon();
  }

  private sign() {
    if (this.model.status || this.hasTapped) return this.closeView();
    this.hasTapped = true;
    // Also cancels the waiting timer, so the tap and the automatic sign-in don't both send a
    // request.
    this.model.reqDaySign();
  }

  /** A new day may begin while the window is open. */
  Activity_UpdateData(_event: string, { type }: Pushes["Activity_UpdateData"]) {
    if (type !== ActivityType.SevenDaySign) return;
    // Otherwise the first tap of the new day would close the window instead of signing in.
    this.hasTapped = false;
    this.showToday();
    this.model.signSoon();
  }

  override _exit() {
    // While this is true, the model doesn't open the window by itself.
    this.model.isOpen = false;
  }

  /**
   * Without the seventh day, which has its own parts and is drawn separately.
   */
  private get cells() {
    const { day1, day2, day3, day4, day5, day6 } = this.ui.way.ui;
    return [day1, day2, day3, day4, day5, day6];
  }

  private showPrize({ lamp, txt_day, txt_name }: Part<"SevenDaySign/SignDay">["ui"], day: number) {
    const { code, type } = DynamicConfigData.t_Sign[day].reward[0];
    lamp.ui.icons.url = ItemConfiger.getItemIconByCode(code, type);
    txt_day.text = StringUtil.format(DynamicConfigData.Desc.sign_day, day);
    txt_name.text = prizeOf(day);
  }

  private showSeventh() {
    const { seventh, prize } = this.ui.way.ui;
    const playerCell = BindManager.bindPlayerCell(seventh.ui.icons);
    playerCell.showOwn();
    playerCell.setHeadFrame(
      ItemConfiger.getInfoByCode(DynamicConfigData.t_Sign[LAST_DAY].reward[0].code)?.icon,
    );
    seventh.ui.txt_day.text = StringUtil.format(DynamicConfigData.Desc.sign_day, LAST_DAY);
    prize.ui.txt_name.text = prizeOf(LAST_DAY);
  }

  private showToday() {
    const { day, status } = this.model;
    const { way, btn_sure } = this.ui;
    for (const [i, cell] of this.cells.entries()) {
      const isToday = i + 1 === day;
      // On day 3 before signing, cells 1 and 2 are "signed", 3 is "today" and 4 to 6 are "later".
      // Once signed, 3 becomes "signed" too.
      const state = i + 1 < day || (isToday && status) ? "signed" : isToday ? "today" : "later";
      cell.setPages({ c1: state });
      cell.ui.lamp.setPages({ state });
    }
    // The model's day is 0 before any data and can pass 7, but the pages of the path run from 0 to
    // 6.
    const shownDay = clamp(day, 1, LAST_DAY);
    way.setPages({ at: shownDay - 1, stateCtrl: day === LAST_DAY && !status ? "today" : "later" });
    way.ui.seventh.setPages({ state: day === LAST_DAY && status ? "signed" : "hung" });
    if (day === LAST_DAY && !status) way.play("t0");
    const { sign_tomorrow, sign_done } = DynamicConfigData.Desc;
    btn_sure.setPages({ state: status ? "signed" : "due" });
    btn_sure.text = day < LAST_DAY ? sign_tomorrow : sign_done;
    PlayerFigure.addOwnBody(way.ui.figure);
  }

  SevenDaySign_signed() {
    this.showToday();
    // On day 7 the index is 6, past the six cells, so no cell plays and only the path does.
    this.cells.at(this.model.day - 1)?.play("light");
    this.ui.way.play("signed");
  }
}
