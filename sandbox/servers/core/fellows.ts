import { NickNameLib } from "../../../src/GamePackage/Configs/NickNameLib";
import { CHAPTERS, minutesUntil, upTo } from "../../balance";
import type { PlayerRecord } from "../Store";
import { advance } from "./birth";
import { MINUTE } from "./calendar";
import { type Dice, seededDice } from "./dice";
import { AppearanceType, SexType } from "./enums";
import { levelOf } from "./level";
import { memory } from "./memory";
import type { Player } from "./Player";

/** In each realm. */
const FELLOWS = 40;

/**
 * From the idlest fellow to the keenest: the minutes that they had played when the realm was founded, and how they get on
 * beside a player on time. So close together, somebody is always just ahead.
 */
const HEAD_START = [0.5, 1200] as const;
const PACE = [0.01, 2] as const;

/** Strength beside others of the same chapter. */
const TALENT = [0.9, 1.2] as const;

/** From this level on, one in so many wears an outfit. */
const OUTFITS = { level: 40, oneIn: 3 };

/** The built-in heads. */
const HEADS = { [SexType.Male]: "0", [SexType.Female]: "-1" };

const growth = memory("core.fellow", () => ({ chapter: 0 }));

/** The computer's players of a new realm, from the idlest to the keenest, with ids that follow `firstId`. */
export function newFellows(serverId: number, firstId: number, seed: string, now: number): PlayerRecord[] {
  const names = new Set<string>();
  return Array.from({ length: FELLOWS }, (_, place) => {
    const id = firstId + place;
    const luck = seededDice(`${seed} ${id} name`);
    let name: string;
    do name = nameFor(sexOf(seed, id), luck);
    while (names.has(name));
    names.add(name);
    return {
      id,
      account: "",
      serverId,
      homeId: serverId,
      name,
      createdAt: now,
      lastLogin: now,
      features: {},
    };
  });
}

/** Fellows grow when somebody looks at them: each feature's `prepare` takes them as far as the days have. */
export function grow(fellow: Player) {
  const { record, realm } = fellow;
  const keenness = realm.record.fellows.findIndex(({ id }) => id === fellow.id) / (FELLOWS - 1);
  const played =
    between(HEAD_START, keenness) + (between(PACE, keenness) * (fellow.now() - record.createdAt)) / MINUTE;
  const chapter = upTo(CHAPTERS).findLast((won) => minutesUntil(won) <= played) ?? 1;
  if (chapter <= growth(fellow).chapter) return;
  growth(fellow).chapter = chapter;
  const talent = between(TALENT, tasteOf(fellow, "talent").next());
  fellow.world.attempt(fellow, "growing", () => advance(fellow, chapter, talent));
}

/** A fellow's own choices, the same every time: a career to follow, maybe an outfit. */
export function looksOf(fellow: Player): Partial<Records["PlayerProfile"]> {
  const level = levelOf(fellow);
  const calling = tasteOf(fellow, "career");
  let [career] = fellow.rows("t_Career");
  while (career.next.length > 0) {
    const next = fellow.row("t_Career", calling.pick(career.next));
    if (next.transferLv > level) break;
    career = next;
  }
  const { Career, Fashion } = AppearanceType;
  const useAppearance: Record<number, Records["WornLook"]> = { [Career]: { type: Career, useId: career.id } };
  const vanity = tasteOf(fellow, "outfit");
  if (level >= OUTFITS.level && vanity.int(1, OUTFITS.oneIn) === 1) {
    const { id } = vanity.pick(Object.values(fellow.row("t_AppearanceActive", Fashion)));
    useAppearance[Fashion] = { type: Fashion, useId: id, level: 1 };
  }
  const sex = sexOf(fellow.world.seed, fellow.id);
  return { sex, head: HEADS[sex], career: career.id, useAppearance };
}

const sexOf = (seed: string, id: number) =>
  seededDice(`${seed} ${id} sex`).pick([SexType.Male, SexType.Female] as const);

const tasteOf = ({ world, id }: Player, what: string) => seededDice(`${world.seed} ${id} ${what}`);

const between = ([least, most]: readonly [number, number], part: number) => least * (most / least) ** part;

/** Most have a name of the rivers and lakes, some a nickname. */
function nameFor(sex: SexType, luck: Dice) {
  const { name, male, female, adjective, verb, noun } = NickNameLib;
  const proper = [name, sex === SexType.Male ? male : female];
  const parts = luck.pick([proper, proper, proper, [adjective, noun], [verb, noun]]);
  return parts.map((words) => luck.pick(words)).join("");
}
