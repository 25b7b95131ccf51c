import { ViewManager } from "#core";
import { host } from "#host";
import { escapeMarkup } from "#uikit";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { AppConfig } from "../main/AppConfig";
import { loadBundle } from "../main/bundles";
import { globals } from "../main/globals";
import { stage } from "../main/stage";
import { settings } from "../settings";
import { AgentConfiger } from "./AgentConfiger";
import { LoginUtil } from "./LoginUtil";
import type { LoginView } from "./LoginView";
import { SDKUtil } from "./Utils/SDKUtil";

const INFO_TAPS = 6;
const TEST_TAPS = 13;
const RECORDER_OPENINGS = 2;

/** Distance between the ports of one game server. The server list contains only the remainder, which they share. */
const PORT_STEP = 100;

/** Shows where the client loads from, and can connect to any game server. */
export class DeveloperPanel {
  private shownAddress = "";
  private openings = 0;
  private isNetTest = false;

  constructor(private readonly view: LoginView) {
    this.parts.btn_quick.addClickListener(() => {
      LoginUtil.LoginModel.qucikChooseSrv(Number(this.parts.txt_serverId.text));
    });
    this.parts.btn_copy.addClickListener(() => void host.copyText(LoginUtil.LoginModel.getUserName()));
    this.parts.btn_net.addClickListener(() => this.useNetTest(!this.isNetTest));
    // A developer may have switched to the server for network tests at an earlier visit to the login screen.
    this.useNetTest(false);
  }

  private get parts() {
    return this.view.ui.accountPanel.ui.developerPart.ui;
  }

  /** `data` is a number if a developer has typed one to choose a test server. */
  showServer(data: unknown) {
    const { LoginModel } = LoginUtil;
    if (!LoginModel.getLoginServerInfo()) return;
    const number = typeof data === "number" ? data : LoginModel.getUnitServerId();
    this.parts.txt_serverId.text = String(number);
    if (this.hasTypedAddress) return;
    this.shownAddress = `${number}-${LoginModel.getLoginIp()}:${LoginModel.getLoginPort()}`;
    this.parts.testlabel.text = this.shownAddress;
  }

  private get hasTypedAddress() {
    return !["", this.shownAddress].includes(this.parts.testlabel.text);
  }

  useTypedAddress() {
    const server = LoginUtil.LoginModel.getLoginServerInfo();
    const [, unit, ip, port] = /^(\d+)-(.+):(\d+)$/.exec(this.parts.testlabel.text.trim()) ?? [];
    if (!server || !ip || !this.hasTypedAddress) return;
    // From now on it counts as the chosen server's own, so choosing another server replaces it.
    this.shownAddress = this.parts.testlabel.text;
    const address = { unit_server: Number(unit), ip, port: Number(port) % PORT_STEP };
    LoginUtil.LoginModel.updateSelectedServer({ ...server, ...address });
  }

  private useNetTest(isTest: boolean) {
    this.isNetTest = isTest;
    LoginUtil.LoginModel.useNetTest(isTest);
    this.parts.btn_net.text = isTest ? "Https" : "Http";
  }

  /** Called for the version text. `count`: quick taps so far. */
  tapped(count: number) {
    if (count === INFO_TAPS) {
      const { accountPanel } = this.view.ui;
      accountPanel.ui.updateInfoText.text = escapeMarkup(debugInfo());
      accountPanel.setPages({ developer: "yes" });
      this.view.showAccount();
      void this.openRecord();
    }
    if (count === TEST_TAPS) ViewManager.open("GmTestView");
  }

  private async openRecord() {
    if (++this.openings !== RECORDER_OPENINGS || !settings.clickRecorder) return;
    const bundle = await loadBundle("ClickRecorderPackage");
    const { ZoroMain } = bundle as typeof import("../ClickRecorderPackage");
    const recorder = stage.scene.addComponent(ZoroMain);
    recorder.initZoroSDk();
    recorder.showZoroSDk();
  }
}

export function debugInfo() {
  const { LoginModel } = LoginUtil;
  const lines = {
    后台地址: AgentConfiger.centerURL,
    下载地址: globals.__RES_URL__,
    下载路径: LoadingConfig.updatePath,
    账号: LoginModel.getUserName(),
    主渠道: globals.__AGENT_CODE__,
    子渠道: globals.__AGENT_SUFFIX__,
    互通渠道: AgentConfiger.getLoginAgent(),
    列表md5: LoadingConfig.fileListMd5,
    是否审核: LoadingConfig.getVerData?.verifyApp ?? 0,
    包版本: globals.__APP_VERSION__,
    游戏版本: globals.__SCRIPT_VERSION__,
    端口: LoginModel.getLoginPort(),
    支持webp: `${globals.__USE_WEBP__}(${AppConfig.readsWebp})`,
    支持astc: globals.__USE_ASTC__,
    分辨率: `${stage.canvasSize?.width ?? 0}x${stage.canvasSize?.height ?? 0}`,
    高性能模式: SDKUtil.isHighPerMode(),
  };
  return Object.entries(lines)
    .map(([name, value]) => `${name}：${value}`)
    .join("\n");
}
