import { LayerDepth, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { runSafely } from "#engine";
import {
  Alert,
  DynamicConfigData,
  GuideMode,
  ModelManager,
  ModuleUtil,
  type TabArgs,
  tabbedWindowOf,
} from "#game";
import { LoadingPHPUtil } from "#net";
import {
  FIRST_GUIDE,
  type GuideRecord,
  type GuideRequest,
  type GuideStep,
  parseList,
  type RunningRecord,
} from "./guideTableTypes";

declare global {
  interface EventNames {
    /** The current record of a guide is done. Ignored if `step` isn't the guide's current step. */
    guide_runNext: [step?: number | string, index?: number];
  }
}

/** Dispatches `guide_runNext` when the record is done. */
export interface GuidePage {
  doGuide(record: RunningRecord): void;
}

const PAGES: Partial<Record<number, "GuideType1View" | "GuideType2View">> = {
  1: "GuideType1View",
  2: "GuideType2View",
};

const SKIPPED_FIRST_GUIDE = 19_999;
/**
 * In `guide_runNext`, instead of a step number: the player has repeated the demonstrated drag. Nothing in the client
 * sends it.
 */
const DRAGGED = "playerSeatLatout";

/** Runs a guide above nearly all windows. Without a request it resumes the saved one. */
export class GuideView extends tabbedWindowOf("Guide/GuideView") {
  declare _args: TabArgs & Partial<GuideRequest>;
  override _rootDepth = LayerDepth.Guide;
  /** The guide's first record determines which page is needed. */
  override firstLoad = false;
  private readonly model = ModelManager.GuideModel;
  private guide_curConfig?: GuideStep;
  private schedulerID?: ScheduleHandle;

  override _initUI() {
    this.model.guideMode = this._args.guideMode ?? GuideMode.First;
    this._pageNode = this.ui.pages;
    this.ui.$nextbt.addClickListener(() => this.askToSkip());
  }

  /**
   * If the guide started earlier, the window manager would show the window again after the guide's first page has
   * hidden it.
   */
  override onUILoadedAllComplete() {
    this.beginCheckGuide();
  }

  override _closeCallBack() {
    Scheduler.unschedule(this.schedulerID);
    this.model.onGuideClosed();
  }

  socket_disconnect() {
    this.closeView();
  }

  // Called by the pages

  /** Touches that no page handles are then ignored. */
  get isLocked() {
    return this.ui.loader_lockClick.visible;
  }
  set isLocked(isLocked: boolean) {
    this.ui.loader_lockClick.visible = isLocked;
  }

  offerSkipping() {
    this.ui.$nextbt.visible = true;
  }

  guide_temporary_visible(_event: string, isVisible: boolean) {
    this.setVisible(isVisible);
  }

  guide_runNext(_event: string, step?: number | string, index?: number) {
    const { model } = this;
    if (this._isClosing) return;
    model.updateGuideToServer();
    if (step === DRAGGED) {
      if (!model.waitEvent) return;
      model.waitEvent = false;
    } else if (step && Number(step) !== model.step) return;
    this.runNext(index);
  }

  // Steps and records

  private beginCheckGuide() {
    const { model } = this;
    const { guideName, guideStep = 1, guideIndex = 0 } = this._args;
    if (guideName) {
      model.guideName = guideName;
      model.guideGroup = [guideName];
      this.enterStep(guideStep);
    }
    if (model.guideName === FIRST_GUIDE) model.guideMode = GuideMode.First;
    this.guide_curConfig = model.guide_AllConfig[model.guideName]?.[model.step];
    if (!this.guide_curConfig) return this.closeViewNextFrame();
    model.level = resumeLevel(this.guide_curConfig, model.index);
    model.index = guideIndex;
    model.updateGuideToServer();
    model.reportGuide();
    this.run();
  }

  private enterStep(step: number) {
    Object.assign(this.model, { step, index: 0, indexTop: -1, level: 1 });
    this.guide_curConfig = this.model.guide_AllConfig[this.model.guideName]?.[step];
  }

  private run() {
    const { model } = this;
    let record: GuideRecord | undefined;
    do record = this.guide_curConfig?.[++model.index];
    while (record && (record.level ?? 1) < model.level);
    if (!record) return this.finishStep();

    const running: RunningRecord = { ...record };
    model.curData = running;
    const page = this.showPage(record.type);
    if (record.reportId) LoadingPHPUtil.reportStep(record.reportId);
    const [atStart, whenFound, atEnd] = commandsOf(record);
    Object.assign(running, { func2: whenFound, func3: atEnd });
    if (atStart) model._doGuideFunc(atStart);
    runSafely(`the guide can't open ${record.openView}`, () => openViewOf(record));
    if (this._isClosing) return;
    if (page) return page.doGuide(running);
    console.log(`the guide has no page for records of type ${record.type}`);
    this.runNext();
  }

  private showPage(type: number): GuidePage | undefined {
    const name = PAGES[type];
    if (!name) return undefined;
    this._setPage(name);
    const page: object | undefined = this.ctlView[name];
    return isGuidePage(page) ? page : undefined;
  }

  /** In the next frame: the record after `index`, or else after the current one. */
  private runNext(index?: number) {
    const { model } = this;
    if (index) model.index = index;
    const func3 = model.curData?.func3;
    if (model.curData) model.curData.func3 = undefined;
    if (func3) model._doGuideFunc(func3);
    Scheduler.unschedule(this.schedulerID);
    this.schedulerID = Scheduler.scheduleNextFrame(this.whileOpen(() => this.run()));
  }

  private finishStep() {
    const { model } = this;
    const others = model.guideGroup.filter((name) => name !== model.guideName);
    this.enterStep(model.step + 1);
    if (!this.guide_curConfig) {
      model.guideGroup = others;
      const next = others.at(-1);
      if (next) {
        model.guideName = next;
        this.enterStep(1);
      }
    }
    model.updateGuideToServer();
    if (this.guide_curConfig) this.runNext();
    else this.closeView();
  }

  /** Skipping isn't saved, so the guide continues at the next login. */
  private askToSkip() {
    const isFirst = this.model.guideMode === GuideMode.First;
    if (isFirst && this.model.step === 1) return;
    const skip = () => {
      if (isFirst) LoadingPHPUtil.reportStep(SKIPPED_FIRST_GUIDE);
      this.closeView();
    };
    Alert.show({ text: DynamicConfigData.Desc.guide_skipAsk, type: "yes_no", onYes: this.whileOpen(skip) });
  }
}

const isGuidePage = (page?: object): page is GuidePage => !!page && "doGuide" in page;

function resumeLevel(step: GuideStep, savedIndex: number) {
  const passed = step[savedIndex] ? Object.values(step).slice(0, savedIndex) : [];
  const checkpoint = passed.findLast(({ ed }) => ed === 1);
  return checkpoint ? (checkpoint.level ?? 1) + 1 : 1;
}

/** Sorted by when they run. */
function commandsOf({ func, funcType }: GuideRecord) {
  const commands = parseList(func);
  return ["1", "2", "3"].map((slot): string | undefined => commands[parseList(funcType).lastIndexOf(slot)]);
}

function openViewOf({ openView }: GuideRecord) {
  const [kind, name, ...json] = parseList(openView);
  const args = json.length > 0 ? JSON.parse(json.slice(0, 3).join(",")) : undefined;
  if (kind === "1") ViewManager.openByName(name, args);
  if (kind === "2") ModuleUtil.openModule(Number(name), true, args);
}
