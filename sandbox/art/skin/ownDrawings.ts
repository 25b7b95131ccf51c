/** Drawings in the manner of the set, 512 x 512, for things whose drawing there can't be read when it is small. */

/** Where two outlines overlap there is a hole. */
const cut = (...outlines: string[]) =>
  `<path fill="currentColor" fill-rule="evenodd" d="${outlines.join("")}"/>`;
/**
 * An ellipse around (x, y), or a circle without `ry`. It consists of two half arcs, because SVG
 * draws nothing for an arc that ends where it starts. For x = 200 and rx = 26 it starts at 174,
 * goes 52 to the right and 52 back.
 */
const round = (x: number, y: number, rx: number, ry = rx) =>
  `M${x - rx} ${y}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0Z`;
/**
 * Centred on (x, y) like `round`: size 104 around (196, 316) spans 144 to 248 and 264 to 368.
 */
const square = (x: number, y: number, size: number) =>
  `M${x - size / 2} ${y - size / 2}h${size}v${size}h${-size}Z`;

/**
 * In most entries the first outline is the silhouette and those inside it become holes. In
 * `holed-coins` the square is cut out of the front coin, while the crescent stays solid because it
 * lies outside: its inner edge has a radius of 198 around the centre of that coin, whose radius is
 * 176, which leaves a gap of 22.
 */
export const OWN_DRAWINGS: Partial<Record<string, string>> = {
  "round-pill": cut(
    round(256, 236, 204),
    "M132 190C144 130 190 92 246 84C256 100 250 116 234 120C200 130 176 156 168 192C156 204 140 204 132 190Z",
    "M186 330C140 300 170 236 222 252C226 190 320 184 330 246C392 236 404 322 344 332L344 304C366 296 358 266 330 274L304 284C310 212 240 216 246 290L220 282C192 272 182 298 204 306L300 306L300 332Z",
    "M96 452Q256 500 416 452L396 498H116Z",
  ),
  "sky-lantern": cut(
    "M160 400C110 310 70 220 76 140C90 -16 422 -16 436 140C442 220 402 310 352 400Z",
    "M256 366C196 350 204 290 232 256L240 282L266 200C324 262 330 350 256 366Z",
    "M146 422H366L352 484H160Z",
  ),
  "soul-fire": cut(
    "M256 494C120 494 62 400 78 300C86 250 70 220 84 166C106 198 122 206 140 208C130 140 190 96 250 18C262 90 330 110 340 182C364 170 380 150 388 122C440 200 430 250 436 300C450 400 392 494 256 494Z",
    round(200, 346, 26, 42),
    round(312, 346, 26, 42),
  ),
  "holed-coins": cut(
    round(196, 316, 176),
    square(196, 316, 104),
    "M184 118A160 160 0 1 1 394 328A198 198 0 0 0 184 118Z",
  ),
  ember: cut(
    "M256 492C150 492 88 420 92 330C94 270 128 236 138 180C164 200 176 226 180 250C200 170 226 100 282 20C286 110 346 150 352 236C368 220 376 200 378 176C412 224 424 280 420 334C414 424 356 492 256 492Z",
    "M256 446C206 446 186 404 200 368C212 338 244 320 254 282C284 320 318 348 316 392C314 424 292 446 256 446Z",
  ),
  "rope-loop": cut(
    round(276, 160, 214, 138),
    round(276, 160, 146, 74),
    "M122 286L218 316L198 384L100 354Z",
    "M112 378L174 398C190 446 290 396 370 410L430 396L414 438L446 474L370 470C280 456 128 540 112 378Z",
  ),
};
