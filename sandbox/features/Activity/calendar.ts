/** All that the client can show as an activity, and when. */
import type { Days, TimedEvent, TypeName } from "./event";
import { huntAtSea, huntInTheMountains } from "./events/hunts";
import { buddingTree, ladenTree } from "./events/wishes";

/** Each in its turn for so many days, over and over. `on` names the days of a turn, where it isn't all. */
function inTurn(
  events: readonly (TimedEvent | undefined)[],
  { each, from = 1, on: [first, last] = [1, each] }: { each: number; from?: number; on?: [number, number] },
) {
  const every = each * events.length;
  return events.flatMap((event, turn): TimedEvent[] =>
    event
      ? [{ ...event, when: { first: from + turn * each + first - 1, days: last - first + 1, every } }]
      : [],
  );
}

const single = (type: TypeName, name: string, module: TimedEvent["module"], when?: Days): TimedEvent => ({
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
];

/** A main event for each week. Those that aren't there yet leave their week empty. */
const weeks: (TimedEvent | undefined)[] = [
  huntInTheMountains,
  undefined,
  buddingTree,
  undefined,
  huntAtSea,
  undefined,
  ladenTree,
];

/** On the fourth to sixth day of a week, beside its main event; none in the first week. */
const sideEvents: TimedEvent[] = [];

export const calendar: readonly TimedEvent[] = [
  ...offers,
  ...inTurn(weeks, { each: 7 }),
  ...inTurn(sideEvents, { each: 7, from: 8, on: [4, 6] }),
];
