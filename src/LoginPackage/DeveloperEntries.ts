import { StringUtil, ViewManager } from "#core";
import { host } from "#host";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { AppConfig } from "../main/AppConfig";
import { stage } from "../main/stage";
import { values } from "../main/values";
import { AgentConfiger } from "./AgentConfiger";
import { LoginUtil } from "./LoginUtil";
import type { LoginView } from "./LoginView";

/** Milliseconds between two taps of one run. */
const QUICK = 500;
const INFO_TAPS = 6;
const TEST_TAPS = 13;

/** What developers find on the login screen: where the client gets its things from, and any server by its number. */
export class DeveloperEntries {
  private taps = 0;
  private lastTap = 0;

  constructor(private readonly view: LoginView) {
    const panel = view.ui.accountPanel;
    view.ui.btn_openDebug.addClickListener(() => this.tapped());
    panel.getChild("developerPart.btn_quick")!.addClickListener(() => {
      const number = Number(panel.getChild("developerPart.txt_serverId")!.text);
      LoginUtil.LoginModel.qucikChooseSrv(number);
    });
    panel.getChild("developerPart.btn_copy")!.addClickListener(() => {
      void host.copyText(LoginUtil.LoginModel.getUserName());
    });
  }

  /** The event may name a server by another number than its own. */
  showServer(data: unknown) {
    const { LoginModel } = LoginUtil;
    if (!LoginModel.getLoginServerInfo()) return;
    const number = typeof data === "number" ? data : LoginModel.getUnitServerId();
    const panel = this.view.ui.accountPanel;
    panel.getChild("developerPart.txt_serverId")!.text = String(number);
    panel.getChild("developerPart.updateInfoText")!.text = this.info();
  }

  private tapped() {
    const now = Date.now();
    this.taps = now - this.lastTap <= QUICK ? this.taps + 1 : 1;
    this.lastTap = now;
    if (this.taps === INFO_TAPS) {
      this.view.ui.accountPanel.getController("developer")!.selectedPage = "yes";
      this.view.showAccount();
    }
    if (this.taps < TEST_TAPS) return;
    this.taps = 1;
    ViewManager.open("GmTestView");
  }

  private info() {
    const { LoginModel } = LoginUtil;
    return StringUtil.format(
      "后台 %s\n资源 %s\n渠道 %s / %s　列表 %s\n版本 %s / %s　服务器 %s:%s\n画面 %s × %s　WebP %s",
      AgentConfiger.centerURL,
      AppConfig.RemoteResourceServer,
      values.__AGENT_CODE__,
      AgentConfiger.getLoginAgent(),
      LoadingConfig.fileListMd5,
      values.__APP_VERSION__,
      values.__SCRIPT_VERSION__,
      LoginModel.getLoginIp() ?? "",
      LoginModel.getLoginPort(),
      stage.frame?.width ?? 0,
      stage.frame?.height ?? 0,
      values.__USE_WEBP__,
    );
  }
}
