import { type View, ViewManager } from "#core";
import { MutiWindow, TabPage, ViewGroup } from "#game";
import "../../src/GamePackage/bundle";
import { type ClientDriver, OPENING_SECONDS } from "./ClientDriver";
import type { Example } from "./screenExampleFormat";
import { describeScreen, shownView, shownViews, tapPointOf } from "./visibleUi";

// With a type argument, the tests' cache would keep the list of files and miss new ones.
const files: Record<string, { default: Record<string, Example> }> = import.meta.glob(
  "/src/**/screenExamples.ts",
  {
    eager: true,
  },
);

export interface ScreenExample {
  name: string;
  screen: string;
  example: Example;
  file?: string;
}

const USUAL_PLAYER = "oneHour";

const isPage = (name: string) => ViewGroup.getClass(name)?.prototype instanceof TabPage;

/** Pages in tabs need no example, because the tests reach them through their window. */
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

/** Or leaves something open. If `args` is a function without parameters, it only reads the models. */
const changesPlayer = ({ before, open, after, args }: Example) =>
  !!(before || open || after || (typeof args === "function" && args.length > 0));

/**
 * So that few players have to log in: examples that don't change their player follow each other, with the same player.
 */
export const byPlayer = ({ example: one }: ScreenExample, { example: other }: ScreenExample) =>
  (one.player ?? USUAL_PLAYER).localeCompare(other.player ?? USUAL_PLAYER) ||
  Number(changesPlayer(one)) - Number(changesPlayer(other));

export class ExampleTour {
  private accounts = 0;
  /** Kind of the player that is logged in, such as "oneHour". Undefined if the next example needs a new one. */
  private unchangedPlayer?: string;

  /** With an `account`, the game's screens are opened as this player, and the examples' `before` steps are skipped. */
  constructor(
    private readonly client: ClientDriver,
    private readonly account?: string,
  ) {}

  async visit(screenExample: ScreenExample) {
    await this.approach(screenExample);
    return this.open(screenExample);
  }

  async approach({ example: { player = USUAL_PLAYER, before, tolerated = [] } }: ScreenExample) {
    for (const pattern of tolerated) this.client.errorMonitor.tolerate(pattern);
    await this.logInAs(player);
    if (!this.account) await before?.(this.client);
  }

  async open({ screen, example }: ScreenExample) {
    const { client } = this;
    const { player = USUAL_PLAYER, args, open, after, strip } = example;
    if (open) await open(client);
    else ViewManager.openByName(screen, typeof args === "function" ? await args(client) : args);
    const view = await client.until(() => shownView(screen), describeScreen(screen), 5);
    if (after || !strip) await client.wait(OPENING_SECONDS);
    await after?.(client);
    if (after && !strip) await client.wait(OPENING_SECONDS);
    if (!changesPlayer(example)) this.unchangedPlayer = player;
    return view;
  }

  /** Yields the name of each page that opens. */
  async *turnTabs(view: View) {
    if (!(view instanceof MutiWindow) || !view._tabBar) return;
    const first = view._tabBar.selectedIndex;
    for (let index = 0; index < view._tabBar.numItems; index++) {
      const tab = view._tabBar.getItem(index);
      if (index === first || !tab || typeof tapPointOf(tab) === "string") continue;
      await this.client.tap(tab);
      await this.client.wait(OPENING_SECONDS);
      // Tapping a locked tab doesn't show another page.
      if (view._tabBar.selectedIndex === index) yield pageOf(view) ?? `${view._viewName}:tab${index}`;
    }
  }

  private async logInAs(player: string) {
    const { client, unchangedPlayer } = this;
    this.unchangedPlayer = undefined;
    if (player === "nobody") await client.goToLogin();
    else if (player === unchangedPlayer) await client.goHome();
    else await client.enter(this.account ?? `${player}${++this.accounts}`);
  }
}

/** Undefined unless the selected tab shows a view of its own. */
export const pageOf = (view: View) => shownViews().find((page) => page._parentWin === view)?._viewName;
