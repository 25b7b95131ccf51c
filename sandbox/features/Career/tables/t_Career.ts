/*
 * Makes one row of `t_Career` for each career. Links forward are derived from `before` of the
 * other careers, so only the links backward are maintained by hand or formula. Skills are given by
 * id and must match those in `t_skill`, which come from the same `skillsOf`.
 */
import { bonusAttributes } from "../../../attributesFromBalance";
import { EXTRAS } from "../../../balance";
import { table } from "../../../table";
import { careerPath, careers, STAGE_LEVELS, WEAPONS } from "../careers";
import { skillsOf } from "../skills";

export default table({
  key: "id",
  refers: { next: "t_Career", beforce: "t_Career", selfSkill: "t_skill" },
  rows: careers.map((career) => {
    const { id, type, stage, before, name, weaponName, position, description, spine } = career;
    // Gifts of all careers on the way, in order of stage, so that earlier ones are kept. The first
    // goes to `skillStage4`, the others to `skillStage5`; unused places of `showSkillStage` are 0.
    const gifts = careerPath(id).flatMap((step) => skillsOf(step).gift?.id ?? []);
    const { attack, own } = skillsOf(career);
    return {
      id,
      type,
      stage,
      next: careers.flatMap((other) => (other.before === id ? other.id : [])),
      beforce: before,
      transferLv: STAGE_LEVELS[stage],
      name,
      weaponName,
      careerPosition: position,
      careerDesc: description,
      icon: id,
      spine,
      equip: stage > 0 ? spine : WEAPONS[type],
      // Empty, because the server sends a female hero's body like an outfit.
      genderSpine: [] as string[],
      genderIcon: [] as number[],
      genderName: "",
      att: stage > 0 ? bonusAttributes(stage * EXTRAS.careerStage) : [],
      bornSkill: [attack.id],
      selfSkill: [own.id],
      ...Object.fromEntries(
        [1, 2, 3, 4, 5].map((place) => [`showSkillStage${place}`, gifts[place - 1] ?? 0]),
      ),
      skillStage4: gifts.slice(0, 1),
      skillStage5: gifts.slice(1),
    };
  }),
});
