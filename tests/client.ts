import { Dispatcher, Scheduler, View, ViewManager } from "#core";
import { blankSource, Clock, type Node, runningComponents, Tween, useImages } from "#engine";
import { type Host, host, memoryStore, useHost } from "#host";
import type { UIObject } from "#uikit";
import { startSandbox } from "../sandbox/servers";
import { ManualClock } from "../sandbox/servers/clock";
import { startClient as startFirstScene } from "../src/main/start";

const FRAME = 1 / 30;
/** Seconds of the client's time after which something that was waited for counts as lost. */
const PATIENCE = 60;
/** Milliseconds of the machine's time that a frame waits, at most, for files that are being read. */
const TRANSFER_TIME = 20;
/** Seconds within which the notices are up, if there are any. */
const NOTICE_TIME = 1;

type Options = Parameters<typeof startSandbox>[0] & {
  /** In place of an ordinary browser's. */
  device?: Partial<Host>;
};

/**
 * The whole client with servers of its own, in this process and without a screen. A file of tests has one: the
 * client's classes are there once.
 */
export async function startClient({ device, ...options }: Options = {}) {
  // Transforming modules takes the machine's time, of which a test's frames know nothing.
  const bundles = [import("../src/LoadingPackage"), import("../src/SdkPackage"), import("../src/ThreeLibs")];
  await Promise.all([import("../src/GamePackage/bundle"), ...bundles]);
  const clock = new ManualClock(Date.now());
  const sandbox = await startSandbox({ content: process.env.CONTENT_DIR, clock, ...options });
  useImages(async () => blankSource(64, 64));
  const transfers = new Set<Promise<unknown>>();
  const request: Host["request"] = (ask) => {
    const transfer = (device?.request ?? sandbox.request)(ask);
    const over = () => transfers.delete(transfer);
    transfers.add(transfer);
    transfer.then(over, over);
    return transfer;
  };
  const { openSocket } = sandbox;
  useHost({ ...host, openSocket, restart() {}, storage: memoryStore(), ...device, request });
  return new Client(sandbox, startFirstScene(), clock, transfers);
}

export class Client {
  constructor(
    readonly sandbox: Awaited<ReturnType<typeof startSandbox>>,
    private readonly stage: ReturnType<typeof startFirstScene>,
    private readonly serverClock: ManualClock,
    private readonly transfers: ReadonlySet<unknown>,
  ) {}

  /** Lets time pass here and on the servers, and everything arrive that is on its way. */
  async pass(seconds = FRAME) {
    for (let left = seconds; left > 0; left -= FRAME) {
      const start = performance.now();
      do await new Promise((resolve) => setImmediate(resolve));
      while (this.transfers.size > 0 && performance.now() - start < TRANSFER_TIME);
      Clock.tick(FRAME);
      this.serverClock.advance(Math.round(1000 * FRAME));
    }
  }

  async until<Result>(question: () => Result | undefined | null | false, what = String(question)) {
    for (let waited = 0; waited < PATIENCE; waited += FRAME) {
      const answer = question();
      if (answer) return answer;
      await this.pass();
    }
    throw new Error(`waited in vain for ${what}; open: ${this.visibleViews().join(", ") || "nothing"}`);
  }

  /** Waits until the screen stands and nothing more than its own movements goes on. */
  screen<Kind extends View = any>(name: string): Promise<any> {
    return this.until(() => {
      const view = (ViewManager.getView(name) as Kind | false) || null;
      return view?.inited && view.getVisible() ? view : null;
    }, name);
  }

  visibleViews(): string[] {
    return ViewManager.viewsOf(View)
      .filter((view) => view.getVisible())
      .map((view) => view._viewName);
  }

  /** Taps the middle of what the path leads to in an open screen, as a finger would: whatever lies over it gets the tap. */
  async tap(screen: string, path: string) {
    const view = await this.screen(screen);
    const object = view.view.getChild(path) as UIObject | null;
    if (!object) throw new Error(`${screen} has no ${path}`);
    this.tapObject(object);
    await this.pass();
  }

  tapObject(object: UIObject) {
    const { x, y } = object.localToGlobal(object.width / 2, object.height / 2);
    const place = [x + this.stage.root.x, this.stage.height - y] as const;
    this.stage.touches.begin(1, ...place);
    this.stage.touches.end(1, ...place);
  }

  /** From the login screen to the main screen, as a new player unless the account has played before. */
  async enter(account = "hero") {
    const login = await this.screen("LoginView");
    await this.pass(NOTICE_TIME);
    if (ViewManager.getView("LoginNoticeView"))
      await this.tap("LoginNoticeView", "noticeWin.frame.closeButton");
    if (!login.ui.btn_agree.selected) await this.tap("LoginView", "btn_agree");
    await this.until(() => login.ui.enterGame.visible, "the way into the game");
    await this.tap("LoginView", "enterGame._GButton$begin");
    if (login.ui.accountPanel.visible) {
      login.ui.accountPanel.getChild("frame.username").text = account;
      await this.tap("LoginView", "accountPanel.frame.okBtn");
      await this.tap("LoginView", "enterGame._GButton$begin");
    }
    await this.until(() => !ViewManager.getView("LoginView"), "the login screen to go");
    return this.screen("MainUIView");
  }

  /** Numbers that must come back after whatever was opened has gone. */
  counts() {
    const below = (node: Node): number => node.children.reduce((sum, child) => sum + below(child), 1);
    return {
      nodes: below(this.stage.scene),
      components: runningComponents(),
      listeners: Dispatcher.listenerCount,
      timers: Scheduler.stack.size,
      tweens: Tween.count,
    };
  }

  close() {
    return this.sandbox.close();
  }
}
