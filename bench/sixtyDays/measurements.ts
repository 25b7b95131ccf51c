/** How far the simulated players may differ from the planned economy (`sandbox/balance`). */
import { attribute, measure } from "#rules";
import * as balance from "../../sandbox/balance";
import { ratioToCurve, sharesOf } from "../../sandbox/comparePowerWithPlan";
import { codesOf } from "../../sandbox/currenciesAndMaterials";
import { gems, gemTypes } from "../../sandbox/features/Equip/gemCatalogue";
import type { Report } from "../timing";
import { days } from "./dailySessions";
import { OPTIONAL_MAILS } from "./earning";
import { HeadlessPlayer } from "./HeadlessPlayer";
import { optionalFeatures } from "./optionalFeatures";
import { upgradeProgress } from "./upgradeProgress";

const DAYS = balance.minutesUntil(balance.CHAPTERS) / balance.MINUTES_A_DAY;
/** After which the report lists each feature's share of the player's strength. Day 0 is the first day. */
const REPORTED_DAYS = [0, 1, 7, 30, DAYS];
/**
 * Most features must be fully upgraded between `DAYS`, as planned, and this day, because the rarest items depend on
 * luck.
 */
const LATEST_END = DAYS + 15;
const LATEST_END_WITHOUT_OPTIONAL = DAYS + 30;
/**
 * May be fully upgraded up to `sooner` days before `DAYS`. No material piles up afterwards, because they need none of
 * their own, or players can go on spending it.
 */
const EARLIER_ENDS = { features: ["career", "summons", "contract", "training", "outfits"], sooner: 5 };
/**
 * Fully upgraded weeks earlier or later than planned. So only the progress on day `DAYS` is checked: at most `lacks`
 * percent may be missing.
 */
const LUCK_DEPENDENT = { features: ["handbook", "taming", "magic pieces"], lacks: 15 };
/**
 * `chapters`: how far the player's attack, HP and defense may be ahead or behind. `share`: of each feature in the
 * player's strength, in percentage points. `diamonds`: per day, as a fraction of the planned ones.
 */
const TOLERANCES = { chapters: 5, share: 8, diamonds: 0.1 };
/** Per day. The balance plan's income doesn't include them. */
const MAX_OPTIONAL_DIAMONDS = 200;
/**
 * A feature that has opened recently may give up to `lacks` percent less strength than planned. Luck matters much at
 * first, so the average of several players counts.
 */
const NEW_SYSTEM = { lacks: 15, players: ["", "second", "third", "fourth"] };
/**
 * Exceptions from `NEW_SYSTEM.lacks`, in percent. `grade`: at first the player's cultivation grade rises every six
 * chapters, in which players become five times as strong. The other features depend on luck.
 */
const SHARE_TOLERANCES: Partial<Record<balance.System, number>> = {
  grade: 25,
  magicEquipment: 25,
  washing: 60,
};
/**
 * Materials pile up unspent if the player owns more than `maxDays` days' income of them on all of the last `lastDays`
 * days. Smaller amounts may be savings.
 */
const PILE_LIMIT = { lastDays: 10, maxDays: 1.5 };
/** Of the state file, with one real player. */
const MAX_MEGABYTES = 10;

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
const percent = (part: number) => `${(100 * part).toFixed(1)} %`;

/** Each feature must give its planned share of the player's strength some chapters after it opens. */
export function firstShares(report: Report) {
  const systems = Object.keys({ ...balance.pointShares, ...balance.bonusShares }) as balance.System[];
  const dueAt = (system: balance.System) => balance.opensAt[system] + balance.CHAPTERS_TO_SHARE;
  const pauses = systems.map(dueAt);
  const seen = NEW_SYSTEM.players.flatMap((seed) => {
    const me = new HeadlessPlayer(seed);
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
      SHARE_TOLERANCES[system] ?? NEW_SYSTEM.lacks,
      `${percent(has)} for ${percent(planned)}`,
    );
  }
}

export function wholeGame(report: Report) {
  const me = new HeadlessPlayer();
  const stocks: Stock[] = [];
  const tracker = new UpgradeTracker(me, LATEST_END);
  for (const day of tracker.days()) {
    if (REPORTED_DAYS.includes(day)) reportStrength(report, me, day);
    if (day > DAYS - PILE_LIMIT.lastDays && day <= DAYS) stocks.push(stockOf(me));
    if (day !== DAYS) continue;
    reportDiamonds(report, me);
    reportUnspentMaterials(report, stocks);
    report("state file, MB", JSON.stringify(me.world.store.state).length / 1e6, MAX_MEGABYTES);
  }
  tracker.report(report);
  const early = [...tracker.endedOn].filter(
    ([feature, day]) =>
      !LUCK_DEPENDENT.features.includes(feature) &&
      day < DAYS - (EARLIER_ENDS.features.includes(feature) ? EARLIER_ENDS.sooner : 0),
  );
  report("features fully upgraded too soon", early.length, 0, early.map(([feature]) => feature).join(", "));
}

/** A player who skips optional features may be slower than others, but must never get stuck. */
export function alone(report: Report) {
  const me = new HeadlessPlayer("", false);
  const tracker = new UpgradeTracker(me, LATEST_END_WITHOUT_OPTIONAL);
  for (const day of tracker.days()) if (day === DAYS) reportDeviation(report, me, day);
  tracker.report(report);
}

class UpgradeTracker {
  readonly endedOn = new Map<string, number>();
  private onLastDay: Record<string, number> = {};
  private tasksBehind = 0;

  constructor(
    private readonly me: HeadlessPlayer,
    private readonly latestEnd: number,
  ) {}

  /**
   * All planned days, and then on until all features except `LUCK_DEPENDENT` are fully upgraded, but not beyond
   * `latestEnd`.
   */
  *days() {
    for (const { day } of days(this.me)) {
      const left = balance.taskAfter(this.me.chapter) - measure(this.me.player, "MainTask");
      this.tasksBehind = Math.max(this.tasksBehind, left);
      const parts = upgradeProgress(this.me);
      for (const [feature, part] of Object.entries(parts))
        if (part >= 1 && !this.endedOn.has(feature)) this.endedOn.set(feature, day);
      if (day === DAYS) this.onLastDay = parts;
      yield day;
      const isLeft = (feature: string) =>
        !this.endedOn.has(feature) && !LUCK_DEPENDENT.features.includes(feature);
      if (day >= this.latestEnd || (day >= DAYS && !Object.keys(parts).some(isLeft))) return;
    }
  }

  report(report: Report) {
    const { endedOn, latestEnd } = this;
    const name = "main tasks of won chapters that a sitting leaves undone, at most";
    report(name, this.tasksBehind, balance.TASKS_PER_CHAPTER);
    for (const [feature, part] of Object.entries(this.onLastDay)) {
      const note = `${Math.round(100 * part)} % on day ${DAYS}`;
      if (LUCK_DEPENDENT.features.includes(feature))
        report(`${feature}: missing on day ${DAYS}, in %`, 100 * (1 - part), LUCK_DEPENDENT.lacks);
      else
        report(
          `${feature}: fully upgraded on day`,
          endedOn.get(feature) ?? Number.POSITIVE_INFINITY,
          latestEnd,
          note,
        );
    }
  }
}

function reportDeviation(report: Report, { player, chapter }: HeadlessPlayer, day: number) {
  for (const [name, times] of Object.entries(ratioToCurve(player, chapter))) {
    const lead = Math.log(times) / Math.log(balance.GROWTH);
    const what = `${name}, chapters ${lead < 0 ? "behind" : "ahead"}`;
    report(`day ${day}, chapter ${chapter}: ${what}`, Math.abs(lead), TOLERANCES.chapters);
  }
}

function reportStrength(report: Report, me: HeadlessPlayer, day: number) {
  reportDeviation(report, me, day);
  const { player, chapter } = me;
  const chances = (["crit", "doubleAttack", "dodge"] as const).map((name) => Number(attribute(player, name)));
  report("    the highest chance, in %", Math.round(Math.max(...chances) / 100), balance.MAX_CHANCE / 100);
  for (const { system, has, planned } of sharesOf(player, chapter)) {
    const note = `${percent(has)} for ${percent(planned)}`;
    report(`    ${system}: off its share`, 100 * Math.abs(has - planned), TOLERANCES.share, note);
  }
}

function reportDiamonds(report: Report, me: HeadlessPlayer) {
  const fromOptional =
    sum([...Object.keys(optionalFeatures), OPTIONAL_MAILS].map((one) => me.diamonds.get(one) ?? 0)) / DAYS;
  report("diamonds a day from optional features", fromOptional, MAX_OPTIONAL_DIAMONDS);
  const daily = sum([...me.diamonds.values()]) / DAYS - fromOptional;
  const planned = balance.incomePerDay("diamonds", balance.CHAPTERS);
  const name = `diamonds: ${Math.round(daily)} a day, by plan ${planned}; off by`;
  report(name, Math.abs(daily / planned - 1), TOLERANCES.diamonds);
  for (const [source, amount] of me.diamonds) if (amount > 0) report(`    ${source}`, amount / DAYS);
}

/** In days of income, without diamonds. */
type Stock = Map<balance.Material, number>;

function daysHeld(me: HeadlessPlayer, material: Exclude<balance.Material, "diamonds">) {
  if (material === "gems") {
    // In gems of level 1.
    const worth = (level: number) => balance.GEMS_TO_MERGE ** (level - 1);
    const found = balance.gemsFoundAt(me.chapter);
    const held = sum(gems.map(({ code, level }) => me.ownedAmount(code) * worth(level)));
    return held / (gemTypes.length * found.amount * worth(found.level));
  }
  const held = sum(codesOf(material).map((code) => me.ownedAmount(code)));
  return held / balance.incomePerDay(material, me.chapter);
}

const stockOf = (me: HeadlessPlayer): Stock =>
  new Map(
    balance.MATERIALS.flatMap((material) =>
      material === "diamonds" ? [] : [[material, daysHeld(me, material)]],
    ),
  );

function reportUnspentMaterials(report: Report, stocks: Stock[]) {
  for (const material of stocks[0].keys()) {
    const min = Math.min(...stocks.map((stock) => stock.get(material) ?? 0));
    report(`${material}: piled up, in days of its income`, min, PILE_LIMIT.maxDays);
  }
}
