import { type Appearance, GamePlayType } from "#game";
import { BattleCampType } from "./enums";

/** By id, slot or consecutive number. */
export type Keyed<Entry> = { readonly [key: number]: Entry | undefined };

export interface Levelled {
  id: number;
  level: number;
}

export interface Slotted extends Levelled {
  pos: number;
}

export interface Starred {
  id: number;
  star: number;
}

export interface ReportRole {
  id: number;
  level: number;
  stage?: number;
  exp?: number;
  /** Keys of `mount` and `hiddenWeapons` in the player's `ReportSide`. */
  mount?: number;
  hiddenWeapon?: number;
  career?: { careerId: number };
}

/** What a fight needs to know about a player, usually sent by the server. */
export interface ReportSide {
  name?: string;
  side?: number;
  role: ReportRole;
  attrs: Keyed<{ id: number; value: string }>;
  /** Equipped, by slot. `delay`: milliseconds before the first automatic cast. Duels have fixed delays instead. */
  skills?: Keyed<Slotted & { delay?: number }>;
  /** Owned, by id in `t_SkillEquip`. */
  skillData?: Keyed<Levelled>;
  roleCount?: number;
  pets?: Keyed<Slotted>;
  collections?: Keyed<Levelled>;
  extraSkills?: Keyed<{ id: number }>;
  assist?: Keyed<{ pos: number; role: ReportRole }>;
  useAppearance?: Appearance;
  mount?: Keyed<Starred & { roleId?: number }>;
  hiddenWeapons?: Keyed<Starred>;
  back?: Keyed<Starred>;
  godEquip?: Keyed<{ code: number }>;
  /** Hit points left over from the previous fight. */
  _leftOver?: number | string;
}

export interface ReportData {
  gamePlayType: number;
  battleInfos: Record<BattleCampType.Left | BattleCampType.Right, ReportSide>;
}

/**
 * A mount, hidden weapon, back decoration or magic equipment; -1 means none. `animations` is JSON: a mount's own names
 * for "stand" and "run".
 */
export type Worn = readonly [id: number, skills: readonly number[] | -1, animations?: string | -1];

export const NO_MOUNT: Worn = [-1, -1, -1];
export const NOT_WORN: Worn = [-1, -1];

export const entriesOf = <Entry>(keyed: Keyed<Entry> | undefined) =>
  Object.values(keyed ?? {}).filter((entry) => entry !== undefined);

const SAMPLE_ATTRIBUTES = {
  1: "10",
  2: "8691530285005",
  3: "4062230463886686",
  4: "10000",
  5: "56700",
  6: "5650",
  8: "30200",
  9: "19000",
  11: "51000",
  16: "28011",
  17: "5000",
  20: "61200",
  21: "276485594897671392",
  22: "203835137",
  23: "400",
  26: "35525",
  33: "43800",
  34: "3500",
};

const SAMPLE_ASSISTS = [
  [202, 50, 179],
  [308, 44, 179],
  [306, 78, 179],
  [305, 36, 179],
  [304, 44, 39],
];

/** To try fights without a server. */
export function sampleSide(roleId: number): ReportSide {
  const slots = (ids: number[], level: number) => ids.map((id, pos) => ({ pos, id, level }));
  return {
    side: BattleCampType.Left,
    attrs: Object.fromEntries(
      Object.entries(SAMPLE_ATTRIBUTES).map(([id, value]) => [id, { id: Number(id), value }]),
    ),
    skills: slots([104, 119, 118, 117, 116, 115], 74),
    pets: slots([701, 602, 403, 304, 303], 14),
    collections: Object.fromEntries(
      [102, 204, 301, 402, 503, 603, 704].map((id) => [id, { id, level: 100 }]),
    ),
    role: {
      id: roleId,
      level: 152,
      stage: 3,
      exp: 222,
      mount: 203,
      hiddenWeapon: 101,
      career: { careerId: 0 },
    },
    assist: Object.fromEntries(
      SAMPLE_ASSISTS.map(([id, level, exp], i) => [i + 1, { pos: i + 1, role: { id, level, exp } }]),
    ),
    mount: { 203: { id: 203, star: 1, roleId: 307 } },
    hiddenWeapons: {},
    skillData: {},
    extraSkills: {},
  };
}

export const battleReportOf = (left: ReportSide, right: ReportSide): ReportData => ({
  gamePlayType: GamePlayType.Arena,
  battleInfos: { [BattleCampType.Left]: left, [BattleCampType.Right]: right },
});
