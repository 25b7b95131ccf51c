import { type Player, profileOf, RankType, type Realm, refuse, SECOND } from "#rules";

/** Those of a realm who have a score, the best first, which may count below 0; of equals, who came to the realm first. */
export function standings(realm: Realm, scoreOf: (player: Player) => number) {
  return realm.players
    .map((player) => ({ player, value: scoreOf(player) }))
    .filter(({ value }) => value !== 0)
    .sort((a, b) => b.value - a.value || a.player.id - b.player.id)
    .map((standing, place) => ({ ...standing, rank: place + 1 }));
}

/** The board that a feature has put up with its hook `boards`; an empty one where none has yet. */
export function boardOf({ world, realm }: Player, type: number) {
  const name = RankType[type] as keyof typeof RankType | undefined;
  const scoreOf = world.book.owned.boards[name ?? refuse("ParamError")];
  return scoreOf ? standings(realm, scoreOf) : [];
}

const made = new WeakMap<Realm, Map<number, ReturnType<typeof makeRows>>>();

/**
 * What a board shows, and where everybody stands. It is made once for all who look at it before anything changes, and
 * within a second: some things run out by themselves.
 */
export function rowsOf(player: Player, type: number) {
  const { realm, world } = player;
  const boards = made.get(realm) ?? new Map<number, ReturnType<typeof makeRows>>();
  made.set(realm, boards);
  const known = boards.get(type);
  if (known?.changes === world.changes && known.second === Math.floor(player.now() / SECOND)) return known;
  const rows = makeRows(player, type);
  boards.set(type, rows);
  return rows;
}

function makeRows(player: Player, type: number) {
  const { world } = player;
  const board = boardOf(player, type);
  const shown = player.rows("t_rank").find((row) => row.rankType === type)?.showNum;
  return {
    changes: world.changes,
    second: Math.floor(player.now() / SECOND),
    board,
    rows: board.slice(0, shown).map(rowOf),
  };
}

export function rowOf({ player, value, rank }: ReturnType<typeof standings>[number]): Records["RankRow"] {
  const miniPlayer = profileOf(player);
  return {
    id: player.id,
    name: miniPlayer.name,
    rank,
    value,
    valueStr: `${BigInt(value)}`,
    stage: miniPlayer.stage,
    miniPlayer,
  };
}
