import { NickNameLib } from "../../../src/GamePackage/Configs/NickNameLib";
import { FELLOWS, fellowChapter, keenestChapter, LEAGUE_START, levelAt } from "../../balance";
import type { PlayerRecord } from "../Store";
import { advance } from "./birth";
import { MINUTE } from "./calendar";
import { type Dice, seededDice } from "./dice";
import { AppearanceType, SexType } from "./enums";
import { memory, shared } from "./memory";
import type { Player } from "./Player";

/** Chapters by which the keenest fellow passes the realm's best player overnight. */
const LEAD = 3;

/** The built-in heads. */
const HEADS = { [SexType.Male]: "0", [SexType.Female]: "-1" };

/** The furthest that a real player had come when one of their days began. */
const rivalry = shared("core.rivalry", () => ({ chapter: 0 }));
const growth = memory("core.fellow", () => ({ chapter: 0 }));

/** The computer's players of a new realm, from the idlest to the keenest. `idAt` numbers those of a home server. */
export function newFellows(
  { serverId, homes, createdAt }: { serverId: number; homes: readonly number[]; createdAt: number },
  seed: string,
  idAt: (homeId: number, place: number) => number,
): PlayerRecord[] {
  const names = new Set<string>();
  return Array.from({ length: FELLOWS }, (_, place) => {
    const homeId = homes[place % homes.length];
    const id = idAt(homeId, place);
    const luck = seededDice(`${seed} ${id} name`);
    let name: string;
    do name = nameFor(sexOf(place + 1), luck);
    while (names.has(name));
    names.add(name);
    return {
      id,
      account: "",
      serverId,
      homeId,
      name,
      createdAt,
      lastLogin: createdAt,
      features: {},
    };
  });
}

/** From 1, the idlest. */
export const fellowPlace = ({ id, realm }: Player) =>
  realm.record.fellows.findIndex((fellow) => fellow.id === id) + 1;

/** A player who has outrun the fellows finds them close again. */
export function spurFellows(player: Player, chapter: number) {
  if (!player.isFellow && chapter > rivalry(player).chapter) rivalry(player).chapter = chapter;
}

/** The chapter that a fellow has won by now. It can be asked without making them grow first. */
export const chapterOf = (fellow: Player) => chapterAt(fellow, fellow.now());

export function chapterAt(fellow: Player, time: number) {
  const { realm, world, record } = fellow;
  const rivals = realm.isLeague ? world.servers : [realm];
  const best = Math.max(0, ...rivals.map((one) => rivalry(one).chapter));
  const keenest = Math.max(keenestChapter((time - record.createdAt) / MINUTE), best + LEAD);
  return fellowChapter(fellowPlace(fellow), keenest, realm.isLeague ? LEAGUE_START : 0);
}

/** Fellows grow when somebody looks at them: each feature's `prepare` takes them as far as the days have. */
export function grow(fellow: Player) {
  const chapter = chapterOf(fellow);
  if (chapter <= growth(fellow).chapter) return;
  growth(fellow).chapter = chapter;
  fellow.world.attempt(fellow, "growing", () => advance(fellow, chapter));
}

/** What the core knows of a fellow's face: their level, their sex, and the career that they follow. */
export function fellowFace(fellow: Player) {
  const level = levelAt(chapterOf(fellow));
  // Neighbours on a board take different ways.
  let way = fellowPlace(fellow);
  let [career] = fellow.rows("t_Career");
  while (career.next.length > 0) {
    const next = fellow.row("t_Career", career.next[way % career.next.length]);
    if (next.transferLv > level) break;
    way = Math.floor(way / career.next.length);
    career = next;
  }
  const { Career, Sex } = AppearanceType;
  const worn = (type: AppearanceType) => ({ [type]: { type, useId: career.id } });
  const sex = sexOf(fellowPlace(fellow));
  return {
    level,
    sex,
    head: HEADS[sex],
    career: career.id,
    // Women have a body of their own in each career.
    useAppearance: { ...worn(Career), ...(sex === SexType.Female && worn(Sex)) },
  };
}

const sexOf = (place: number) => (place % 2 === 0 ? SexType.Female : SexType.Male);

/** Dice that throw the same whenever this fellow is asked about this matter. */
export const tasteOf = ({ world, id }: Player, what: string) => seededDice(`${world.seed} ${id} ${what}`);

/** Ids in the order in which a fellow likes them; a new one among them changes nothing about the others. */
export function preferred(fellow: Player, what: string, ids: readonly number[]) {
  const liking = new Map(ids.map((id) => [id, tasteOf(fellow, `${what} ${id}`).next()]));
  return ids.toSorted((a, b) => (liking.get(b) ?? 0) - (liking.get(a) ?? 0));
}

/** Most have a name of the rivers and lakes, some a nickname. */
export function nameFor(sex: SexType, luck: Dice) {
  const { name, male, female, adjective, verb, noun } = NickNameLib;
  const proper = [name, sex === SexType.Male ? male : female];
  const parts = luck.pick([proper, proper, proper, [adjective, noun], [verb, noun]]);
  return parts.map((words) => luck.pick(words)).join("");
}
