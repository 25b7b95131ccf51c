import { mkdirSync } from "node:fs";
import { join } from "node:path";
import type { Browser, Page } from "playwright-core";
import type { Sandbox } from "../../sandbox/servers";

const PICTURES = process.env.PICTURES_DIR ?? "build/pictures";

/** Milliseconds between what a player sees and does. */
const HASTE = 200;

/** A way through the client that a player takes, in a real browser. It throws when the client lets them down. */
export type Journey = (ground: Ground) => Promise<void>;

/** What a journey walks on: browsers and the servers they play on. */
export class Ground {
  private readonly complaints: string[] = [];

  constructor(
    private readonly browser: Browser,
    readonly sandbox: Sandbox,
    private readonly name: string,
  ) {}

  /** A new player's page, with nothing stored. What the client complains of ends the journey as a failure. */
  async newPage({ width = 720, height = 1280, path = "" } = {}): Promise<Page> {
    const page = await this.blankPage(width, height);
    await page.goto(this.sandbox.address + path);
    return page;
  }

  /** For journeys with an address of their own. */
  async blankPage(width = 720, height = 1280): Promise<Page> {
    const page = await this.browser.newPage({ viewport: { width, height } });
    page.on("pageerror", (error) => this.complaints.push(String(error.stack ?? error)));
    return page;
  }

  /** Waits for a screen and taps the middle of what the path leads to in it. */
  async tap(page: Page, screen: string, path: string) {
    const place = await page.waitForFunction(placeOf, [screen, path] as const);
    const { x, y } = (await place.jsonValue())!;
    // No player is faster, and software draws few frames.
    await page.waitForTimeout(HASTE);
    await page.mouse.click(x, y);
    await page.waitForTimeout(HASTE);
  }

  /** From the address to the main screen, as a player who has not been here before. */
  async enter(page: Page, account = "hero") {
    await this.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
    await this.tap(page, "LoginView", "btn_agree");
    await this.tap(page, "LoginView", "enterGame.btn_begin");
    await this.tap(page, "LoginView", "accountPanel.frame.username");
    await page.keyboard.type(account);
    await this.tap(page, "LoginView", "accountPanel.frame.okBtn");
    await this.tap(page, "LoginView", "enterGame.btn_begin");
    await page.waitForFunction(() => (globalThis as any).ViewManager.getView("MainUIView")?.inited);
  }

  async picture(page: Page, name: string) {
    mkdirSync(PICTURES, { recursive: true });
    await page.screenshot({ path: join(PICTURES, `${this.name}-${name}.png`) });
  }

  check() {
    if (this.complaints.length > 0) throw new Error(`the page complained:\n${this.complaints.join("\n")}`);
  }
}

/** Runs in the page, where the client has published its classes. */
function placeOf([screen, path]: readonly [string, string]) {
  const { ViewManager } = globalThis as any;
  const view = ViewManager?.getView(screen);
  const object = view?.inited && view.getVisible() && view.view.getChild(path);
  if (!object?.node?.activeInHierarchy) return null;
  const { x, y } = object.localToGlobal(object.width / 2, object.height / 2);
  const { width, height } = ViewManager.getParentLayer(0);
  const scale = Math.min(innerWidth / width, innerHeight / height);
  return { x: (innerWidth - width * scale) / 2 + x * scale, y: y * scale };
}
