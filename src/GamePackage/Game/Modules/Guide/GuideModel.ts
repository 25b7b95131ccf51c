import { BaseModel, Dispatcher, LayerDepth, Scheduler, ViewManager } from "#core";
import { runSafely } from "#engine";
import { DynamicConfigData, GuideMode, ModelManager, ModuleUtil, parseJsonObject } from "#game";
import { RPCReq } from "#net";
import { globals } from "../../../../main/globals";
import { runCommand } from "./commands";
import { GuideLog, type GuideLogKind } from "./GuideLog";
import { FIRST_GUIDE, type GuideRecord, type GuideRequest, type Guides, type RunningRecord } from "./records";

declare global {
  interface EventNames {
    /** The player has come to this lesson. */
    Guide_stepRecord: [lesson: string];
    MainUIView_SetPos: [position: number];
  }
  interface Models {
    GuideModel: GuideModel;
  }
}

/** What the server keeps: name, mode, step, furthest index, and the guides of the group. */
interface SavedState {
  n?: string;
  m?: number;
  s?: number;
  i?: number;
  g?: string[] | object;
}

/** No guide has this step, so none resumes. */
const SWITCHED_OFF = 330;
/** An account with this in its name meets no guides, where accounts are typed in. */
const NO_GUIDES = "nog";
/** These ask the main screen to move before they start. */
const MOVES_MAIN_SCREEN = ["gongshengdian", "tanyuansushe"];
const MAIN_SCREEN_POSITION = 510;

const UNSEEN_LAYERS = [LayerDepth.RollTips, LayerDepth.Guide, LayerDepth.Message, LayerDepth.UIEffect];
const UNSEEN_COMPONENTS = ["TransitionView", "LoginView", "DutyCompleteView"];

/** Where the player stands in a guide, which guides wait for their turn, and what the server knows of both. */
export class GuideModel extends BaseModel {
  guideName = "";
  guideMode: number = GuideMode.First;
  step = 1;
  index = 0;
  /** The index that was saved when the player came. */
  indexTop = 0;
  /** Records below it are skipped. */
  level = 1;
  /** Guides that follow each other in one run, the current one among them. */
  guideGroup: string[] = [];
  curData?: RunningRecord;
  isInit = false;

  readonly infoQueue: GuideRequest[] = [];
  isReqGuideMap = false;
  /** A drag is being shown, and the guide waits for the player's own. */
  waitEvent = false;
  forceCloseGuide = false;
  testMode = false;

  /** Sent back as they came. */
  private curId = 0;
  private curValue = 0;
  private isHandingOver = false;
  private guides?: Guides;
  private readonly doOnce = new Set<string>();
  /** Requests that the server has let pass while another guide had the window. */
  private readonly granted = new WeakSet<GuideRequest>();
  private readonly log = new GuideLog();
  private reportedLesson = "";

  loginPlayerDataInit({ baseData }: Pushes["Login_PlayerData"]) {
    const { id = 0, value = 0, strValue } = baseData.attr?.guide ?? {};
    this.isInit = true;
    this.curId = id;
    this.curValue = value;
    // The data come again when a lost line is back, and know less than the guide that has run on.
    if (this.IsGuiding()) return;
    const stored = parseJsonObject<SavedState>(strValue);
    const { n = FIRST_GUIDE, m, s, i = 0, g }: SavedState = stored.n ? stored : { g: [FIRST_GUIDE] };
    this.guideName = n;
    this.guideMode = m || GuideMode.First;
    this.step = s || 1;
    this.index = this.indexTop = i;
    this.guideGroup = Array.isArray(g) ? g : [];
    if (n === FIRST_GUIDE) Dispatcher.dispatchEvent("guide_first");
    if (this.isSwitchedOff || this.forceCloseGuide) this.step = SWITCHED_OFF;
  }

  // Questions

  /** All guides by name, the first among them. A copy of their table would unpack each of them. */
  get guide_AllConfig(): Guides {
    const { GuideConfig_module: lessons, GuideConfig: first } = DynamicConfigData;
    this.guides ??= Object.assign(Object.create(lessons) as Guides, { [FIRST_GUIDE]: first });
    return this.guides;
  }
  set guide_AllConfig(guides: Guides) {
    this.guides = guides;
  }

  get isSwitchedOff() {
    const { LoginModel } = ModelManager;
    return LoginModel.noGuide || (!globals.__SDK_LOGIN__ && LoginModel.getUserName().includes(NO_GUIDES));
  }

  /** A guide runs, or is about to. */
  get isBusy() {
    return ViewManager.isOpenView("GuideView") || this.isReqGuideMap || this.isHandingOver;
  }

  private get isUnfinished() {
    return !!this.guide_AllConfig[this.guideName]?.[this.step];
  }

  /** It only shows the way, and is no lesson. */
  get isHint() {
    return this.guideName.includes("taskClick") || !!this.getGuideIndexConfigByInfo(this)?.isWeak;
  }

  IsGuiding() {
    const window = ViewManager.getView("GuideView");
    return !!window && !!window.view;
  }

  /** The record that speaks for a guide. */
  getGuideIndexConfigByInfo({ guideName }: { guideName: string }): GuideRecord | undefined {
    return this.guide_AllConfig[guideName]?.[1]?.[1];
  }

  /** The window that the player is looking at; what only passes by doesn't count. */
  getTopView(): ReturnType<typeof ViewManager.getLayerTopWindow> | undefined {
    return ViewManager.getLayerTopWindow(null, UNSEEN_LAYERS, UNSEEN_COMPONENTS, true);
  }

  // Starting

  startGuideByInfo(request: GuideRequest) {
    const { guideName: id } = request;
    moveMainScreenFor(id);
    if (request.gRepeat || this.granted.has(request)) return this.open(request);
    const passOver = () => {
      this.isReqGuideMap = false;
      this.runGuideQueue();
    };
    const answered = ({ state }: Requests["Attr_UpdateGuideMap"]["reply"]) => {
      if (state !== 0) return passOver();
      this.isReqGuideMap = false;
      this.open(request);
    };
    this.isReqGuideMap = true;
    RPCReq.sendOrUndo("Attr_UpdateGuideMap", { id }, answered, passOver);
    if (id === "mountOpen") RPCReq.sendNow("Attr_UpdateGuideMap", { id: "mount" });
  }

  /** Goes on with the saved guide, if anything of it is left. */
  resume() {
    if (!this.isInit) return;
    moveMainScreenFor(this.guideName);
    if (this.isUnfinished) ViewManager.open("GuideView");
  }

  runGuideQueue() {
    const request = this.infoQueue.shift();
    if (request) this.startGuideByInfo(request);
  }

  /** Those that come again and again can be asked for anew. */
  endHint() {
    const running = ViewManager.getView("GuideView") || undefined;
    if (running?._args.gRepeat && this.curData?.isWeak) running.closeView();
  }

  /** The guide's window closes; the next one may come a frame later. */
  guideClosed() {
    this.curData = undefined;
    this.isHandingOver = this.infoQueue.length > 0;
    Scheduler.scheduleNextFrame(() => this.runGuideCloseFunc());
  }

  runGuideCloseFunc() {
    this.isHandingOver = false;
    if (!ModuleUtil.isHaveNewOpenModuleInfoByGuide()) this.runGuideQueue();
    else Scheduler.scheduleOnce(1, () => Dispatcher.dispatchEvent("module_open_hint"));
  }

  /** A guide that was resumed meanwhile goes first. */
  private open(request: GuideRequest) {
    if (!ViewManager.isOpenView("GuideView")) ViewManager.open("GuideView", request);
    else {
      this.granted.add(request);
      this.infoQueue.unshift(request);
    }
  }

  // While a guide runs

  /** By the lesson that the player has come to, the files of the next ones are fetched ahead. */
  reportLesson() {
    if (this.isHint || !this.isUnfinished || this.reportedLesson === this.guideName) return;
    this.reportedLesson = this.guideName;
    Dispatcher.dispatchEvent("Guide_stepRecord", this.guideName);
  }

  /** Hints are not worth resuming. */
  updateGuideToServer() {
    if (this.isHint || ViewManager.isOpenView("LoginView")) return;
    const state: SavedState = {
      n: this.guideName,
      m: this.guideMode,
      s: this.step,
      i: this.index > this.indexTop && this.index !== 0 ? this.index : this.indexTop,
      g: this.guideGroup.length > 0 ? this.guideGroup : {},
    };
    RPCReq.sendNow("Attr_UpdateGuide", {
      id: this.curId,
      value: this.curValue,
      strValue: JSON.stringify(state),
    });
  }

  _doGuideFunc(command: string) {
    runSafely(`the guide's command ${command} failed`, () => runCommand(command, this.doOnce));
  }

  printLog(record: GuideRecord, kind: GuideLogKind, elapsed = 0) {
    if (this.testMode) this.log.write(`${this.step}-${this.index}`, record, kind, elapsed);
  }
}

function moveMainScreenFor(guideName: string) {
  if (MOVES_MAIN_SCREEN.includes(guideName))
    Dispatcher.dispatchEvent("MainUIView_SetPos", MAIN_SCREEN_POSITION);
}
