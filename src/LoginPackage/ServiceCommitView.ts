/*
 * Checks the fields, hands a report to the service model, and fills the list of earlier reports
 * when that model announces it. The list is requested on opening and again after a successful
 * report. An attached picture is held twice, as bytes to send and as a preview on the form; both
 * are set and cleared together, and this view has to free the preview's texture. Unless the
 * release flag is set, certain titles run as commands instead of being sent.
 */
import { LayerDepth, RollTipsUtil, StringUtil, TextureRenderUtils, ViewManager, viewOf } from "#core";
import { freeTexture, Picture } from "#engine";
import { host } from "#host";
import { escapeMarkup, type Part, UIRoot } from "#uikit";
import { HotUpdateUtil } from "../LoadingPackage/HotUpdateUtil";
import { globals } from "../main/globals";
import { LoginDesc } from "./LoginDesc";
import { LoginUtil } from "./LoginUtil";
import type { Feedback } from "./ServiceCommitModel";

/** A QQ number or an e-mail address. */
const CONTACT = /^([1-9]\d{4,11}|[\w.+-]+@[\w-]+(\.[\w-]+)+)$/;
/**
 * Eleven digits, as many as the field accepts. A number that begins with 12 is refused.
 */
const PHONE = /^1[345789]\d{9}$/;
/** In the list, titles wider than `width` Latin letters are cut to `letters` characters. */
const TITLE_LIMIT = { width: 8, letters: 7 };
/** Characters. The report is sent in a URL, whose length servers limit. */
const MAX_LENGTHS = { $txt_titile: 30, $txt_content: 600, $txt_myqq: 60, $txt_myphone: 11 };

type Field = keyof typeof MAX_LENGTHS;

/** A form for problem reports, and a list of earlier ones with customer service's replies. */
export class ServiceCommitView extends viewOf("LoginPackage/ServiceCommitView") {
  override _rootDepth = LayerDepth.PopWindow;
  private picture?: Uint8Array;
  private preview?: Picture;

  override _initUI() {
    this.field("$txt_titile").prompt = LoginDesc.ServiceCommit_headingPrompt;
    this.field("$txt_content").prompt = LoginDesc.ServiceCommit_contentPrompt;
    for (const [name, letters] of Object.entries(MAX_LENGTHS)) this.field(name as Field).maxLength = letters;
    this.form.ui.$list_info.setArrow({ bottomArrowp: this.form.ui.more });
    this.updatePictureButtons();
    LoginUtil.ServiceCommitModel.feedBackMy();
  }

  override _initEvent() {
    const { blackBg1, frame, com_serviceCommit: form } = this.ui;
    // While hasEndedTyping is set, a tap on the background leaves the form open, so the typed text
    // isn't lost.
    blackBg1.addClickListener(() => UIRoot.instance.hasEndedTyping || this.closeView());
    frame.ui.closeButton.addClickListener(() => this.closeView());
    form.ui.$btn_famkui.addClickListener(() => this.showPage("new"));
    form.ui.$btn_jindu.addClickListener(() => this.showPage("mine"));
    form.ui.$btn_jietu.addClickListener(() =>
      TextureRenderUtils.getCameraPic(this.whileOpen((address, bytes) => this.attach(address, bytes))),
    );
    form.ui.btn_removePicture.addClickListener(() => this.removePicture());
    form.ui.$btn_Commit.addClickListener(() => this.send());
  }

  override _exit() {
    // Covers a preview that is still attached on closing. removePicture clears the field, so a
    // texture it has freed isn't freed again here.
    if (this.preview) freeTexture(this.preview.texture);
  }

  private get form() {
    return this.ui.com_serviceCommit;
  }

  private field(name: Field) {
    return this.form.ui[name].ui.txt_input;
  }

  private showPage(page: "new" | "mine") {
    this.form.setPages({ c1: page });
    this.form.ui.$btn_famkui.selected = page === "new";
    this.form.ui.$btn_jindu.selected = page === "mine";
    // Must follow setPages, because the text for an empty list depends on the page that is now
    // shown.
    this.serviceMyFeedInfo_updata();
  }

  private updatePictureButtons() {
    // Hidden if the host can't pick pictures, and while one is attached: it has to be removed
    // before another can be picked.
    this.form.ui.$btn_jietu.visible = !!host.pickPicture && !this.picture;
    this.form.ui.btn_removePicture.visible = !!this.picture;
  }

  private removePicture() {
    const { preview } = this;
    if (!preview) return;
    this.preview = this.picture = undefined;
    // The node goes before its texture, so that nothing is left drawing with a freed one.
    preview.destroy();
    freeTexture(preview.texture);
    this.updatePictureButtons();
  }

  private attach(address: string, bytes: Uint8Array) {
    const { width, height } = this.form.ui.loader_captureBg;
    void TextureRenderUtils.getMinImage(width, height, address, async (small) => {
      const texture = await TextureRenderUtils.getBase64BySpriteFrame(small);
      if (!texture) return;
      // During the waits above, the view may have begun to close or another picture may have been
      // attached. This texture then has no owner, so it is freed here.
      if (this._isClosing || this.preview) return freeTexture(texture);
      // The report gets the picked bytes, not the image made for the preview.
      this.picture = bytes;
      this.preview = this.form.ui.loader_captureBg.node.addChild(new Picture("preview", texture));
      this.preview.setAnchor(0, 1);
      this.updatePictureButtons();
    });
  }

  private send() {
    const { text: title } = this.field("$txt_titile");
    const { text: content } = this.field("$txt_content");
    const { text: contact } = this.field("$txt_myqq");
    const { text: phone } = this.field("$txt_myphone");
    // Commands come before the checks, so they work with the phone and contact fields empty.
    if (!globals.__IS_RELEASE__ && this.runCommand(title, content)) return;
    // The first failed check decides the message: title and content, then phone, then contact.
    // Trimming serves only this check; the texts are sent as typed.
    const inputError =
      StringUtil.trim(title) === "" || StringUtil.trim(content) === ""
        ? LoginDesc.ServiceCommit_272
        : !PHONE.test(phone)
          ? LoginDesc.ServiceCommit_269
          : !CONTACT.test(contact)
            ? LoginDesc.ServiceCommit_270
            : "";
    if (inputError) return RollTipsUtil.loginShow(inputError);
    // The callback runs only on success. After a failure the form stays open with its texts, ready
    // for another try.
    LoginUtil.ServiceCommitModel.feedBack({ contact, phone, title, content, picture: this.picture }, () => {
      LoginUtil.ServiceCommitModel.feedBackMy();
      this.closeView();
    });
  }

  /** For developers, who type the command as a report's title. */
  private runCommand(title: string, content: string) {
    const views: Record<string, string> = { csht: "GmTestView", csht1: "GMView" };
    if (views[title]) {
      ViewManager.openByName(views[title]);
      this.closeView();
      return true;
    }
    // False lets send go on with an ordinary report.
    if (title !== "tstest") return false;
    HotUpdateUtil.run("tsTest", content);
    return true;
  }

  /** Event: the list has arrived. */
  serviceMyFeedInfo_updata() {
    const { feedbackList } = LoginUtil.ServiceCommitModel;
    const isShown = this.form.pageOf("c1") === "mine";
    this.form.ui.txt_empty.visible = isShown && feedbackList.length === 0;
    this.form.ui.$list_info.fill(feedbackList, (item, problem) => this.showProblem(item, problem));
  }

  private showProblem(item: Part<"LoginPackage/ProblemItem">, problem: Feedback) {
    const { title, content, create_time, rep_flag } = problem;
    // Split by code points, so that cutting can't tear a surrogate pair apart.
    const letters = [...title];
    // Both limits must be exceeded. A title of 8 Latin letters stays whole; one of 9 becomes its
    // first 7 and three dots. Wide characters that exceed the width stay whole up to 7 of them.
    const isLong = StringUtil.getStringLen(title) > TITLE_LIMIT.width && letters.length > TITLE_LIMIT.letters;
    const shownTitle = isLong ? `${letters.slice(0, TITLE_LIMIT.letters).join("")}...` : title;
    const [color, state] = rep_flag
      ? ["#22683A", LoginDesc.ServiceCommit_274]
      : ["#B02C1C", LoginDesc.ServiceCommit_273];
    const question = item.ui.txt_runeName;
    const answer = item.ui.txt_runeSeleName;
    item.setPages({ state: rep_flag ? "answered" : "pending" });
    // The player's text is escaped, because labels can contain markup, as the coloured state below
    // does.
    item.ui.txt_title1.text = escapeMarkup(shownTitle);
    // "2024-05-06 10:00:00" becomes "2024.05.06".
    item.ui.txt_title2.text = create_time.split(" ")[0]!.replaceAll("-", ".");
    item.ui.txt_title3.text = `[color=${color}]${state}[/color]`;
    question.text = LoginDesc.ServiceCommit_desc2 + escapeMarkup(content);
    answer.text = answerOf(problem);
    // Depends on the question's height, so its text must be set first. A question at 100 with a
    // height of 40 puts the answer at 152.
    answer.y = question.y + question.height + 12;
    item.ui.clerk.y = answer.y;
    // Folded, the item ends where the question begins. Open, it ends 16 below the answer or the
    // clerk, whichever reaches lower: with both at 152 and heights of 30 and 60, the item is 228
    // high.
    const updateHeight = () => {
      const end = answer.y + Math.max(answer.height, item.ui.clerk.height);
      item.height = item.pageOf("c1") === "open" ? end + 16 : question.y;
    };
    updateHeight();
    item.addSingleTapListener(() => {
      item.setPages({ c1: item.pageOf("c1") === "open" ? "folded" : "open" });
      updateHeight();
      // Called on folding too, which does no harm: the model ignores a report without an unread
      // reply.
      LoginUtil.ServiceCommitModel.feedBackUpdate(problem);
    });
  }
}

function answerOf({ rep_flag, rep_content }: Feedback) {
  // The flag is checked before the text, so a report marked as replied but without any text gets a
  // message of its own.
  if (!rep_flag) return LoginDesc.ServiceCommit_275;
  if (!rep_content) return LoginDesc.ServiceCommit_276;
  return LoginDesc.ServiceCommit_desc3 + repliesIn(rep_content).join("\n");
}

/**
 * A JSON list gives one entry per reply. Text that isn't JSON, or is JSON but no list, such as 12,
 * counts as a single reply and is shown as it stands.
 */
function repliesIn(text: string): string[] {
  try {
    const replies: unknown = JSON.parse(text);
    return Array.isArray(replies) ? replies : [text];
  } catch {
    return [text];
  }
}
