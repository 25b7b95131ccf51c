/*
 * Paints backgrounds and emblems as SVG strings, with layers listed from far to near, so that
 * later ones cover earlier ones. The login, loading and wall scenes are complete documents of 720
 * x 1600, and the stage scene is one of any size. The lantern, emblem, logo and empty scene are
 * only fragments, which the caller has to put into a document. Some layers are arrays themselves,
 * so the lists are flattened before they are joined.
 */
import { draw } from "../figures/figureNotation";
import { WEAPONS } from "../figures/weapons";
import { box, COLOR, flipped, line, paint, place, scaled, svgDocument } from "../svg";
import { glow, gradientShape, mountainRange, scatter, stars, times } from "./landscapePainting";
import { crane, house, pine } from "./props";
import { wordmark } from "./wordmark";

/** Extra height of pictures for tall phones. In the login scene it is sky. */
const SKY = 320;

/** The flying lanterns are separate, because they move. */
export const loginScene = () =>
  svgDocument(
    720,
    1280 + SKY,
    `<path d="M0 0H720V${SKY + 1}H0Z" fill="#13233A"/>${stars(720, SKY, 40)}${place(0, SKY, ...monastery().flat())}`,
  );

/**
 * Layers in their own 720 x 1280 space, which `loginScene` moves down by `SKY`. The gradient has
 * to start with the colour of the strip above it, or a seam would show.
 */
function monastery() {
  // Mist that thickens downwards from nothing at `top`. It ends at 900, the lowest level of the
  // shore line, so the shore hides its end.
  const sea = (top: number, color: string) =>
    gradientShape(`M0 ${top}H720V900H0Z`, { 0: `${color}/0`, 60: `${color}/70`, 100: `${color}/95` });
  const pathLights = times(11, (i) => {
    // A winding path that comes nearer: swing, gaps and size grow with i. The first light is at
    // (540, 640) with radius 2, the last at about (538, 805) with radius 4.2.
    const [x, y, size] = [
      540 + Math.sin(i * 0.85) * (10 + i * 5) - i * 5,
      640 + i * 4 + i * i * 1.25,
      2 + i * 0.22,
    ];
    return `${glow(x, y, size * 6, size * 6, "#FFC865")}<circle cx="${x}" cy="${y}" r="${size}" fill="#FFF3C4"/>`;
  });
  const shore = "M0 850Q60 812 130 822Q190 800 262 822Q330 836 352 872Q420 900 500 892Q610 868 720 900";
  // The order matters for the mist: the second `sea` comes after the lights and veils the last
  // three, which lie below 740. The house stands just below the peak at x = 556 (900 - 290 = 610),
  // so move them together.
  return [
    gradientShape("M0 0H720V1280H0Z", {
      0: "#13233A",
      28: "#264E68",
      50: "#6E9BA0",
      68: "#C9C3A2",
      100: "#E9C493",
    }),
    stars(720, 420, 46),
    glow(360, 330, 460, 460, "#6FB0BC/90"),
    gradientShape("M154 330a206 206 0 1 0 412 0a206 206 0 1 0 -412 0", { 0: "#FFF3D2", 100: "#F9D6B0" }),
    mountainRange(
      "60 220 430, 230 170 270, 680 230 500, 400 200 230",
      860,
      { color: "#3F6A7C", haze: "#7FA3A6" },
      100,
    ),
    sea(640, "#E3C79C"),
    mountainRange(
      "556 290 290, 20 260 300",
      900,
      { color: "#2A4E60", haze: "#4E7C88", tree: pine("#1B3A48") },
      128,
    ),
    scaled(566, 624, 0.56, house({ levels: 4, width: 60, taper: 7, wall: "#A2452F", roof: "#1E3947" })),
    glow(566, 560, 130, 130, "#FFB650/35"),
    pathLights,
    sea(740, "#E8CFA6"),
    scaled(668, 930, 1.75, pine("#1B4650", "#2E6468")),
    gradientShape(`${shore}V1280H0Z`, { 0: "#1F4450", 30: "#17303E", 100: "#0E1A24" }),
    `<path d="${shore}" fill="none" stroke="#7FB0A6" stroke-width="4" stroke-opacity=".6"/>`,
    `<path d="M0 1010Q140 930 300 968Q470 1000 580 950Q660 924 720 940V1280H0Z" fill="#0F1F2A" fill-opacity=".55"/>`,
  ];
}

export const skyLantern =
  glow(0, 0, 74, 74, "#FFB650/80") +
  gradientShape("M-20 -26Q0 -38 20 -26L15 24Q0 30 -15 24Z", { 0: "#F2703A", 60: "#FFB650", 100: "#FFF0B8" }) +
  draw("patch #FFFBE6 M-15 24Q0 30 15 24Q0 18 -15 24Z");

/** 360 x 368. */
export function emblem() {
  const ring = draw(`
    oval #FFE19A>#84501F 0 0 132
    oval #2F6172>#14222E 0 0 108`);
  // Radius 120 is the middle of the rim between 108 and 132. The extra 15 degrees keep the top
  // free of a rivet.
  const rivets = times(
    12,
    (i) => `<circle r="5" cy="-120" transform="rotate(${i * 30 + 15})" fill="#84501F"/>`,
  );
  // Drawn wider than the emblem's inner disc, so it needs the clip below. The clip's radius of 105
  // leaves a thin dark ring inside 108.
  const view = draw(`
    dot #FF8A5A>#D5452D 0 -14 58
    shape #F7EBD0>#8FB0A8 M-110 60L-70 -6L-52 14L-30 -20L0 34L28 -12L48 12L72 -14L112 60L112 110L-110 110Z
    patch #FBF2DF M-110 84Q-60 60 -10 78Q50 96 112 70L112 120L-110 120Z`);
  const cloud = draw(`
    shape #FFFDF4>#E8CFA2 M32 122C8 122 6 88 32 86C34 56 78 50 88 74C106 56 140 68 138 92C162 84 184 104 168 122
      C162 128 152 128 146 126L42 126Z
    line #CC8F42 5 M48 104C46 84 74 80 76 98C76 108 62 108 62 100M106 102C106 82 134 84 132 100
      C130 110 118 108 120 100`);
  // The sword's drawing names its colours `sash` and `metal`, and they are given here.
  const blade = scaled(0, 92, 2.05, draw(WEAPONS.sword.drawing, { sash: "#D5452D", metal: "#F0C05A" }));
  const clipped = `<clipPath id="emblem"><circle r="105"/></clipPath><g clip-path="url(#emblem)">${view}</g>`;
  // Everything above is drawn around (0, 0), which lets `flipped` mirror the cloud to the other
  // side. The clouds come after the blade and cover its lower part.
  return place(180, 158, ring, ...rivets, clipped, blade, cloud, flipped(cloud));
}

/** 500 x 392. */
export const logo = () => scaled(106, 0, 0.8, emblem()) + place(250, 262, wordmark(112, 6));

export function loadingScene() {
  // `base` is the foot of the middle range. The far one stands 120 higher and the near one 110
  // lower, which gives depth.
  const [haze, base] = ["#F2E8CC", 1500];
  return svgDocument(
    720,
    1280 + SKY,
    [
      gradientShape("M0 0H720V1600H0Z", { 0: "#4F9098", 35: "#A9CDBE", 62: "#FBE7BE" }),
      glow(360, 640, 420, 420, "#FFFBEA/90"),
      '<circle cx="360" cy="640" r="96" fill="#FFFBEA"/>',
      scatter("140 444 0.8, 216 396 0.6, 78 384 0.5", crane),
      mountainRange("110 260 860, 420 250 560, 660 260 940", base - 120, { color: "#9CC3BC", haze }, 310),
      glow(360, 1180, 520, 130, "#FBF3DC/90"),
      mountainRange(
        "20 330 700, 300 220 330, 610 400 600",
        base,
        { color: "#5C9490", haze, tree: pine("#2C5C58") },
        331,
      ),
      scaled(600, 912, 0.8, house({ levels: 4, width: 60, taper: 7 })),
      glow(300, 1330, 560, 120, "#FBF3DC/85"),
      mountainRange("140 620 210, 620 560 260", base + 110, { color: "#35706A", haze: "#7FA89A" }, 360),
      scaled(96, 1560, 2, pine("#2F6A54")),
      gradientShape("M0 1500Q180 1440 380 1486T720 1470V1600H0Z", { 0: "#8DB565", 100: "#35706A" }),
    ]
      .flat()
      .join(""),
  );
}

/** Behind a character. */
export function stageScene(width: number, height: number) {
  const [haze, middle] = ["#F2E8CC", width / 2];
  // Turns shares into the rows of `mountainRange`: x and width are shares of the picture's width,
  // the last number of its height. In 400 x 300, [0.13, 0.28, 0.68] becomes about 52, 112, 204.
  const peaks = (...all: number[][]) =>
    all.map(([x, wide, high]) => `${x * width} ${wide * width} ${high * height}`).join(", ");
  // The sun and its glow are sized by the height alone, so a wide window does not enlarge them.
  const view = [
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#8DBDB6", 45: "#DDE3C6", 100: "#FBE7BE" }),
    glow(middle, height * 0.45, height * 0.62, height * 0.62, "#FFFBEA/85"),
    `<circle cx="${middle}" cy="${height * 0.42}" r="${height * 0.245}" fill="#FFFDF0"/>`,
    scatter(`${width * 0.72} ${height * 0.14} 0.6, ${width * 0.79} ${height * 0.21} 0.42`, crane),
    mountainRange(peaks([0.13, 0.28, 0.68], [0.88, 0.28, 0.76]), height, { color: "#8DB8B2", haze }, 310),
    mountainRange(
      peaks([0.03, 0.28, 0.45], [0.99, 0.3, 0.55]),
      height + 6,
      { color: "#4F8F8A", haze, tree: pine("#2C5C58") },
      331,
    ),
    gradientShape(`M0 ${height * 0.72}H${width}V${height}H0Z`, { 0: "#F2E8CC/0", 100: "#F7EBCB/90" }),
  ];
  const clip = `<clipPath id="stage">${box(width, height, 1, 12, "")}</clipPath>`;
  // Drawn outside the clipped group, so that the clip does not cut its stroke.
  const edge = box(width, height, 1.5, 12, paint("none", COLOR.bronzeDark, 3));
  return svgDocument(width, height, `${clip}<g clip-path="url(#stage)">${view.flat().join("")}</g>${edge}`);
}

/** Shown instead of an empty list; 360 x 200. */
export function emptyScene() {
  // The hills fade out downwards, so they need no ground line.
  const ink = { 0: "#C9AB7B/75", 100: "#C9AB7B/0" };
  return [
    '<circle cx="180" cy="104" r="78" fill="#FFFDF4" opacity=".8"/>',
    gradientShape("M8 190Q34 168 48 104Q58 66 76 84Q86 96 92 122Q104 104 114 126Q126 170 156 190Z", ink),
    gradientShape(
      "M212 190Q238 168 250 118Q260 92 272 110Q280 48 300 52Q316 58 322 116Q330 170 354 190Z",
      ink,
    ),
    '<ellipse cx="180" cy="166" rx="58" ry="9" fill="#2A1A1C" opacity=".14"/>',
    line("M60 52h44M76 40h40M244 30h34M232 42h30", COLOR.paperEdge, 3),
  ].join("");
}

/** Default background of windows that have a child `fullScreen`. */
export function wallScene() {
  const clouds = times(40, (i) => {
    // Four clouds in a row, with every second row shifted by 100. Cloud 5 is the second of row 1:
    // x = 200 + 100 - 60 = 240, y = 205. Ten rows reach down to y = 1525.
    const [x, y] = [(i % 4) * 200 + (Math.floor(i / 4) % 2) * 100 - 60, Math.floor(i / 4) * 165 + 40];
    const d =
      "M84 32H20C6 32 4 14 17 14C26 14 27 25 19 25M70 32C80 32 82 20 72 19C68 10 52 10 49 19C41 16 34 22 36 32";
    return place(x, y, line(d, COLOR.bronze, 3));
  });
  const background = gradientShape("M0 0H720V1600H0Z", { 0: COLOR.lacquer, 55: "#3D2224", 100: "#24151A" });
  return svgDocument(720, 1280 + SKY, `${background}<g opacity=".14">${clouds.join("")}</g>`);
}
