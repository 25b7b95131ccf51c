/*
 * Paints the pictures of the guild's trial: the belfry, the hall for the boxes, and the small
 * chests and tally. The belfry is drawn around its middle with its feet at 500 plus `drop`, so one
 * drawing serves both the low card and the tall popup. Pictures are listed either by a short name
 * or by the path of the image that they provide.
 */
import { mapFiles, panorama } from "../../art/backgrounds";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { flat, postAt, solid, stroke } from "../../art/scenery/buildingParts";
import { glow, times } from "../../art/scenery/landscapePainting";
import { popupScene } from "../../art/scenery/signboard";
import { COLOR, disc, paint, place, scaled } from "../../art/svg";
import { landscapeCard } from "../Copy/dungeonArt";
import { boxHall, chest, tally } from "./boxHall";

/** `drop`: by how much its posts are longer. */
const belfry = (middle: number, drop = 0) =>
  place(
    middle,
    500,
    [
      glow(0, -210, 250, 220, "#FFE9B4/70"),
      `<ellipse cy="${drop + 2}" rx="210" ry="20" fill="${COLOR.ink}" fill-opacity=".26"/>`,
      [-184, 184].map((x) => postAt(x, drop, 420 + drop, 30)).join(""),
      solid("M-236 -398H236V-372H-236Z", "#C2432E", "#7A2A20"),
      solid("M-214 -344H214V-326H-214Z", "#C2432E", "#7A2A20"),
      times(7, (i) => disc(-180 + i * 60, -385, 6, paint("#F0C05A", COLOR.ink, 2))).join(""),
      solid("M-262 -398Q-236 -410 -206 -430H206Q236 -410 262 -398Z", "#3F7C88", "#1F4654"),
      stroke("M-250 -400H250", "#E8C07A", 3),
      stroke("M0 -372V-318", COLOR.ink, 12),
      stroke("M0 -372V-318", "#E0B45E", 6),
      place(0, drop, flat("M-120 6H120L150 22H-150Z", "#2A4A55", 0.2)),
    ].join(""),
  );

/** In front of the belfry, for rewards. */
const table = [
  solid("M46 736H560V760H46Z", "#8A5230", "#5A2F22"),
  solid("M84 606H522L564 738H42Z", "#F0CE98", "#D09C64"),
  stroke("M96 616H510L548 728H58Z", "#A8683C", 2.4, 0.6),
].join("");

/**
 * The chest's base is at 112 and it is 94 high, so it reaches from 18 to 112 and leaves room below
 * for its shadow.
 */
const box = (kind: 1 | 2) => sharpPicture(128, 128, () => place(64, 112, chest(kind)));

export const pictures: Record<string, SvgPicture> = {
  trialBox_1: box(1),
  trialBox_2: box(2),
  trialTally: tally,
};

/**
 * In the tall popup the belfry's posts end at 750. The table is painted after it and reaches down
 * to 760, so it stands in front.
 */
export const files: Record<string, SvgPicture> = {
  ...mapFiles("dojo"),
  "UI/GuildBoss/boxHall.png": boxHall(1030),
  "UI/GuildBoss/ground.png": landscapeCard("dojo", 616, 560, () => belfry(308), 700),
  "UI/GuildBoss/tallBelfry.png": popupScene(846, () => [
    scaled(0, 0, 1.627, panorama("dojo", { building: "", foreground: "" })),
    belfry(303, 250),
    table,
  ]),
};
