/*
 * Holds the button logic that settings pages share: which services are offered, where the visible
 * buttons stand and what a tap does. The bind functions set visibility and positions once, when
 * they are called, and attach the listeners; a later change of the version data moves nothing.
 * Callers decide what is shown, usually by asking isOffered first.
 */
import { DownloadManager, ViewManager } from "#core";
import { DynamicConfigData, GlobalUtil, ModelManager, PlayerHeadUtil, RollTips } from "#game";
import { host } from "#host";
import { Agreement, debugInfo, LoginUtil, SDKUtil } from "#login";
import type { UIComponent, UIObject } from "#uikit";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";

const AGREEMENT_STEP = 129;
/** The children's agreement has a longer label. */
const CHILDREN_SHIFT = 30;
const BUTTON_STEP = 124;
const [LOG_TAPS, ACCOUNT_TAPS] = [10, 11];

type Offer = "userAgreement" | "privacyAgreement" | "activationCodeSwitch" | "customerQuestion";

/** The operators decide this in the version data. */
export function isOffered(offer: Offer) {
  // Without version data or its "extend" everything is offered. With it, 1 and "1" count as
  // offered, while a missing entry becomes NaN and hides the button.
  const extend = LoadingConfig.getVerData?.extend;
  return !extend || Number(extend[offer]) === 1;
}

type AgreementButtons = Record<"btn_screet" | "btn_agreement" | "btn_children", UIObject>;

/** Without gaps between the shown buttons. */
export function bindAgreements(
  ui: AgreementButtons,
  shown: Record<"privacy" | "user" | "children", boolean>,
) {
  // Read before the loop, which overwrites the positions. If the privacy button is hidden and x is
  // 100, the user agreement stands at 100 and the children's at 100 + 129 + 30 = 259.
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

/**
 * An agreement is either a web address, opened outside the game's windows, or a text for
 * LoginServiceView.
 */
function readAgreement(type: Agreement) {
  const { agreementUrl, isUrl } = LoginUtil.getAgreementUrl(type);
  if (isUrl) SDKUtil.openURL(agreementUrl);
  else ViewManager.open("LoginServiceView", { type });
}

/** Centred on the page. Hidden buttons leave no gap. */
export function bindRoundButtons(
  sheet: UIComponent,
  buttons: [button: UIObject, isShown: boolean, go?: () => void][],
) {
  for (const [button, isShown, go] of buttons) {
    button.visible = isShown;
    if (go) button.addClickListener(go);
  }
  // Positions depend on the number of shown buttons, so hidden ones are dropped first. Three
  // buttons get the offsets -124, 0 and 124 from the centre; two get -62 and 62.
  const shown = buttons.filter(([, isShown]) => isShown);
  for (const [index, [button]] of shown.entries())
    button.x = (sheet.width - button.width) / 2 + (index - (shown.length - 1) / 2) * BUTTON_STEP;
}

export const openServerList = () => void ViewManager.open("ServerListView", { isFromSetting: true });

/**
 * A tap copies the avatar from WeChat, and also the name while changing it is free. The event "update_myHead" follows
 * when they have loaded.
 */
export function bindHeadRefresh(button: UIObject) {
  button.visible = !SDKUtil.isVerifyApp();
  button.addClickListener(() => {
    if (host.kind === "wechat") PlayerHeadUtil.getWechatHead();
    else RollTips.show(DynamicConfigData.Desc.playerSetting_noPlatformHead);
  });
}

/** For support. */
export function bindHiddenConsole(spot: UIObject) {
  // Counts for as long as the button exists and never starts again, so nothing happens from the
  // twelfth tap on.
  let taps = 0;
  spot.addClickListener(() => {
    if (++taps === LOG_TAPS) printDebugInfo();
    if (taps === LOG_TAPS || taps === ACCOUNT_TAPS)
      void GlobalUtil.copyTextToClipboard(ModelManager.LoginModel.getUserName());
  });
}

function printDebugInfo() {
  LoadingConfig.openLog();
  // Launch options exist only on WeChat, and the optional calls also allow for an app without this
  // function.
  const launch = host.kind === "wechat" ? host.app?.getLaunchOptionsSync?.() : undefined;
  console.log(launch ? `${debugInfo()}\n启动参数：${JSON.stringify(launch)}` : debugInfo());
  const { running, underWay, waiting } = DownloadManager.state();
  console.log("当前已占用的下载线程个数", running);
  console.log("下载中", JSON.stringify(underWay));
  console.log("任务队列", JSON.stringify(waiting));
}
