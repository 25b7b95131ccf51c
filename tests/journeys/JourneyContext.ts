import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Browser, Page } from "playwright-core";
import { PICTURES_DIR } from "../../sandbox/buildFolders";
import { sendMail } from "../../sandbox/features/Email/rules";
import type { Sandbox } from "../../sandbox/servers";
import { launchBrowser } from "../../tools/launchBrowser";

/** Milliseconds, as a player would wait. */
const ACTION_DELAY = 200;
/** Milliseconds. Long enough for a busy machine. */
const TIMEOUT = 90_000;
/** Pixels per unit. Low, because every frame is rendered in software. */
const SHARPNESS = 0.5;
/** Ten frames a second. */
const SLOW_FRAMES = `{
  const request = requestAnimationFrame;
  globalThis.requestAnimationFrame = (frame) => setTimeout(() => request(frame), 85);
}`;

/** An end-to-end test in a real browser. */
export type Journey = (context: JourneyContext) => Promise<void>;

/** Each journey has a browser and servers of its own. Uncaught errors in its pages fail it. */
export class JourneyContext {
  private readonly pageErrors: string[] = [];
  private browser?: Browser;
  /** For the browser. Set it and `flags` before the first page is opened. */
  readonly environment: Record<string, string> = {};
  readonly flags: string[] = [];

  constructor(
    readonly sandbox: Sandbox,
    private readonly name: string,
  ) {}

  /** Opens the game for a new player without stored data. */
  async newPage({ width = 720, height = 1280, path = "" } = {}): Promise<Page> {
    const page = await this.blankPage({ width, height });
    await page.goto(this.sandbox.address + path);
    return page;
  }

  /** `drawsAll`: at the full frame rate, for measurements. */
  async blankPage({
    width = 720,
    height = 1280,
    sharpness = SHARPNESS,
    drawsAll = false,
  } = {}): Promise<Page> {
    this.browser ??= await launchBrowser(this.environment, this.flags);
    const page = await this.browser.newPage({ viewport: { width, height }, deviceScaleFactor: sharpness });
    page.setDefaultTimeout(TIMEOUT);
    if (!drawsAll) await page.addInitScript({ content: SLOW_FRAMES });
    page.on("pageerror", (error) => this.pageErrors.push(String(error.stack ?? error)));
    return page;
  }

  /** Waits until the screen is open and its opening animation has ended. */
  async screen(page: Page, name: string) {
    await page.waitForFunction((wanted) => {
      const view = (globalThis as any).ViewManager?.getView(wanted);
      return view?.inited && view.getVisible();
    }, name);
    await page.waitForTimeout(2 * ACTION_DELAY);
  }

  async open(page: Page, name: string) {
    await page.evaluate((wanted) => void (globalThis as any).ViewManager.open(wanted), name);
    await this.screen(page, name);
  }

  /** Returns the position of the element's middle. */
  async find(page: Page, screen: string, path: string) {
    const place = await page.waitForFunction(placeOf, [screen, path] as const);
    return (await place.jsonValue())!;
  }

  /** Returns the time of the tap, as `performance.now()`. */
  async tap(page: Page, screen: string, path: string) {
    // Few frames are rendered here, so a tap on a moving element would miss it.
    let [before, place] = [{ x: NaN, y: NaN }, await this.find(page, screen, path)];
    while (place.x !== before.x || place.y !== before.y) {
      await page.waitForTimeout(ACTION_DELAY);
      [before, place] = [place, await this.find(page, screen, path)];
    }
    const tappedAt = performance.now();
    await page.mouse.click(place.x, place.y);
    await page.waitForTimeout(ACTION_DELAY);
    return tappedAt;
  }

  /** From the login screen to the main screen, with a new account. */
  async enter(page: Page, account = "oneHour") {
    await this.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
    await this.tap(page, "LoginView", "btn_agree");
    await this.tap(page, "LoginView", "enterGame.btn_begin");
    // Text that is typed before the input has the focus would be lost.
    const isTyping = () => page.evaluate(() => document.activeElement instanceof HTMLInputElement);
    do await this.tap(page, "LoginView", "accountPanel.frame.username");
    while (!(await isTyping()));
    await page.keyboard.type(account);
    await this.tap(page, "LoginView", "accountPanel.frame.okBtn");
    await this.screen(page, "MainUIView");
  }

  sendMail() {
    for (const player of this.sandbox.game.allPlayers())
      player.inTransaction(() => sendMail(player, { title: "掌柜来信", content: "炉火正旺，少侠快回。" }));
  }

  async picture(page: Page, name: string) {
    this.save(name, await page.screenshot());
  }

  save(name: string, png: Buffer) {
    const path = join(PICTURES_DIR, `${this.name}-${name}.png`);
    mkdirSync(PICTURES_DIR, { recursive: true });
    writeFileSync(path, png);
    return path;
  }

  async pictureAll(name: string) {
    const pages = this.browser?.contexts().flatMap((context) => context.pages()) ?? [];
    for (const [index, page] of pages.entries()) await this.picture(page, `${name}-${index}`).catch(() => {});
  }

  close() {
    return this.browser?.close();
  }

  check() {
    if (this.pageErrors.length > 0)
      throw new Error(`the page reported errors:\n${this.pageErrors.join("\n")}`);
  }
}

/**
 * Returns null while the element is hidden or ignores touches. Runs in the browser page, where the client's classes are
 * globals.
 */
function placeOf([screen, path]: readonly [string, string]) {
  const { ViewManager } = globalThis as any;
  const view = ViewManager?.getView(screen);
  const object = view?.inited && view.getVisible() && view.view.getChild(path);
  if (!object?.node?.activeInHierarchy) return null;
  // A new screen ignores touches for a moment.
  for (let { node } = object; node; node = node.parent) if (node.swallowsTouches) return null;
  const { x, y } = object.localToGlobal(object.width / 2, object.height / 2);
  const { width, height } = ViewManager.getParentLayer(0);
  const scale = Math.min(innerWidth / width, innerHeight / height);
  return { x: (innerWidth - width * scale) / 2 + x * scale, y: y * scale };
}
