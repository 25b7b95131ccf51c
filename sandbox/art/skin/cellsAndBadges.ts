import {
  box,
  COLOR,
  disc,
  line,
  mirrored,
  mix,
  paint,
  place,
  QUALITY,
  ring,
  scaled,
  shadowOf,
  sideBySide,
  verticalGradient,
} from "../svg";

/**
 * Qualities can be distinguished without colour: by one to three gems on the upper edge, and by corner plates that
 * change with every third quality (none, cut, round). The four highest have a golden frame around a dark field, clasps
 * at the sides and up to three gems.
 */
export function qualityFrame(quality: number) {
  const color = QUALITY[quality - 1];
  const light = mix(color, "#FFFFFF", 0.5);
  const rank = Math.min(3, Math.floor((quality - 1) / 3));
  const gems = rank === 3 ? quality - 10 : ((quality - 1) % 3) + 1;
  const field =
    rank === 3
      ? verticalGradient("#140C0E", mix(COLOR.ink, COLOR.bronzeDark, 0.3))
      : verticalGradient(shadowOf(quality, 0.62), shadowOf(quality, 0.08));
  const inner = rank === 1 ? "L2 28Z" : "A26 26 0 0 1 2 28Z";
  const clasp = rank === 3 ? "M2 46a10 10 0 0 1 0 20Z" : "";
  return [
    box(112, 112, 1, 16, paint(verticalGradient(mix(color, "#FFFFFF", 0.3), mix(color, COLOR.ink, 0.2)))),
    box(112, 112, 8, 10, paint(field)),
    rank > 0 ? mirrored(112, `<path d="M2 28V17A15 15 0 0 1 17 2H28${inner}${clasp}" ${paint(light)}/>`) : "",
    place(
      56,
      1,
      sideBySide(
        gems,
        15,
        () => `<path d="M0 0l7.5 7.5l-7.5 7.5l-7.5-7.5Z" ${paint(verticalGradient("#FFFFFF", light))}/>`,
      ),
    ),
  ].join("");
}

export const emptyCell = () => box(112, 112, 1, 16, `${paint("#000000", COLOR.stoneDark)} fill-opacity=".3"`);

export const paperSlot = () =>
  box(112, 112, 1, 16, `${paint(verticalGradient("#DEC9A0", "#EFE0C0"), COLOR.paperEdge)} opacity=".6"`);

export const selection = (width: number, height: number) =>
  box(width, height, 4.5, 17, paint("none", COLOR.ink, 9)) +
  box(width, height, 4.5, 17, paint("none", COLOR.bronzeLight, 4));

/** On what is chosen, worn or done; 32 x 32. */
export const tick = () =>
  disc(16, 16, 14.5, paint(verticalGradient(COLOR.jadeLight, COLOR.jade))) +
  line("M9 16.5l5 5l9-10", "#fff", 4);

export const lockedShade = () => box(64, 64, 1, 16, `fill="${COLOR.night}" opacity=".5"`);

const STARS = {
  gold: verticalGradient("#FFF3A6", "#F09A22"),
  cinnabar: verticalGradient("#FFC2A0", "#E0402A"),
  violet: verticalGradient("#F1DAFF", "#9A5BD8"),
  empty: COLOR.stone,
};

/** 20 x 20. */
export const star = (kind: keyof typeof STARS, edge = 3) =>
  place(
    10,
    1.5,
    `<path d="M0 0l2.6 5.6l6.1.7l-4.5 4.2l1.2 6l-5.4-3l-5.4 3l1.2-6l-4.5-4.2l6.1-.7Z" ${paint(STARS[kind], COLOR.ink, edge)} stroke-linejoin="round" paint-order="stroke"/>`,
  );

/** On a valuable item, 112 x 112. */
export const glints = () =>
  [
    [19, 34, 0.75],
    [96, 44, 0.6],
    [91, 76, 0.45],
  ]
    .map(([x, y, size]) =>
      scaled(x, y, size, '<path d="M0-13Q1-1 13 0Q1 1 0 13Q-1 1-13 0Q-1-1 0-13Z" fill="#FFFBE6"/>'),
    )
    .join("");

/** 26 x 32. */
export const padlock = () =>
  `<path d="M7 14V9a6 6 0 0 1 12 0v5" ${paint("none", COLOR.ink, 8)}/><path d="M7 14V9a6 6 0 0 1 12 0v5" ${paint("none", COLOR.cream, 3.5)}/>` +
  place(1, 12, box(24, 19, 1, 4, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze))));

export const redDot = (width = 30) =>
  box(width, 30, 2, 13, paint(verticalGradient("#FF7A5C", "#D11F1F"), "#fff", 3));

/** The marker 新 ("new"), for new things that need no action. */
export const newSeal = () =>
  box(30, 30, 1.5, 7, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze), COLOR.ink, 2)) +
  line(
    "M10.6 6v2.2M6 9.4h9.4M8 11l.7 2M13.4 11l-.7 2M5.4 14.4h10.6M5.8 17.8h9.8M10.7 14.4V24.6M10.3 18.4L6.2 22.4M11.2 18.6L15 22" +
      "M23.6 6.4L18 8.6M18 8.4V15.4Q18 20.6 15.9 24.4M18 13.8H25M21.7 13.8V24.8",
    COLOR.ink,
    1.7,
  );

/** For claimed rewards. Its text is added by the screen. */
export const stamp = () => box(104, 52, 2.5, 8, paint("none", "#B02C1C", 3));

/** On a path, 72 x 72. Its number is added by the screen. */
export const milestone = () =>
  disc(36, 36, 34, paint(verticalGradient(COLOR.cinnabarLight, "#B8301E"), COLOR.ink, 3)) +
  disc(36, 36, 28, paint("none", "#FFD98F", 2));

/** An arrow, 28 x 28. */
export const comparison = (better: boolean) =>
  `<g transform="${better ? "" : "rotate(180 14 14)"}"><path d="M14 3L25 14H18.5V25H9.5V14H3Z" ${paint(better ? verticalGradient("#9BE08A", "#2E8A3A") : verticalGradient("#C8321F", "#FF9C6E"), COLOR.ink, 2.5)} stroke-linejoin="round"/></g>`;

/** Across the upper left corner, 64 x 64. */
export const ribbon = (top: string, bottom: string) =>
  `<path d="M2 62V34L34 2H62Z" ${paint(verticalGradient(top, bottom))} stroke-linejoin="round"/>`;

/** Behind an amount of a currency, 56 high. The icon is placed over its left end. */
export const moneyPill = (width: number) =>
  place(10, 8, box(width - 10, 40, 1, 19, paint(COLOR.night, COLOR.bronze)));

/** For adding something, such as more of a currency; 32 x 32. */
export const moneyPlus = () =>
  disc(16, 16, 15, paint(verticalGradient(COLOR.jadeLight, COLOR.jade))) +
  line("M8 16h16m-8-8v16", "#fff", 4);

/** The outline, 56 x 28. */
export const battery = () =>
  box(51, 28, 1.5, 6, paint("none", COLOR.cream, 2.5)) + line("M54 11v6", COLOR.cream, 3);

/** 88 x 88. */
export const portraitRing = () =>
  disc(44, 44, 38.5, paint("none", COLOR.ink, 11)) +
  disc(44, 44, 39, paint("none", verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), 6));

export const portraitGround = () => ring(44, 44, 42.5, verticalGradient("#BFE0D2", "#4F8F8A"));

/** Behind a level or another short text. */
export const levelPlate = (width: number) => box(width, 26, 1, 12, paint(COLOR.lacquerDark, COLOR.bronze));

/** 56 x 56. */
export function medal(rank: number) {
  const [top, bottom] =
    [
      ["#FFF0A8", "#E39A2E"],
      ["#FFFFFF", "#93AAB8"],
      ["#F7C39A", "#A8643E"],
    ][rank - 1] ?? [];
  if (!top) return disc(28, 28, 22, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquer), COLOR.bronze));
  const ribbons = `<path d="M14 30L8 54L19 49L24 55L28 36L32 55L37 49L48 54L42 30Z" ${paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar))} stroke-linejoin="round"/>`;
  return (
    ribbons +
    disc(28, 24, 21, paint(verticalGradient(top, bottom), COLOR.ink, 3)) +
    disc(28, 24, 15, paint("none", bottom))
  );
}

/** 344 x 92. */
export const pedestal = (quality: number) =>
  `<path d="M2 36V52C2 74 78 90 172 90S342 74 342 52V36Z" ${paint(verticalGradient("#8FA39C", "#4A5E60"), COLOR.ink, 3)}/>` +
  `<ellipse cx="172" cy="36" rx="170" ry="34" ${paint(verticalGradient("#C9D6CC", "#9DB0A8"), COLOR.ink, 3)}/>` +
  `<ellipse cx="172" cy="36" rx="142" ry="25" ${paint("none", COLOR.ink, 9)}/>` +
  `<ellipse cx="172" cy="36" rx="142" ry="25" ${paint("none", QUALITY[quality - 1], 5)}/>`;
