import { mapFiles } from "../../art/backgrounds";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { brackets, flat, postAt, solid, stroke } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { COLOR, disc, paint, place } from "../../art/svg";
import { landscapeCard } from "../Copy/dungeonArt";

const belfry = () =>
  place(
    308,
    500,
    [
      glow(0, -210, 250, 220, "#FFE9B4/70"),
      `<ellipse cy="2" rx="210" ry="20" fill="${COLOR.ink}" fill-opacity=".26"/>`,
      [-184, 184].map((x) => postAt(x, 0, 420, 30)).join(""),
      solid("M-236 -398H236V-372H-236Z", "#C2432E", "#7A2A20"),
      solid("M-214 -344H214V-326H-214Z", "#C2432E", "#7A2A20"),
      times(7, (i) => disc(-180 + i * 60, -385, 6, paint("#F0C05A", COLOR.ink, 2))).join(""),
      solid("M-262 -398Q-236 -410 -206 -430H206Q236 -410 262 -398Z", "#3F7C88", "#1F4654"),
      stroke("M-250 -400H250", "#E8C07A", 3),
      stroke("M0 -372V-318", COLOR.ink, 12),
      stroke("M0 -372V-318", "#E0B45E", 6),
      flat("M-120 6H120L150 22H-150Z", "#2A4A55", 0.2),
    ].join(""),
  );

const WOOD = { 1: ["#D89A5A", "#8A5230", "#C9CFD2"], 2: ["#FFE08A", "#D08A2A", "#FFF3C0"] } as const;

const box = ([light, dark, fitting]: readonly [string, string, string]) =>
  sharpPicture(128, 128, () =>
    place(
      64,
      112,
      [
        `<ellipse cy="2" rx="52" ry="8" fill="${COLOR.ink}" fill-opacity=".26"/>`,
        solid("M-50 -52H50L46 0H-46Z", light, dark),
        solid("M-54 -50C-54 -84 -34 -94 0 -94C34 -94 54 -84 54 -50Z", light, dark),
        stroke("M-46 -56C-44 -78 -30 -86 0 -86", "#FFFFFF", 4, 0.5),
        [-36, 24].map((x) => solid(`M${x} -90h12V0h-12Z`, fitting, dark, 2.4)).join(""),
        solid("M-56 -56H56V-44H-56Z", fitting, dark, 2.6),
        solid("M-13 -62H13V-32Q0 -22 -13 -32Z", fitting, dark, 2.6),
        disc(0, -46, 5, `fill="${COLOR.ink}"`),
      ].join(""),
    ),
  );

/** For a box. */
const niche = (isLit: boolean) =>
  framed(252, 176, () => [
    gradientShape("M0 0H252V176H0Z", { 0: "#7E4732", 100: "#4A2620" }),
    solid(
      "M26 150V70Q26 18 126 18T226 70V150Z",
      isLit ? "#FFE9A8" : "#5E6E78",
      isLit ? "#E8923A" : "#2A3C48",
    ),
    glow(126, 92, 120, 90, isLit ? "#FFFBE0/90" : "#A8C0C8/45"),
    solid("M10 144H242V160H10Z", "#D89A5A", "#96593A", 2.6),
    brackets(252, 0, 12),
  ]);

export const pictures: Record<string, SvgPicture> = {
  trialBox_1: box(WOOD[1]),
  trialBox_2: box(WOOD[2]),
  trialNiche: niche(false),
  trialNicheLit: niche(true),
};

export const files: Record<string, SvgPicture> = {
  ...mapFiles("dojo"),
  "UI/GuildBoss/ground.png": landscapeCard("dojo", 616, 560, belfry, 700),
};
