import { DownloadManager, LayerDepth, viewOf } from "#core";
import { KitEvent } from "#uikit";
import { fillParagraphs } from "./fillParagraphs";
import { Agreement, LoginUtil } from "./LoginUtil";
import { SDKUtil } from "./Utils/SDKUtil";

/** The game's own texts, for store channels whose settings name no others. */
const FILES = {
  [Agreement.User]: "service",
  [Agreement.Privacy]: "secret",
  [Agreement.Children]: "childrenSecret",
};

/** After these the player is told that the text isn't available. Tapping the tab tries again. */
const TRIES = 3;

/** The user agreement and the privacy policies. */
export class LoginServiceView extends viewOf("LoginPackage/LoginServiceView") {
  declare _args: { type?: Agreement; plat?: string };
  override _rootDepth = LayerDepth.PopWindow;
  private shown = Agreement.User;

  override _initUI() {
    const tabs = this.ui.reader.ui.list_change;
    const { type = Agreement.User } = this._args;
    this.paragraphList.setArrow({ bottomArrowp: this.ui.reader.ui.more });
    tabs.selectedIndex = type - 1;
    this.read(type);
    tabs.addEventListener(KitEvent.ClickItem, () => this.read(tabs.selectedIndex + 1));
  }

  override _initEvent() {
    this.ui.blackbg.addClickListener(() => this.closeView());
    this.ui.frame.ui.closeButton.addClickListener(() => this.closeView());
  }

  private read(kind: Agreement) {
    this.shown = kind;
    this.showText([]);
    this.ui.reader.setPages({ c2: kind - 1 });
    const { agreementUrl, isUrl } = LoginUtil.getAgreementUrl(kind);
    if (isUrl) return SDKUtil.openURL(agreementUrl);
    const path = agreementUrl || `Agreement/${FILES[kind]}${this._args.plat ?? ""}.txt`;
    const show = this.whileOpen((text?: string) => {
      if (this.shown !== kind) return;
      this.showText(text?.replace(/^\uFEFF/, "").split(/\r?\n/));
    });
    // The download manager has already logged a failure.
    DownloadManager.read(path.replace(/^http:/, "https:"), "text", TRIES).then(show, () => show());
  }

  private showText(paragraphs?: string[]) {
    this.ui.reader.ui.txt_missing.visible = !paragraphs;
    fillParagraphs(this.paragraphList, paragraphs ?? []);
  }

  private get paragraphList() {
    return this.ui.reader.ui.$noticeList;
  }
}
