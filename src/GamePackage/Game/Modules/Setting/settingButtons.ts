// What the settings windows offer besides settings: agreements, the platform's head, and the testers' hidden entry.
import { DownloadManager, ViewManager } from "#core";
import { DynamicConfigData, GlobalUtil, ModelManager, PlayerHeadUtil, RollTips } from "#game";
import { host } from "#host";
import { Agreement, debugInfo, LoginUtil, SDKUtil } from "#login";
import type { UIComponent, UIObject } from "#uikit";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";

const AGREEMENT_STEP = 129;
/** The children's agreement has a longer name. */
const CHILDREN_SHIFT = 30;
const DOOR_STEP = 124;
const [LOG_TAPS, ACCOUNT_TAPS] = [10, 11];

type Offer = "userAgreement" | "privacyAgreement" | "activationCodeSwitch" | "customerQuestion";

/** The operators' switches in the version record. Where it has none at all, everything is on. */
export function isOffered(offer: Offer) {
  const extend = LoadingConfig.getVerData?.extend;
  return !extend || Number(extend[offer]) === 1;
}

type AgreementButtons = Record<"btn_screet" | "btn_agreement" | "btn_children", UIObject>;

/** Those that are shown close ranks to the left. */
export function bindAgreements(
  ui: AgreementButtons,
  shown: Record<"privacy" | "user" | "children", boolean>,
) {
  let { x } = ui.btn_screet;
  for (const [button, kind, isShown] of [
    [ui.btn_screet, Agreement.Privacy, shown.privacy],
    [ui.btn_agreement, Agreement.User, shown.user],
    [ui.btn_children, Agreement.Children, shown.children],
  ] as const) {
    button.visible = isShown;
    button.x = x + (kind === Agreement.Children ? CHILDREN_SHIFT : 0);
    if (isShown) x += AGREEMENT_STEP;
    button.addClickListener(() => readAgreement(kind));
  }
}

function readAgreement(type: Agreement) {
  const { agreementUrl, isUrl } = LoginUtil.getAgreementUrl(type);
  if (isUrl) SDKUtil.openURL(agreementUrl);
  else ViewManager.open("LoginServiceView", { type, plat: agreementUrl });
}

/** A row of round buttons; those that are shown keep to the middle of the sheet. */
export function bindRoundButtons(
  sheet: UIComponent,
  doors: [button: UIObject, isShown: boolean, go?: () => void][],
) {
  for (const [button, isShown, go] of doors) {
    button.visible = isShown;
    if (go) button.addClickListener(go);
  }
  const shown = doors.filter(([, isShown]) => isShown);
  for (const [place, [button]] of shown.entries())
    button.x = (sheet.width - button.width) / 2 + (place - (shown.length - 1) / 2) * DOOR_STEP;
}

export const openServerList = () => void ViewManager.open("ServerListView", { isFromSetting: true });

/** Takes over the platform's name and head; "update_myHead" tells when they have come. */
export function bindHeadRefresh(button: UIObject) {
  button.visible = !SDKUtil.isVerifyApp();
  button.addClickListener(() => {
    if (host.kind === "wechat") PlayerHeadUtil.getWechatHead();
    else RollTips.show(DynamicConfigData.Desc.playerSetting_noPlatformHead);
  });
}

/** Ten taps open the console and fill it with what support asks for; the eleventh copies the account's name again. */
export function bindHiddenConsole(spot: UIObject) {
  let taps = 0;
  spot.addClickListener(() => {
    if (++taps === LOG_TAPS) printDebugInfo();
    if (taps === LOG_TAPS || taps === ACCOUNT_TAPS)
      void GlobalUtil.copyTextToClipboard(ModelManager.LoginModel.getUserName());
  });
}

function printDebugInfo() {
  LoadingConfig.openLog();
  const launch = host.kind === "wechat" ? host.app?.getLaunchOptionsSync?.() : undefined;
  console.log(launch ? `${debugInfo()}\n启动参数：${JSON.stringify(launch)}` : debugInfo());
  const { running, underWay, waiting } = DownloadManager.state();
  console.log("当前已占用的下载线程个数", running);
  console.log("下载中", JSON.stringify(underWay));
  console.log("任务队列", JSON.stringify(waiting));
}
