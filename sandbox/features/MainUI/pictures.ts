/*
 * Draws the home screen's art as SVG and exports it in two tables: `pictures`, keyed by picture
 * name, and `files`, keyed by image path. The buttons of modules and events come from lists that
 * pair each with an icon, and their keys end in the numeric id, so that a button's picture can be
 * found from the id alone. Repeated shapes, such as the round button and the tab at the edge, are
 * small functions. Markup is joined in painting order: what comes later covers what came before.
 */
import { ModuleId, type ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape } from "../../art/scenery/landscapePainting";
import { ledge } from "../../art/skin/framesAndPanels";
import { type IconName, icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, ring, verticalGradient } from "../../art/svg";

/** Of the room in the lower half of the home screen. */
const [WIDTH, HEIGHT] = [720, 780];
/**
 * Y of the beam's lower edge, the bench's upper edge and the floor's upper edge, in px from the
 * top of the room.
 */
const [BEAM, BENCH, FLOOR] = [72, 500, 552];

function room() {
  // A strip over the full width, from y `top` down to y `foot`. The keys of `colors` are positions
  // along the gradient, from 0 to 100.
  const across = (top: number, foot: number, colors: Record<number, string>) =>
    gradientShape(`M0 ${top}H${WIDTH}V${foot}H0Z`, colors);
  // From back to front. The round window reaches down to 440 + 128 = 568, past the bench at 500;
  // the bench and the floor are painted later and cut it off there. Moved behind them in this
  // list, it would hang in front of the bench.
  return [
    across(0, BENCH, { 0: "#3C2628", 55: "#42272A", 100: "#321A1C" }),
    glow(360, 450, 380, 230, "#A8502C/45"),
    across(0, BEAM, { 0: "#55291F", 100: "#3A1C1A" }),
    across(BEAM, BEAM + 12, { 0: "#1C1012/70", 100: "#1C1012/0" }),
    disc(360, 440, 128, paint("none", COLOR.ink, 3)),
    disc(360, 440, 121, paint(verticalGradient("#16283C", "#3F6F78"), COLOR.bronzeDark, 6)),
    disc(360, 440, 117, paint("none", COLOR.bronze, 2)),
    across(BENCH, FLOOR, { 0: "#96593A", 100: "#5E3324" }),
    line(`M0 ${BENCH}H${WIDTH}`, COLOR.bronze, 2),
    across(FLOOR, HEIGHT, { 0: "#2A1618", 8: "#381E1E", 100: COLOR.lacquerDark }),
    ledge(WIDTH),
  ].join("");
}

/** The ring is part of the picture, so that a place without a button shows none. */
const buttonPicture = (name: IconName) =>
  sharpPicture(
    56,
    56,
    () => ring(28, 28, 26, verticalGradient(COLOR.dusk, COLOR.night)) + place(11, 11, icon(name, 34, "gold")),
  );

/**
 * Keyed by name, so that the compiler rejects an unknown module; the id is looked up when
 * `pictures` is built. A module without an entry gets no button from this list.
 */
const moduleIcons: Partial<Record<ModuleName, IconName>> = {
  HangUp: "treasure",
  DailyTask: "task",
  Recharge: "shop",
  SurpriseGift: "gift",
  Bless: "blessingLantern",
  DayGift: "tea",
  Privilege_Month: "privilege",
  FirstRecharge: "firstGift",
  IngoreAdGift: "video",
  OnSaleRecharge: "voucher",
  NewAccRecharge: "goldBar",
  DayBuyView: "purse",
  ActivityEnter: "redPacket",
  RankActivity: "rank",
  RankActivityMain: "rank",
  SevenDayTask: "sevenDays",
  ActivityInfo: "activity",
  ChapterActivity: "adventure",
  WiveActivityTaskView: "firework",
  TreasureBasinView: "treasure",
  ArenaMainView: "arena",
  GuildActEnter: "guild",
  DreamlandBoss: "monster",
  GameClub: "chat",
  Facebook: "share",
  Douyin: "gift",
  AddTable: "city",
};
/** By module id. */
const events: Record<number, IconName> = {
  136: "carp",
  75: "huntToken",
  110: "huntToken",
  129: "wishSlip",
  130: "wishSlip",
  127: "lotus",
  128: "mapleLeaf",
  156: "ice",
};

/**
 * The position becomes the key: "hero" is `homePage_0` and "shop" is `homePage_5`. An insertion in
 * the middle renumbers the pages after it.
 */
const PAGES: IconName[] = ["hero", "pet", "adventure", "city", "guild", "shop"];

/** At the screen's edge, so its right end is cut off. */
const tab = (arrowhead: string) =>
  sharpPicture(
    40,
    44,
    () =>
      box(64, 44, 1, 21, `${paint(COLOR.night, COLOR.bronze)} fill-opacity=".85"`) +
      line(arrowhead, COLOR.cream, 5),
  );

/**
 * Where keys coincide, the later spread wins: an id in `events` would replace the icon of a module
 * with the same id.
 */
export const pictures: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    Object.entries(moduleIcons).map(([module, name]) => [
      `MainUIBtnIcon_${ModuleId[module as ModuleName].id}`,
      buttonPicture(name),
    ]),
  ),
  ...Object.fromEntries(
    Object.entries(events).map(([module, name]) => [`MainUIBtnIcon_${module}`, buttonPicture(name)]),
  ),
  ...Object.fromEntries(
    PAGES.map((name, i) => [`homePage_${i}`, sharpPicture(68, 68, () => icon(name, 68))]),
  ),
  homeGrade: buttonPicture("peaks"),
  homeRecord: buttonPicture("video"),
  homePlate: sharpPicture(148, 52, () => box(148, 52, 0, 22, `fill="${COLOR.night}" opacity=".66"`)),
  homeTime: sharpPicture(80, 18, () => box(80, 18, 0, 8, `fill="${COLOR.night}" opacity=".72"`)),
  homeSwitch: sharpPicture(62, 38, () => box(62, 38, 1, 18, paint(COLOR.lacquerDark, COLOR.bronzeDark))),
  homeSwitchOn: sharpPicture(62, 38, () =>
    box(62, 38, 1, 18, paint(verticalGradient(COLOR.jadeLight, COLOR.jade))),
  ),
  homeFold: tab("M19 13l9 9l-9 9"),
  homeUnfold: tab("M27 13l-9 9l9 9"),
  homeMenu: sharpPicture(
    32,
    32,
    () =>
      disc(16, 16, 14, paint(COLOR.night, COLOR.bronze, 3)) +
      line("M10 11h12M10 16h12M10 21h12", COLOR.cream, 2.5),
  ),
  /** Hangs below the equipment. */
  homeTag: sharpPicture(
    88,
    56,
    () =>
      line("M20 0V20M68 0V20", COLOR.bronzeDark, 3) +
      place(
        0,
        14,
        box(88, 42, 1.5, 10, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquer), COLOR.ink, 3)),
      ),
  ),
};

/**
 * A JPEG has no transparency, so the strips of `room` must cover the full height without a gap.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/MainUI.jpg": pictureWithScale(WIDTH, HEIGHT, room, 1.5),
};
