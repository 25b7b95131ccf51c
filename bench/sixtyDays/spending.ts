/** Spends what the player has earned, except diamonds. */
import { SummonTimesType as Batch, FightAttrType, GameResType, SummonType } from "#rules";
import { SUMMON_BATCHES, TRAINED_ATTRIBUTES, trainingLengthOf, trainingLevelAt } from "../../sandbox/balance";
import { goods } from "../../sandbox/currenciesAndMaterials";
import { trainedLevel } from "../../sandbox/features/PlayerRole/training";
import { nextLevelOf, researchState } from "../../sandbox/features/Research/researchState";
import { KINDS } from "../../sandbox/features/Summon/kinds";
import { inlaidSpirits, ownedSpirits } from "../../sandbox/features/WarriorSpirit/ownedSpirits";
import { PINK, RED } from "../../sandbox/features/WarriorSpirit/spirits";
import type { HeadlessPlayer } from "./HeadlessPlayer";

/** All attributes side by side, each up to the level that is planned for `chapter`. */
export function train(me: HeadlessPlayer, chapter: number) {
  // Climbs towards the plan in steps of half a chapter, so that no attribute takes everything
  // before the others get their turn. At chapter 30 it begins with the levels planned for chapter
  // 10, then 10.5, and so on.
  for (let due = Math.max(0, me.chapter - 20); due <= chapter; due += 0.5)
    for (const name of TRAINED_ATTRIBUTES) {
      const id = FightAttrType[name];
      // A refusal ends only this attribute's turn. The next ones are still tried.
      while (trainedLevel(me.player, id) < trainingLevelAt(trainingLengthOf(name), due))
        if (!me.tryRequest("Role_AttrLevelUp", { id, level: 1 })) break;
    }
}

export function summon(me: HeadlessPlayer) {
  for (const { type, ticket } of KINDS) {
    // Decided once per kind, before any ticket is spent. From chapter 15 on, small amounts are
    // saved up for the larger batch instead.
    const isFew = me.ownedAmount(ticket) < SUMMON_BATCHES[Batch.Two].tickets && me.chapter < 15;
    const id = type === SummonType.GodEquip ? Batch.Four : isFew ? Batch.One : Batch.Two;
    // Tickets that don't fill a batch are left over for a later visit.
    while (
      me.ownedAmount(goods[ticket].code) >= SUMMON_BATCHES[id].tickets &&
      me.tryRequest("Summon_Summon", { type, id })
    );
  }
  me.tryRequest("Skill_LevelUpBatch", {});
  me.tryRequest("Pet_LevelUpBatch", {});
  for (const { id } of me.player.rows("t_Wiki")) me.tryRequest("Wiki_LevelUp", { id });
  me.repeatUntilRefused("Wiki_ChordLevelUp", {});
}

export function raiseHeroes(me: HeadlessPlayer) {
  const { player } = me;
  const careerId = me.loginData().career?.careerId ?? 0;
  // Takes the first of the careers that follow the present one.
  me.tryRequest("Career_Transfer", { id: player.row("t_Career", careerId).next[0] ?? 0 });
  for (const { id } of player.rows("t_Hero")) me.repeatUntilRefused("Role_StageUp", { id });
  // A reserve, so that raising levels doesn't use up the pills for stages: levels are bought only
  // while more than the first cost of the last stage in the table is owned.
  const forStages = player.rows("t_HeroStage").at(-1)?.costItem[0].amount ?? 0;
  while (
    me.ownedAmount("heroPills") > forStages &&
    me.tryRequest("Role_LevelUp", { id: player.rows("t_Hero")[0].id })
  );
  for (const id of Object.keys(player.tables.Fashionable))
    me.repeatUntilRefused("Fashionable_LevelUp", { id: Number(id) });
  for (const { type, id, itemId } of player.rows("t_AppearanceActive").flatMap((rows) => Object.values(rows)))
    if (itemId && me.ownedAmount(itemId) > 0)
      me.tryRequest("Appearance_ActiveAppearance", { appearanceType: type, appearanceId: id });
}

/**
 * Only the talents that are planned for up to three chapters ahead: more would take stamina from the furnace, and
 * essence from the meridian points.
 */
export function learn(me: HeadlessPlayer) {
  const known = me.loginData().talent?.talentData ?? {};
  // A talent that isn't known yet has no level, which differs from `levelMax`, so it is tried too.
  // Completed ones are passed over.
  for (const { talentId: id, onTime, levelMax } of me.player.rows("t_TalentAttr"))
    if (onTime <= me.chapter + 3 && known[id]?.level !== levelMax)
      me.repeatUntilRefused("Talent_LevelUp", { id });
  // The second request is sent only when the first is refused, and the loop ends when both are.
  while (
    me.tryRequest("PullThrough_Update", { oneKey: true }) ||
    me.tryRequest("PullThrough_PullThrough", {})
  );
  me.tryRequest("InternalDan_OneKeyTake", {});
}

/** One after another, each completed at once with items while there are enough. */
export function research(me: HeadlessPlayer) {
  const { player } = me;
  for (;;) {
    const { levels, running } = researchState(player);
    const next = player.rows("t_Research").find(({ id }) => nextLevelOf(player, id, levels));
    // Research that is already running goes straight to being shortened. Otherwise the first one
    // in table order with a level left is started.
    if (!running && !(next && me.tryRequest("Research_Research", { id: next.id }))) return;
    // The state is read again, because the research may have started just now. `sec` is compared
    // with the clock in seconds, and the rest is rounded up to minutes: 90 seconds need 2.
    const amount = Math.ceil(((researchState(player).running?.sec ?? 0) - player.now() / 1000) / 60);
    // When this is refused, the research simply keeps running, and nothing else can start
    // meanwhile.
    if (!me.tryRequest("Research_ReduceTime", { opType: 2, type: GameResType.Item, amount })) return;
  }
}

export function raiseCompanions(me: HeadlessPlayer) {
  const { player } = me;
  for (const kind of ["Mount", "HiddenWeapons", "Back"] as const) {
    me.repeatUntilRefused(`${kind}_LevelUp`, { auto: true });
    // The keys of a table are strings, but the requests take numbers. Mounts use a request with a
    // different name from the other two kinds.
    for (const id of Object.keys(player.tables[`t_${kind}SeniorAttr`]))
      me.repeatUntilRefused(kind === "Mount" ? "Mount_StarUpSenior" : `${kind}_StarUp`, { id: Number(id) });
  }
  me.tryRequest("Mount_Infusion", { auto: true });
}

/**
 * Always buys the cheapest step next, either an upgrade or a new treasure. `owned` is kept up to
 * date here after each success, because the prices and the number of treasures depend on it.
 */
export function raiseTreasures(me: HeadlessPlayer) {
  const owned = Object.values(me.loginData().collection?.collectionData ?? {});
  // A level without a cost counts as infinitely expensive, so such a treasure sorts behind those
  // that can still be upgraded.
  const price = ({ id, level }: (typeof owned)[number]) =>
    me.player.row("t_CollectionUpdata", me.player.row("t_CollectionSkill", id).MainType)[level].cost[0]
      ?.amount ?? Number.POSITIVE_INFINITY;
  for (;;) {
    const [cheapest] = owned.sort((a, b) => price(a) - price(b));
    // Looked up by the number that the next treasure would have. Without such a row only upgrades
    // remain. If the cheapest upgrade costs 50, a new treasure is bought for up to 300.
    const findPrice = me.player.tables.t_CollectionWeight[owned.length + 1]?.cost[0].amount;
    // A new treasure is worth six upgrades.
    if (findPrice && (!cheapest || findPrice <= 6 * price(cheapest))) {
      const found = me.tryRequest("Collection_getCollection", {})?.collection;
      if (!found) return;
      owned.push(found);
    } else if (me.tryRequest("Collection_LevelUp", { id: cheapest.id })) cheapest.level++;
    else return;
  }
}

/** Keeps up to two good attributes each for attack and HP, and rerolls the others. */
export function rerollWarBanner(me: HeadlessPlayer) {
  const id = 1;
  for (const pos of [1, 2, 3, 4, 5]) me.tryRequest("Contract_Activate", { id, pos });
  const { contractData, level = 1 } = me.loginData().contract ?? {};
  let lines = Object.values(contractData?.[id]?.data ?? {});
  const { attrWeight } = me.player.row("t_ContractLv", level);
  // The quality with the greatest weight at this level. Lines may be one below it and still be
  // worth keeping.
  const usual = attrWeight.toSorted((a, b) => b.weight - a.weight)[0].quality;
  while (lines.length > 0) {
    // For each of the two attributes the highest values win: of 8, 5 and 3, the 3 is rerolled.
    const kept = [FightAttrType.attackPercent, FightAttrType.hpPercent].flatMap((attribute) =>
      lines
        .filter(({ attrId, quality }) => attrId === attribute && quality >= usual - 1)
        .sort((a, b) => b.value - a.value)
        .slice(0, 2),
    );
    // At least one line must stay unlocked, or there would be nothing to reroll. The last one in
    // the list is given up.
    if (kept.length === lines.length) kept.pop();
    // Lines to give up come first, so old locks are released before new ones are set. Lines whose
    // lock is already right need no request.
    for (const line of lines.toSorted((a, b) => Number(kept.includes(a)) - Number(kept.includes(b))))
      if (line.isLock !== kept.includes(line))
        me.tryRequest("Contract_LockAttr", { id, pos: line.pos, isLock: !line.isLock });
    // Rerolling goes on until it is refused, not until the lines are good enough.
    const signed = me.tryRequest("Contract_Sign", { id })?.contract?.data;
    if (!signed) return;
    lines = Object.values(signed);
  }
}

/**
 * Equips the best spirit of each school, merges spare red ones, dismantles most others, and upgrades the equipped ones.
 */
export function manageSpirits(me: HeadlessPlayer) {
  const { player } = me;
  while (me.ownedAmount("wishItems") > 0 && me.tryRequest("WarriorSpirit_WarriorSpiritWish", { times: 1 }));
  // Computed at each call, because equipping, merging and dismantling change which spirits are
  // spare.
  const spare = () => {
    const worn = inlaidSpirits(player).map(({ uuid }) => uuid);
    return ownedSpirits(player).filter(({ uuid }) => !worn.includes(uuid));
  };
  const inlay = () => {
    // Best quality first, so that a place isn't filled with a weaker spirit only to be replaced
    // right after.
    for (const { uuid, code, quality } of spare().sort((a, b) => b.quality - a.quality)) {
      const worn = inlaidSpirits(player);
      const rival = worn.find(({ mutuallyExclusive }) => mutuallyExclusive.includes(code));
      // A spirit that excludes a worn one can only take its place. Without such a rival it goes to
      // the next position: with three worn, to 4.
      const pos = rival?.pos ?? worn.length + 1;
      // Equal quality doesn't replace the worn one.
      if (quality > (rival?.quality ?? 0)) me.tryRequest("WarriorSpirit_EquipWarriorSpirit", { uuid, pos });
    }
  };
  const reds = () => spare().flatMap(({ uuid, quality }) => (quality === RED ? uuid : []));
  inlay();
  // Each merge uses four spare reds. Its result may beat a worn spirit, so equipping follows
  // before the reds are counted again.
  while (
    reds().length >= 4 &&
    me.tryRequest("WarriorSpirit_WarriorSpiritBlend", { type: 1, uuids: reds().slice(0, 4) })
  )
    inlay();
  // Spare reds of level 1 stay, as material for later merges. Worn spirits aren't in this list.
  const uuids = spare().flatMap(({ uuid, quality, level }) =>
    quality < RED || quality === PINK || level > 1 ? uuid : [],
  );
  me.tryRequest("WarriorSpirit_WarriorSpiritResolve", { uuids });
  // Choosing the lowest level again before each upgrade keeps the equipped spirits close together.
  const lowest = () => inlaidSpirits(player).sort((a, b) => a.level - b.level)[0]?.uuid ?? "";
  while (me.tryRequest("WarriorSpirit_LevelUp", { uuid: lowest() }));
}
