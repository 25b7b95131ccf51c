import { measure } from "#rules";
import { amountOf, type Good } from "../../sandbox/catalogue";
import { Refusal } from "../../sandbox/servers/core/refusal";
import { TestWorld } from "../../sandbox/servers/testWorld";

/** A player without a client: sends the requests that one would, and takes a refusal for "not now". */
export class Steward {
  readonly world = new TestWorld();
  /** How many of each box. */
  readonly opened = new Map<number, number>();
  /** The diamonds that have come in, by source. */
  readonly diamonds = new Map<string, number>();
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
    return this.hero.has(typeof thing === "number" ? thing : amountOf(thing, 0));
  }

  /** Logs in anew, and answers all that the server tells then. */
  look() {
    this.hero = this.world.enter("fresh");
    // Nobody listens to pushes, and they are most of the work.
    this.hero.leave();
    return this.hero.baseData;
  }

  /** Stays connected for a chore that asks for somebody who is there. */
  staysFor(chore: () => void) {
    this.hero = this.world.enter("fresh");
    chore();
    this.hero.leave();
  }

  /** What a push last said since then. */
  told<Name extends keyof Pushes>(push: Name) {
    return this.hero.last(push);
  }

  stayAway(milliseconds: number) {
    this.world.skip(milliseconds);
    this.look();
  }

  /** The reply, unless the request is refused. */
  tries<Name extends keyof Requests>(name: Name, body: Requests[Name]["request"]) {
    const { player } = this;
    try {
      let reply: object = {};
      player.world.answer(player, name, body, (answer) => () => (reply = structuredClone(answer)));
      return reply as Requests[Name]["reply"];
    } catch (error) {
      if (error instanceof Refusal) return undefined;
      throw error;
    }
  }

  /** Books the diamonds that a chore brings. */
  earns(source: string, chore: () => unknown) {
    const before = this.has("diamonds");
    chore();
    this.diamonds.set(source, (this.diamonds.get(source) ?? 0) + this.has("diamonds") - before);
  }

  /** Until it is refused. */
  repeats<Name extends keyof Requests>(name: Name, body: Requests[Name]["request"]) {
    while (this.tries(name, body));
  }
}
