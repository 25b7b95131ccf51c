import { type Picture, painted } from "../../art/Picture";
import { glow, scatter, wash } from "../../art/scenery/painting";
import { stage, stands, torch } from "../../art/scenery/ring";
import { line, place } from "../../art/svg";

/** The picture reaches so far above and below the design's screen. */
const [ABOVE, BELOW] = [400, 40];

const scratches = "M20 768h70M640 776h80M40 1038h70M600 1048h90M330 1074h60";

/** The stage as those see it who stand on it. */
const ring = () =>
  [
    wash(`M0 ${-ABOVE}H720V190H0Z`, { 0: "#2C6E80", 100: "#3F8896" }),
    place(0, 168, ...stands()),
    wash("M0 724H720V1330H0Z", { 0: "#E4CB98", 30: "#CDB084", 100: "#8E7A62" }),
    line(scratches, "#7A624866", 3),
    place(360, 924, stage(350, 108, 44)),
    glow(360, 912, 300, 100, "#FFF0B8/50"),
    scatter("30 934 0.9, 690 934 0.9", torch),
  ].join("");

export const files: Record<string, Picture> = {
  "UI/Arena/arena_battle.jpg": painted(720, ABOVE + 1280 + BELOW, () => place(0, ABOVE, ring()), 1.5),
};
