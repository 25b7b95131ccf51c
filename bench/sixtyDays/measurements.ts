/** What is read off the sixty days, and how far it may be from the plan. */
import { attribute, measure } from "#rules";
import * as sheet from "../../sandbox/balance";
import { codesOf } from "../../sandbox/catalogue";
import { gems, gemTypes } from "../../sandbox/features/Equip/gems";
import { ratioToCurve, sharesOf } from "../../sandbox/servers/testPowerSources";
import type { Report } from "../Report";
import { days } from "./days";
import { THEIR_LETTERS } from "./earning";
import { HeadlessPlayer } from "./HeadlessPlayer";
import { optionalFeatures } from "./optionalFeatures";
import { upgradeProgress } from "./upgradeProgress";

const DAYS = sheet.minutesUntil(sheet.CHAPTERS) / sheet.MINUTES_A_DAY;
/** The days after whose sitting the shares are shown; day 0 is the first sitting. */
const SHOWN = [0, 1, 7, 30, DAYS];
/** No ladder ends before the last day, and all by this one: the rarest things are a matter of luck. */
const LATEST_END = DAYS + 15;
const LATEST_END_ALONE = DAYS + 30;
/** These take nothing that would then pile up, or share it with a later one, and may end so many days sooner. */
const FREE = { ladders: ["career", "summons", "contract", "training"], sooner: 5 };
/** Luck ends these weeks before or after the last day: they are judged by the part that is climbed by then. */
const BY_LUCK = { ladders: ["handbook", "taming", "magic pieces"], lacks: 15 };
/** Chapters beside the curve, points of percent beside a share, and the part of the planned diamonds. */
const MOST_OFF = { chapters: 5, share: 8, diamonds: 0.1 };
/** Diamonds a day that come on top of the plan. */
const MOST_JOINED = 200;
/** Percent of its share that a new system may lack. Luck weighs much at first, so it is the mean of some players. */
const NEW_SYSTEM = { lacks: 15, players: ["", "second", "third", "fourth"] };
/** The grade rises only every six chapters, in which strength at first grows fivefold; the others are rolled. */
const LACKS: Partial<Record<sheet.System, number>> = { grade: 25, magicEquipment: 25, washing: 60 };
/** What is saved for a step gets spent. What lies there through all of the last days has piled up: so many days' income may. */
const PILE = { lastDays: 10, most: 1.5 };
/** Of the file that keeps the world, with one player and all the computer's. */
const MOST_MEGABYTES = 10;

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
const percent = (part: number) => `${(100 * part).toFixed(1)} %`;

/** Each system reaches its share so many chapters after it opens. */
export function firstShares(report: Report) {
  const systems = Object.keys({ ...sheet.pointShares, ...sheet.bonusShares }) as sheet.System[];
  const dueAt = (system: sheet.System) => sheet.opensAt[system] + sheet.CHAPTERS_TO_SHARE;
  const pauses = systems.map(dueAt);
  const seen = NEW_SYSTEM.players.flatMap((luck) => {
    const me = new HeadlessPlayer(luck);
    const shares: ReturnType<typeof sharesOf> = [];
    for (const { isPause } of days(me, pauses)) {
      if (isPause)
        shares.push(...sharesOf(me.player, me.chapter).filter(({ system }) => dueAt(system) === me.chapter));
      if (me.chapter >= Math.max(...pauses)) break;
    }
    return shares;
  });
  for (const system of systems.toSorted((a, b) => dueAt(a) - dueAt(b))) {
    const own = seen.filter((share) => share.system === system);
    const [has, { planned }] = [sum(own.map(({ has }) => has)) / own.length, own[0]];
    const name = `${system} at chapter ${dueAt(system)}: lacks of its share, in %`;
    report(
      name,
      100 * Math.max(0, 1 - has / planned),
      LACKS[system] ?? NEW_SYSTEM.lacks,
      `${percent(has)} for ${percent(planned)}`,
    );
  }
}

export function wholeGame(report: Report) {
  const me = new HeadlessPlayer();
  const stocks: Stock[] = [];
  const climb = new Climb(me, LATEST_END);
  for (const day of climb.days()) {
    if (SHOWN.includes(day)) strength(report, me, day);
    if (day > DAYS - PILE.lastDays && day <= DAYS) stocks.push(stockOf(me));
    if (day !== DAYS) continue;
    diamonds(report, me);
    piles(report, stocks);
    report("the world's state, MB", JSON.stringify(me.world.store.state).length / 1e6, MOST_MEGABYTES);
  }
  climb.report(report);
  const early = [...climb.endedOn].filter(
    ([ladder, day]) =>
      !BY_LUCK.ladders.includes(ladder) && day < DAYS - (FREE.ladders.includes(ladder) ? FREE.sooner : 0),
  );
  report("ladders that end too soon", early.length, 0, early.map(([ladder]) => ladder).join(", "));
}

/** Who leaves alone what may be left is slower, never stuck. */
export function alone(report: Report) {
  const me = new HeadlessPlayer("", false);
  const climb = new Climb(me, LATEST_END_ALONE);
  for (const day of climb.days()) if (day === DAYS) besideThePlan(report, me, day);
  climb.report(report);
}

/** A player's way up all ladders. */
class Climb {
  readonly endedOn = new Map<string, number>();
  private onLastDay: Record<string, number> = {};
  private tasksBehind = 0;

  constructor(
    private readonly me: HeadlessPlayer,
    private readonly latestEnd: number,
  ) {}

  /** Until all ladders have ended, or the latest day on which they may. */
  *days() {
    for (const { day } of days(this.me)) {
      const left = sheet.taskAfter(this.me.chapter) - measure(this.me.player, "MainTask");
      this.tasksBehind = Math.max(this.tasksBehind, left);
      const parts = upgradeProgress(this.me);
      for (const [ladder, part] of Object.entries(parts))
        if (part >= 1 && !this.endedOn.has(ladder)) this.endedOn.set(ladder, day);
      if (day === DAYS) this.onLastDay = parts;
      yield day;
      const isLeft = (ladder: string) => !this.endedOn.has(ladder) && !BY_LUCK.ladders.includes(ladder);
      if (day >= this.latestEnd || (day >= DAYS && !Object.keys(parts).some(isLeft))) return;
    }
  }

  report(report: Report) {
    const { endedOn, latestEnd } = this;
    const name = "main tasks of won chapters that a sitting leaves undone, at most";
    report(name, this.tasksBehind, sheet.TASKS_PER_CHAPTER);
    for (const [ladder, part] of Object.entries(this.onLastDay)) {
      const note = `${Math.round(100 * part)} % on day ${DAYS}`;
      if (BY_LUCK.ladders.includes(ladder))
        report(`${ladder}: lacks on day ${DAYS}, in %`, 100 * (1 - part), BY_LUCK.lacks);
      else report(`${ladder}: ends on day`, endedOn.get(ladder) ?? Number.POSITIVE_INFINITY, latestEnd, note);
    }
  }
}

function besideThePlan(report: Report, { player, chapter }: HeadlessPlayer, day: number) {
  for (const [name, times] of Object.entries(ratioToCurve(player, chapter))) {
    const lead = Math.log(times) / Math.log(sheet.GROWTH);
    const what = `${name}, chapters ${lead < 0 ? "behind" : "ahead"}`;
    report(`day ${day}, chapter ${chapter}: ${what}`, Math.abs(lead), MOST_OFF.chapters);
  }
}

function strength(report: Report, me: HeadlessPlayer, day: number) {
  besideThePlan(report, me, day);
  const { player, chapter } = me;
  const chances = (["crit", "doubleAttack", "dodge"] as const).map((name) => Number(attribute(player, name)));
  report("    the highest chance, in %", Math.round(Math.max(...chances) / 100), sheet.MOST_CHANCE / 100);
  for (const { system, has, planned } of sharesOf(player, chapter)) {
    const note = `${percent(has)} for ${percent(planned)}`;
    report(`    ${system}: off its share`, 100 * Math.abs(has - planned), MOST_OFF.share, note);
  }
}

function diamonds(report: Report, me: HeadlessPlayer) {
  const joined =
    sum([...Object.keys(optionalFeatures), THEIR_LETTERS].map((one) => me.diamonds.get(one) ?? 0)) / DAYS;
  report("diamonds a day of what may be left alone", joined, MOST_JOINED);
  const daily = sum([...me.diamonds.values()]) / DAYS - joined;
  const planned = sheet.incomePerDay("diamonds", sheet.CHAPTERS);
  const name = `diamonds: ${Math.round(daily)} a day, by plan ${planned}; off by`;
  report(name, Math.abs(daily / planned - 1), MOST_OFF.diamonds);
  for (const [source, amount] of me.diamonds) if (amount > 0) report(`    ${source}`, amount / DAYS);
}

/** What is held of each material, in days of its income. */
type Stock = Map<sheet.Material, number>;

function daysHeld(me: HeadlessPlayer, material: Exclude<sheet.Material, "diamonds">) {
  if (material === "gems") {
    // By how many of the first level they are made of.
    const worth = (level: number) => sheet.GEMS_TO_MERGE ** (level - 1);
    const found = sheet.gemsFoundAt(me.chapter);
    const held = sum(gems.map(({ code, level }) => me.has(code) * worth(level)));
    return held / (gemTypes.length * found.amount * worth(found.level));
  }
  const held = sum(codesOf(material).map((code) => me.has(code)));
  return held / sheet.incomePerDay(material, me.chapter);
}

const stockOf = (me: HeadlessPlayer): Stock =>
  new Map(
    sheet.MATERIALS.flatMap((material) =>
      material === "diamonds" ? [] : [[material, daysHeld(me, material)]],
    ),
  );

/** Every use holds more than its source brings. */
function piles(report: Report, stocks: Stock[]) {
  for (const material of stocks[0].keys()) {
    const least = Math.min(...stocks.map((stock) => stock.get(material) ?? 0));
    report(`${material}: piled up, in days of its income`, least, PILE.most);
  }
}
