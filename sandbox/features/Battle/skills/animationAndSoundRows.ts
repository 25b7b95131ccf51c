/*
 * Translates the named effects and sounds of the art folder into the numeric rows and columns that
 * the client's tables use. Names turn into ids by their position in the art objects, and the skill
 * columns, effect rows and sound rows all use the same id functions, so they agree with each
 * other. For a skill effect, `skillEffectRows` fills a row of defaults, adds the projectile's
 * columns if there is one, and appends a second row if the effect has a ground picture.
 */
import { BulletBegin, BulletType } from "../../../../src/GamePackage/Game/Modules/Battle/Skill/skillEnums";
import type {
  EffectRow,
  ExtraEffectRow,
} from "../../../../src/GamePackage/Game/Modules/Battle/Skill/skillRowTypes";
import {
  BATTLE_SOUNDS,
  BUFF_EFFECTS,
  type BuffEffectName,
  hitSoundName,
  SKILL_EFFECTS,
  type SkillEffectName,
} from "../../../art/effects/battle";
import type { Flight, SkillEffect, Trail } from "../../../art/effects/battle/skillEffect";

/**
 * Converts the seconds of a blow into animation frames.
 */
const FRAME_SECONDS = 0.033;
const HIT_TYPES = { body: 1, feet: 2, spot: 3, anyone: 4, field: 5, summon: 6, clone: 7, splash: 8 };
const BONES = { chest: 1, head: 2, feet: 3 };
/** Offset from the bone. */
const HIDDEN_WEAPON_PLACE = [98, 0];
/** Drawing order. `front` and `behind`: relative to the fighter at whom the effect is shown. */
const DEPTH = { front: 120, behind: -200, fieldFront: 900, fieldBehind: 1 };
/**
 * Scrolling speed of effects on the whole field, in percent of the ground's. At full speed, a storm that isn't over
 * when the hero runs to the next wave of monsters would move across the hero and the pets.
 */
const FIELD_DRIFT = 10;

/**
 * The order of the keys decides the ids: a name inserted in the middle shifts the ids of those
 * after it.
 */
const skillEffectNames = Object.keys(SKILL_EFFECTS);
const buffEffectNames = Object.keys(BUFF_EFFECTS);
const soundNames = Object.keys(BATTLE_SOUNDS);

/**
 * Starts at 1, because 0 stands for no effect in `skillEffectColumns`.
 */
export const skillEffectId = (name: SkillEffectName) => 1 + skillEffectNames.indexOf(name);
/**
 * Buff effects share the table with skill effects, so ids from 1001 stay apart as long as there
 * are at most 1000 skill effects.
 */
export const buffEffectId = (name: BuffEffectName) => 1001 + buffEffectNames.indexOf(name);
/**
 * An unknown name gives 0, the same value as no sound.
 */
const soundId = (name: string) => 1 + soundNames.indexOf(name);

/** Columns of `t_skill`. */
export function skillEffectColumns(name?: SkillEffectName) {
  // Without a name, the fallbacks below describe a plain single hit on the body, with no effect
  // and no sound.
  const effect = name && SKILL_EFFECTS[name];
  // The flight sound needs both a projectile and separate blows.
  const isVolley = !!effect?.body && !!effect.blows;
  return {
    skillEffect: name ? skillEffectId(name) : 0,
    hitType: HIT_TYPES[effect?.place ?? "body"],
    hitNum: effect?.blows?.length ?? 1,
    effectMoveSpeed: effect?.place === "field" ? FIELD_DRIFT : 0,
    isShock: effect?.shake ?? 0,
    castSound: name ? soundId(name) : 0,
    bulletSound: isVolley ? soundId("flight") : 0,
    hitSound: effect ? soundId(hitSoundName(effect)) : 0,
  };
}

/**
 * With a stroke of 0 the trail consists of particles alone, and the colour is left empty.
 */
const trail = (particleEffectName: string, color: number[] = [], stroke = 0) => ({
  particleEffectName,
  streakEffectName: stroke ? "light" : "",
  color: stroke ? JSON.stringify(color) : "",
  stroke,
  minSeg: 600,
  fadeTime: 220,
  delayClear: 800,
});

const TRAILS: Record<Trail, Omit<ExtraEffectRow, "id">> = {
  fire: trail("fire"),
  frost: trail("ice"),
  petals: trail("petals"),
  gold: trail("", [255, 210, 90], 14),
  jade: trail("", [110, 225, 220], 20),
  violet: trail("", [170, 130, 255], 30),
};

/**
 * Numbered from 1 in the order of `TRAILS`. `shotColumns` works out the same number for
 * `extraEffectId`, where 0 means no trail.
 */
export const trailRows = Object.values(TRAILS).map((row, i): ExtraEffectRow => ({ id: i + 1, ...row }));

/** From 0 to 100. Hits land several times per second, so they are quieter than casts. */
const VOLUME = { blow: 30, cast: 45 };
/**
 * A cast sound has the same name as its skill effect; other sounds count as blows.
 */
const isCast = (sound: string) => sound in SKILL_EFFECTS;

export const soundRows = soundNames.map((soundRes) => ({
  id: soundId(soundRes),
  soundRes,
  volume: isCast(soundRes) ? VOLUME.cast : VOLUME.blow,
}));

/**
 * `columns` is spread last, so it overrides the defaults.
 */
export const effectRow = (id: number, skeleton: string, columns: Partial<EffectRow>): EffectRow => ({
  effectId: id,
  duration: 0,
  castEffect: skeleton,
  castEffectName: "",
  castEffectPoint: BONES.feet,
  castEffectLayer: 0,
  targetEffectName: "",
  targetEffectLayer: 0,
  effectPos: "",
  bulletPos: "",
  bulletBegin: BulletBegin.None,
  bulletHitPoint: 0,
  bullet: "",
  bulletType: 0,
  bulletResType: 0,
  bulletNum: 0,
  bulletSpeed: 0,
  bulletLayer: 0,
  emitAngle: "",
  rotationSpeed: 0,
  extraEffectId: 0,
  hitPoint: "",
  boomEffect: "",
  boomEffectName: "",
  reduceEffect: 1,
  ...columns,
});

function flightColumns(flight: Flight): Partial<EffectRow> {
  // For a falling projectile the speed column holds the time until it lands, in milliseconds: 0.4
  // seconds becomes 400. It has to be handled before `flight.speed` is read below.
  if (flight.kind === "falling")
    return { bulletType: BulletType.Airborne, bulletSpeed: 1000 * flight.lands, bulletHitPoint: 1 };
  const bulletSpeed = 100 * flight.speed;
  switch (flight.kind) {
    case "straight":
      return { bulletType: BulletType.Straight, bulletSpeed };
    case "thrown": {
      const bulletType = flight.spin ? BulletType.ParabolaRotate : BulletType.Parabola;
      return {
        bulletType,
        bulletSpeed,
        emitAngle: JSON.stringify(flight.angle),
        rotationSpeed: flight.spin ?? 0,
      };
    }
    // A beam reuses two columns: `emitAngle` holds how long it lasts, in milliseconds, and
    // `rotationSpeed` its length times 100.
    case "beam": {
      const emitAngle = JSON.stringify([1000 * flight.held]);
      return { bulletType: BulletType.Chain, bulletSpeed, emitAngle, rotationSpeed: 100 * flight.length };
    }
    default: {
      // Always write both ends of the range, even if they are equal: for fighters who look left, the client mirrors a
      // range, but not a single angle.
      const emitAngle = JSON.stringify([flight.angle[0], flight.angle.at(-1)]);
      // Kinds without a case of their own, including `returning`, get `God` unless they are
      // homing.
      const bulletType = flight.kind === "homing" ? BulletType.Track : BulletType.God;
      return { bulletType, bulletSpeed, emitAngle, rotationSpeed: flight.steering };
    }
  }
}

function startColumns({ from }: SkillEffect): Partial<EffectRow> {
  if (!from) return { bulletBegin: BulletBegin.Chest };
  if (from === "target") return { bulletBegin: BulletBegin.Target };
  if (from === "hiddenWeapon")
    return { bulletBegin: BulletBegin.HiddenWeapon, bulletPos: JSON.stringify(HIDDEN_WEAPON_PLACE) };
  // What remains is an object with a height: the projectile starts that far above the cast
  // effect's origin.
  return { bulletBegin: BulletBegin.CastEffect, bulletPos: JSON.stringify([0, from.above]) };
}

function shotColumns(effect: SkillEffect): Partial<EffectRow> {
  const { body, flight, trail } = effect;
  // A projectile needs both a picture and a flight; otherwise the defaults for no bullet stay.
  if (!body || !flight) return {};
  // A string as `body` names the resource itself (type 1). Anything else uses the animation called
  // "body" of the effect's skeleton (type 2), and an array also gives the number of bullets.
  return {
    ...startColumns(effect),
    ...flightColumns(flight),
    bullet: typeof body === "string" ? body : "body",
    bulletResType: typeof body === "string" ? 1 : 2,
    bulletNum: Array.isArray(body) ? body.length : 0,
    bulletLayer: DEPTH.front,
    extraEffectId: trail ? 1 + Object.keys(TRAILS).indexOf(trail) : 0,
  };
}

function skillEffectRows(name: SkillEffectName) {
  const effect = SKILL_EFFECTS[name];
  const { place, cast, strike, ground, boom, blows, flight } = effect;
  const [id, skeleton] = [skillEffectId(name), `skill/${name}`];
  // The blows must be in ascending order, because the last one sets the duration. The duration is
  // in milliseconds but `hitPoint` in frames: a blow at 0.5 seconds gives 500 and 0.5 / 0.033 ≈
  // 15.
  const first = effectRow(id, skeleton, {
    duration: Math.round(1000 * (blows?.at(-1) ?? 0)),
    castEffectName: cast ? "cast" : "",
    castEffectLayer: DEPTH.front,
    effectPos: effect.castAt ? JSON.stringify(effect.castAt) : "",
    targetEffectName: strike ? "strike" : "",
    targetEffectLayer: place === "field" ? DEPTH.fieldFront : DEPTH.front,
    hitPoint: blows ? JSON.stringify(blows.map((seconds) => Math.round(seconds / FRAME_SECONDS))) : "",
    boomEffect: boom ? "boom" : "",
    // 0: shown even while effects are reduced, because a returning weapon stays on the field between its hits.
    reduceEffect: flight?.kind === "returning" ? 0 : 1,
    ...shotColumns(effect),
  });
  if (!ground) return [first];
  const targetEffectLayer = place === "field" ? DEPTH.fieldBehind : DEPTH.behind;
  // For a falling projectile the ground picture goes into the bullet column instead of the target
  // effect.
  const second =
    flight?.kind === "falling" ? { bullet: "ground" } : { targetEffectName: "ground", targetEffectLayer };
  // Both rows have the same id, so the client's effect consists of two parts.
  return [first, effectRow(id, skeleton, second)];
}

function buffEffectRows(name: BuffEffectName) {
  const { on, behind } = BUFF_EFFECTS[name];
  // The sign of the layer puts the effect behind the fighter or in front.
  const columns = { castEffectName: "stand", castEffectPoint: BONES[on], castEffectLayer: behind ? -1 : 1 };
  return [effectRow(buffEffectId(name), `buff/${name}`, columns)];
}

/**
 * One inner list per effect, holding its one or two rows. The casts are needed because
 * `Object.keys` returns plain strings.
 */
export const effectLists: EffectRow[][] = [
  ...(skillEffectNames as SkillEffectName[]).map(skillEffectRows),
  ...(buffEffectNames as BuffEffectName[]).map(buffEffectRows),
];
