import { scenes } from "../../art/maps";
import { type Picture, pictures as shared } from "../../art/pictures";
import { glow, wash } from "../../art/scenery/painting";
import { skyLantern } from "../../art/scenery/scenes";
import { lantern } from "../../art/scenery/things";
import { COLOR, disc, mix, paint, picture, place } from "../../art/svg";

/**
 * The login is there before the pictures that all screens share, so its two packages bring their own: "login" for the
 * first screen, "gate" for what opens above it.
 */
const own = (prefix: string, names: string) =>
  Object.fromEntries(
    names
      .trim()
      .split(/\s+/)
      .map((name) => [`${prefix}_${name}`, shared[name]!]),
  );

const drawn = (width: number, height: number, body: string, scale = 2): Picture => ({
  svg: () => picture(width, height, body),
  width,
  height,
  scale,
});

/** How a server is doing, as a light. */
const HEALTH = { smooth: "#6FE09B", full: "#FF8A6E", fresh: "#FFD23E", closed: COLOR.stone };

const lights = Object.fromEntries(
  Object.entries(HEALTH).map(([name, color]) => [
    `health_${name}`,
    drawn(24, 24, disc(12, 12, 8, paint(color, mix(color, COLOR.ink, 0.6)))),
  ]),
);

const prefixed = (prefix: string, all: Record<string, Picture>) =>
  Object.fromEntries(Object.entries(all).map(([name, one]) => [`${prefix}_${name}`, one]));

export const pictures: Record<string, Picture> = {
  ...own(
    "login",
    `button_primary button_secondary pill feature check checkOn popup popupTitle input round_close progress_28 progress_28_gold
    icon_notice icon_account icon_service`,
  ),
  ...prefixed("login", lights),
  login_skyLantern: drawn(148, 148, place(74, 74, skyLantern), 1),
  login_lantern: drawn(168, 168, place(84, 50, lantern)),
  login_mist: drawn(480, 120, glow(240, 60, 240, 60, "#F7EBD0/70"), 0.5),
  login_shadow: drawn(
    120,
    24,
    `<ellipse cx="60" cy="12" rx="60" ry="12" fill="${COLOR.ink}" opacity=".28"/>`,
    1,
  ),
  login_night: drawn(16, 240, wash("M0 0H16V240H0Z", { 0: "#0E1A24/0", 100: "#0E1A24/90" }), 1),

  ...own(
    "gate",
    `button_primary button_secondary popup popupTitle window windowTabs windowTitle card cardChosen darkPopup toast
    tab tabOpen check checkOn round_close input portraitGround portraitRing
    icon_power`,
  ),
  ...prefixed("gate", lights),
};

/** The client's build takes a copy along, for the time before it knows where the content is. */
export const files: Record<string, Picture> = {
  "loading/loading_bg.jpg": { ...scenes.loading, scale: 1 },
};
