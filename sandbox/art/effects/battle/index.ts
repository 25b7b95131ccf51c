/** Everything that is cast in a fight, as skeletons, pictures and sounds by the paths under which the client asks for them. */
import { bounds, draw } from "../../figures/notation";
import type { Picture } from "../../Picture";
import { blowSound, castSound, flightSound } from "../../sound/voices";
import { picture, place } from "../../svg";
import { effect, type Show } from "../effect";
import { ALLIES } from "./allies";
import { ARMS } from "./arms";
import { CHARMS } from "./charms";
import { DWELLERS } from "./dwellers";
import { FOES } from "./foes";
import { GIFTS } from "./gifts";
import { HELPERS } from "./helpers";
import type { Look } from "./Look";
import { KNIFE } from "./shapes";
import { SHOTS } from "./shots";
import { put } from "./staging";
import { STATES as ALL_STATES, type State } from "./states";
import { WONDERS } from "./wonders";

const ALL_LOOKS = {
  ...ARMS,
  ...CHARMS,
  ...WONDERS,
  ...SHOTS,
  ...HELPERS,
  ...GIFTS,
  ...FOES,
  ...DWELLERS,
  ...ALLIES,
};

export type LookName = keyof typeof ALL_LOOKS;
export type StateName = keyof typeof ALL_STATES;
export const LOOKS: Record<LookName, Look> = ALL_LOOKS;
export const STATES: Record<StateName, State> = ALL_STATES;

/** From the middle of the battle's view to the ground among the enemies. */
const FIELD = { x: 130, y: 136 };

function animationsOf({ place, cast, strike, ground, boom, body }: Look) {
  const placed = (show?: Show) =>
    show && place === "field" ? { ...show, lights: put(show.lights, FIELD) } : show;
  const bodies = Array.isArray(body) ? body.map((show, i) => [`body_${i + 1}`, show]) : [["body", body]];
  const all = [...Object.entries({ cast, strike: placed(strike), ground: placed(ground), boom }), ...bodies];
  return Object.fromEntries(all.filter(([, show]) => typeof show === "object"));
}

export const BATTLE_EFFECTS = Object.fromEntries([
  ...Object.entries(LOOKS).map(
    ([name, look]) => [`Spine/skill/${name}`, () => effect(animationsOf(look))] as const,
  ),
  ...Object.entries(STATES).map(
    ([name, { show }]) => [`Spine/buff/${name}`, () => effect({ stand: show })] as const,
  ),
]);

function projectile(drawing: string): Picture {
  const { x, y, width, height } = bounds(drawing);
  return { svg: () => picture(width, height, place(-x, -y, drawing)), width, height, scale: 1 };
}

export const BATTLE_PICTURES = {
  "Spine/bullet/knife.png": projectile(KNIFE),
  "Spine/bullet/glint.png": projectile(draw("glow white 0 0 16 16")),
};

/** The name of the sound of its blows. */
export const blowOf = ({ voice: [material], timbre = 0, isFaint }: Look) =>
  `${isFaint ? "tap" : "blow"}_${material}${timbre ? `_${timbre}` : ""}`;

/** A skill with notes of its own is heard as it is cast; its blows sound like their material. */
export const BATTLE_SOUNDS: Record<string, () => Uint8Array> = Object.fromEntries([
  ["flight", flightSound],
  ...Object.values(LOOKS).map((look) => [
    blowOf(look),
    () => blowSound(look.voice[0], look.timbre, look.isFaint),
  ]),
  ...Object.entries(LOOKS)
    .filter(([, { voice }]) => voice.length > 1)
    .map(([name, { voice }]) => [name, () => castSound(voice)]),
]);
