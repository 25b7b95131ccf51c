import { mkdirSync } from "node:fs";
import { join } from "node:path";
import type { Browser, Page } from "playwright-core";
import type { Sandbox } from "../../sandbox/servers";

const PICTURES = process.env.PICTURES_DIR ?? "build/pictures";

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
    const page = await this.browser.newPage({ viewport: { width, height } });
    page.on("pageerror", (error) => this.complaints.push(String(error.stack ?? error)));
    await page.goto(this.sandbox.address + path);
    return page;
  }

  async picture(page: Page, name: string) {
    mkdirSync(PICTURES, { recursive: true });
    await page.screenshot({ path: join(PICTURES, `${this.name}-${name}.png`) });
  }

  check() {
    if (this.complaints.length > 0) throw new Error(`the page complained:\n${this.complaints.join("\n")}`);
  }
}
