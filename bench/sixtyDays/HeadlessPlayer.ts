import { measure } from "#rules";
import { amountOf, type Good } from "../../sandbox/currenciesAndMaterials";
import { mergeHooks } from "../../sandbox/servers/core/mergeHookResults";
import { Refusal } from "../../sandbox/servers/core/refusal";
import { type TestPlayer, TestWorld } from "../../sandbox/servers/testWorld";

/** Sends a client's requests directly to the server's rules. If one is refused, that only means "not possible now". */
export class HeadlessPlayer {
  readonly world = new TestWorld();
  /** Number of opened boxes with a choice, by item code. */
  readonly opened = new Map<number, number>();
  /** Earned, by source. */
  readonly diamonds = new Map<string, number>();
  private source = "";
  private hero;

  constructor(
    seed = "",
    readonly playsOptionalFeatures = true,
  ) {
    this.world.store.state.seed = seed;
    this.hero = this.world.enter("fresh");
  }

  get player() {
    return this.hero.player;
  }

  /** Won chapters. */
  get chapter() {
    return measure(this.player, "ChapterPass");
  }

  ownedAmount(thing: Good | number) {
    return this.hero.ownedAmount(typeof thing === "number" ? thing : amountOf(thing, 0));
  }

  /** Computed without a login, whose pushes would take most of the time. */
  loginData(): Records["PlayerBaseData"] {
    const { player } = this;
    const readLoginData = () => ({
      ...mergeHooks(player, "Login_PlayerData", {}),
      ...mergeHooks(player, "Login_PlayerDataEx", {}),
    });
    return structuredClone(player.inTransaction(readLoginData));
  }

  /**
   * For features that require a login. Afterwards the player is offline, so that the server doesn't send messages that
   * nobody reads.
   */
  whileOnline<Result>(callback: (hero: TestPlayer) => Result) {
    this.hero = this.world.enter("fresh");
    const result = callback(this.hero);
    this.hero.leave();
    return result;
  }

  beOffline(milliseconds: number) {
    this.world.skip(milliseconds);
    this.whileOnline(() => {});
  }

  /** Returns undefined if refused. */
  tryRequest<Name extends keyof Requests>(name: Name, body: Requests[Name]["request"]) {
    const { player } = this;
    const before = this.ownedAmount("diamonds");
    try {
      let reply: object = {};
      this.hero.world.handleRequest(player, name, body, (answer) => () => (reply = structuredClone(answer)));
      this.addDiamonds(this.ownedAmount("diamonds") - before);
      return reply as Requests[Name]["reply"];
    } catch (error) {
      if (error instanceof Refusal) return undefined;
      throw error;
    }
  }

  /** Spent ones aren't subtracted. */
  countDiamonds(source: string, callback: () => unknown) {
    this.source = source;
    callback();
    this.source = "";
  }

  private addDiamonds(diamonds: number) {
    const { source } = this;
    if (source && diamonds > 0) this.diamonds.set(source, (this.diamonds.get(source) ?? 0) + diamonds);
  }

  repeatUntilRefused<Name extends keyof Requests>(name: Name, body: Requests[Name]["request"]) {
    while (this.tryRequest(name, body));
  }
}
