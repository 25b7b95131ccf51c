import { Dispatcher } from "#core";
import { Clock, isWithinTap, type Node } from "#engine";
import { BagType, ItemConfiger, MathUtil, MoneyType } from "#game";
import { NetWork } from "#net";
import { itemsIn, moneyAmount, ownedAmount, type Player } from "#rules";
import { UIButton } from "#uikit";
import { stage } from "../../src/main/stage";
import type { Client } from "../client";
import { textsBelow } from "../driver/visibleUi";
import { namesOf } from "./playerState";

const MONEYS = namesOf(MoneyType);
const BAGS = namesOf(BagType);

const START = /_(Start(Challenge|PositioningMatch|Fight)|Rob)$/;
const REPORT = /_End(Challenge|PositioningMatch|Fight|Rob)$/;
const featureOf = (request: string) => request.slice(0, request.lastIndexOf("_"));
/** Seconds of play within which a fight is seen that has been paid for. */
const PATIENCE = 6;

interface Fight {
  request: string;
  time: number;
  isSeen: boolean;
}

/** What was in sight at a tap. */
interface Sight {
  texts: string[];
  /** The words on what was tapped. */
  button: string;
}

/** What a player read when they tapped, beside what the sandbox has taken for it. */
export class UnseenCharges {
  private seen: Sight = { texts: [], button: "" };
  /** By request what was in sight when a tap last sent it. */
  private readonly orders = new Map<string, Sight>();
  private readonly unread = new Set<string>();
  private readonly fights: Fight[] = [];
  /** By feature the fight that waits for its report: who asks for another one is answered with it. */
  private readonly underWay = new Map<string, string>();
  /** Of the event bus. */
  readonly name = "Receipts";

  constructor(client: Client) {
    stage.touches.watchers.add((kind, { target }) => {
      if (kind === "click") this.seen = { texts: textsBelow(stage.scene), button: wordsOn(target) };
    });
    const { send } = NetWork;
    NetWork.send = (name, ...rest) => {
      if (isWithinTap()) this.orders.set(name, this.seen);
      return send(name, ...rest);
    };
    Dispatcher.addEventListener("view_open", (_event, view) => this.opened(view), this);
    const { world } = client.sandbox.game;
    const { handleRequest } = world;
    world.handleRequest = (player, name, body, encode, word) => {
      const sight = this.orders.get(name);
      this.orders.delete(name);
      const before = sight && possessions(player);
      const noting: typeof encode = (reply) => {
        this.noteFight(name, reply);
        return encode(reply);
      };
      handleRequest.call(world, player, name, body, noting, word);
      if (before) this.compare(name, sight, before, possessions(player));
    };
  }

  private noteFight(request: string, reply: object) {
    const feature = featureOf(request);
    if (REPORT.test(request)) this.underWay.delete(feature);
    const fight = JSON.stringify(reply);
    if (!START.test(request) || this.underWay.get(feature) === fight) return;
    this.underWay.set(feature, fight);
    this.fights.push({ request, time: Clock.now(), isSeen: false });
  }

  /** A window shows one fight. */
  private opened(view: unknown) {
    if (!/Fight|Duel|Battle/.test((view as { constructor: { name: string } }).constructor.name)) return;
    const fight = this.fights.find(({ time, isSeen }) => !isSeen && Clock.now() < time + PATIENCE);
    if (fight) fight.isSeen = true;
  }

  private compare(request: string, { texts, button }: Sight, before: Possessions, after: Possessions) {
    for (const [what, amount] of before) {
      const loss = amount - (after.get(what) ?? 0n);
      // One of something is told by its picture.
      if (loss <= 1n) continue;
      const isRead = (number: bigint) => texts.some((text) => names(text, number));
      // One tap for all goes on until too little is left, so the player knows how much there is.
      const isForAll = button.startsWith("一键") && isRead(amount);
      if (!isRead(loss) && !isForAll)
        this.unread.add(`${request} took ${loss} ${what}, which stood nowhere, for "${button}"`);
    }
  }

  /** What was taken unread, and fights that nobody has seen. */
  get faults() {
    const unseen = this.fights.filter(({ isSeen }) => !isSeen);
    return [...this.unread, ...unseen.map(({ request }) => `${request} has begun a fight that nobody saw`)];
  }
}

/** The furnace words its batches. */
const IN_WORDS: Partial<Record<string, string>> = {
  2: "两个",
  4: "四个",
  6: "六个",
  8: "八个",
  10: "十个",
  20: "二十个",
  30: "三十个",
};

function names(text: string, amount: bigint) {
  const figures = MathUtil.toMoneyStr(`${amount}`).replace(".", "\\.");
  return text === IN_WORDS[`${amount}`] || new RegExp(`(^|[^\\d.])${figures}([^\\d.]|$)`).test(text);
}

function wordsOn(target: Node | null): string {
  if (!target) return "";
  return target.owner instanceof UIButton ? textsBelow(target).join(" ") : wordsOn(target.parent);
}

type Possessions = Map<string, bigint>;

function possessions(player: Player): Possessions {
  const all: Possessions = new Map(
    MONEYS.map((name) => [name, BigInt(ownedAmount(player, moneyAmount(name, 0)))]),
  );
  for (const { code = 0, amount = 0 } of BAGS.flatMap((bag) => itemsIn(player, bag))) {
    const name = `${ItemConfiger.getItemNameByCode(code)} (${code})`;
    all.set(name, (all.get(name) ?? 0n) + BigInt(amount));
  }
  return all;
}
