import { type AlertOptions, Dispatcher, FileCacheManager, UIDUtil, type View, ViewManager } from "#core";
import { RPCReq } from "#net";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";
import type { ResEntry } from "../Types/ResEntry";
import type { ShownMoney } from "../UI/Global/MoneyBar";
import { TimeLib } from "../Utils/TimeLib";

const VIEW_OF_KIND = { default: "AlertView", cost: "AlertViewCost", input: "AlertInputComfirmView" };
type Kind = keyof typeof VIEW_OF_KIND;

export interface Question extends AlertOptions {
  key?: Kind;
  /** When this screen closes, an alert with only text closes too. */
  about?: View;
  checkTxt?: string;
  /** Key under which "don't ask again today" is stored, if the player ticks the box and confirms. */
  alertType?: string;
  /** "no": touches outside the alert reach the screens behind it. Only for alerts with a price or an input field. */
  swallow?: "yes" | "no";
  cost?: readonly ResEntry[];
  /** Shows `cost` below the text. */
  needCostBar?: boolean;
  noHasNum?: boolean;
  onlyHasNum?: boolean;
  /** Shown in the currency bar above the frame. */
  costType?: readonly ShownMoney[];
  /** Small extra text below the text of an alert with a price. */
  hintEx?: string;
  /** The player must type the digits that replace "%s" in the text. */
  input?: boolean;
}

export type AlertHandle = [view: View, viewName: string];

export class Alert {
  private static readonly open = new Map<string, View>();

  /**
   * Returns only the view if an alert with this `id` is already open; undefined if none could be opened or the player
   * has muted the question for today.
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

  /** Asks nothing until the player has seen the result of earlier taps. */
  static confirmUnlessMuted(alertType: string, question: Omit<Question, "id">, onYes: () => void) {
    if (!Alert.shouldTodayAlert(alertType)) return void onYes();
    if (RPCReq.mustShowResult()) return undefined;
    return Alert.show({ type: "yes_no", check: true, ...question, alertType, onYes: () => onYes() });
  }

  /** Without calling any of its callbacks. */
  static close(viewName: string) {
    const view = Alert.open.get(viewName);
    if (view) ViewManager.close(viewName, false, view);
  }

  static closeAll() {
    for (const viewName of [...Alert.open.keys()]) Alert.close(viewName);
  }

  /** @published */
  static isShowView() {
    return Alert.open.size > 0;
  }

  /** Doesn't close the alert. */
  static clearDict(viewName: string) {
    Alert.open.delete(viewName);
  }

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
