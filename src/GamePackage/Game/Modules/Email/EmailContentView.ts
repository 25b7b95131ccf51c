/*
 * Shows one mail in a pop-up and lets the player claim its reward or delete it. `_initUI` fills
 * the window from the mail in `_args`, then `fitToText` resizes it around the text. The buttons
 * only send requests. The window closes when the model reports, through `EmailContentView_update`,
 * that this mail was claimed or removed.
 */
import { LayerDepth } from "#core";
import { BindManager, ModelManager, PathConfiger, TimeLib, windowOf } from "#game";
import type { Mail } from "./EmailModel";
import { claimMail } from "./EmailView";

/** Heights in pixels. `margins`: everything but the text. */
const PAPER = { minHeight: 175, margins: 76 };
/** Of text and rewards together, in pixels. Longer mails can be scrolled. */
const MAX_TEXT_HEIGHT = 720;

export class EmailContentView extends windowOf("Email/EmailContentView") {
  declare _args: { mailData: Mail };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const model = ModelManager.EmailModel;
    const mail = this._args.mailData;
    const { win } = this.ui;
    const { frame, mailComponent, btn_get, btn_delete } = win.ui;
    const { content, reward } = mailComponent.ui;
    // A function, because the model changes the flags of a mail in place and the delete button
    // needs their state at the time of the tap.
    const hasUnclaimedReward = () => mail.hasItem && !mail.hasGet;

    frame.ui.bg.url = PathConfiger.getBg("EmailContent_bg.png");
    frame.ui.title.text = model.getEmailTitle(mail);
    content.ui.title.text = model.getEmailContent(mail);
    content.ui.txt_time.text = dateOf(mail);
    mailComponent.setPages({ state: mail.hasItem ? "attachment" : "none" });
    win.setPages({ type: hasUnclaimedReward() ? "claim" : "delete" });
    reward.ui.rewardList.fill(model.getEmailItemTb(mail), (row, entry) => {
      BindManager.bindItemCell(row.ui.itemCell).setEntry(entry);
      row.setPages({ state: mail.hasGet ? "claimed" : "waiting" });
    });
    btn_get.addClickListener(() => claimMail(mail));
    btn_delete.addClickListener(() => {
      if (!hasUnclaimedReward()) model.reqDeleteMail(mail.serverMailId);
    });
    this.fitToText();
  }

  /** On a slow connection the player may have opened another mail meanwhile. */
  EmailContentView_update(_event: string, key: string) {
    // The event carries the key of the client's list, so it is compared with `mailId`, not
    // `serverMailId`.
    if (key === this._args.mailData.mailId) this.closeView();
  }

  /**
   * Measures the text, so it must run after `_initUI` has set it. A text 60 high gives 136 and is
   * raised to 175; one of 200 gives 276.
   */
  private fitToText() {
    const { win } = this.ui;
    const { mailComponent } = win.ui;
    const { content, reward } = mailComponent.ui;
    content.height = Math.max(PAPER.minHeight, content.ui.title.height + PAPER.margins);
    const needed = content.height + (this._args.mailData.hasItem ? reward.height : 0);
    const growth = Math.min(needed, MAX_TEXT_HEIGHT) - mailComponent.height;
    const { y } = win;
    win.height += growth;
    // Moving up by half the growth spreads it over both ends: 80 more pixels move the window up by
    // 40.
    win.y = y - growth / 2;
  }
}

const dateOf = ({ createTime }: Mail) => TimeLib.dateText(Number(createTime ?? 0), "%Y/%m/%d %H:%M");
