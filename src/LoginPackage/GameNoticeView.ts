import { LayerDepth, View } from "#core";
import { PHPUtil } from "#net";
import type { UIComponent, UIList, UILoader, UIText } from "#uikit";
import { type Notice, NoticeBoard } from "./LoginModel";
import { LoginUtil } from "./LoginUtil";

/** A banner's share of its width. */
const BANNER_HEIGHT = 0.5;

/** The notices for those who are in the game, fetched anew each time. */
export class GameNoticeView extends View {
  declare ui: Screens["LoginPackage/GameNoticeView"];

  override init() {
    this._packName = "LoginPackage";
    this._compName = "GameNoticeView";
    this._rootDepth = LayerDepth.PopWindow;
  }

  override _initUI() {
    PHPUtil.getNotice({
      onSuccess: (reply) => {
        LoginUtil.LoginModel.setNotice(reply);
        if (!this._isClosing) this.showBoard(LoginUtil.LoginModel.getNotice(NoticeBoard.Game));
      },
    });
  }

  override _initEvent() {
    this.ui.blackbg.addClickListener(() => this.closeView());
    this.ui.frame.getChild("closeButton")!.addClickListener(() => this.closeView());
  }

  private showBoard(notices: Notice[]) {
    const { content } = this.ui;
    const titles: UIList = content.getChild("$noticeList")!;
    titles.setItemRenderer((index: number, item: UIComponent) => {
      item.getChild("nameLabel")!.text = notices[index]!.title;
      item.addClickListener(() => this.showNotice(notices[index]!));
    });
    titles.setNumItems(notices.length);
    content.getChild("box_nothing")!.visible = notices.length === 0;
    if (notices.length === 0) return;
    titles.setSelectedIndex(0);
    this.showNotice(notices[0]!);
  }

  private showNotice({ title, subtitle, content, image_name }: Notice) {
    const list: UIList = this.ui.content.getChild("$contextList")!;
    list.setItemRenderer((_index: number, item: UIComponent) => {
      const banner = item.getChild<UILoader>("$bannerLoader")!;
      const heading = item.getChild<UIText>("$titleComp")!;
      const text = item.getChild<UIText>("uiContentText")!;
      banner.height = image_name ? item.width * BANNER_HEIGHT : 0;
      banner.setURL(image_name && pictureOf(image_name));
      heading.text = subtitle || title;
      heading.y = banner.height + 8;
      text.text = content.replaceAll("\\n", "\n");
      text.y = heading.y + heading.height + 12;
      item.height = text.y + text.height;
    });
    list.setNumItems(1);
  }
}

const pictureOf = (name: string) => (name.includes("http") ? name : `UI/notice/${name}.png`);
