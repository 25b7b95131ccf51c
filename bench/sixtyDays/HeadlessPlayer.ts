import { measure } from "#rules";
import { amountOf, type Good } from "../../sandbox/catalogue";
import { mergeHooks } from "../../sandbox/servers/core/mergeHooks";
import { Refusal } from "../../sandbox/servers/core/refusal";
import { type TestPlayer, TestWorld } from "../../sandbox/servers/testWorld";

/** A player without a client: sends the requests that one would, and takes a refusal for "not now". */
export class HeadlessPlayer {
  readonly world = new TestWorld();
  /** How many of each box. */
  readonly opened = new Map<number, number>();
  /** The diamonds that have come in, by source. */
  readonly diamonds = new Map<string, number>();
  private source = "";
  private hero;

  /** Each `luck` has dice of its own. Who doesn't join in leaves alone whatever may be left. */
  constructor(
    luck = "",
    readonly joinsIn = true,
  ) {
    this.world.store.state.seed = luck;
    this.hero = this.world.enter("fresh");
  }

  get player() {
    return this.hero.player;
  }

  /** The chapters that are won. */
  get chapter() {
    return measure(this.player, "ChapterPass");
  }

  has(thing: Good | number) {
    return this.hero.ownedAmount(typeof thing === "number" ? thing : amountOf(thing, 0));
  }

  /** All that a login would tell now, without one: its pushes are most of the work. */
  loginData(): Records["PlayerBaseData"] {
    const { player } = this;
    const told = () => ({
      ...mergeHooks(player, "Login_PlayerData", {}),
      ...mergeHooks(player, "Login_PlayerDataEx", {}),
    });
    return structuredClone(player.inTransaction(told));
  }

  /** Stays connected for a chore that asks for somebody who is there. Nobody listens to pushes otherwise. */
  whileOnline<Result>(chore: (hero: TestPlayer) => Result) {
    this.hero = this.world.enter("fresh");
    const result = chore(this.hero);
    this.hero.leave();
    return result;
  }

  beOffline(milliseconds: number) {
    this.world.skip(milliseconds);
    this.whileOnline(() => {});
  }

  /** The reply, unless the request is refused. */
  tryRequest<Name extends keyof Requests>(name: Name, body: Requests[Name]["request"]) {
    const { player } = this;
    const before = this.has("diamonds");
    try {
      let reply: object = {};
      player.world.handleRequest(player, name, body, (answer) => () => (reply = structuredClone(answer)));
      this.book(this.has("diamonds") - before);
      return reply as Requests[Name]["reply"];
    } catch (error) {
      if (error instanceof Refusal) return undefined;
      throw error;
    }
  }

  /** Books the diamonds that a chore brings, whatever it spends. */
  countDiamonds(source: string, chore: () => unknown) {
    this.source = source;
    chore();
    this.source = "";
  }

  private book(diamonds: number) {
    const { source } = this;
    if (source && diamonds > 0) this.diamonds.set(source, (this.diamonds.get(source) ?? 0) + diamonds);
  }

  /** Until it is refused. */
  repeatUntilRefused<Name extends keyof Requests>(name: Name, body: Requests[Name]["request"]) {
    while (this.tryRequest(name, body));
  }
}
