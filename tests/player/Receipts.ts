import { Dispatcher } from "#core";
import { isWithinTap } from "#engine";
import { MathUtil, MoneyType } from "#game";
import { NetWork } from "#net";
import { amountOf, money, type Player } from "#rules";
import { stage } from "../../src/main/stage";
import type { Client } from "../client";
import { textsBelow } from "../visitor/sight";

const MONEYS = Object.keys(MoneyType).filter((name) =>
  Number.isNaN(Number(name)),
) as (keyof typeof MoneyType)[];
const DUEL = /_(StartChallenge|StartPositioningMatch|Rob)$/;
/** Milliseconds within which a fight is seen that has been paid for. */
const PATIENCE = 6000;

/** What a player read when they tapped, beside what the sandbox has taken for it. */
export class Receipts {
  private seen: string[] = [];
  /** By request what was in sight when a tap last sent it. */
  private readonly orders = new Map<string, string[]>();
  private readonly unread = new Set<string>();
  private readonly booked: { name: string; time: number }[] = [];
  private readonly fightsSeen: number[] = [];
  /** Of the event bus. */
  readonly name = "Receipts";

  constructor(client: Client) {
    stage.touches.watchers.add((kind) => {
      if (kind === "click") this.seen = textsBelow(stage.scene);
    });
    const { send } = NetWork;
    NetWork.send = (name, ...rest) => {
      if (isWithinTap()) this.orders.set(name, this.seen);
      return send(name, ...rest);
    };
    Dispatcher.addEventListener("view_open", (_event, view) => this.opened(view), this);
    const { world } = client.sandbox.game;
    const { answer } = world;
    world.answer = (player, name, ...rest) => {
      const before = purse(player);
      answer.call(world, player, name, ...rest);
      if (DUEL.test(name)) this.booked.push({ name, time: Date.now() });
      this.compare(name, before, purse(player));
    };
  }

  private opened(view: unknown) {
    if (/Fight|Duel|Battle/.test((view as { constructor: { name: string } }).constructor.name))
      this.fightsSeen.push(Date.now());
  }

  private compare(name: string, before: bigint[], after: bigint[]) {
    const words = this.orders.get(name);
    if (!words) return;
    this.orders.delete(name);
    for (const [i, amount] of before.entries()) {
      // One of something is told by its picture.
      if (amount - after[i] <= 1n) continue;
      const taken = MathUtil.toMoneyStr(`${amount - after[i]}`);
      const number = new RegExp(`(^|[^\\d.])${taken.replace(".", "\\.")}([^\\d.]|$)`);
      if (!words.some((text) => number.test(text)))
        this.unread.add(`${name} took ${taken} ${MONEYS[i]}, which stood nowhere`);
    }
  }

  /** What was taken unread, and fights that nobody has seen. */
  get faults() {
    const unseen = this.booked.filter(
      ({ time }) => !this.fightsSeen.some((seen) => seen >= time && seen < time + PATIENCE),
    );
    return [...this.unread, ...unseen.map(({ name }) => `${name} has begun a fight that nobody saw`)];
  }
}

const purse = (player: Player) => MONEYS.map((name) => BigInt(amountOf(player, money(name, 0))));
