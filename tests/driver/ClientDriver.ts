import {
  ConfigManager,
  Dispatcher,
  type KnownView,
  LayerDepth,
  type OpenArguments,
  Scheduler,
  ViewManager,
  type ViewName,
  type ViewNamed,
} from "#core";
import { Clock, countRunningComponents, type Node, type Point, Tween } from "#engine";
import { DAY, DynamicConfigData, ErrorCode, GameResType, ModelManager, MoneyType, TestType } from "#game";
import { LoginUtil } from "#login";
import { NetWork, type ReplyBody, type RequestBody, type RequestName } from "#net";
import { editing, UIComponent, UIInput, type UIObject } from "#uikit";
import { setConsent } from "../../src/LoginPackage/consent";
import { stage } from "../../src/main/stage";
import type { ErrorMonitor, Pattern } from "./ErrorMonitor";
import type { FakeTimers } from "./FakeTimers";
import type { PartAt, PathIn } from "./uiPathTypes";
import {
  describeScreen,
  findByPath,
  isShown,
  pointIn,
  scrollTo,
  shownView,
  shownViews,
  tapPointOf,
  textsBelow,
} from "./visibleUi";

// `ClientDriver` takes times in seconds.
export { DAY, HOUR, MINUTE } from "#game";

const FRAMES_A_SECOND = 30;
const FRAME = 1 / FRAMES_A_SECOND;
const TIMEOUT = 60;
/** For elements to tap, and for screens that `open` opens. */
const TAP_TIMEOUT = 3;
/** Until a screen has opened and its lists are filled. */
export const OPENING_SECONDS = 0.5;
/** Until the game's reaction to a tap is visible. */
const REACTION_SECONDS = 3 * FRAME;
/** Until the client has noticed that the device's date has changed. */
const DATE_CHECK_SECONDS = 1 + REACTION_SECONDS;
/** Until the short story that replaces a video ad has ended, in a development build. */
export const VIDEO_SECONDS = 2;
/** A longer time is probably meant in ms. */
const MAX_SKIP = 400 * DAY;

const COMMAND_FAILED = 1;

/** As on a real device, it closes with the next touch. */
const keyboard = {
  input: undefined as UIInput | undefined,
  open(input: UIInput) {
    keyboard.input = input;
    return { close: () => void (keyboard.input = undefined) };
  },
};

/** Account name. Its beginning tells the sandbox how much progress the new player gets. */
export type ReadyPlayer = `${"fresh" | "tenMinutes" | "oneHour" | "everything"}${string}`;

/** Their clock only advances when `ClientDriver` says so. */
export interface SteppedServers {
  /**
   * Resolves when everything sent so far has arrived. `isHurried`: if the servers run in the same process, waits only
   * for pending promises, which is faster.
   */
  deliver(isHurried?: boolean): Promise<void>;
  advance(milliseconds: number): void;
}

/**
 * Plays the client like a person, frame by frame and as fast as the machine can: in Node, or in a browser for pictures.
 * Tests fail if the client reports an error meanwhile.
 */
export class ClientDriver {
  /** The one that is logged in to the game, or was last. */
  account = "";
  /** The guides for new players would cover the screens. Set it before `enter`. */
  showsGuides = false;
  /** Popups of events and offers open by themselves. Set it before `enter`. */
  showsAnnouncements = false;
  /** As people do on slow phones. The second tap hits whatever is at that position by then. */
  tapsTwice = false;
  private unspentMs = 0;
  private fingers = 0;

  constructor(
    private readonly steppedServers: SteppedServers,
    protected readonly time: FakeTimers,
    readonly errorMonitor: ErrorMonitor,
  ) {}

  /** Lets time pass for client and servers. `frame` is a frame's duration in seconds, for a slower or faster device. */
  async wait(seconds = FRAME, frame = FRAME) {
    for (let frames = Math.ceil(seconds / frame - 1e-6); frames > 0; frames--) {
      await this.steppedServers.deliver(frames % FRAMES_A_SECOND !== 1);
      this.unspentMs += 1000 * frame;
      const milliseconds = Math.round(this.unspentMs);
      this.unspentMs -= milliseconds;
      this.steppedServers.advance(milliseconds);
      this.time.advance(milliseconds);
      Clock.tick(frame);
      this.errorMonitor.check();
    }
  }

  /** Like a device that sleeps. */
  async skip(seconds: number) {
    await this.steppedServers.deliver();
    this.jump(seconds);
    await this.wait(DATE_CHECK_SECONDS);
  }

  protected jump(seconds: number) {
    if (seconds > MAX_SKIP) throw new Error(`${seconds} seconds are too many; is this a time in ms?`);
    this.time.jump(seconds * 1000);
    this.steppedServers.advance(seconds * 1000);
  }

  async until<Result>(
    condition: () => Result | undefined | null | false,
    what = String(condition),
    timeout = TIMEOUT,
  ): Promise<Result> {
    for (let waited = 0; waited < timeout; waited += FRAME) {
      const result = condition();
      if (result) return result;
      await this.wait();
    }
    throw new Error(
      `timeout while waiting for ${what}; open screens: ${this.visibleViews().join(", ") || "nothing"}`,
    );
  }

  /** Without tapping a button. */
  async open<Name extends ViewName>(name: Name, ...[args]: OpenArguments<Name>) {
    ViewManager.openByName(name, args);
    const view = await this.until(
      () => shownView(name),
      `${describeScreen(name)}; is its module open?`,
      TAP_TIMEOUT,
    );
    await this.wait(OPENING_SECONDS);
    return view as ViewNamed<Name>;
  }

  /** Waits until the screen, or a page in one of a window's tabs, is loaded and visible. */
  async screen<Name extends string>(name: KnownView<Name>) {
    return (await this.viewOf(name)) as ViewNamed<Name>;
  }

  async close<Name extends string>(name: KnownView<Name>) {
    (await this.viewOf(name)).closeView();
    await this.wait(REACTION_SECONDS);
  }

  private viewOf(name: string) {
    return this.until(() => shownView(name), describeScreen(name));
  }

  /**
   * The daily sign-in window is closed after it has signed in, because its reward would otherwise cover the next
   * window.
   */
  async goHome() {
    do {
      if (this.isSeen("SevenDaySignView")) await this.until(() => ModelManager.SevenDaySignModel.status);
      ViewManager.showMainView();
      ViewManager.backToMainView();
      await this.wait(REACTION_SECONDS);
    } while (this.isSeen("SevenDaySignView"));
  }

  /** Without pages in tabs, and without the news ticker and other notices. */
  visibleViews() {
    return shownViews()
      .filter((view) => !view._parentWin && view._rootDepth !== LayerDepth.Message)
      .map((view) => view._viewName);
  }

  /** Something else may cover it. */
  isSeen<Name extends string, Path extends string>(screen: KnownView<Name>, path?: PathIn<Name, Path>) {
    const root = shownView(screen)?.view;
    const object = root && path ? findByPath(root, path) : root;
    return !!object && isShown(object.node);
  }

  find<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    return this.objectAt(screen, path) as PartAt<Name, Path>;
  }

  /** Visible texts without markup, by default everywhere (including toasts). */
  texts<Name extends string, Path extends string>(screen?: KnownView<Name>, path?: PathIn<Name, Path>) {
    return textsBelow(screen ? this.objectAt(screen, path).node : stage.scene);
  }

  text<Name extends string, Path extends string>(screen?: KnownView<Name>, path?: PathIn<Name, Path>) {
    return this.texts<string, string>(screen, path).join(" ");
  }

  private objectAt(screen: string, path?: string): UIObject {
    const root = shownView(screen)?.view;
    if (!root) throw new Error(`${screen} is not open; open screens: ${this.visibleViews().join(", ")}`);
    const object = path ? findByPath(root, path, true) : root;
    if (!object) throw new Error(`${screen} has no row for ${path}`);
    return object;
  }

  /** Scrolls to the element first. Throws if it stays hidden, covered or disabled. */
  tap(object: UIObject): Promise<void>;
  tap<Name extends string, Path extends string>(
    screen: KnownView<Name>,
    path: PathIn<Name, Path>,
  ): Promise<void>;
  async tap(where: UIObject | string, path?: string) {
    await this.press(await this.aim(where, path), 0);
  }

  /** In UI coordinates. */
  async tapAt({ x, y }: Point) {
    await this.press({ x: x + stage.root.x, y: stage.height - y }, 0);
  }

  async longPress(object: UIObject, seconds: number) {
    await this.press(await this.aim(object), seconds);
  }

  /** To another element, or by a distance in UI units with y pointing down. */
  async drag(object: UIObject, to: UIObject | Point) {
    const from = await this.aim(object);
    const end = "node" in to ? pointIn(to) : { x: from.x + to.x, y: from.y - to.y };
    const steps = 10;
    const finger = this.newFinger();
    stage.touches.begin(finger, from.x, from.y, Date.now());
    for (let step = 1; step <= steps; step++) {
      await this.wait();
      const share = step / steps;
      const [x, y] = [from.x + (end.x - from.x) * share, from.y + (end.y - from.y) * share];
      stage.touches.move(finger, x, y, Date.now());
    }
    await this.wait(OPENING_SECONDS);
    stage.touches.end(finger, end.x, end.y, Date.now());
    await this.wait(REACTION_SECONDS);
  }

  /** Replaces the text of an input, or of the input inside a component. */
  async type<Name extends string, Path extends string>(
    screen: KnownView<Name>,
    path: PathIn<Name, Path>,
    text: string,
  ) {
    await this.aim(screen, path);
    const inputIn = (object: UIObject): UIObject | undefined =>
      object instanceof UIComponent
        ? object.children.map(inputIn).find((one) => one instanceof UIInput)
        : object;
    const input = inputIn(this.objectAt(screen, path));
    if (!(input instanceof UIInput)) throw new Error(`${path} of ${screen} is not a text input`);
    this.write(input, text);
    await this.wait();
  }

  write(input: UIInput, text: string) {
    editing.editor ??= keyboard;
    input.requestFocus();
    input.typed(text);
    input.loseFocus();
  }

  private newFinger() {
    return ++this.fingers;
  }

  private async press({ x, y }: Point, seconds: number) {
    const finger = this.newFinger();
    stage.touches.begin(finger, x, y);
    keyboard.input?.loseFocus();
    await this.wait(seconds);
    stage.touches.end(finger, x, y);
    await this.wait(REACTION_SECONDS);
    if (!this.tapsTwice || seconds > 0) return;
    const again = this.newFinger();
    stage.touches.begin(again, x, y);
    stage.touches.end(again, x, y);
    await this.wait(REACTION_SECONDS);
  }

  private async aim(where: UIObject | string, path?: string): Promise<Point> {
    const root = typeof where === "string" ? (await this.viewOf(where)).view : where;
    let found: Point | string = "";
    for (let waited = 0; root && waited < TAP_TIMEOUT; waited += FRAME) {
      const object = path ? findByPath(root, path, true) : root;
      found = object ? tapPointOf(object) : "the list has no such row";
      if (typeof found !== "string") return found;
      if (object) scrollTo(object);
      await this.wait();
    }
    throw new Error(`${path ? `${path} of ${where}` : root?.name} can't be tapped: ${found}`);
  }

  /** Goes to the main screen, also from another player's game. An unknown account creates a new player. */
  async enter(account = this.account || "hero") {
    await this.goToLogin();
    this.account = account;
    setConsent(true);
    LoginUtil.LoginModel.setUserName(account);
    LoginUtil.LoginModel.noGuide = !this.showsGuides;
    await this.tap("LoginView", "enterGame.btn_begin");
    await this.until(() => !ViewManager.getView("LoginView"), "the login screen to go");
    // The guides' hints also appear for players who have switched the guides off.
    if (!this.showsGuides) ModelManager.GuideModel.guide_AllConfig = {};
    ModelManager.ActivityModel.hasPreviews = ModelManager.GiftModel.autoOpensWindows =
      this.showsAnnouncements;
    return this.screen("MainUIView");
  }

  /** With nothing in front of it, and a server chosen. */
  async goToLogin() {
    this.leave();
    await this.screen("LoginView");
    await this.until(() => LoginUtil.LoginModel.getLoginServerInfo(), "a server");
    await this.until(() => ConfigManager.isLoadComplete, "the tables");
    await this.wait(REACTION_SECONDS);
    ViewManager.close("LoginNoticeView");
  }

  protected leave() {
    Dispatcher.dispatchEvent("game_restart");
  }

  async comeBack(seconds = 0) {
    this.leave();
    await this.skip(seconds);
    return this.enter();
  }

  /**
   * Removes all fighters, so that the chapter battle earns no gold and wins no chapter. It starts again at the next
   * login, or when the connection was lost for a while.
   */
  async stopFighting() {
    const home = await this.screen("MainUIView");
    (await this.until(() => home.battleObj, "the chapter battle")).clearAllEntity();
  }

  async watchVideo() {
    await this.viewOf("AdView");
    await this.wait(VIDEO_SECONDS);
    await this.tap("AdView", "btn_close");
  }

  /** Another reward window may open afterwards. */
  async takeReward() {
    await this.close("AwardShowView");
    await this.wait(OPENING_SECONDS);
  }

  money(name: keyof typeof MoneyType) {
    return Number(ModelManager.PlayerModel.getMoneyByType(MoneyType[name]));
  }

  ownedAmount(itemCode: number) {
    const { category } = DynamicConfigData.t_item[itemCode];
    return ModelManager.PackModel.getPackByType(category)?.getAmountByCode(itemCode) ?? 0;
  }

  power() {
    return Number(ModelManager.PlayerRoleModel.combat);
  }

  /** Without a screen. If the request is refused, throws an error with the error code's name as message. */
  async request<Name extends RequestName>(name: Name, body: RequestBody<Name>) {
    let outcome: { reply: ReplyBody<Name> } | Error | undefined;
    NetWork.send(
      name,
      body,
      (reply) => (outcome = { reply }),
      ({ repError = 0 }) => {
        outcome = new Error(ErrorCode[repError]);
        return false;
      },
      () => (outcome = new Error(`${name} can't be sent`)),
    );
    const result = await this.until<{ reply: ReplyBody<Name> } | Error>(
      () => outcome,
      `the reply to ${name}`,
    );
    if (result instanceof Error) throw result;
    return result.reply;
  }

  async command(name: keyof typeof TestType, value1 = 0, value2 = 0, value3 = 0, text = "") {
    const { ret, msg } = await this.request("Test_Cmd", {
      type: TestType[name],
      value1,
      value2,
      value3,
      msg: text,
    });
    if (ret === COMMAND_FAILED) throw new Error(`the command ${name} failed: ${msg}`);
    await this.wait(REACTION_SECONDS);
  }

  /** `what`: a number is an item's code. */
  give(what: keyof typeof MoneyType | number, amount = 1) {
    if (typeof what === "number") return this.command("AddRas", GameResType.Item, what, amount);
    return this.command("AddRas", GameResType.Money, MoneyType[what], 0, BigInt(amount).toString());
  }

  /** The error may come until the test ends. It doesn't fail the test, but its absence does. */
  expectError(pattern: Pattern) {
    this.errorMonitor.expect(pattern);
  }

  /** The numbers must be the same again after a window has been opened and closed. */
  leakCounts(root: Node = stage.scene) {
    const below = (node: Node): number => node.children.reduce((sum, child) => sum + below(child), 1);
    return {
      nodes: below(root),
      components: countRunningComponents(),
      listeners: Dispatcher.listenerCount,
      timers: Scheduler.stack.size,
      tweens: Tween.runningCount,
    };
  }
}
