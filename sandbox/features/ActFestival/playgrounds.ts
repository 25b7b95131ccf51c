/** Where eggs are smashed and caskets opened, 720 x 1280, and how those look shut and open. */
import { draw } from "../../art/figures/notation";
import { drawn, type Picture } from "../../art/Picture";
import { glow, scatter, stars, times, wash } from "../../art/scenery/painting";
import { lantern, pine } from "../../art/scenery/things";
import { box, COLOR, fade, line, paint, place, scaled } from "../../art/svg";

const rope = (y: number, sag: number, count: number, size: number) => {
  const at = (i: number) => {
    const way = (i + 0.5) / count;
    return `${way * 720} ${y + 4 * sag * way * (1 - way)} ${size}`;
  };
  return (
    line(`M-10 ${y}Q360 ${y + 2 * sag} 730 ${y}`, "#2A1A1C", 3) +
    scatter(times(count, at).join(", "), lantern)
  );
};

/** A cloth under lanterns; the golden eggs lie on it. */
export function eggGround() {
  const petals = times(16, (i) => {
    const angle = (i * Math.PI) / 8;
    const [x, y] = [360 + Math.cos(angle) * 296, 690 + Math.sin(angle) * 276];
    return `<g transform="translate(${x.toFixed(0)} ${y.toFixed(0)}) rotate(${i * 22.5 + 90})">${draw("patch #F6C86A/60 M0 -18C10 -10 10 8 0 18C-10 8 -10 -10 0 -18Z")}</g>`;
  });
  return [
    wash("M0 -180H720V420H0Z", { 0: "#141C38", 60: "#2A2A52", 100: "#5A3A5A" }),
    stars(720, 300, 50),
    glow(360, 380, 460, 160, "#FFB060/50"),
    wash("M0 352Q360 330 720 352V1500H0Z", { 0: "#7A3A3A", 30: "#5E2A34", 100: "#2E171E" }),
    glow(360, 690, 420, 400, "#FFC060/45"),
    `<ellipse cx="360" cy="704" rx="352" ry="330" fill="#1A0C12" fill-opacity=".45"/>`,
    `<ellipse cx="360" cy="690" rx="350" ry="328" ${paint(fade("#C8463A", "#7E2028"), COLOR.ink, 4)}/>`,
    `<ellipse cx="360" cy="690" rx="332" ry="310" ${paint("none", "#F0C05A", 4)}/>`,
    `<ellipse cx="360" cy="690" rx="262" ry="242" ${paint("#A8323055", "#F0C05A", 2)}/>`,
    ...petals,
    rope(40, 60, 7, 0.6),
    rope(130, 50, 5, 0.44),
  ];
}

/** Shelves in a tent in the snow. */
export function casketGround() {
  const shelf = (y: number) =>
    place(
      24,
      y,
      `<path d="M6 26H666V44H6Z" fill="#12080A" fill-opacity=".5"/>`,
      box(672, 30, 1.5, 6, paint(fade("#B07A44", "#6E4426"), COLOR.ink, 3)),
      line("M14 9H658", "#E0B07A", 2.5),
    );
  return [
    wash("M0 -180H720V1500H0Z", { 0: "#1E2C50", 22: "#3E5A8A", 34: "#7A90B4" }),
    stars(720, 260, 40),
    scatter("70 352 0.9, 650 352 0.96", pine("#3E6672", "#F2F7FA")),
    wash("M0 338Q360 310 720 338V1500H0Z", { 0: "#8A4A34", 40: "#5E3026", 100: "#3A1E1C" }),
    `<path d="M0 338Q360 310 720 338V358Q360 330 0 358Z" fill="#F4F6FA"/>`,
    glow(360, 660, 420, 360, "#FFC070/50"),
    shelf(546),
    shelf(752),
    shelf(958),
    line("M36 360V1010M684 360V1010", "#3A1E16", 14),
    line("M36 360V1010M684 360V1010", "#A86A3E", 8),
    rope(334, 18, 6, 0.46),
  ];
}

const CUSHION = draw(`
  dot #12080A/45 70 140 62 9
  shape #7A3AA8 M16 122C10 112 26 108 40 110L100 110C114 108 130 112 124 122C132 134 118 140 104 137L36 137C22 140 8 134 16 122Z
  line #F0C05A 3 M26 124Q70 132 114 124`);

const egg = draw(`
  shape #F6C040 M70 14C104 14 118 62 114 88C110 112 94 122 70 122C46 122 30 112 26 88C22 62 36 14 70 14Z
  patch #FFF0A8/80 M54 26C36 44 32 74 38 92C48 84 52 52 66 32Z
  line #B8741E 4 M28 90Q42 76 56 90Q70 104 84 90Q98 76 112 90M64 56C54 48 64 36 72 44C80 50 78 62 66 66`);

const shell = draw(`
  shape #F6C040 M26 88L38 72L50 90L64 70L78 90L92 72L102 88L114 80C116 108 96 122 70 122C46 122 28 112 26 88Z
  patch #FFF0A8/70 M36 92L42 104C54 116 84 116 98 102C84 124 44 122 36 92Z
  line #B8741E 3 M46 108Q70 118 96 106
  shape #F6C040 M8 118L22 104L28 122ZM116 116L130 106L132 122Z`);

const body = (lid: string) =>
  draw(`
    dot #12080A/45 90 160 78 9
    ${lid}
    shape #B4432E M20 84L160 84L154 158L26 158Z
    shape bronze M38 84L54 84L55 158L41 158ZM142 84L126 84L125 158L139 158Z
    oval bronze 90 110 15
    dot ink 90 110 4 7`);

const SHUT = `shape #C8563E M24 82L34 34Q90 18 146 34L156 82Z
    line bronze 4 M44 44Q90 30 136 44`;
const LIFTED = `shape #7E2A20 M26 84L20 30Q90 14 160 30L154 84Z
    patch #FFE6A0 M36 84L32 44Q90 32 148 44L144 84Z
    glow #FFF0B8/90 90 70 74 56`;

export const looks: Record<string, Picture> = {
  "UI/ActFestival/egg_close1.png": drawn(140, 150, CUSHION + egg),
  "UI/ActFestival/egg_open1.png": drawn(140, 150, CUSHION + shell),
  "UI/ActFestival/box_close1.png": drawn(180, 170, scaled(0, 0, 1, body(SHUT))),
  "UI/ActFestival/box_open1.png": drawn(180, 170, scaled(0, 0, 1, body(LIFTED))),
};
