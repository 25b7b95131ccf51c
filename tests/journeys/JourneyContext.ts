import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Browser, Page } from "playwright-core";
import { sendMail } from "../../sandbox/features/Email/rules";
import { PICTURES_DIR } from "../../sandbox/folders";
import type { Sandbox } from "../../sandbox/servers";
import { launchBrowser } from "../../tools/browser";

/** Milliseconds between what a player sees and does. */
const HASTE = 200;
/** Milliseconds after which what was waited for counts as lost, also on a busy machine. */
const PATIENCE = 90_000;
/** Pixels for each unit. Software paints every frame of every journey, so they are few. */
const SHARPNESS = 0.5;
/** And so are the frames: ten a second. */
const SLOW_FRAMES = `{
  const request = requestAnimationFrame;
  globalThis.requestAnimationFrame = (frame) => setTimeout(() => request(frame), 85);
}`;

/** A way through the client that a player takes, in a real browser. It throws when the client lets them down. */
export type Journey = (context: JourneyContext) => Promise<void>;

/** What a journey walks on: a browser and the servers it plays on. */
export class JourneyContext {
  private readonly complaints: string[] = [];
  private browser?: Browser;
  /** What the browser finds in its environment, if it is set before the first page. */
  readonly environment: Record<string, string> = {};

  constructor(
    readonly sandbox: Sandbox,
    private readonly name: string,
  ) {}

  /** A new player's page, with nothing stored. What the client complains of ends the journey as a failure. */
  async newPage({ width = 720, height = 1280, path = "" } = {}): Promise<Page> {
    const page = await this.blankPage({ width, height });
    await page.goto(this.sandbox.address + path);
    return page;
  }

  /** For journeys with an address of their own, and measurements that want all frames. */
  async blankPage({
    width = 720,
    height = 1280,
    sharpness = SHARPNESS,
    drawsAll = false,
  } = {}): Promise<Page> {
    this.browser ??= await launchBrowser(this.environment);
    const page = await this.browser.newPage({ viewport: { width, height }, deviceScaleFactor: sharpness });
    page.setDefaultTimeout(PATIENCE);
    if (!drawsAll) await page.addInitScript({ content: SLOW_FRAMES });
    page.on("pageerror", (error) => this.complaints.push(String(error.stack ?? error)));
    return page;
  }

  /** Waits until the screen stands, and what moves as it opens has come to rest. */
  async screen(page: Page, name: string) {
    await page.waitForFunction((wanted) => {
      const view = (globalThis as any).ViewManager?.getView(wanted);
      return view?.inited && view.getVisible();
    }, name);
    await page.waitForTimeout(2 * HASTE);
  }

  async open(page: Page, name: string) {
    await page.evaluate((wanted) => void (globalThis as any).ViewManager.open(wanted), name);
    await this.screen(page, name);
  }

  /** Waits for a screen, and answers where the middle of what the path leads to in it lies. */
  async find(page: Page, screen: string, path: string) {
    const place = await page.waitForFunction(placeOf, [screen, path] as const);
    return (await place.jsonValue())!;
  }

  async tap(page: Page, screen: string, path: string) {
    // No player is faster, and software draws few frames. What still moves would be missed.
    let [before, place] = [{ x: NaN, y: NaN }, await this.find(page, screen, path)];
    while (place.x !== before.x || place.y !== before.y) {
      await page.waitForTimeout(HASTE);
      [before, place] = [place, await this.find(page, screen, path)];
    }
    await page.mouse.click(place.x, place.y);
    await page.waitForTimeout(HASTE);
  }

  /** From the address to the main screen, as a player who has not been here before. */
  async enter(page: Page, account = "oneHour") {
    await this.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
    await this.tap(page, "LoginView", "btn_agree");
    await this.tap(page, "LoginView", "enterGame.btn_begin");
    await this.tap(page, "LoginView", "accountPanel.frame.username");
    await page.keyboard.type(account);
    await this.tap(page, "LoginView", "accountPanel.frame.okBtn");
    await this.screen(page, "MainUIView");
  }

  /** The servers have news for whoever plays here. */
  sendMail() {
    for (const player of this.sandbox.game.allPlayers())
      player.inTransaction(() => sendMail(player, { title: "掌柜来信", content: "炉火正旺，少侠快回。" }));
  }

  async picture(page: Page, name: string) {
    this.save(name, await page.screenshot());
  }

  /** The answer is where the picture lies. */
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
