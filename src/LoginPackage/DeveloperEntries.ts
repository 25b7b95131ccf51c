import { StringUtil, ViewManager } from "#core";
import { host } from "#host";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { AppConfig } from "../main/AppConfig";
import { stage } from "../main/stage";
import { values } from "../main/values";
import { AgentConfiger } from "./AgentConfiger";
import { LoginUtil } from "./LoginUtil";
import type { LoginView } from "./LoginView";
import { quickTaps } from "./quickTaps";

const INFO_TAPS = 6;
const TEST_TAPS = 13;

/** What servers add to the client's port base is smaller than this. */
const PORT_STEP = 100;

/** What developers find on the login screen: where the client gets its things from, and the way to any game server. */
export class DeveloperEntries {
  private shownAddress = "";

  constructor(private readonly view: LoginView) {
    view.ui.btn_openDebug.addClickListener(quickTaps((count) => this.tapped(count)));
    this.part("btn_quick").addClickListener(() => {
      LoginUtil.LoginModel.qucikChooseSrv(Number(this.part("txt_serverId").text));
    });
    this.part("btn_copy").addClickListener(() => void host.copyText(LoginUtil.LoginModel.getUserName()));
    this.part("btn_net").addClickListener(() => this.switchNetwork());
  }

  private part(name: string) {
    return this.view.ui.accountPanel.getChild(`developerPart.${name}`)!;
  }

  /** The event may name a server by another number than its own. */
  showServer(data: unknown) {
    const { LoginModel } = LoginUtil;
    if (!LoginModel.getLoginServerInfo()) return;
    const number = typeof data === "number" ? data : LoginModel.getUnitServerId();
    this.part("txt_serverId").text = String(number);
    this.part("updateInfoText").text = info();
    if (this.hasTypedAddress) return;
    this.shownAddress = `${number}-${LoginModel.getLoginIp()}:${LoginModel.getLoginPort()}`;
    this.part("testlabel").text = this.shownAddress;
  }

  private get hasTypedAddress() {
    return !["", this.shownAddress].includes(this.part("testlabel").text);
  }

  /** An address that was typed leads to a game server that no list knows. */
  takeAddress() {
    const server = LoginUtil.LoginModel.getLoginServerInfo();
    const [, unit, ip, port] = /^(\d+)-(.+):(\d+)$/.exec(this.part("testlabel").text.trim()) ?? [];
    if (!server || !ip || !this.hasTypedAddress) return;
    const address = { unit_server: Number(unit), ip, port: Number(port) % PORT_STEP };
    LoginUtil.LoginModel.updateSelectedServer({ ...server, ...address });
  }

  /** To the game server for network tests and back. */
  private switchNetwork() {
    values.__NET_TEST__ = !values.__NET_TEST__;
    LoginUtil.LoginModel._loginType = values.__NET_TEST__ ? "wss" : "ws";
    this.part("btn_net").text = values.__NET_TEST__ ? "Https" : "Http";
  }

  private tapped(count: number) {
    if (count === INFO_TAPS) {
      this.view.ui.accountPanel.getController("developer")!.selectedPage = "yes";
      this.view.showAccount();
    }
    if (count === TEST_TAPS) ViewManager.open("GmTestView");
  }
}

function info() {
  return StringUtil.format(
    "后台 %s\n资源 %s\n渠道 %s / %s　列表 %s\n版本 %s / %s\n画面 %s × %s　WebP %s",
    AgentConfiger.centerURL,
    AppConfig.RemoteResourceServer,
    values.__AGENT_CODE__,
    AgentConfiger.getLoginAgent(),
    LoadingConfig.fileListMd5,
    values.__APP_VERSION__,
    values.__SCRIPT_VERSION__,
    stage.frame?.width ?? 0,
    stage.frame?.height ?? 0,
    values.__USE_WEBP__,
  );
}
