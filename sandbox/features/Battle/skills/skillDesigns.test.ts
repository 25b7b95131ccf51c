/*
 * Checks the skill tables as a whole, after converting all designs to rows once. The tests look
 * for enum values that nothing uses, for names, looks and sounds that occur twice, for badly
 * levelled sounds, and for texts that disagree with their designs. Most collect the offenders in a
 * list and expect it to be empty, so a failure shows which entries to correct.
 */
import { expect, test } from "vitest";
import { BattleConfigure } from "../../../../src/GamePackage/Game/Modules/Battle/Const/BattleConfigure";
import { BulletType } from "../../../../src/GamePackage/Game/Modules/Battle/Skill/skillEnums";
import { BATTLE_SOUNDS } from "../../../art/effects/battle";
import { LOUDNESS } from "../../../art/sound/skillSounds";
import { loudnessOf } from "../../../art/sound/synth";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { pets } from "../../Pet/pets";
import { effectLists } from "./animationAndSoundRows";
import { Aim, allRows, BuffMoment, BuffType, Rule, type Skill, SkillType, Special } from "./designTerms";
import { equipSkills } from "./equippableSkills";
import { monsterSkills } from "./monsterSkills";

const { skills, buffs, triggers } = await allRows();
const effects = effectLists.flat();

// Every row has an `addBuffTime`, even without buffs. Such rows are left out, since their default
// would make a moment look used.
test.each<[string, object, unknown[]]>([
  ["buff", BuffType, buffs.map(({ buffType }) => buffType)],
  ["rule", Rule, skills.map(({ trigger }) => trigger)],
  ["special", Special, triggers.map(({ trigger2 }) => trigger2)],
  ["skill", SkillType, skills.map(({ skillType }) => skillType)],
  ["aim", Aim, skills.map(({ skillTargetType }) => skillTargetType)],
  ["moment", BuffMoment, skills.filter(({ addBuff }) => addBuff).map(({ addBuffTime }) => addBuffTime)],
  ["hit", BattleConfigure.HitType, skills.map(({ hitType }) => hitType)],
  ["projectile", BulletType, effects.map(({ bulletType }) => bulletType)],
])("every kind of %s is used by at least one skill or buff", (_what, kinds, used) => {
  // A numeric enum also maps its numbers back to names; the check for numbers skips those reverse
  // entries.
  const unused = Object.entries(kinds).filter(([, kind]) => typeof kind === "number" && !used.includes(kind));
  expect(unused).toEqual([]);
});

/**
 * Returns each repetition after the first occurrence. It compares by identity, so lists of sounds
 * must be joined to strings first.
 */
const duplicates = <Mark>(marks: Mark[]) => marks.filter((mark, i) => marks.indexOf(mark) !== i);

test("no two equippable skills share a name, an icon, an effect or all their sounds", () => {
  const equippable = skills.filter(({ skillId }) => equipSkills.some(({ skill }) => skill === skillId));
  // The three sounds form one mark, so two skills may share some of them, but not all.
  const marks = equippable.flatMap(({ skillName, icon, skillEffect, castSound, bulletSound, hitSound }) => [
    ...[skillName, icon, skillEffect],
    [castSound, bulletSound, hitSound].join(),
  ]);
  expect(duplicates(marks)).toEqual([]);
});

test("no two battle effects have the same sounds, and each pet and kind of monster has effects of its own", () => {
  // Rows with the same effect fall together into one entry, so only the sounds of different
  // effects are compared.
  const soundsByEffect = new Map(
    skills.map((row) => [row.skillEffect, [row.castSound, row.bulletSound, row.hitSound].join()]),
  );
  expect(duplicates([...soundsByEffect.values()])).toEqual([]);
  // Passive rules and traits have no look and drop out through the empty list.
  expect(duplicates(monsterSkills.flatMap(({ look }) => look ?? []))).toEqual([]);
  expect(duplicates(pets.map(({ attack }) => attack.look))).toEqual([]);
});

test("every battle sound has the loudness of its group, and isn't clipped", () => {
  const WAV_HEAD = 44;
  const faulty = Object.entries(BATTLE_SOUNDS).filter(([, record]) => {
    // The 16-bit samples after the header are scaled to the range from -1 to 1, which the limit of
    // 0.9 below refers to.
    const samples = Float32Array.from(new Int16Array(record().buffer, WAV_HEAD), (sample) => sample / 32768);
    const loudness = loudnessOf(samples);
    const isLevel = Object.values(LOUDNESS).some((wanted) => Math.abs(loudness - wanted) < 1);
    return !isLevel || samples.some((sample) => Math.abs(sample) > 0.9);
  });
  expect(faulty.map(([name]) => name)).toEqual([]);
});

/**
 * In all forms in which the skill's text may state them: unchanged, in percent, in seconds, and without the 0.1 s that
 * some buffs last longer.
 */
function numbersOf(value: unknown): number[] {
  // `percent(20)` is stored as 2000 and found again as 2000 / 100, and 150 milliseconds as 0.15
  // seconds. The sign is dropped because a text states a reduction as a positive number.
  if (typeof value === "number") return [value, value / 100, value / 1000, value - 0.1].map(Math.abs);
  // Strings yield nothing, so the text can't confirm its own numbers. The recursion needs designs
  // without cycles.
  return value && typeof value === "object" ? Object.values(value).flatMap(numbersOf) : [];
}

test("every number in a skill's text is one of its design", async () => {
  // Leave out the heroes' own skills: the server adds their bonuses, so their designs don't contain the numbers.
  const designs = (await rowsFromFeatures<Skill>("t_skill")).filter(
    ({ rule, look, buffs }) => rule || look || buffs,
  );
  const wrongNumbers = designs.flatMap((design) => {
    // The design's own id and rank are blanked, or they could match a number in the text by
    // chance.
    const known = numbersOf({ ...design, id: 0, rank: 0 });
    // Finds digits only; amounts written in Chinese characters, such as "三支", are not checked.
    const named = (design.says?.match(/[\d.]+/g) ?? []).map(Number);
    // The tolerance absorbs rounding errors from the divisions and the subtraction in `numbersOf`.
    const unknownNumbers = named.filter((number) => !known.some((other) => Math.abs(other - number) < 0.01));
    return unknownNumbers.map((number) => `${design.name}: ${number} in ${design.says}`);
  });
  expect([...new Set(wrongNumbers)]).toEqual([]);
});
