/*
 * Defines what the chapter event offers: milestones that reward chapters won, and packs of
 * materials. Milestones are counted back from the chapter that normal progress reaches by the
 * event's end, so they move along with the balance.
 */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { chapterAtMinute, MINUTES_A_DAY, oneTo, opensAt } from "../../balance";
import { amountOf, coupons } from "../../currenciesAndMaterials";
import { daysOfIncome, gift, openFromChapter } from "../Gift/giftFormat";

/** Day 1 is the day on which the player unlocks the seven-day tasks. */
export const EVENT_DAYS = { first: 6, days: 2 };

/**
 * Records are numbered from 29001 to 29008, one per prize.
 */
const FIRST_RECORD = 29_000;
const STEP = 3;

const prizes = [
  amountOf("skillTickets", 5),
  amountOf("petTickets", 5),
  amountOf("diamonds", 50),
  coupons(2),
  amountOf("skillTickets", 5),
  amountOf("petTickets", 5),
  amountOf("diamonds", 100),
  coupons(4),
];

/** Chapter of the last milestone. A player with normal progress reaches it on the event's last day. */
const last = Math.floor(chapterAtMinute((EVENT_DAYS.first + EVENT_DAYS.days - 2) * MINUTES_A_DAY));

/**
 * The eighth milestone is at `last`, and each earlier one is 3 chapters lower, so the first is at
 * `last` - 21.
 */
export const milestones = prizes.map((prize, i) => ({
  id: i + 1,
  recordId: FIRST_RECORD + i + 1,
  recordType: RecordType.ChapterPass,
  count: last - STEP * (prizes.length - 1 - i),
  desc: "到达%s",
  reward: [prize],
  sort: i + 1,
}));

const { ChapterTask } = ActivityType;
/**
 * The order must match the names in `packs`, because both are read at the same position.
 */
const PACKS = ["mountFeed", "ore", "feathers"] as const;

/**
 * `place` counts from 1: the three supply packs get the numbers 2 to 4, after the small gift, and
 * read their name and material at `place - 1`.
 */
export const packs = [
  gift(ChapterTask, 1, "行囊小礼", 0, [amountOf("skillTickets", 2), amountOf("petTickets", 2)]),
  ...oneTo(PACKS.length).map((place) =>
    gift(
      ChapterTask,
      1 + place,
      ["草料补给", "陨铁补给", "云翎补给"][place - 1],
      6,
      [daysOfIncome(PACKS[place - 1], 1), amountOf("diamonds", 60)],
      openFromChapter(opensAt.backDecoration),
    ),
  ),
];
