/*
 * Shows the mailbox as a list of rows and passes the player's taps on to the model. Opening the
 * window requests the list; the model answers through `EmailView_update`, which sorts the mails
 * into `mailArr` and redraws every row. Claiming, reading and deleting take the same way back: a
 * request, a change in the model, then a redraw. Between redraws `countDown` refreshes the
 * remaining times from `mailArr` and requests the list again once a mail has expired.
 */
import { Dispatcher, LayerDepth, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  fitWindowToList,
  ModelManager,
  RollTips,
  VideoPurpose,
  watchVideo,
  windowOf,
} from "#game";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { EmailKind, type Mail } from "./EmailModel";

type Row = Part<"Email/EmailRow">;

export class EmailView extends windowOf("Email/EmailView") {
  override _rootDepth = LayerDepth.PopWindow;
  private mailArr: Mail[] = [];

  /**
   * Because a mail has expired. Meanwhile the countdown starts no other reload, which would discard the reply to this
   * one.
   */
  private isRefetching = false;

  override _initUI() {
    const { frame, btnJustGet, btnDelete, emailList, more, hills } = this.ui.emailWin.ui;
    const model = ModelManager.EmailModel;
    frame.ui.closeButton.addClickListener(() => this.closeView());
    frame.ui.moneyComp.visible = false;
    btnJustGet.addClickListener(() => model.reqOneKeyExtract());
    btnDelete.addClickListener(() => model.reqCleanMail());
    emailList.setArrow({ bottomArrowp: more });
    emailList.setFooterPicture(hills);
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    // Don't show the text for an empty mailbox before the list has been loaded.
    this.ui.emailWin.setPages({ haveMail: "yes" });
    model.reqMailList();
  }

  /**
   * The model merely remembers that there is an unlisted mail and updates the red dot. An open
   * mailbox has to load the list again to show it.
   */
  Mail_HasNewMail() {
    ModelManager.EmailModel.reqMailList();
  }

  EmailView_update() {
    const { emailWin } = this.ui;
    this.isRefetching = false;
    this.mailArr = ModelManager.EmailModel.sortMailList();
    // A read mail whose reward is still unclaimed doesn't count for `done`. For `gifts` it counts
    // unless the reward needs a video.
    emailWin.setPages({
      haveMail: this.mailArr.length > 0 ? "yes" : "no",
      done: this.mailArr.some((mail) => mail.hasRead && !hasUnclaimedReward(mail)) ? "some" : "none",
      gifts: this.mailArr.some(isFree) ? "some" : "none",
    });
    emailWin.ui.emailList.fill(this.mailArr, (row, mail) => this.fillRow(row, mail));
    fitWindowToList(emailWin.ui.emailList);
    // Without a mail that has time left, such as in an empty mailbox, no countdown is started
    // here.
    if (this.mailArr.some((mail) => ModelManager.EmailModel.getMailLeftTime(mail) > 0))
      this.schedule(this.countDown, 1);
  }

  private fillRow(row: Row, mail: Mail) {
    const model = ModelManager.EmailModel;
    const kind = model.getEmailType(mail);
    // Undefined if the mail brings nothing. A row shows just the first entry, while the mail's own
    // window lists them all.
    const first = model.getEmailItemTb(mail).at(0);
    row.setPages({
      type: kind,
      reward: first ? "some" : "none",
      readStatus: mail.hasRead || (kind === EmailKind.Video && mail.hasGet) ? "read" : "unread",
      c1: mail.hasGet ? "claimed" : "waiting",
    });
    const { txt_title, itemCell, area, btn_read, btn_get, btn_video } = row.ui;
    txt_title.text = model.getEmailTitle(mail);
    if (first) BindManager.bindItemCell(itemCell).setEntry(first);
    ModelManager.PrivilegeModel.setIconAd(btn_video);
    btn_video.ui.img_red.visible = !mail.hasGet;
    // Tapping the row itself does nothing for video mails and mails without text; those have only
    // their buttons.
    area.addClickListener(() => {
      if (kind === EmailKind.Text) read(mail);
      else if (kind === EmailKind.Ranking) showRanking(mail);
    });
    btn_read.addClickListener(() => read(mail));
    btn_get.addClickListener(() => claimMail(mail));
    btn_video.addClickListener(() => claimByVideo(mail));
    showTime(row, mail);
  }

  /**
   * An arrow function, so that `this` still is the view when the scheduler calls it. A mail with
   * `expireSec` 1000 triggers the reload as soon as the server time reaches 1000, and the times
   * are not redrawn in that round.
   */
  private readonly countDown = () => {
    const model = ModelManager.EmailModel;
    if (this.isRefetching) return;
    this.isRefetching = this.mailArr.some((mail) => model.getMailLeftTime(mail) <= 0);
    if (this.isRefetching) return model.reqMailList();
    const { emailList } = this.ui.emailWin.ui;
    // The position of a row among the children needn't be that of its mail in `mailArr`, hence the
    // conversion.
    for (const row of emailList.getRows()) showTime(row, this.mailArr[emailList.childIndexToItemIndex(row)]);
  };
}

const hasUnclaimedReward = (mail: Mail) =>
  !mail.hasGet && ModelManager.EmailModel.getEmailItemTb(mail).length > 0;
/**
 * Decides whether there is something to claim at once; video mails are left out because their
 * reward has to be earned first.
 */
const isFree = (mail: Mail) =>
  hasUnclaimedReward(mail) && ModelManager.EmailModel.getEmailType(mail) !== EmailKind.Video;

/**
 * Also used by EmailContentView. The mail isn't changed here: `hasGet` is set when the server has
 * confirmed the claim.
 */
export function claimMail({ hasGet, serverMailId }: Mail) {
  if (hasGet) RollTips.show(DynamicConfigData.Desc.mail_tips);
  else ModelManager.EmailModel.reqMailGetItem(serverMailId);
}

function showTime(row: Row, mail: Mail) {
  const model = ModelManager.EmailModel;
  row.ui.txt_time.text = model.getEmailPassTime(model.getMailLeftTime(mail));
}

function read(mail: Mail) {
  ViewManager.open("EmailContentView", { mailData: mail });
  markRead(mail);
}

function showRanking(mail: Mail) {
  markRead(mail);
  // The order of the parameters is fixed: "12", "1", "300" become week 12, status 1 and time 300.
  // Without parameters all three are undefined.
  const [week, status, time] = (mail.contentParam ?? []).map((value) => Number.parseInt(value, 10));
  ViewManager.open("DreamlandRankView", { week, status, time });
}

function markRead({ hasRead, serverMailId }: Mail) {
  if (!hasRead) ModelManager.EmailModel.reqSetMailHasRead(serverMailId);
}

function claimByVideo({ hasGet, serverMailId }: Mail) {
  // Checked before the video starts, so that nobody watches one for a reward that is already
  // claimed or requested.
  if (hasGet || RPCReq.isPending("Mail_GetItem", { mailId: serverMailId })) return;
  watchVideo(VideoPurpose.Mail, () => ModelManager.EmailModel.reqMailGetItem(serverMailId));
}
