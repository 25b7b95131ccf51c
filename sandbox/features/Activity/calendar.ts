/** All activities that the server announces to the client, and the days on which they run. */
import { rowsFromFeatures } from "../../rowsFromFeatures";
import type { ActivityTypeName, EventSchedule, TimedEvent } from "./event";

const WEEK = 7;
/**
 * Length of the cycle in weeks. Main events return after 49 days.
 */
const MAIN_EVENTS = 7;
/** Side events start on day `first` of a week. The server's first week has none. */
const SIDE = { first: 4, days: 3 };

/**
 * An event with one activity and no display options. Without `when` it runs all the time.
 */
const single = (
  type: ActivityTypeName,
  name: string,
  module: TimedEvent["module"],
  when?: EventSchedule,
): TimedEvent => ({
  name,
  module,
  members: { [type]: {} },
  when,
});

const offers: TimedEvent[] = [
  single("WishGift", "长明祝福", "Bless"),
  single("ResidentGift", "礼包商城", "Shop"),
  single("DailyGift", "每日限购", "GiftWeek"),
  single("WeekGift", "每周限购", "GiftWeek"),
  single("SurpriseGift", "惊喜礼包", "SurpriseGift"),
  single("SpeedPrivilege", "战斗加速", "SpeedPrivilege"),
  single("Privilege", "特权卡", "Privilege_Month"),
  single("DayGift", "每日礼包", "DayGift", { first: 1, days: 1, every: 1 }),
  single("SpeedUpTickets", "香炭铺", "Research"),
  single("MountMaterial", "草料铺", "Mount"),
  single("FairyStone", "符石铺", "EquipGem"),
  single("WarriorSpiritShop", "灯烛铺", "WarriorSpirit"),
  single("CouponShop", "金券", "OnSaleRecharge"),
  single("ExchangeShop", "桂枝铺", "RankActivity"),
  single("DrugManorShop", "花果铺", "Manor", { first: 1, days: 7, every: 7, since: "monday" }),
  single("ParkingShop", "洞天铺", "Parking", { first: 1, days: 7, every: 7, since: "monday" }),
  single("GuildShop", "宗门铺", "Guild", { first: 1, days: 7, every: 7, since: "monday" }),
  single("CrossQualifyingShop", "擂台铺", "SingleArena", { first: 1, days: 7, every: 7, since: "monday" }),
];

const events = await rowsFromFeatures<TimedEvent>("events");

const sides = events
  .filter(({ side }) => side !== undefined)
  .toSorted((a, b) => (a.side ?? 0) - (b.side ?? 0));

/**
 * Main and side events get their days from their number, all others keep their own `when`. Week 3
 * starts on day 15 and returns every 49 days.
 */
function daysOf(event: TimedEvent): EventSchedule | undefined {
  const { name, week, side, when } = event;
  if (week === undefined && side === undefined) return when;
  // Both numbers are compared, and for events of the same kind the unused one is undefined on both
  // sides. A clash stops the program while this module loads.
  const rival = events.find((other) => other !== event && other.week === week && other.side === side);
  if (rival)
    throw new Error(
      `the events ${name} and ${rival.name} have the same week or side: give one of them another number`,
    );
  if (week !== undefined) return { first: WEEK * (week - 1) + 1, days: WEEK, every: WEEK * MAIN_EVENTS };
  // Found by identity, so `event` must be the very object from `events`, not a copy. Only the
  // order of the `side` numbers counts, and gaps between them do no harm.
  const turn = 1 + sides.indexOf(event);
  // The first side event starts on day 7 + 4 = 11, the second on day 18. With four of them, each
  // returns after 28 days.
  return { first: WEEK * turn + SIDE.first, days: SIDE.days, every: WEEK * sides.length };
}

export const calendar: readonly TimedEvent[] = [
  ...offers,
  ...events.map((event) => ({ ...event, when: daysOf(event) })),
];
