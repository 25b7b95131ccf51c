import { BaseModel, Dispatcher, LayerDepth, Scheduler, ViewManager } from "#core";
import { runSafely } from "#engine";
import { DynamicConfigData, GuideMode, ModelManager, ModuleUtil, parseJsonObject } from "#game";
import { RPCReq } from "#net";
import { globals } from "../../../../main/globals";
import { runCommand } from "./commands";
import { GuideDebugToasts, type GuideLogKind } from "./GuideDebugToasts";
import {
  FIRST_GUIDE,
  type GuideRecord,
  type GuideRequest,
  type Guides,
  type RunningRecord,
} from "./guideTableTypes";

declare global {
  interface EventNames {
    /** A strong guide has begun or is continued. */
    Guide_stepRecord: [guideName: string];
    MainUIView_SetPos: [position: number];
  }
  interface Models {
    GuideModel: GuideModel;
  }
}

/**
 * Stored by the server: guide name, mode, step, highest record index, guides that run one after another, and guides
 * that have yet to begin.
 */
interface SavedState {
  n?: string;
  m?: number;
  s?: number;
  i?: number;
  g?: string[] | object;
  w?: string[];
}

/** No guide has this step, so none is resumed. */
const SWITCHED_OFF = 330;
/** In builds where players type an account name, names with this text switch guides off, except for repeated hints. */
const NO_GUIDES = "nog";
/**
 * Before these guides, `MainUIView_SetPos` is sent. Nothing in the client handles it, and the sandbox has neither
 * guide.
 */
const MOVES_MAIN_SCREEN = ["gongshengdian", "tanyuansushe"];
const MAIN_SCREEN_POSITION = 510;

const UNSEEN_LAYERS = [LayerDepth.RollTips, LayerDepth.Guide, LayerDepth.Message, LayerDepth.UIEffect];
const UNSEEN_COMPONENTS = ["TransitionView", "LoginView", "DutyCompleteView"];

/** The current guide, those that wait, and what the server has stored about them. */
export class GuideModel extends BaseModel {
  guideName = "";
  guideMode: number = GuideMode.First;
  step = 1;
  index = 0;
  /** Highest record index of the current step that was saved before this login; -1 if the step began later. */
  indexTop = 0;
  /** When a step is resumed, records with a lower `level` are skipped. */
  level = 1;
  /** They run one after another. Includes the current one. */
  guideGroup: string[] = [];
  curData?: RunningRecord;
  isInit = false;

  readonly infoQueue: GuideRequest[] = [];
  /** Names of guides that wait for items, or hadn't begun at the last logout. */
  readonly postponed = new Set<string>();
  isReqGuideMap = false;
  /** A drag was demonstrated, and the player has to repeat it. */
  waitEvent = false;
  forceCloseGuide = false;
  testMode = false;

  /** Sent by the server with the guide's state, and sent back unchanged. */
  private curId = 0;
  private curValue = 0;
  private isHandingOver = false;
  private guides?: Guides;
  private saved: SavedState = {};
  private latestSave?: object;
  private readonly doOnce = new Set<string>();
  /** Already allowed by the server, but waiting for another guide to end. */
  private readonly granted = new WeakSet<GuideRequest>();
  private readonly log = new GuideDebugToasts();
  private reportedGuide = "";

  loginPlayerDataInit({ baseData }: Pushes["Login_PlayerData"]) {
    const { id = 0, value = 0, strValue } = baseData.attr?.guide ?? {};
    this.isInit = true;
    this.curId = id;
    this.curValue = value;
    // A running guide's own state is newer.
    if (this.IsGuiding()) return;
    const stored = parseJsonObject<SavedState>(strValue);
    const { n = FIRST_GUIDE, m, s, i = 0, g }: SavedState = stored.n ? stored : { g: [FIRST_GUIDE] };
    this.guideName = n;
    this.guideMode = m || GuideMode.First;
    this.step = s || 1;
    this.index = this.indexTop = i;
    this.guideGroup = Array.isArray(g) ? g : [];
    this.saved = { n, m, s, i, g };
    if (Array.isArray(stored.w)) for (const name of stored.w) this.postponed.add(name);
    if (n === FIRST_GUIDE) Dispatcher.dispatchEvent("guide_first");
    if (this.isSwitchedOff || this.forceCloseGuide) this.step = SWITCHED_OFF;
  }

  /** Inherits from the guides' table, because copying it would unpack every guide. */
  get guide_AllConfig(): Guides {
    const { GuideConfig_module: moduleGuides, GuideConfig: first } = DynamicConfigData;
    this.guides ??= Object.assign(Object.create(moduleGuides) as Guides, { [FIRST_GUIDE]: first });
    return this.guides;
  }
  set guide_AllConfig(guides: Guides) {
    this.guides = guides;
  }

  get isSwitchedOff() {
    const { LoginModel } = ModelManager;
    return LoginModel.noGuide || (!globals.__SDK_LOGIN__ && LoginModel.getUserName().includes(NO_GUIDES));
  }

  /** Whether a guide is running or about to start. */
  get isBusy() {
    return ViewManager.isOpenView("GuideView") || this.isReqGuideMap || this.isHandingOver;
  }

  private get isUnfinished() {
    return !!this.guide_AllConfig[this.guideName]?.[this.step];
  }

  get isHint() {
    return this.guideName.includes("taskClick") || !!this.getGuideIndexConfigByInfo(this)?.isWeak;
  }

  IsGuiding() {
    const window = ViewManager.getView("GuideView");
    return !!window && !!window.view;
  }

  /** The first record. Its `isWeak` says whether the whole guide counts as weak. */
  getGuideIndexConfigByInfo({ guideName }: { guideName: string }): GuideRecord | undefined {
    return this.guide_AllConfig[guideName]?.[1]?.[1];
  }

  getTopView(): ReturnType<typeof ViewManager.getLayerTopWindow> | undefined {
    return ViewManager.getLayerTopWindow(null, UNSEEN_LAYERS, UNSEEN_COMPONENTS, true);
  }

  // Starting guides

  startGuideByInfo(request: GuideRequest) {
    const { guideName: id } = request;
    moveMainScreenFor(id);
    if (request.gRepeat || this.granted.has(request)) return this.open(request);
    const skip = () => {
      this.isReqGuideMap = false;
      this.runGuideQueue();
    };
    const onReply = ({ state }: Requests["Attr_UpdateGuideMap"]["reply"]) => {
      if (state !== 0) return skip();
      this.isReqGuideMap = false;
      this.open(request);
    };
    this.isReqGuideMap = true;
    RPCReq.sendQuery("Attr_UpdateGuideMap", { id }, onReply, skip);
    if (id === "mountOpen") RPCReq.sendQuery("Attr_UpdateGuideMap", { id: "mount" }, () => {});
  }

  /** Until the player has the items for it, also after the next login. */
  postpone(guideName: string) {
    if (this.postponed.has(guideName)) return;
    this.postponed.add(guideName);
    this.save();
  }

  /** Until the running guide has ended. If the player logs in again before that, only a strong guide still waits. */
  enqueue(request: GuideRequest) {
    this.infoQueue.push(request);
    this.save();
  }

  resume() {
    if (!this.isInit) return;
    moveMainScreenFor(this.guideName);
    if (this.isUnfinished) ViewManager.open("GuideView");
  }

  runGuideQueue() {
    const request = this.infoQueue.shift();
    if (request) this.startGuideByInfo(request);
  }

  /** Only one that can be requested again. */
  endHint() {
    const running = ViewManager.getView("GuideView") || undefined;
    if (running?._args.gRepeat && this.curData?.isWeak) running.closeView();
  }

  onGuideClosed() {
    this.curData = undefined;
    this.isHandingOver = this.infoQueue.length > 0;
    Scheduler.scheduleNextFrame(() => this.runGuideCloseFunc());
  }

  runGuideCloseFunc() {
    this.isHandingOver = false;
    if (!ModuleUtil.isHaveNewOpenModuleInfoByGuide()) this.runGuideQueue();
    else Scheduler.scheduleOnce(1, () => Dispatcher.dispatchEvent("module_open_hint"));
  }

  private open(request: GuideRequest) {
    if (request.isOutdated?.()) return this.runGuideQueue();
    if (!ViewManager.isOpenView("GuideView")) ViewManager.open("GuideView", request);
    else {
      // For example, a saved guide was resumed before the server allowed this one.
      this.granted.add(request);
      this.infoQueue.unshift(request);
    }
  }

  // While a guide is running

  /** So that the files of the next guides can be loaded ahead. */
  reportGuide() {
    if (this.isHint || !this.isUnfinished || this.reportedGuide === this.guideName) return;
    this.reportedGuide = this.guideName;
    Dispatcher.dispatchEvent("Guide_stepRecord", this.guideName);
  }

  /** Hints aren't saved, because there is no need to resume them. */
  updateGuideToServer() {
    if (this.isHint || ViewManager.isOpenView("LoginView")) return;
    this.saved = {
      n: this.guideName,
      m: this.guideMode,
      s: this.step,
      i: this.index > this.indexTop && this.index !== 0 ? this.index : this.indexTop,
      g: this.guideGroup.length > 0 ? this.guideGroup : {},
    };
    this.save();
  }

  /** Repeated if it is lost, unless there is a newer state. */
  private save() {
    const isDue = (request: GuideRequest) =>
      !request.gRepeat && !this.getGuideIndexConfigByInfo(request)?.isWeak;
    const waiting = [...this.postponed, ...this.infoQueue.filter(isDue).map(({ guideName }) => guideName)];
    const state: SavedState = { ...this.saved, w: waiting.length > 0 ? waiting : undefined };
    const body = { id: this.curId, value: this.curValue, strValue: JSON.stringify(state) };
    this.latestSave = body;
    RPCReq.sendQuery(
      "Attr_UpdateGuide",
      body,
      () => {},
      () => false,
      () => this.latestSave === body,
    );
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
