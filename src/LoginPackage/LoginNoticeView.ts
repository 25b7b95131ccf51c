/*
 * Shows either the operators' login notices or the age rating in the same pop-up window, depending
 * on the arguments it is opened with. Notices come from LoginModel; tapping a tab runs showNotice
 * again with that tab's index. If there were none at opening, the login_noticesLoaded event fills
 * the window later. The checkbox stores a day number, which LoginUtil compares with the current
 * day.
 */
import { FileCacheManager, LayerDepth, ViewManager, viewOf } from "#core";
import type { UIEvent } from "#uikit";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { fillParagraphs } from "./fillParagraphs";
import { LoginDesc } from "./LoginDesc";
import { type Notice, NoticeBoard } from "./LoginModel";
import { LoginUtil } from "./LoginUtil";

/** Heights for the age rating, which has neither tabs nor a checkbox. */
const AGE_TIP = { window: 730, text: 284 };

/** The operators' notices, which players can mute for the day. With `isTips` the window shows the age rating. */
export class LoginNoticeView extends viewOf("LoginPackage/LoginNoticeView") {
  declare _args: { isTips?: boolean };
  override _rootDepth = LayerDepth.PopWindow;
  private notices: Notice[] = [];

  override _initUI() {
    const { isTips } = this._args;
    const { noticeWin } = this.ui;
    this.muteCheckBox.selected = LoginUtil.areNoticesMutedToday;
    noticeWin.ui.frame.text = isTips ? LoginDesc.login_ageTip : LoginDesc.login_notices;
    this.paragraphList.setArrow({ bottomArrowp: noticeWin.ui.more });
    if (isTips) this.showAgeTip();
    else this.showNotices();
  }

  override _initEvent() {
    this.ui.blackbg.addClickListener(({ pos }: UIEvent) => {
      // Closes before passing the tap on, because LoginView may respond by entering the game or
      // opening its consent dialog. One tap beside the window can thus press the begin button
      // behind it.
      this.closeView();
      const login = ViewManager.getView("LoginView");
      if (login) login.tappedThrough(pos);
    });
    this.ui.noticeWin.ui.frame.ui.closeButton.addClickListener(() => this.closeView());
    this.muteCheckBox.addClickListener(() => {
      // A day number lets the muting expire by itself: if 20000 is stored, it matches today()
      // until midnight in China, when today() becomes 20001.
      const day = this.muteCheckBox.selected ? String(LoginUtil.today()) : "";
      FileCacheManager.setStringForKey("notice", day, false, true);
    });
  }

  /** They may arrive only after the player has opened this window. */
  login_noticesLoaded() {
    // Notices already on display are left alone, so a late event doesn't throw the player back to
    // the first tab.
    if (!this._args.isTips && this.notices.length === 0) this.showNotices();
  }

  private get muteCheckBox() {
    return this.ui.noticeWin.ui.checkBox;
  }

  private get paragraphList() {
    return this.ui.noticeWin.ui.$noticeList;
  }

  private showAgeTip() {
    const { noticeWin } = this.ui;
    noticeWin.setPages({ c1: "tip" });
    noticeWin.ui.txt_empty.visible = false;
    noticeWin.height = AGE_TIP.window;
    this.paragraphList.height = AGE_TIP.text;
    fillParagraphs(this.paragraphList, LoginDesc.login_age_tips.split("\n"));
  }

  private showNotices() {
    this.notices = LoginUtil.LoginModel.getNotice(NoticeBoard.Login);
    const { noticeWin } = this.ui;
    noticeWin.setPages({ c1: this.notices.length > 1 ? "many" : "one" });
    noticeWin.ui.txt_empty.visible = this.notices.length === 0;
    // With no notices there is no entry 0, and linesOf would fail on undefined.
    if (this.notices.length > 0) this.showNotice(0);
  }

  private showNotice(shown: number) {
    // Refills all tabs, not just the tapped one, so that the previous tab loses its highlight.
    this.ui.noticeWin.ui.list_title.fill(this.notices, (tab, { title }, index) => {
      tab.ui.nameLabel.text = title;
      tab.setPages({ c1: index === shown ? 1 : 0 });
      tab.addClickListener(() => this.showNotice(index));
    });
    fillParagraphs(this.paragraphList, linesOf(this.notices[shown]));
  }
}

/** An https page blocks http pictures. */
function linesOf({ content }: Notice) {
  // Splits at a literal backslash and "n", two characters, unlike the age rating, which is split
  // at real line breaks.
  const lines = content.split("\\n");
  return LoadingConfig.isHttps() ? lines.map((line) => line.replace("http:", "https:")) : lines;
}
