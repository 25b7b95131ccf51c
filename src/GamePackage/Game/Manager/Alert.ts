import { type AlertOptions, Dispatcher, FileCacheManager, UIDUtil, type View, ViewManager } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";
import type { ResEntry } from "../Types/ResEntry";
import type { ShownMoney } from "../UI/Global/MoneyBar";
import { TimeLib } from "../Utils/TimeLib";

const VIEW_OF_KIND = { default: "AlertView", cost: "AlertViewCost", input: "AlertInputComfirmView" };
type Kind = keyof typeof VIEW_OF_KIND;

/** A question to the player. With a price it is a cost alert, with `input` one whose answer has to be typed. */
export interface Question extends AlertOptions {
  key?: Kind;
  /** The screen that it is about: without that there is nothing left to ask. */
  about?: View;
  checkTxt?: string;
  /** Under this key a ticked box and "yes" silence it for the rest of the day. */
  alertType?: string;
  /** "no" lets touches beside a cost or input alert through. */
  swallow?: "yes" | "no";
  cost?: readonly ResEntry[];
  /** Shows `cost` below the text. */
  needCostBar?: boolean;
  noHasNum?: boolean;
  onlyHasNum?: boolean;
  /** The moneys that are shown above the frame. */
  costType?: readonly ShownMoney[];
  /** A small line below the text of a cost alert. */
  hintEx?: string;
  /** The text has a "%s" for the digits that are to be typed. */
  input?: boolean;
}

export type AlertHandle = [view: View, viewName: string];

/** Asks the player and waits for the answer. Several alerts may be open at once, each under a name of its own. */
export class Alert {
  private static readonly open = new Map<string, View>();

  /**
   * The answer is the new alert with its name; only the view where one of this `id` is open already; nothing when the
   * player has silenced it. Who must act then too asks `shouldTodayAlert` first.
   */
  static show(question: string | (Question & { id?: undefined })): AlertHandle | undefined;
  static show(question: Question): AlertHandle | View | undefined;
  static show(question: string | Question) {
    const options: Question = typeof question === "string" ? { text: question } : question;
    if (options.alertType && !Alert.shouldTodayAlert(options.alertType)) return undefined;
    const { id = UIDUtil.getUID(), title = DynamicConfigData.Desc.common_tips } = options;
    const className = VIEW_OF_KIND[kindOf(options)];
    const viewName = className + id;
    ViewManager.lastAlertId = id;
    const known = Alert.open.get(viewName);
    if (known) return known;
    const view = ViewManager.openByName(viewName, { ...options, id, title, className, viewName });
    if (!view) return undefined;
    Alert.open.set(viewName, view);
    return [view, viewName];
  }

  /** A question with a box that silences it for the day; the answer is then yes without asking. */
  static confirmUnlessMuted(alertType: string, question: Omit<Question, "id">, onYes: () => void) {
    if (!Alert.shouldTodayAlert(alertType)) onYes();
    else Alert.show({ type: "yes_no", check: true, ...question, alertType, onYes: () => onYes() });
  }

  /** None of the alert's callbacks runs. */
  static close(viewName: string) {
    const view = Alert.open.get(viewName);
    if (view) ViewManager.close(viewName, false, view);
  }

  static closeAll() {
    for (const viewName of [...Alert.open.keys()]) Alert.close(viewName);
  }

  static isShowView() {
    return Alert.open.size > 0;
  }

  /** Forgets an alert without closing it. */
  static clearDict(viewName: string) {
    Alert.open.delete(viewName);
  }

  /** Every alert reports here when it ends, whoever has ended it. */
  static ended(viewName: string) {
    Alert.clearDict(viewName);
    const { PlayerModel } = ModelManager;
    if (!PlayerModel?.TipsNotifyId || PlayerModel.TipsNotifyId[1] !== viewName) return;
    PlayerModel.TipsNotifyId = false;
    Dispatcher.dispatchEvent("tips_notify_close");
  }

  static setTodayNoAlert(key: string) {
    FileCacheManager.setIntForKey(key, TimeLib.getTotalDays());
  }

  static shouldTodayAlert(key: string) {
    return FileCacheManager.getIntForKey(key, -1) !== TimeLib.getTotalDays();
  }
}

function kindOf({ cost, costType, input, key = "default" }: Question): Kind {
  if (cost || costType) return "cost";
  return input ? "input" : key;
}
