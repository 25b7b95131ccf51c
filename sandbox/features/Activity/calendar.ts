/** The activities that the client can show, on days that are counted from the world's first. */
import { ActivityType, DAY, ModuleId, type ModuleName, measure, type Player, startOfDay } from "#rules";
import { runActivity } from "./running";

interface Entry {
  type: keyof typeof ActivityType;
  name: string;
  /** The client shows it once this module is open. */
  module: ModuleName;
  /** It begins anew after so many days; without them it never ends. */
  days?: number;
}

const FOR_EVER = 100 * 365;

const calendar: Entry[] = [
  { type: "WishGift", name: "长明祝福", module: "Bless" },
  { type: "ResidentGift", name: "礼包商城", module: "Shop" },
  { type: "DailyGift", name: "每日限购", module: "GiftWeek" },
  { type: "WeekGift", name: "每周限购", module: "GiftWeek" },
  { type: "SurpriseGift", name: "惊喜礼包", module: "SurpriseGift" },
  { type: "SpeedPrivilege", name: "战斗加速", module: "SpeedPrivilege" },
  { type: "Privilege", name: "特权卡", module: "Privilege_Month" },
  { type: "DayGift", name: "每日礼包", module: "DayGift", days: 1 },
  { type: "SpeedUpTickets", name: "香炭铺", module: "Research" },
  { type: "MountMaterial", name: "草料铺", module: "Mount" },
  { type: "FairyStone", name: "符石铺", module: "EquipGem" },
  { type: "WarriorSpiritShop", name: "灯烛铺", module: "WarriorSpirit" },
  { type: "CouponShop", name: "金券", module: "OnSaleRecharge" },
];

/** Starts each activity's present round. Its id is its type. */
export function followCalendar(player: Player) {
  if (player.isFellow) return;
  const daysGone = Math.max(0, measure(player, "ServerOpenDays") - 1);
  for (const { type, name, module, days = FOR_EVER } of calendar) {
    const realStartMs = startOfDay(player.now()) - (daysGone % days) * DAY;
    runActivity(player, {
      id: ActivityType[type],
      type: ActivityType[type],
      name,
      realStartMs,
      realEndMs: realStartMs + days * DAY,
      showContent: { moduleOpen: ModuleId[module].id },
    });
  }
}

/** The module behind which an activity of the calendar sells. */
export const moduleOf = (type: Entry["type"]) => calendar.find((entry) => entry.type === type)?.module;
