import { AlerSystView, ViewManager } from "#core";
import type { Node } from "#engine";
import { KitEvent, UIButton, UIInput, UIList, UIObject } from "#uikit";
import { seededRandom } from "../../sandbox/art/seededRandom";
import { stage } from "../../src/main/stage";
import { type Client, HOUR, MINUTE } from "../client";
import { rawTexts, scrollTo, shownViews, tapPointOf } from "../driver/visibleUi";
import { Finger, HOME, TapBlocked, topWindow } from "./Finger";
import { confirmAlert, handleTopWindow } from "./windowHandlers";

const NOT_FOR_PLAYERS = /testAdd|openTest|CardTestView|GmTest/;

/** Players might type these by mistake or to cause trouble. */
const MARKUP = "[color=#ff0000]红";
/** In a shortened name or message, followed by other text. */
const CUT_MARKUP = /\[color(?!=#\w{6}\])/;
const TYPED_TEXTS = [
  MARKUP,
  "",
  " ",
  "你好",
  "长".repeat(300),
  "😀😀😀",
  "99999999999999999999",
  "-5",
  "0",
  "1.5",
  "7",
];

/** Seconds between two taps. */
const PAUSES = [0.05, 0.1, 0.3, 0.3, 0.6, 1.5];
const FAULT_MS = 5000;
const RECOVERY_SECONDS = 45;
/** Including fights that have to end first. */
const MAX_STEPS_HOME = 400;

/**
 * Taps random elements of the game, preferring those that were tapped rarely, and sometimes does what careless players
 * do. All random choices depend on the seed.
 */
export class MonkeyTester {
  private readonly actionLog: string[] = [];
  private readonly taps = new Map<string, number>();
  private readonly random: () => number;

  /** `simulatesFaults`: the connection to the servers fails now and then. */
  constructor(
    private readonly client: Client,
    seed: number,
    private readonly simulatesFaults = false,
  ) {
    this.random = seededRandom(seed);
  }

  /** Ends on the home screen. Errors include the last actions. */
  play(count: number) {
    return this.playWhile((done) => done < count);
  }

  async playWhile(mayGoOn: (done: number) => boolean) {
    try {
      for (let done = 0; mayGoOn(done); done++) {
        await (this.random() < 0.9 ? this.touchSomething() : this.doSomethingOdd());
        await this.client.wait(this.pick(PAUSES));
        await this.enterAgain();
        // This tester has typed the markup itself. The game may have cut it.
        const raw = rawTexts().filter(
          (text) => !text.includes(MARKUP) && !MARKUP.startsWith(text) && !CUT_MARKUP.test(text),
        );
        if (raw.length > 0) throw new Error(`texts that are not meant for players: ${raw.join(", ")}`);
      }
      await this.goHome();
    } catch (error) {
      const done = [...this.actionLog.slice(-12), `in sight: ${this.client.visibleViews()}`];
      throw new Error(`${error}\nafter:\n  ${done.join("\n  ")}`, { cause: error });
    }
  }

  private pick<Choice>(choices: readonly Choice[]) {
    return choices[Math.floor(this.random() * choices.length)];
  }

  private async touchSomething() {
    const [object, name] = this.choose();
    if (!object) return this.client.wait(1);
    const roll = this.random();
    if (roll < 0.03) {
      this.actionLog.push(`drags ${name}`);
      await this.client.drag(object, { x: 300 * this.random() - 150, y: 600 * this.random() - 300 });
    } else if (object instanceof UIInput) {
      const text = this.pick(TYPED_TEXTS);
      this.actionLog.push(`writes "${text.slice(0, 30)}" into ${name}`);
      this.client.write(object, text);
    } else if (roll < 0.06) {
      this.actionLog.push(`holds ${name}`);
      await this.client.longPress(object, 2);
    } else {
      const [other, otherName] = roll < 0.15 ? this.choose() : roll < 0.25 ? [object, "once more"] : [];
      this.actionLog.push(`taps ${name}${other ? ` and at once ${otherName}` : ""}`);
      for (const [id, one] of [object, other].entries()) if (one) this.tapAtOnce(id, one);
    }
  }

  /** Without waiting, so that several touches can happen in the same frame. */
  private tapAtOnce(id: number, object: UIObject) {
    const place = tapPointOf(object);
    if (typeof place === "string") return;
    stage.touches.begin(id, place.x, place.y);
    stage.touches.end(id, place.x, place.y);
  }

  private async doSomethingOdd() {
    const { client } = this;
    const place = { x: this.random() * stage.root.width, y: this.random() * stage.root.height };
    const oddities: Record<string, () => unknown> = {
      "presses the back key": () => ViewManager.closeTopView(),
      [`taps at ${Math.round(place.x)}, ${Math.round(place.y)}`]: () => client.tapAt(place),
      "waits a while": () => client.wait(this.pick([3, 10, 30])),
      "puts the device away": () => client.skip(this.pick([10, MINUTE, 10 * MINUTE, 5 * HOUR])),
    };
    const faults: Record<string, () => void> = {
      "the connection closes": () => client.sandbox.game.disconnectAll(),
      "the connection freezes": () => client.sandbox.game.freeze(),
      "replies are slow": () => client.sandbox.setFaults({ slow: 1000 }, FAULT_MS),
      "a reply gets lost": () => client.sandbox.setFaults({ lostReplies: 1 }, FAULT_MS),
      "the servers are unreachable": () => client.sandbox.setFaults({ gone: true }, FAULT_MS),
    };
    const [name, action] = this.pick(
      Object.entries(this.simulatesFaults ? { ...oddities, ...faults } : oddities),
    );
    this.actionLog.push(name);
    await action();
  }

  /** Mostly in the window on top. */
  private choose(): [object?: UIObject, name?: string] {
    const views = new Map<UIObject | null, string>(
      shownViews().map(({ view, _viewName }) => [view, _viewName]),
    );
    const nameOf = (object: UIObject): string => {
      const name = views.get(object) ?? (object.parent instanceof UIList ? "row" : object.name);
      return views.has(object) || !object.parent ? name : `${nameOf(object.parent)}.${name}`;
    };
    const middle = stage.touches.pathAt(stage.width / 2, stage.height / 2);
    const front = middle.find(({ owner }) => views.has(owner as UIObject));
    const from = front && this.random() < 0.8 ? front : stage.scene;
    const seldom = (name: string, power: number) => (1 + (this.taps.get(name) ?? 0)) ** -power;
    const choices = touchablesBelow(from).map((object) => {
      const name = nameOf(object);
      // Taps on elements with the same name in other windows, such as close buttons and list cells, count less.
      return { object, name, weight: seldom(name, 1.5) * seldom(object.name, 0.5) };
    });
    while (choices.length > 0) {
      let remainingWeight = this.random() * choices.reduce((sum, { weight }) => sum + weight, 0);
      const index = choices.findIndex(({ weight }) => (remainingWeight -= weight) <= 0);
      const [{ object, name }] = choices.splice(index, 1);
      if (NOT_FOR_PLAYERS.test(name)) continue;
      if (typeof tapPointOf(object) === "string") scrollTo(object);
      if (typeof tapPointOf(object) === "string") continue;
      for (const one of [name, object.name]) this.taps.set(one, (this.taps.get(one) ?? 0) + 1);
      return [object, name];
    }
    return [];
  }

  /** After the connection was lost, or after leaving the game. */
  private async enterAgain() {
    const { client } = this;
    const alert = ViewManager.viewsOf(AlerSystView).at(-1);
    if (alert) await unlessHindered(confirmAlert(new Finger(client), alert._viewName));
    if (client.isSeen("LoginView")) await client.enter();
  }

  private async goHome() {
    const finger = new Finger(this.client);
    if (this.simulatesFaults) await this.client.wait(RECOVERY_SECONDS);
    for (let steps = 0; topWindow() !== HOME; steps++) {
      if (steps > MAX_STEPS_HOME)
        throw new Error(`could not get back to the home screen from ${topWindow()}`);
      await this.enterAgain();
      await unlessHindered(handleTopWindow(finger));
    }
  }
}

const unlessHindered = (action: Promise<unknown>) =>
  action.catch((error) => {
    if (!(error instanceof TapBlocked)) throw error;
  });

function touchablesBelow(node: Node): UIObject[] {
  if (!node.active || !node.touchable) return [];
  const { owner } = node;
  const own = owner instanceof UIObject && takesTaps(owner) ? [owner] : [];
  return [...own, ...node.children.flatMap(touchablesBelow)];
}

const takesTaps = (object: UIObject) =>
  object instanceof UIButton ||
  object instanceof UIInput ||
  object.hasListener(KitEvent.Click) ||
  object.hasListener(KitEvent.TouchBegin) ||
  (object.parent instanceof UIList && object.parent.hasListener(KitEvent.ClickItem));
