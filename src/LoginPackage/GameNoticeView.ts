/*
 * Asks the backend for the notices when the window is set up, stores the reply in the shared login
 * model and reads back those for the game board. They fill a list of titles, and the chosen one is
 * drawn as the single item of a second list.
 */
import { LayerDepth, viewOf } from "#core";
import { PHPUtil } from "#net";
import { LoginDesc } from "./LoginDesc";
import { type Notice, NoticeBoard } from "./LoginModel";
import { LoginUtil } from "./LoginUtil";
import { regionButtonWidth } from "./regionButtonWidth";

/** Relative to the width. */
const BANNER_HEIGHT = 0.5;

/** The operators' notices, opened from inside the game. */
export class GameNoticeView extends viewOf("LoginPackage/GameNoticeView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { $contextList, more } = this.ui.content.ui;
    $contextList.setArrow({ bottomArrowp: more });
    PHPUtil.getNotice({
      onSuccess: (reply) => {
        LoginUtil.LoginModel.setNotice(reply);
        // The model keeps the reply even if the window is closing by now; only the drawing is
        // skipped.
        if (!this._isClosing) this.showBoard(LoginUtil.LoginModel.getNotice(NoticeBoard.Game));
      },
      onFailed: this.whileOpen(() => {
        const { box_nothing } = this.ui.content.ui;
        box_nothing.text = LoginDesc.login_notLoaded;
        box_nothing.visible = true;
      }),
    });
  }

  override _initEvent() {
    this.ui.blackbg.addClickListener(() => this.closeView());
    this.ui.frame.ui.closeButton.addClickListener(() => this.closeView());
  }

  private showBoard(notices: Notice[]) {
    const { content } = this.ui;
    const titles = content.ui.$noticeList;
    titles.fill(notices, (item, notice) => {
      item.width = regionButtonWidth(notices.length);
      item.ui.nameLabel.text = notice.title;
      item.addClickListener(() => this.showNotice(notice));
    });
    const { box_nothing, hills, $contextList } = content.ui;
    box_nothing.visible = hills.visible = notices.length === 0;
    if (notices.length === 0) return;
    $contextList.setFooterPicture(hills);
    titles.setSelectedIndex(0);
    this.showNotice(notices[0]);
  }

  private showNotice(notice: Notice) {
    this.ui.content.ui.$contextList.fill([notice], (item, { title, subtitle, content, image_name }) => {
      const { $bannerLoader: banner, $titleComp: heading, uiContentText: text } = item.ui;
      // Each position builds on the one above. With a picture, an item 600 wide gets a banner 300
      // high and a heading at 308; without one, the heading is at 8.
      banner.height = image_name ? item.width * BANNER_HEIGHT : 0;
      banner.setURL(image_name && pictureOf(image_name));
      heading.text = subtitle || title;
      heading.y = banner.height + 8;
      // Turns a backslash followed by "n" into a real line break. This must precede reading the
      // text's height below.
      text.text = content.replaceAll("\\n", "\n");
      text.y = heading.y + heading.height + 12;
      item.height = text.y + text.height;
    });
  }
}

/**
 * A name containing "http" is used unchanged, while "a" becomes "UI/notice/a.png".
 */
const pictureOf = (name: string) => (name.includes("http") ? name : `UI/notice/${name}.png`);
