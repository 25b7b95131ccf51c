import { bonusAttributes } from "../../../attributes";
import { table } from "../../../table";
import { careers, STAGE_LEVELS, WEAPONS } from "../careers";
import { skillsOf } from "../skills";

/** What each stage adds to attack and life, in ten-thousandths. Its real gain is its skills. */
const STAGE_BONUS = 300;

const successors = careers.map((career) => ({
  ...career,
  next: careers
    .filter(({ type, stage }) => stage === career.stage + 1 && (career.stage === 0 || type === career.type))
    .map(({ id }) => id),
}));

export default table({
  key: "id",
  refers: { next: "t_Career", beforce: "t_Career", selfSkill: "t_skill" },
  rows: successors.map((career) => {
    const { id, type, stage, name, weaponName, position, description, spine, next } = career;
    const before = successors.find((other) => other.next.includes(id));
    const path = [before && successors.find((other) => other.next.includes(before.id)), before, career];
    // What each step of the way has added stays.
    const gifts = path.flatMap((step) => (step && skillsOf(step.id, step.stage).gift?.id) ?? []);
    const { attack, own } = skillsOf(id, stage);
    return {
      id,
      type,
      stage,
      next,
      beforce: before?.id ?? 0,
      transferLv: STAGE_LEVELS[stage],
      name,
      weaponName,
      careerPosition: position,
      careerDesc: description,
      icon: id,
      spine,
      equip: WEAPONS[type],
      // Nobody changes with the sex yet.
      genderSpine: [] as string[],
      genderIcon: [] as number[],
      genderName: "",
      att: stage > 0 ? bonusAttributes(stage * STAGE_BONUS) : [],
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
