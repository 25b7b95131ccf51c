import { LayerDepth, RollTipsUtil, StringUtil, View, ViewManager } from "#core";
import { decodeTexture, Picture, published } from "#engine";
import { escapeMarkup, type UIButton, type UIComponent, type UIInput, type UIList } from "#uikit";
import { values } from "../main/values";
import { LoginDesc } from "./LoginDesc";
import { LoginUtil } from "./LoginUtil";
import { pickPicture } from "./pickPicture";
import type { Problem } from "./ServiceCommitModel";

/** A QQ number, or an address for mail. */
const CONTACT = /^([1-9]\d{4,11}|[\w.+-]+@[\w-]+(\.[\w-]+)+)$/;
const PHONE = /^1[345789]\d{9}$/;
const LONGEST_TITLE = 8;

type Field = "$txt_titile" | "$txt_content" | "$txt_myqq" | "$txt_myphone";

/** Sends problems to customer service and shows what became of them. */
export class ServiceCommitView extends View {
  declare ui: Screens["LoginPackage/ServiceCommitView"];
  private picture?: Uint8Array;

  override init() {
    this._packName = "LoginPackage";
    this._compName = "ServiceCommitView";
    this._rootDepth = LayerDepth.PopWindow;
  }

  override _initUI() {
    this.field("$txt_titile").prompt = LoginDesc.ServiceCommit_headingPrompt;
    this.field("$txt_content").prompt = LoginDesc.ServiceCommit_contentPrompt;
    LoginUtil.ServiceCommitModel.feedBackMy();
  }

  override _initEvent() {
    const { blackBg1, frame, com_serviceCommit: form } = this.ui;
    blackBg1.addClickListener(() => this.closeView());
    frame.getChild("closeButton")!.addClickListener(() => this.closeView());
    form.getChild("$btn_famkui")!.addClickListener(() => this.turnTo("new"));
    form.getChild("$btn_jindu")!.addClickListener(() => this.turnTo("mine"));
    form.getChild("$btn_jietu")!.addClickListener(() => pickPicture((bytes) => this.attach(bytes)));
    form.getChild("$btn_Commit")!.addClickListener(() => this.send());
  }

  private get form(): UIComponent {
    return this.ui.com_serviceCommit;
  }

  private field(name: Field) {
    return this.form.getChild<UIInput>(`${name}.txt_input`)!;
  }

  private turnTo(page: "new" | "mine") {
    this.form.getController("c1")!.selectedPage = page;
    this.form.getChild<UIButton>("$btn_famkui")!.selected = page === "new";
    this.form.getChild<UIButton>("$btn_jindu")!.selected = page === "mine";
    this.serviceMyFeedInfo_updata();
  }

  /** One picture goes with a report, whose button it takes. */
  private async attach(bytes: Uint8Array) {
    const texture = await decodeTexture(bytes);
    if (!texture || this._isClosing) return;
    this.picture = bytes;
    const frame = this.form.getChild("loader_captureBg")!;
    const preview = new Picture("preview", texture);
    preview.setAnchor(0, 1);
    preview.scale = Math.min(frame.width / texture.width, frame.height / texture.height);
    frame.node.addChild(preview);
    this.form.getChild("$btn_jietu")!.visible = false;
  }

  private send() {
    const { text: title } = this.field("$txt_titile");
    const { text: content } = this.field("$txt_content");
    const { text: contact } = this.field("$txt_myqq");
    const { text: phone } = this.field("$txt_myphone");
    if (!values.__IS_RELEASE__ && this.runCommand(title, content)) return;
    const complaint =
      StringUtil.trim(title) === "" || StringUtil.trim(content) === ""
        ? LoginDesc.ServiceCommit_272
        : !PHONE.test(phone)
          ? LoginDesc.ServiceCommit_269
          : !CONTACT.test(contact)
            ? LoginDesc.ServiceCommit_270
            : "";
    if (complaint) return RollTipsUtil.loginShow(complaint);
    LoginUtil.ServiceCommitModel.feedBack({ contact, phone, title, content, picture: this.picture }, () => {
      LoginUtil.ServiceCommitModel.feedBackMy();
      this.closeView();
    });
  }

  /** Some titles are commands, for developers. */
  private runCommand(title: string, content: string) {
    const views: Record<string, string> = { csht: "GmTestView", csht1: "GMView" };
    if (views[title]) {
      ViewManager.openByName(views[title]);
      this.closeView();
      return true;
    }
    if (title !== "tstest") return false;
    const name = "HotUpdate_tsTest";
    published("lx")?.run(`class ${name} {\npublic constructor() {\n${content}\n}\n}`, name, globalThis);
    return true;
  }

  /** Event: the reports have come. */
  serviceMyFeedInfo_updata() {
    const { problems } = LoginUtil.ServiceCommitModel;
    const isShown = this.form.getController("c1")!.selectedPage === "mine";
    this.form.getChild("txt_empty")!.visible = isShown && problems.length === 0;
    const list: UIList = this.form.getChild("$list_info")!;
    list.setItemRenderer((index: number, item: UIComponent) => this.showProblem(item, problems[index]!));
    list.setNumItems(problems.length);
  }

  private showProblem(item: UIComponent, problem: Problem) {
    const { title, content, create_time, rep_flag } = problem;
    const isLong = StringUtil.getStringLen(title) > LONGEST_TITLE;
    const [color, state] = rep_flag
      ? ["#22683A", LoginDesc.ServiceCommit_274]
      : ["#B02C1C", LoginDesc.ServiceCommit_273];
    const question = item.getChild("txt_runeName")!;
    const answer = item.getChild("txt_runeSeleName")!;
    item.getChild("txt_title1")!.text = escapeMarkup(isLong ? `${title.slice(0, 7)}...` : title);
    item.getChild("txt_title2")!.text = create_time.split(" ")[0]!.replaceAll("-", ".");
    item.getChild("txt_title3")!.text = `[color=${color}]${state}[/color]`;
    question.text = LoginDesc.ServiceCommit_desc2 + escapeMarkup(content);
    answer.text = answerOf(problem);
    answer.y = question.y + question.height + 8;
    const folded = question.y;
    item.addClickListener(() => {
      const controller = item.getController("c1")!;
      controller.selectedIndex = 1 - controller.selectedIndex;
      item.height = controller.selectedIndex === 1 ? answer.y + answer.height + 16 : folded;
      LoginUtil.ServiceCommitModel.feedBackUpdate(problem);
    });
  }
}

function answerOf({ rep_flag, rep_content }: Problem) {
  if (!rep_flag) return LoginDesc.ServiceCommit_275;
  if (!rep_content) return LoginDesc.ServiceCommit_276;
  return LoginDesc.ServiceCommit_desc3 + (JSON.parse(rep_content) as string[]).join("\n");
}
