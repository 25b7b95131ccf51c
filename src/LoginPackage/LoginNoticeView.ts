import { FileCacheManager, LayerDepth, View } from "#core";
import type { UIButton, UIComponent, UIList } from "#uikit";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { LoginDesc } from "./LoginDesc";
import { type Notice, NoticeBoard } from "./LoginModel";
import { LoginUtil } from "./LoginUtil";
import { showLines } from "./textLines";

/** The notices of the login, which players can silence for a day. With `isTips` it tells for whom the game is meant. */
export class LoginNoticeView extends View {
  declare ui: Screens["LoginPackage/LoginNoticeView"];
  declare _args: { isTips?: boolean };
  private notices: Notice[] = [];
  private shown = 0;

  override init() {
    this._packName = "LoginPackage";
    this._compName = "LoginNoticeView";
    this._rootDepth = LayerDepth.PopWindow;
  }

  override _initUI() {
    const { isTips } = this._args;
    this.notices = isTips ? [] : LoginUtil.LoginModel.getNotice(NoticeBoard.Login);
    const { noticeWin } = this.ui;
    noticeWin.getController("c1")!.selectedPage = isTips ? "tip" : this.notices.length > 1 ? "many" : "one";
    noticeWin.getChild("txt_empty")!.visible = !isTips && this.notices.length === 0;
    this.quietBox.selected = LoginUtil.isQuietDay;
    noticeWin.getChild("frame")!.text = isTips ? LoginDesc.login_ageTip : LoginDesc.login_notices;
    if (isTips) showLines(this.lines, LoginDesc.login_age_tips.split("\n"));
    else if (this.notices.length > 0) this.showTabs();
  }

  override _initEvent() {
    this.ui.blackbg.addClickListener(() => this.closeView());
    this.ui.noticeWin.getChild("frame.closeButton")!.addClickListener(() => this.closeView());
    this.quietBox.addClickListener(() => {
      const day = this.quietBox.selected ? String(LoginUtil.today()) : "";
      FileCacheManager.setStringForKey("notice", day, false, true);
    });
  }

  private get quietBox(): UIButton {
    return this.ui.noticeWin.getChild("checkBox")!;
  }

  private get lines(): UIList {
    return this.ui.noticeWin.getChild("$noticeList")!;
  }

  private get tabs(): UIList {
    return this.ui.noticeWin.getChild("list_title")!;
  }

  private showTabs() {
    this.tabs.setItemRenderer((index: number, tab: UIComponent) => {
      tab.getChild("nameLabel")!.text = this.notices[index]!.title;
      tab.getController("c1")!.selectedIndex = index === this.shown ? 1 : 0;
      tab.addClickListener(() => this.showNotice(index));
    });
    this.showNotice(0);
  }

  private showNotice(index: number) {
    this.shown = index;
    this.tabs.setNumItems(this.notices.length);
    showLines(this.lines, linesOf(this.notices[index]!));
  }
}

/** A secure page may not load pictures from an open address. */
function linesOf({ content }: Notice) {
  const lines = content.split("\\n");
  return LoadingConfig.isHttps() ? lines.map((line) => line.replace("http:", "https:")) : lines;
}
