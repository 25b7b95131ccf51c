/*
 * Builds the game's tables of elixirs and of their grades from the calculated balance; `type`
 * links an elixir to its grade's name.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { levelAt } from "../../../balance";
import { table } from "../../../table";
import { elixirs, grades } from "../elixirs";

/** Before a grade's first elixirs are found. */
const CHAPTERS_EARLY = 15;

/**
 * The level limit corresponds to 15 chapters before the grade's first one, so players who find an
 * elixir can normally take it at once.
 */
export const t_InternalDan = table({
  key: "id",
  refers: { id: "t_item", type: "t_InternalDanName" },
  rows: elixirs.map(({ code, grade, points, worth, from, limit }) => ({
    id: code,
    type: grade,
    attr: [{ id: FightAttrType[points], value: worth }],
    limitLv: levelAt(from - CHAPTERS_EARLY),
    upperLimit: limit,
  })),
});

export const t_InternalDanName = table({
  key: "type",
  rows: grades.map(({ grade, name }) => ({ type: grade, name: `${name}内丹` })),
});
