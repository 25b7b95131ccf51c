import { type View, ViewManager } from "#core";
import { MutiWindow, TabPage, ViewGroup } from "#game";
import "../../src/GamePackage/bundle";
import { type ClientDriver, OPENING_SECONDS } from "./ClientDriver";
import type { Example } from "./Example";
import { awaited, shownView, shownViews, tapPointOf } from "./visibleUi";

// The call has no type argument: with one, the tests' cache would keep the list and miss new files.
const files: Record<string, { default: Record<string, Example> }> = import.meta.glob("/src/**/examples.ts", {
  eager: true,
});

/** An example with its name and file. Screens without an example get an empty one. */
export interface ScreenExample {
  name: string;
  screen: string;
  example: Example;
  file?: string;
}

const isPage = (name: string) => ViewGroup.getClass(name)?.prototype instanceof TabPage;

/** Names of all pages in tabs. They need no example, because their window's tabs lead to them. */
export const pages = () => ViewGroup.names().filter(isPage);

export function allScreenExamples(): ScreenExample[] {
  const written = Object.entries(files).flatMap(([file, { default: examples }]) =>
    Object.entries(examples).map(([name, example]) => ({ name, screen: name.split(":")[0], example, file })),
  );
  const others = ViewGroup.names().filter(
    (name) => !isPage(name) && !written.some(({ screen }) => screen === name),
  );
  return [...written, ...others.map((name) => ({ name, screen: name, example: {} }))];
}

/** Opens one example after another. */
export class ExampleTour {
  private accounts = 0;
  /** Kind of the ready-made player that is logged in, if nothing was done with it yet. */
  private untouched?: string;

  /** With an `account`, all examples are opened as this player, with what they own, and `before` steps are skipped. */
  constructor(
    private readonly client: ClientDriver,
    private readonly account?: string,
  ) {}

  /** Opens an example's screen and leaves it open. */
  async visit(stop: ScreenExample) {
    await this.approach(stop);
    return this.open(stop);
  }

  /** Does everything that comes before opening the screen. */
  async approach({ example: { player = "oneHour", before, tolerated = [] } }: ScreenExample) {
    for (const pattern of tolerated) this.client.errorMonitor.tolerate(pattern);
    await this.become(player);
    if (!this.account) await before?.(this.client);
  }

  async open({ screen, example }: ScreenExample) {
    const { client } = this;
    const { player = "oneHour", before, args, open, after, strip } = example;
    if (open) await open(client);
    else ViewManager.openByName(screen, typeof args === "function" ? await args(client) : args);
    const view = await client.until(() => shownView(screen), awaited(screen), 5);
    if (after || !strip) await client.wait(OPENING_SECONDS);
    await after?.(client);
    if (after && !strip) await client.wait(OPENING_SECONDS);
    if (!before && !open && !after && typeof args !== "function") this.untouched = player;
    return view;
  }

  /** Taps each tab of a window, and yields the name of the page after each tap. */
  async *turnTabs(view: View) {
    if (!(view instanceof MutiWindow) || !view._tabBar) return;
    const first = view._tabBar.selectedIndex;
    for (let index = 0; index < view._tabBar.numItems; index++) {
      const tab = view._tabBar.getItem(index);
      if (index === first || !tab || typeof tapPointOf(tab) === "string") continue;
      await this.client.tap(tab);
      await this.client.wait(OPENING_SECONDS);
      // A locked tab doesn't change the page.
      if (view._tabBar.selectedIndex === index) yield pageOf(view) ?? `${view._viewName}:tab${index}`;
    }
  }

  private async become(player: string) {
    const { client, untouched } = this;
    this.untouched = undefined;
    if (player === "nobody") await client.goToLogin();
    else if (player === untouched) await client.goHome();
    else await client.enter(this.account ?? `${player}${++this.accounts}`);
  }
}

/** Name of the page that a window with tabs shows. */
export const pageOf = (view: View) => shownViews().find((page) => page._parentWin === view)?._viewName;
