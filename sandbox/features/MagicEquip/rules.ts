/*
 * Keeps a player's magic equipment: wearing, strengthening, advancing and breaking down pieces,
 * and the attributes they give. A slot stores its level and the id of the worn piece, while the
 * piece itself lies in the `GodEquipEquiped` bag, so both must change together. `putOn` and
 * `takeOff` do this, and `worn` joins the two again for the other functions. Request handlers
 * often change state before their last check, so a refusal has to undo the whole request.
 */
import {
  BagType,
  byId,
  canPay,
  dice,
  GameResType,
  grant,
  type Item,
  itemsIn,
  meetsConditions,
  mergeAmounts,
  newId,
  type Player,
  pay,
  putInBag,
  refuse,
  requireOpen,
  rules,
  storedState,
  takeFromBag,
} from "#rules";
import { chapterOfStep, opensAt, stepAt } from "../../balance";
import { gainAppearance } from "../Appearance/ownedAppearances";
import { specialKinds } from "../Equip/pieceCreation";
import { lights } from "./lightEffects";
import { codeOf, LEVELS, rankAt, SLOTS } from "./magicEquipmentCatalogue";

type Slot = Records["GodEquipSlot"];

/**
 * Bots and ready-made test players are slightly behind normal progress: chance (of 10,000) that a piece is one rank
 * lower, and maximum number of levels by which a slot is lower.
 */
const BEHIND = { chance: 3000, levels: 1 };

const slots = storedState("MagicEquip", (): Record<number, Slot> => ({}));

/**
 * Creates the slot at level 0 on first use and stores it, so callers can change the returned
 * object directly.
 */
const slotOf = (player: Player, type: number) => (slots(player)[type] ??= { type, strengthenLv: 0 });

/**
 * Leaves out slots without a piece; their levels stay stored but have no effect.
 */
const worn = (player: Player) =>
  Object.values(slots(player)).flatMap((slot) => {
    const piece = itemsIn(player, "GodEquipEquiped").find(({ id }) => id === slot.wearItemId);
    return piece ? [{ slot, piece }] : [];
  });

const wornSlot = (player: Player, type: number) =>
  worn(player).find(({ slot }) => slot.type === type)?.slot ?? refuse("GodEquip_NotWear");

function sendSlots(player: Player, changed: Slot[]) {
  const holeDatas = Object.fromEntries(changed.map((slot) => [slot.type, slot]));
  player.push("GodEquip_UpdateInfo", { godEquip: { holeDatas } });
}

/** A piece that has advanced keeps its special attributes (`before`), and their values don't get lower. */
function roll(player: Player, code: number, before?: Item["specialData"]) {
  const { baseAttr, specialRandom, specialRange } = player.row("t_GodEquip", code);
  const [min, max] = specialRange;
  const random = dice(player, "MagicEquip");
  const kept = before?.specialAttr ?? {};
  // Kept kinds come first, so the `slice` below can't drop them for new ones. With two kept kinds
  // and room for three, at most one of the drawn kinds gets in.
  const kinds = new Set([
    ...Object.values(kept).map(({ id }) => id),
    ...specialKinds(player, specialRandom, random),
  ]);
  return {
    baseAttr: byId(
      baseAttr.map(({ attrId, minVal, maxVal }) => ({ id: attrId, value: random.int(minVal, maxVal) })),
    ),
    specialAttr: byId(
      [...kinds]
        .slice(0, specialRandom)
        .map((id) => ({ id, value: Math.max(kept[id]?.value ?? 0, random.int(min, max)) })),
    ),
  };
}

/** The caller must have removed the old one. */
function putOn(player: Player, piece: Item, reason: "GodEquip_Wear" | "GodEquip_UpLevel") {
  const slot = slotFor(player, piece);
  // The slot needs the id that `putInBag` returns, not the one the piece had before.
  slot.wearItemId = putInBag(player, "GodEquipEquiped", piece, reason).id;
  // Must follow `putInBag`, so that the client has the piece in its bag before a slot refers to
  // it.
  sendSlots(player, [slot]);
  gainLights(player);
}

const slotFor = (player: Player, { code }: Item) =>
  slotOf(player, player.row("t_item", code).effect ?? refuse("ItemConfigCheckError"));

function takeOff(player: Player, slot: Slot, reason: "GodEquip_Wear" | "GodEquip_UnWear") {
  if (slot.wearItemId)
    putInBag(player, "GodEquip", takeFromBag(player, "GodEquipEquiped", slot.wearItemId, reason), reason);
  // The level stays, because it belongs to the slot and also counts for the next piece.
  delete slot.wearItemId;
}

function gainLights(player: Player) {
  // Stage of the worn piece by slot type, read from the item row.
  const stages = new Map(
    worn(player).map(({ slot, piece }) => [slot.type, Number(player.row("t_item", piece.code).effectStr)]),
  );
  // A light with a slot needs that one piece, the others need all slots. Nine pieces of stage 3
  // and one of stage 1 earn just the first stage's set light. Nothing is withdrawn when a piece is
  // taken off.
  for (const { look, stage, slot } of lights)
    if ((slot ? [slot] : SLOTS).every((type) => (stages.get(type) ?? 0) >= stage))
      gainAppearance(player, look.type, look.id);
}

/**
 * Undefined at the highest level, which is how `strengthen` recognizes a finished slot.
 */
const nextLevel = (player: Player, { type, strengthenLv = 0 }: Slot) =>
  player.row("t_GodEquipStrengthen", type)[strengthenLv + 1];

/** Raises the lowest of the chosen slots by a level, up to `times` times. */
function strengthen(player: Player, chosen: Slot[], times: number) {
  const costs = [];
  for (let done = 0; done < times; done++) {
    // Chosen anew in each round, since the last one changed a level. Levels 4, 3, 3 become 4, 4,
    // 3, then 4, 4, 4. On a tie the earlier slot wins, and `filter` makes a copy, so `chosen`
    // keeps its order.
    const [lowest] = chosen
      .filter((slot) => nextLevel(player, slot))
      .sort((a, b) => (a.strengthenLv ?? 0) - (b.strengthenLv ?? 0));
    if (!lowest) break;
    const { level, cost } = nextLevel(player, lowest);
    // Don't check the price of the first level here: if the player has too little dust, the payment below reports it.
    if (done > 0 && !canPay(player, [...costs, ...cost])) break;
    // Costs add up over the rounds and are paid once at the end, so `canPay` has to look at the
    // whole sum.
    costs.push(...cost);
    lowest.strengthenLv = level;
  }
  // No costs means that no round found a level to raise: either all chosen slots are at their
  // maximum or none was chosen.
  if (costs.length === 0) refuse(chosen.length > 0 ? "GodEquip_GodEquipMax" : "GodEquip_NotWear");
  pay(player, costs, times > 1 ? "GodEquip_OneKeyStrengthen" : "GodEquip_Strengthen");
  sendSlots(player, chosen);
}

function strengtheningOf(player: Player, code: number, level = 0) {
  const units = player.tables.t_GodEquipAttrGroup[level] ?? [];
  // With a `multiple` of 33 and a unit of 5, the slot's level adds 165. Level 0 has no units and
  // adds 0.
  return player.row("t_GodEquip", code).baseAttr.map(({ attrId, multiple }) => ({
    id: attrId,
    value: multiple * (units.find((unit) => unit.attrId === attrId)?.value[0] ?? 0),
  }));
}

export default rules({
  Login_PlayerDataEx: (player) => ({ godEquip: { holeDatas: slots(player) } }),

  GodEquip_Wear(player, { itemId }) {
    requireOpen(player, "GodEquip");
    const piece = takeFromBag(player, "GodEquip", itemId, "GodEquip_Wear");
    if (!meetsConditions(player, player.row("t_GodEquip", piece.code))) refuse("RoleLevelError");
    // The old piece must leave before `putOn` overwrites `wearItemId`, or it would stay in the bag
    // of worn pieces without a slot.
    takeOff(player, slotFor(player, piece), "GodEquip_Wear");
    putOn(player, piece, "GodEquip_Wear");
    return {};
  },

  GodEquip_UnWear(player, { partType }) {
    const slot = wornSlot(player, partType);
    takeOff(player, slot, "GodEquip_UnWear");
    sendSlots(player, [slot]);
    return {};
  },

  GodEquip_Strengthen(player, { partType }) {
    requireOpen(player, "GodEquip");
    const all = worn(player).map(({ slot }) => slot);
    // Part 0 stands for all worn slots. `Infinity` is no endless loop: it ends when the dust or
    // the levels run out.
    if (partType === 0) strengthen(player, all, Infinity);
    else strengthen(player, [wornSlot(player, partType)], 1);
    return {};
  },

  Bag_UpLevel(player, { bagType, itemId, materialIds = [] }) {
    requireOpen(player, "GodEquip");
    if (bagType !== BagType.GodEquip && bagType !== BagType.GodEquipEquiped) refuse("ParamError");
    // Taken out before the materials, so a request that names the piece as its own material no
    // longer finds it.
    const piece = takeFromBag(player, bagType, itemId, "GodEquip_UpLevel");
    const { nextId, upLevelNum } = player.row("t_GodEquip", piece.code);
    if (!nextId) refuse("GodEquip_GodEquipMax");
    // `upLevelNum` includes the piece itself, so 2 means one material.
    if (materialIds.length !== upLevelNum - 1) refuse("ParamError");
    for (const id of materialIds)
      if (takeFromBag(player, "GodEquip", id, "GodEquip_UpLevel").code !== piece.code) refuse("ParamError");
    // The copy keeps the `uuid`, so it's still the same piece to the player.
    const advanced = { ...piece, code: nextId, specialData: roll(player, nextId, piece.specialData) };
    // A piece in the bag may advance beyond the player's level; a worn one must be wearable at its
    // new rank.
    if (bagType === BagType.GodEquip) putInBag(player, bagType, advanced, "GodEquip_UpLevel");
    else if (meetsConditions(player, player.row("t_GodEquip", nextId)))
      putOn(player, advanced, "GodEquip_UpLevel");
    else refuse("RoleLevelError");
    return {};
  },

  Bag_Decompose(player, { bagType, itemIds }) {
    requireOpen(player, "GodEquipBreakDown");
    if (bagType !== BagType.GodEquip || !itemIds?.length) refuse("ParamError");
    // Pieces are taken one by one, so an id that occurs twice is refused the second time.
    const pieces = itemIds.map((id) => takeFromBag(player, bagType, id, "GodEquip_Decompose"));
    const dust = pieces.flatMap(({ code }) => player.row("t_GodEquip", code).decompose);
    return { reward: grant(player, mergeAmounts(dust), "GodEquip_Decompose") };
  },

  items: { GodEquip: { roll: (player, { code }) => roll(player, code) } },

  attributes: (player) =>
    worn(player).flatMap(({ slot, piece: { code, specialData } }) => [
      ...Object.values(specialData?.baseAttr ?? {}),
      ...Object.values(specialData?.specialAttr ?? {}),
      ...strengtheningOf(player, code, slot.strengthenLv),
    ]),

  profile: (player) => ({
    godEquip: Object.fromEntries(
      worn(player).map(({ slot: { type, strengthenLv }, piece: { code, specialData } }) => [
        type,
        { type, strengthenLv, code, specialData },
      ]),
    ),
  }),

  fastForward(player, { chapter }) {
    // Before the feature opens, nothing is worn or changed.
    if (chapter < opensAt.magicEquipment) return;
    const random = dice(player, "MagicEquip");
    const level = stepAt(chapterOfStep("magicEquipment", LEVELS), LEVELS, chapter);
    // The former pieces are discarded here, not returned to the bag as `takeOff` would do.
    for (const { piece } of worn(player)) takeFromBag(player, "GodEquipEquiped", piece.id, "GodEquip_Wear");
    for (const type of SLOTS) {
      // If rank 7 is normal, the piece gets rank 6 in 30% of cases. Rank 1 is the minimum.
      const code = codeOf(type, Math.max(1, rankAt(chapter) - Number(random.happens(BEHIND.chance))));
      const uuid = `${player.id}-${newId(player)}`;
      // Set before `putOn`, which sends the slot to the client.
      slotOf(player, type).strengthenLv = Math.max(0, level - random.int(0, BEHIND.levels));
      const piece = { id: 0, type: GameResType.Item, code, amount: 1, uuid, specialData: roll(player, code) };
      putOn(player, piece, "GodEquip_Wear");
    }
  },
});
