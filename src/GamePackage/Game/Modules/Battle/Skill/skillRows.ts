import { DynamicConfigData } from "#game";
import type { BuffRow, EffectRow, SkillRow } from "./skillRowTypes";

export type * from "./skillRowTypes";

export const skillRow = (id: number): SkillRow | undefined => DynamicConfigData.t_skill[id];

export const scrollSkill = (id: number) => skillRow(DynamicConfigData.t_SkillEquip[id]?.skill);

export const buffRow = (id: number): BuffRow | undefined => DynamicConfigData.t_buff[id];

const NONE: readonly never[] = [];

export function effectRows(id: number): readonly EffectRow[] {
  const rows: EffectRow | EffectRow[] | undefined = DynamicConfigData.t_effect[id];
  return Array.isArray(rows) ? rows : rows ? [rows] : NONE;
}

const lists = new Map<string, readonly unknown[]>();

export function parseList<Entry>(text: string | undefined): readonly Entry[] {
  if (!text) return NONE;
  if (!lists.has(text)) lists.set(text, [JSON.parse(text)].flat());
  return lists.get(text) as readonly Entry[];
}

export const parseNumbers = parseList<number>;
