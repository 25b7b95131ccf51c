/** Flying objects point to the right, with their front end near (0, 0). */

import { icons as gameIcons } from "@iconify-json/game-icons";
import { type Figure, figureBounds, figureMarkup } from "../../figures/figure";
import { draw, embedMarkup } from "../../figures/figureNotation";
import { times } from "../../scenery/landscapePainting";
import { seededRandom } from "../../seededRandom";
import { COLOR, mix, scaled, verticalGradient } from "../../svg";
import { circle, FULL_TURN, PETAL } from "../effectElements";

/**
 * Keep these as "#" with six hex digits: some shapes cut off the "#" to build ids or to swap
 * digits inside markup, and others append an opacity such as "/60".
 */
export const HUE = {
  fire: "#FF7A2E",
  ember: "#E8482E",
  ice: "#5CC4F5",
  water: "#2F8FE0",
  wind: "#3FD39A",
  leaf: "#6CC04A",
  thunder: "#A968FF",
  poison: "#9BD12E",
  gold: "#FFC22E",
  blood: "#F0456A",
  earth: "#B98A5A",
  steel: "#A9CCE0",
  spirit: "#7690FF",
  shadow: "#5A3A8A",
};

/**
 * Runs from dark to light and replaces the usual flame colours when passed to fire.
 */
export const GHOST_FIRE = [HUE.shadow, HUE.thunder, "#EBCBFF"];

export const lighten = (color: string, share = 0.75) => mix(color, "#FFFFFF", share);
export const darken = (color: string) => mix(color, COLOR.ink, 0.42);

/**
 * Leaves the path open; callers append "Z" where they need a closed shape. Each result starts with
 * its own "M", so several can be joined into one path string.
 */
const path = (points: number[][]) =>
  `M${points.map((point) => point.map((n) => n.toFixed(1)).join(" ")).join("L")}`;
/**
 * Angles start at the right and grow clockwise on screen, because y points down in SVG: 90 degrees
 * is the bottom and 270 the top.
 */
const polar = (degrees: number, radius: number) => [
  Math.cos((degrees / 360) * FULL_TURN) * radius,
  Math.sin((degrees / 360) * FULL_TURN) * radius,
];

/** Visible against bright and dark backgrounds. */
const layered = (color: string, outline: (thickness: number) => string) =>
  draw(`patch ${mix(color, COLOR.ink, 0.12)} ${outline(1)}
    patch ${lighten(color, 0.45)} ${outline(0.68)}
    patch white ${outline(0.34)}`);

/** Around (0, 0). */
export function glowingIcon(name: string, size: number, color: string) {
  // An unknown name throws at once. The skill tables call this while loading, so a misspelt icon
  // shows up at startup and not in the middle of a battle.
  const body = gameIcons.icons[name]?.body;
  if (!body) throw new Error(`game-icons has no icon named "${name}"`);
  const rim = (stroke: string, width: number, opacity: number) =>
    `<g color="${stroke}" stroke="${stroke}" stroke-width="${width}" stroke-opacity="${opacity}" stroke-linejoin="round">${body}</g>`;
  // Measured in the icon's 512-unit grid, so that the rim ends up 7 wide after scaling: at size
  // 140 it is 25.6 units. Below a size of about 81 the cap of 44 applies, which gives small icons
  // a thinner rim, 5.5 at size 64.
  const lineWidth = Math.min(44, (7 * 512) / size);
  const filledIcon = body.replaceAll("currentColor", verticalGradient(lighten(color, 0.85), color));
  // More than half the size, because the wide outer rim sticks out beyond the icon.
  const halfSize = size * 0.58;
  return (
    // Sets the drawing's size, because the icon's own outline can't be measured.
    `<path d="M${-halfSize} ${-halfSize}L${halfSize} ${halfSize}" fill="none"/>` +
    `<g transform="scale(${size / 512}) translate(-256 -256)">${rim(color, lineWidth * 1.8, 0.35)}${rim(darken(color), lineWidth, 1)}${filledIcon}</g>`
  );
}

/** In one colour, around (0, 0). */
export function glowingFigure(figure: Figure, size: number, color: string) {
  const { left, top, width, height } = figureBounds(figure);
  // The longer side decides, so the proportions stay: a figure of 300 by 200 at size 210 becomes
  // 210 by 140.
  const zoom = size / Math.max(width, height);
  // Nested SVG elements become groups, because the renderer fails on them in atlas pages.
  const flat = figureMarkup(figure)
    .replace(/<svg x="(.+?)" y="(.+?)".*?>/g, '<g transform="translate($1 $2)">')
    .replaceAll("</svg>", "</g>");
  // Colours also occur inside the names of "fade-" gradients. Replacing them there by the same
  // rule as everywhere else keeps each reference equal to the id it points to.
  const tinted = flat.replace(/(?<=#|fade-|fade-\w{6}-)[\dA-F]{6}\b/gi, (hex) => {
    // Takes the strongest channel, so a pure red counts as bright as white.
    const light = Math.max(...(hex.match(/../g) ?? []).map((part) => Number.parseInt(part, 16))) / 255;
    // Dark parts become a dark shade of the colour, which keeps outlines readable. Others get
    // whiter with the square of their brightness: 0.5 gives a share of 0.2, and 1 gives 0.8. The
    // "#" is cut off because it lies outside the match.
    return (light < 0.2 ? darken(color) : lighten(color, light ** 2 * 0.8)).slice(1);
  });
  const middle = size / 2;
  return embedMarkup(
    size,
    scaled(middle - (left + width / 2) * zoom, middle - (top + height / 2) * zoom, zoom, tinted),
  );
}

/** The arc of light that a blade leaves, around (0, 0) and curved to the right. */
export const crescent = (color: string, radius: number, thickness = radius * 0.3, degrees = 150) =>
  layered(color, (layer) => {
    // Sign 1 gives the outer edge and -1 the inner one. Both are measured from a centre line that
    // doesn't depend on the layer, so thinner layers lie inside thicker ones. With a bulge of 10,
    // the full layer runs from 1 outside the radius to 9 inside it.
    const side = (sign: number) =>
      times(25, (i) => {
        // Zero at both ends and largest in the middle, which gives the arc its pointed tips.
        const bulge = Math.sin((Math.PI * i) / 24) ** 1.4 * thickness;
        return polar(degrees * (i / 24 - 0.5), radius - bulge * (0.4 - 0.5 * sign * layer));
      });
    // The inner edge runs backwards so that the outline goes round once; in the same direction it
    // would cross itself.
    return `${path([...side(1), ...side(-1).reverse()])}Z`;
  });

/** Through (0, 0). */
export const streak = (color: string, length: number, width: number) =>
  layered(color, (layer) => {
    // The length shrinks less than the width, so the white core still spans about 80% of the
    // streak. The curve reaches only half of its control point's height, which makes the outer
    // layer exactly `width` thick.
    const [half, bulge] = [(length / 2) * (0.7 + 0.3 * layer), width * layer];
    return `M${-half} 0Q0 ${-bulge} ${half} 0Q0 ${bulge} ${-half} 0Z`;
  });

export const comet = (color: string, radius: number, length: number) =>
  layered(color, (layer) => {
    const [r, tail] = [radius * layer, -length * layer];
    return `M${r} 0C${r} ${-r * 0.9} 0 ${-r * 1.2} ${-r * 0.7} ${-r * 0.9}L${tail * 0.7} ${-r * 0.75}L${tail * 0.5} ${-r * 0.35}L${tail} 0L${tail * 0.5} ${r * 0.35}L${tail * 0.7} ${r * 0.75}L${-r * 0.7} ${r * 0.9}C0 ${r * 1.2} ${r} ${r * 0.9} ${r} 0Z`;
  });

/** Strikes (0, 0) from above. */
export function bolt(color: string, height: number, seed: number, width = 14) {
  // The same seed gives the same bolt. The joints draw their numbers before the fork picks its
  // side, so reordering these steps changes the look of existing bolts.
  const random = seededRandom(seed);
  // The first joint stays exactly on the target; the others alternate right and left by at least
  // 8, climbing in eighths of the height.
  const joints = times(9, (i) => [i ? (i % 2 ? 1 : -1) * (8 + random() * 30) : 0, (-height * i) / 8]);
  const [x, y] = joints[4];
  const side = random() < 0.5 ? -1 : 1;
  // Branches off halfway up and has a fixed size: at a height of 200 it starts at y -100 and ends
  // at 20, below the point of impact.
  const fork = path([joints[4], [x + side * 50, y + 40], [x + side * 38, y + 70], [x + side * 78, y + 120]]);
  const lines = (paint: string, thick: number) =>
    `line ${paint} ${thick} ${path(joints)}\nline ${paint} ${thick / 2} ${fork}`;
  return draw(
    [lines(color, width), lines(lighten(color, 0.5), width * 0.62), lines("white", width * 0.3)].join("\n"),
  );
}

/** Stands on (0, 0) and fades towards the top. */
export function column(color: string, width: number, height: number) {
  // Columns of one colour share these ids, which works because the gradients depend on the colour
  // alone and stretch with the shape. The "#" must go, as it would break the url reference.
  const id = `column-${color.slice(1)}`;
  const beam = (paint: string, name: string, half: number, opacity: number) =>
    `<linearGradient id="${id}${name}" x1="0" y1="1" x2="0" y2="0"><stop stop-color="${paint}" stop-opacity="${opacity}"/><stop offset="1" stop-color="${paint}" stop-opacity="0"/></linearGradient>` +
    `<path d="M${-half} 0Q0 ${half * 0.5} ${half} 0L${half} ${-height}L${-half} ${-height}Z" fill="url(#${id}${name})"/>`;
  return beam(color, "a", width / 2, 0.4) + beam("#FFFFFF", "b", width / 3, 0.3);
}

/** A ring of symbols. Scaled down vertically, it lies on the ground. */
export function seal(color: string, radius: number) {
  // Eight groups of three bars, one group every 45 degrees. The bits of i decide which bars are
  // broken, so all eight patterns differ.
  const bars = times(8, (i) =>
    [0.74, 0.82, 0.9].map((ring, k) => {
      // A set bit leaves 2.5 degrees free on either side of the middle; otherwise the halves meet.
      // For i = 5 the inner and outer bars are broken and the middle one is whole.
      const gap = (i >> k) & 1 ? 2.5 : 0;
      const half = (sign: number) =>
        path([polar(i * 45 + sign * gap, radius * ring), polar(i * 45 + sign * 11, radius * ring)]);
      return half(1) + half(-1);
    }),
  );
  const lines = circle(radius) + circle(radius * 0.64) + bars.flat().join("");
  return draw(
    `glow ${color}/60 0 0 ${radius} ${radius}\nline ${color} 7 ${lines}\nline ${lighten(color)} 3 ${lines}`,
  );
}

/** Around (0, 0). `tint`: its opacity in percent; keep it low if the ball surrounds a hero for long. */
export const glassBall = (color: string, radius: number, tint = 22) =>
  draw(`dot ${color}/${tint} 0 0 ${radius}
    line ${color} ${2 + radius / 30} ${circle(radius)}
    line white ${1.5 + radius / 30} ${path(times(6, (i) => polar(200 + i * 10, radius * 0.8)))}`);

export { star } from "../effectElements";
export const petal = (color: string) => draw(`patch ${color} ${PETAL}`);
export const droplet = (color: string) =>
  draw(`patch ${color} M7 0C7 -8 -4 -7 -14 0C-4 7 7 8 7 0Z\ndot white/80 2 -2 2`);
export const leaf = (color: string) =>
  draw(`patch ${color} M-13 0Q0 -11 13 0Q0 11 -13 0Z\nline ${lighten(color)} 1.5 M-10 0L9 0`);
export const puff = (color: string, size: number) => {
  const lumps = [
    [-0.3, 0.08, 0.24],
    [0.02, -0.08, 0.32],
    [0.32, 0.08, 0.22],
    [0, 0.14, 0.24],
  ];
  // The lighter copy is smaller and slightly raised, so the base colour stays visible below as
  // shading. At size 90 it moves up by 3.6.
  const all = (paint: string, lift: number, shrink: number) =>
    lumps.map(([x, y, r]) => `dot ${paint} ${x * size} ${(y - lift) * size} ${r * size * shrink}`).join("\n");
  return draw(`${all(color, 0, 1)}\n${all(lighten(color, 0.35), 0.04, 0.8)}`);
};

/**
 * The lighter patch covers only the upper half, which makes the shard look faceted.
 */
export const shard = (color: string, length: number, width = length / 5) =>
  draw(`patch ${color} M0 0L${-length * 0.65} ${-width}L${-length} 0L${-length * 0.65} ${width}Z
    patch ${lighten(color)} M0 0L${-length * 0.65} ${-width}L${-length} 0Z
    line ${darken(color)} 2 M0 0L${-length * 0.65} ${-width}L${-length} 0L${-length * 0.65} ${width}L0 0`);

export function sword(color: string, length: number) {
  // The hilt takes the last 24% of the length, and w is half the blade's width: a sword of 100 has
  // its guard at -76 and a blade 10 wide.
  const [guard, w] = [-length * 0.76, length * 0.05];
  const blade = `M0 0L${-w * 2.4} ${-w}L${guard} ${-w}L${guard} ${w}L${-w * 2.4} ${w}Z`;
  const hilt = `M${guard} ${-w * 2.6}L${guard - w * 1.2} ${-w * 1.6}L${guard - w * 1.2} ${-w * 0.6}L${-length} ${-w * 0.8}L${-length} ${w * 0.8}L${guard - w * 1.2} ${w * 0.6}L${guard - w * 1.2} ${w * 1.6}L${guard} ${w * 2.6}Z`;
  // The dark line is drawn before the patches, so they cover its inner half and only a thin
  // outline remains.
  return draw(`glow ${color}/70 ${-length * 0.45} 0 ${length * 0.6} ${w * 4}
    line ${darken(color)} 5 ${blade}${hilt}
    patch ${lighten(color, 0.3)} ${blade}
    patch white M0 0L${-w * 2.4} ${-w}L${guard} ${-w}L${guard} 0Z
    patch #F0C05A ${hilt}`);
}

export const arrow = (feathers: string) =>
  draw(`rod wood 3 M-72 0L-10 0
    shape steel M4 0L-16 -7L-12 0L-16 7Z
    patch ${feathers} M-56 0L-66 -9L-80 -9L-72 0L-80 9L-66 9Z`);

/** Flies with its quill in front. */
export function feather(color: string, length: number, tip = color) {
  // Turns shares of the length into coordinates, with `along` counted backwards from the quill at
  // (0, 0).
  const at = (along: number, aside: number) =>
    `${(-length * along).toFixed(1)} ${(length * aside).toFixed(1)}`;
  return draw(`shape ${color} M${at(0.16, 0)}Q${at(0.6, -0.32)} ${at(1, 0)}Q${at(0.6, 0.32)} ${at(0.16, 0)}Z
    patch ${tip} M${at(0.72, -0.12)}Q${at(0.86, -0.09)} ${at(0.98, 0)}Q${at(0.86, 0.09)} ${at(0.72, 0.12)}Z
    line ${darken(color)} 2 M0 0L${at(0.72, 0)}`);
}

export const COIN = draw("oval #F1C232 0 0 12\npatch ink M-4 -4L4 -4L4 4L-4 4Z");

export const KNIFE = draw(`glow white/80 -34 0 62 20
  patch red M-72 0Q-86 -17 -108 -6Q-92 -3 -104 11Q-84 11 -72 0Z
  rod wood 7 M-72 0L-48 0
  shape steel M0 0Q-20 -15 -50 -9L-50 9Q-20 13 0 0Z`);

export const rock = (radius: number, color = "#9C9286") => {
  // Seven corners, 51.4 degrees apart, with fixed irregular distances, so all rocks have the same
  // outline whatever their size.
  const corners = [1, 0.86, 1.02, 0.9, 1, 0.84, 0.98].map((far, i) => polar(i * 51.4, radius * far));
  // These corners lie between about 206 and 308 degrees, so the light facet is on top.
  const facet = path([corners[4], corners[5], corners[6], polar(270, radius * 0.15)]);
  // Small rocks, such as the flying debris of slam, do without the outline and the crack lines.
  return radius < 20
    ? draw(`patch ${darken(color)} ${path(corners)}Z\npatch ${color} ${facet}Z`)
    : draw(`shape ${color} ${path(corners)}Z\npatch white/30 ${facet}Z
        line ${darken(color)} 3 ${path([polar(20, radius * 0.6), polar(60, radius * 0.25), polar(130, radius * 0.5)])}`);
};

export function cracks(width: number, color = "#4A3428") {
  // Seeded with the width, so cracks of one width always look the same.
  const random = seededRandom(width);
  const lines = times(9, (i) =>
    path(
      times(4, (k) => {
        // Nine rays, 40 degrees apart, each wobbling by up to 13 degrees to either side. All start
        // in the centre, where k is 0; at a width of 320 they end between 120 and 160 away from
        // it.
        const [x, y] = polar(i * 40 + (random() - 0.5) * 26, (width / 6) * k * (0.75 + random() * 0.25));
        // Flattened to lie on the ground, like the shadow below it.
        return [x, y * 0.24];
      }),
    ),
  );
  return draw(`dot ink/25 0 0 ${width * 0.3} ${width * 0.07}\nline ${color} 4 ${lines.join("")}`);
}
