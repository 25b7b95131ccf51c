/*
 * Builds two tables for the recommendation window: advice for each hero and the skill sets that
 * the advice refers to. Both read `skillSets`, so ids and icons agree between them.
 */
import { table } from "../../../table";
import { heroes } from "../../PlayerRole/heroes";
import { skillSets } from "../skillSets";

/**
 * `suits` are indexes into `skillSets`, counted from 0, but `partners` are hero ids. For hero 1,
 * suits 0 and 1 are the sets with ids 1 and 2, and the partners are heroes 2 and 3.
 */
type Advice = [desc: string, suits: [number, number], partners: [number, number]];

/** By hero id. */
const ADVICE: Record<number, Advice> = {
  1: ["出手快，连击多。先练攻击，再用快法术填满空当。", [0, 1], [2, 3]],
  2: ["暴击一到，刀势燎原。适合速战，怕拖。", [2, 0], [1, 4]],
  3: ["身法轻灵，闪避过人。久战不倦，胜在从容。", [1, 3], [4, 1]],
  4: ["法术越强，雷声越响。把好法术都留给他。", [3, 2], [3, 2]],
};

export default table({
  key: "id",
  refers: {
    id: "t_Hero",
    heroPassiveskill: "t_skill",
    recommendHero1: "t_Hero",
    recommendHero2: "t_Hero",
  },
  rows: heroes.map((hero) => {
    // Each hero needs an entry in `ADVICE`; without one, this line throws.
    const [desc, [first, second], [recommendHero1, recommendHero2]] = ADVICE[hero.id];
    const emblem = (place: number) => ({ id: skillSets[place].id, icon: skillSets[place].icon });
    return {
      id: hero.id,
      heroPassiveskill: [hero.skill, ...skillSets[first].members.map(({ id }) => id)],
      heroEmblem1: emblem(first),
      heroEmblem2: emblem(second),
      desc,
      recommendHero1,
      recommendHero2,
    };
  }),
});

const namesOf = (skills: { name: string }[]) => skills.map(({ name }) => name).join(" ");

export const t_EmblemSuit = table({
  key: "id",
  rows: skillSets.map(({ id, name, members }) => ({
    id,
    suitName: name,
    suitTag2: namesOf(members.slice(0, 2)),
    suitTag4: namesOf(members.slice(2)),
  })),
});
