/*
 * Keeps a player's treasures and loadouts and answers the client's requests about them. The stored
 * state holds owned treasures by id, loadouts by number and the number of the current loadout.
 * Requests that cost something check first, then pay, and only then change the state. Treasures
 * come from paid finds, received items or `fastForward`, and all three ways go through
 * `addTreasure`. Owned treasures give attributes whether equipped or not.
 */
import {
  byId,
  dice,
  itemAmount,
  type Player,
  pay,
  refuse,
  requireOpen,
  requireValidName,
  rules,
  storedState,
} from "#rules";
import { MAX_PLAN_NAME_LENGTH } from "../../../src/GamePackage/Game/SkillsAndPets/sharedWithServer";
import { oneTo } from "../../balance";
import { PLANS, type Plan } from "../SkillsAndPets/LevelsAndPlans";
import { plannedTreasures } from "./treasures";

type Treasure = Tables["t_CollectionSkill"];

/**
 * The client puts a newly found treasure into this loadout, and also equips it at once. So the treasure only gets a
 * free slot while this loadout is the current one.
 */
const FIRST_PLAN = 1;
/** Each quality is this many times rarer than the one below. */
const RARER = 3;

/**
 * All loadouts exist from the start, because the client's request for a new loadout doesn't say which number it has.
 */
const collectionState = storedState("Collection", () => ({
  owned: {} as Record<number, Records["CollectionRecord"]>,
  plans: Object.fromEntries(oneTo(PLANS).map((id): [number, Plan] => [id, { id, squads: {} }])),
  current: FIRST_PLAN,
}));

const qualityOf = (player: Player, { itemId }: Treasure) => player.row("t_item", itemId).color;
const ownedOf = (player: Player, id: number) =>
  collectionState(player).owned[id] ?? refuse("Collection_CollectionNotGet");
const planOf = (player: Player, id: number) =>
  collectionState(player).plans[id] ?? refuse("Collection_CollectionSquadsNotFound");

/**
 * Rows are found by treasure type and then by level. The cost in the row of a level is that of
 * leaving it for the next.
 */
const levelRow = (player: Player, { id, level }: Records["CollectionRecord"]) =>
  player.tables.t_CollectionUpdata[player.row("t_CollectionSkill", id).MainType]?.[level] ??
  refuse("ParamError");

/**
 * Replaces any existing entry, level included, so a caller that must not reset a treasure has to
 * check ownership first.
 */
const addTreasure = (player: Player, { id }: Treasure, level = 1) =>
  (collectionState(player).owned[id] = { id, level });

/**
 * Writes to the first loadout whichever is current, and replaces what stood in the slot.
 */
function place(player: Player, { id, MainType: pos }: Treasure) {
  planOf(player, FIRST_PLAN).squads[pos] = { id, pos };
  return pos;
}

export default rules({
  Login_PlayerDataEx(player) {
    const { owned, plans, current } = collectionState(player);
    return {
      collection: {
        collectionEquip: plans[current].squads,
        collectionData: owned,
        collectionSquads: plans,
        currentSquadId: current,
      },
    };
  },

  Collection_getCollection(player) {
    requireOpen(player, "Collection");
    const { owned, plans, current } = collectionState(player);
    const missing = player.rows("t_CollectionSkill").filter(({ id }) => !owned[id]);
    if (missing.length === 0) refuse("Collection_CollectionMaxNum");
    // Rows are numbered by find: who owns 3 treasures pays the cost in row 4. The count must be
    // taken before the new treasure is added.
    pay(player, player.row("t_CollectionWeight", Object.keys(owned).length + 1).cost, "Collection_Get");
    const rarest = Math.max(...missing.map((row) => qualityOf(player, row)));
    // Weights are relative to the rarest treasure still missing, which gets 1. With qualities 2, 3
    // and 5 missing, the weights are 27, 9 and 1.
    const found = dice(player, "Collection").pick(
      missing,
      (row) => RARER ** (rarest - qualityOf(player, row)),
    );
    const isFree = current === FIRST_PLAN && !plans[current].squads[found.MainType];
    return { collection: addTreasure(player, found), pos: isFree ? place(player, found) : undefined };
  },

  Collection_LevelUp(player, { id }) {
    requireOpen(player, "Collection");
    const collection = ownedOf(player, id);
    // This check must precede the payment, because the row of the highest level has an empty cost.
    if (collection.level >= player.row("t_CollectionSkill", id).maxLevel)
      refuse("Collection_CollectionMaxLevel");
    pay(player, levelRow(player, collection).cost, "Collection_LevelUp");
    collection.level++;
    return { collection };
  },

  Collection_CollectionSquadEquip(player, { id }) {
    requireOpen(player, "Collection");
    collectionState(player).current = planOf(player, id).id;
    return { currentSquadId: id };
  },

  Collection_UpdateCollectionSquad(player, { oldId, squads: sent }) {
    requireOpen(player, "Collection");
    const { id, name, squads = {} } = sent ?? refuse("ParamError");
    // Number 0 stands for a request for an additional loadout, which is refused since all of them
    // exist already.
    if (!oldId) refuse("Collection_CollectionSquadsFull");
    if (planOf(player, oldId).id !== id) refuse("Collection_CollectionSquadsReplaceError");
    if (name) requireValidName(name, MAX_PLAN_NAME_LENGTH);
    // Each entry must name an owned treasure whose type equals the slot it claims.
    for (const entry of Object.values(squads))
      if (player.row("t_CollectionSkill", ownedOf(player, entry.id).id).MainType !== entry.pos)
        refuse("Collection_CollectionSquadsReplaceError");
    // The loadout is replaced as a whole; a name that isn't sent is not carried over from the old
    // one.
    return { squads: (collectionState(player).plans[id] = { id, name, squads }) };
  },

  attributes: (player) =>
    Object.values(collectionState(player).owned).flatMap((one) => levelRow(player, one).ownAtt),

  measures: {
    ColletionLevelCount: (player) =>
      Object.values(collectionState(player).owned).reduce((sum, { level }) => sum + level, 0),
  },

  profile(player) {
    const { owned, current } = collectionState(player);
    const { squads = {} } = planOf(player, current);
    return {
      collectionEquip: squads,
      collections: byId(Object.values(squads).map(({ id }) => owned[id])),
    };
  },

  items: {
    Colletion: {
      // The item is used up and becomes an owned treasure at level 1. If the treasure is owned
      // already, nothing is taken and its level stays.
      received(player, { code }) {
        const row = player.rows("t_CollectionSkill").find(({ itemId }) => itemId === code);
        if (!row || collectionState(player).owned[row.id]) return;
        pay(player, [itemAmount(code)], "Collection_Get");
        player.push("Collect_ActivateCollect", { collect: addTreasure(player, row) });
      },
    },
  },

  /** The best treasure of each type comes last, so it stays equipped. */
  fastForward(player, { chapter }) {
    const { found, level } = plannedTreasures(chapter);
    // Within a type, higher quality sorts later and overwrites the slot. Across types the order is
    // mixed: quality 2 of type 6 gives 14, after quality 3 of type 1 with 13.
    const sortValue = (row: Treasure) => 4 * qualityOf(player, row) + row.MainType;
    const inOrder = player.rows("t_CollectionSkill").toSorted((a, b) => sortValue(a) - sortValue(b));
    for (const row of inOrder.slice(0, found)) {
      addTreasure(player, row, level);
      place(player, row);
    }
  },
});
