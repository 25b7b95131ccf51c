/** Effects of skills and buffs: skeletons and pictures by the path that the client loads, sounds by name. */
import { bounds, draw } from "../../figures/figureNotation";
import type { SvgPicture } from "../../SvgPicture";
import { castSound, flightSound, hitSound } from "../../sound/skillSounds";
import { place, svgDocument } from "../../svg";
import { type EffectAnimation, effect } from "../effect";
import { ALLY_HERO_SKILLS } from "./allyHeroSkills";
import { BUFF_EFFECTS as ALL_BUFF_EFFECTS, type BuffEffect } from "./buffEffects";
import { CAREER_SKILLS } from "./careerSkills";
import { COMPANION_SKILLS } from "./companionSkills";
import { DUNGEON_MONSTER_SKILLS } from "./dungeonMonsterSkills";
import { put } from "./effectMotion";
import { HIGH_QUALITY_SKILLS } from "./highQualitySkills";
import { HOMELY_MONSTER_SKILLS } from "./homelyMonsterSkills";
import { LOW_QUALITY_SKILLS } from "./lowQualitySkills";
import { MONSTER_SKILLS } from "./monsterSkills";
import { PET_SKILLS } from "./petSkills";
import { KNIFE } from "./shapes";
import type { SkillEffect } from "./skillEffect";
import { TRIGGERED_SKILLS } from "./triggeredSkills";
import { WILD_MONSTER_SKILLS } from "./wildMonsterSkills";

/**
 * When two tables share a name, the later one wins silently, so names must be unique across all of
 * them.
 */
const ALL_SKILL_EFFECTS = {
  ...CAREER_SKILLS,
  ...LOW_QUALITY_SKILLS,
  ...HIGH_QUALITY_SKILLS,
  ...PET_SKILLS,
  ...COMPANION_SKILLS,
  ...TRIGGERED_SKILLS,
  ...MONSTER_SKILLS,
  ...DUNGEON_MONSTER_SKILLS,
  ...WILD_MONSTER_SKILLS,
  ...HOMELY_MONSTER_SKILLS,
  ...ALLY_HERO_SKILLS,
};

export type SkillEffectName = keyof typeof ALL_SKILL_EFFECTS;
export type BuffEffectName = keyof typeof ALL_BUFF_EFFECTS;
/**
 * The wider type lets optional fields such as timbre be read from any skill.
 */
export const SKILL_EFFECTS: Record<SkillEffectName, SkillEffect> = ALL_SKILL_EFFECTS;
export const BUFF_EFFECTS: Record<BuffEffectName, BuffEffect> = ALL_BUFF_EFFECTS;

/** Where effects with the place `field` are drawn, relative to the battle's `centerPoint`. */
const FIELD = { x: 130, y: 136 };

/**
 * Keeps only the parts that are animations. Only strike and ground move to the field's position;
 * cast and boom stay as they are.
 */
function animationsOf({ place, cast, strike, ground, boom, body }: SkillEffect) {
  const placed = (show?: EffectAnimation) =>
    show && place === "field" ? { ...show, lights: put(show.lights, FIELD) } : show;
  // Several bodies get numbered names, so the three of starfall become body_1 to body_3.
  const bodies = Array.isArray(body) ? body.map((show, i) => [`body_${i + 1}`, show]) : [["body", body]];
  const all = [...Object.entries({ cast, strike: placed(strike), ground: placed(ground), boom }), ...bodies];
  // Drops parts that are undefined and a body given as a string, such as "knife".
  return Object.fromEntries(all.filter(([, show]) => typeof show === "object"));
}

/**
 * The values are functions, so an effect is built only when its path is requested.
 */
export const BATTLE_EFFECTS = Object.fromEntries([
  ...Object.entries(SKILL_EFFECTS).map(
    ([name, skill]) => [`Spine/skill/${name}`, () => effect(animationsOf(skill))] as const,
  ),
  ...Object.entries(BUFF_EFFECTS).map(
    ([name, { show }]) => [`Spine/buff/${name}`, () => effect({ stand: show })] as const,
  ),
]);

function projectile(drawing: string): SvgPicture {
  // A drawing around the origin has negative bounds; shifting it by -x and -y brings it into the
  // picture.
  const { x, y, width, height } = bounds(drawing);
  return { svg: () => svgDocument(width, height, place(-x, -y, drawing)), width, height, scale: 1 };
}

export const BATTLE_PICTURES = {
  "Spine/bullet/knife.png": projectile(KNIFE),
  "Spine/bullet/glint.png": projectile(draw("glow white 0 0 16 16")),
};

/**
 * A timbre of 0 is left out: stone gives blow_stone, with timbre 3 blow_stone_3.
 */
export const hitSoundName = ({ voice: [material], timbre = 0, isFaint }: SkillEffect) =>
  `${isFaint ? "tap" : "blow"}_${material}${timbre ? `_${timbre}` : ""}`;

/**
 * Skills with equal hit names collapse into one entry, harmless because the name holds everything
 * that shapes the sound. Cast sounds use bare skill names, so a voiced skill called "flight" would
 * replace the first entry. A voice without notes gets no cast sound.
 */
export const BATTLE_SOUNDS: Record<string, () => Uint8Array> = Object.fromEntries([
  ["flight", flightSound],
  ...Object.values(SKILL_EFFECTS).map((skill) => [
    hitSoundName(skill),
    () => hitSound(skill.voice[0], skill.timbre, skill.isFaint),
  ]),
  ...Object.entries(SKILL_EFFECTS)
    .filter(([, { voice }]) => voice.length > 1)
    .map(([name, { voice }]) => [name, () => castSound(voice)]),
]);
