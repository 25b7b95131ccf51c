import { table } from "../../../table";
import { careers, STAGE_LEVELS, skillOf, WEAPONS } from "../careers";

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
    const skills = path.filter((step) => step !== undefined).map((step) => skillOf(step.id));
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
      selfSkill: [skillOf(id)],
      ...Object.fromEntries(
        [1, 2, 3, 4, 5].map((place) => [`showSkillStage${place}`, skills[place - 1] ?? 0]),
      ),
      skillStage4: [] as number[],
      skillStage5: [] as number[],
    };
  }),
});
