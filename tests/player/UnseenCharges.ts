import { Dispatcher } from "#core";
import { Clock, isWithinTap, type Node } from "#engine";
import { BagType, ItemConfiger, MathUtil, MoneyType } from "#game";
import { NetWork } from "#net";
import { itemsIn, moneyAmount, ownedAmount, type Player } from "#rules";
import { UIButton } from "#uikit";
import { stage } from "../../src/main/stage";
import type { Client } from "../client";
import { textsBelow } from "../driver/visibleUi";
import { namesOf } from "./clientAndServerState";

const MONEYS = namesOf(MoneyType);
const BAGS = namesOf(BagType);

const START = /_(Start(Challenge|PositioningMatch|Fight)|Rob)$/;
const REPORT = /_End(Challenge|PositioningMatch|Fight|Rob)$/;
const featureOf = (request: string) => request.slice(0, request.lastIndexOf("_"));
/** Seconds from the start of a fight until the player must see it. */
const FIGHT_TIMEOUT = 6;

interface Fight {
  request: string;
  time: number;
  isSeen: boolean;
}

interface VisibleTexts {
  texts: string[];
  button: string;
}

/**
 * Compares the texts that were visible at each tap with what the sandbox charged for it. Also finds fights that begin
 * on the server but not on the screen.
 */
export class UnseenCharges {
  private lastTap: VisibleTexts = { texts: [], button: "" };
  /** At the last tap that sent such a request. */
  private readonly visibleTextsByRequest = new Map<string, VisibleTexts>();
  private readonly unread = new Set<string>();
  private readonly fights: Fight[] = [];
  /** By feature, as JSON. Until a fight's result is reported, further requests for a fight return the same one. */
  private readonly openFights = new Map<string, string>();
  /** Identifies this object's listener on the client's event bus. */
  readonly name = "UnseenCharges";

  constructor(client: Client) {
    stage.touches.watchers.add((kind, { target }) => {
      if (kind === "click") this.lastTap = { texts: textsBelow(stage.scene), button: buttonTextOf(target) };
    });
    const { send } = NetWork;
    NetWork.send = (name, ...rest) => {
      if (isWithinTap()) this.visibleTextsByRequest.set(name, this.lastTap);
      return send(name, ...rest);
    };
    Dispatcher.addEventListener("view_open", (_event, view) => this.opened(view), this);
    const { world } = client.sandbox.game;
    const { handleRequest } = world;
    world.handleRequest = (player, name, body, encode, reportNumber) => {
      const visibleTexts = this.visibleTextsByRequest.get(name);
      this.visibleTextsByRequest.delete(name);
      const before = visibleTexts && possessions(player);
      const noting: typeof encode = (reply) => {
        this.noteFight(name, reply);
        return encode(reply);
      };
      handleRequest.call(world, player, name, body, noting, reportNumber);
      if (before) this.compare(name, visibleTexts, before, possessions(player));
    };
  }

  private noteFight(request: string, reply: object) {
    const feature = featureOf(request);
    if (REPORT.test(request)) this.openFights.delete(feature);
    const fight = JSON.stringify(reply);
    if (!START.test(request) || this.openFights.get(feature) === fight) return;
    this.openFights.set(feature, fight);
    this.fights.push({ request, time: Clock.now(), isSeen: false });
  }

  private opened(view: unknown) {
    if (!/Fight|Duel|Battle/.test((view as { constructor: { name: string } }).constructor.name)) return;
    const fight = this.fights.find(({ time, isSeen }) => !isSeen && Clock.now() < time + FIGHT_TIMEOUT);
    if (fight) fight.isSeen = true;
  }

  private compare(request: string, { texts, button }: VisibleTexts, before: Possessions, after: Possessions) {
    for (const [what, amount] of before) {
      const loss = amount - (after.get(what) ?? 0n);
      // For a single piece of an item, its picture is enough.
      if (loss <= 1n) continue;
      const isRead = (number: bigint) => texts.some((text) => mentions(text, number));
      // A button such as "upgrade all" spends until too little is left, so it can't show a price. The player only has
      // to see how much they have.
      const isForAll = button.startsWith("一键") && isRead(amount);
      if (!isRead(loss) && !isForAll)
        this.unread.add(`${request} took ${loss} ${what}, which stood nowhere, for "${button}"`);
    }
  }

  get faults() {
    const unseen = this.fights.filter(({ isSeen }) => !isSeen);
    return [...this.unread, ...unseen.map(({ request }) => `${request} has begun a fight that nobody saw`)];
  }
}

/** The window of automatic refining writes these amounts as words. */
const NUMBER_WORDS: Partial<Record<string, string>> = {
  2: "两个",
  4: "四个",
  6: "六个",
  8: "八个",
  10: "十个",
  20: "二十个",
  30: "三十个",
};

function mentions(text: string, amount: bigint) {
  const figures = MathUtil.toMoneyStr(`${amount}`).replace(".", "\\.");
  return text === NUMBER_WORDS[`${amount}`] || new RegExp(`(^|[^\\d.])${figures}([^\\d.]|$)`).test(text);
}

function buttonTextOf(target: Node | null): string {
  if (!target) return "";
  return target.owner instanceof UIButton ? textsBelow(target).join(" ") : buttonTextOf(target.parent);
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
