/*
 * Keeps each player's war banner: its level, the points paid towards the next one, and up to three
 * schemes of drawn attributes. Requests reach a scheme through `schemeOf`, which checks that it is
 * unlocked and creates it on first use. Activating fills an empty position, and signing pays to
 * redraw all unlocked entries and feeds the banner's level, which in turn opens positions, schemes
 * and better qualities. Only the selected scheme adds to the player's attributes. `fastForward`
 * writes the same state directly for a player set to a later chapter.
 */
import {
  dice,
  FightAttrType,
  increaseCounter,
  type Player,
  pay,
  raiseCounterTo,
  refuse,
  requireOpen,
  requireValidName,
  rules,
  storedState,
} from "#rules";
import {
  INITIAL_POSITIONS,
  MAX_SCHEME_NAME_LENGTH,
} from "../../../src/GamePackage/Game/Modules/Contract/sharedWithServer";
import { bonusAttributes } from "../../attributesFromBalance";
import { bonusOf, CHAPTERS, opensAt } from "../../balance";

const NAMES = ["方案一", "方案二", "方案三"];

const bannerState = storedState("Contract", () => ({
  level: 1,
  costCount: 0,
  currentSquadId: 1,
  contractData: {} as Record<number, Records["ContractSchemeRecord"]>,
}));

/**
 * Empty for a scheme that hasn't been created yet. Unlike `schemeOf`, it neither checks nor
 * creates anything.
 */
const entriesOf = (player: Player, id: number) =>
  Object.values(bannerState(player).contractData[id]?.data ?? {});

/**
 * Each level row names one scheme and its number of open positions, so a scheme is open once any
 * reached row names it. Scheme 2 first appears in the row of level 6 and is refused at level 5.
 * The lower bound is needed because 0 would pass `lock >= pos`.
 */
function requirePosition(player: Player, id: number, pos: number) {
  requireOpen(player, "Contract", "Contract_ContractNotOpen");
  const reached = player.rows("t_ContractLv").filter(({ level }) => level <= bannerState(player).level);
  if (!(pos >= 1 && reached.some(({ scheme, lock }) => scheme === id && lock >= pos)))
    refuse("Contract_ContractErrorData");
}

/**
 * Returns the stored object itself, so callers change the player's state by writing to it.
 */
function schemeOf(player: Player, id: number) {
  requirePosition(player, id, 1);
  return (bannerState(player).contractData[id] ??= { id, name: NAMES[id - 1], data: {} });
}

/**
 * The banner's level decides only the quality. The attribute is drawn independently, so a scheme
 * can hold the same one twice. With a maximum of 500 and a share of 4001, the value is 200.05,
 * rounded up to 201.
 */
function drawEntry(player: Player, pos: number) {
  const random = dice(player, "Contract");
  const { attrWeight } = player.row("t_ContractLv", bannerState(player).level);
  const { quality } = random.pick(attrWeight, ({ weight }) => weight);
  const { attrId, maxValue } = random.pick(player.rows("t_ContractAttr"), ({ weight }) => weight);
  const { least, most } = player.row("t_ContractColor", quality);
  return {
    pos,
    attrId,
    quality,
    isLock: false,
    value: Math.ceil((maxValue * random.int(least, most)) / 10_000),
  };
}

/**
 * Points paid for drawing attributes raise the banner's level. Draws with locked attributes cost more and count for
 * more, so locking doesn't slow the level down.
 */
function countSigning(player: Player, points: number) {
  const state = bannerState(player);
  const { consume } = player.row("t_ContractLv", state.level);
  // Points above the limit are lost, so one signing raises at most one level: at 950 of 1000,
  // paying 100 gives 1000, then the next level with 0. At the last level the count stays full.
  state.costCount = Math.min(state.costCount + points, consume);
  if (state.costCount === consume && player.tables.t_ContractLv[state.level + 1])
    Object.assign(state, { level: state.level + 1, costCount: 0 });
  increaseCounter(player, "ContractPray");
}

export default rules({
  Login_PlayerDataEx: (player) => ({ contract: bannerState(player) }),

  Contract_Activate(player, { id, pos }) {
    // `schemeOf` checks only position 1, so the requested position needs its own check.
    requirePosition(player, id, pos);
    const contract = schemeOf(player, id);
    if (contract.data[pos]) refuse("Contract_ContractErrorData");
    contract.data[pos] = drawEntry(player, pos);
    return { contract, level: bannerState(player).level };
  },

  Contract_LockAttr(player, { id, pos, isLock = false }) {
    const entry = schemeOf(player, id).data[pos] ?? refuse("Contract_ContractErrorData");
    if (entry.isLock === isLock)
      refuse(isLock ? "Contract_ContractAttrIsLock" : "Contract_ContractAttrIsUnLock");
    // Set before the check, which then counts this entry too and refuses to lock the last open
    // one.
    entry.isLock = isLock;
    if (entriesOf(player, id).every((other) => other.isLock)) refuse("Contract_ContractAttrNotLockAll");
    return { pos, isLock };
  },

  Contract_Sign(player, { id }) {
    const contract = schemeOf(player, id);
    const entries = entriesOf(player, id);
    const unlocked = entries.filter(({ isLock }) => !isLock);
    // Whichever scheme is signed, the first one must have its initial positions filled.
    if (unlocked.length === 0 || entriesOf(player, 1).length < INITIAL_POSITIONS.length)
      refuse("Contract_ContractErrorData");
    // The index is the number of locked entries: five entries with three unlocked cost `cost[2]`.
    const price = player.row("t_ContractConst", 0).cost[entries.length - unlocked.length];
    pay(player, [price], "Contract_Sign");
    increaseCounter(player, "ContractCostCount", price.amount);
    // Drawn before the points are counted, so a level gained by this signing only improves the
    // next one.
    for (const { pos } of unlocked) contract.data[pos] = drawEntry(player, pos);
    countSigning(player, price.amount);
    const { level, costCount } = bannerState(player);
    return { contract, level, costCount };
  },

  Contract_Select(player, { id }) {
    return { currentSquadId: (bannerState(player).currentSquadId = schemeOf(player, id).id) };
  },

  Contract_ChangeName(player, { id, name = "" }) {
    if (/\s/.test(name)) refuse("ParamError");
    schemeOf(player, id).name = requireValidName(name, MAX_SCHEME_NAME_LENGTH);
    return { id, name };
  },

  attributes: (player) =>
    entriesOf(player, bannerState(player).currentSquadId).map(({ attrId: id, value }) => ({ id, value })),
  measures: { ContractPrayLevel: (player) => bannerState(player).level },

  /**
   * Two attributes for attack and two for hit points provide the planned bonus. The first level has room for only one
   * for hit points.
   */
  fastForward(player, { chapter }) {
    if (chapter <= opensAt.contract) return;
    const levels = player.rows("t_ContractLv");
    const { level, lock, consume } = levels.findLast(({ onTime }) => onTime <= chapter) ?? levels[0];
    const maxBonus = player.row("t_ContractAttr", FightAttrType.attackPercent).maxValue;
    const halves = bonusAttributes(Math.floor(Math.min(maxBonus, bonusOf("contract", chapter) / 2)));
    // At most four entries, so a fifth open position stays empty.
    const data = [...halves, ...halves].slice(0, lock).map(({ id: attrId, value }, i) => {
      const share = (10_000 * value) / player.row("t_ContractAttr", attrId).maxValue;
      const colors = player.rows("t_ContractColor");
      // The lowest quality that can reach this share: with limits of 3500 and 4200, a share of
      // 4000 gets the second.
      const quality = colors.find(({ most }) => most >= share)?.quality ?? colors.length;
      return [i + 1, { pos: i + 1, attrId, value, quality, isLock: false }] as const;
    });
    const contractData = { 1: { id: 1, name: NAMES[0], data: Object.fromEntries(data) } };
    const spent = levels.reduce((sum, row) => sum + (row.level < level ? row.consume : 0), 0);
    // Skips the price for one locked entry; `usual` is the price with two locked. If 2500 points
    // were spent at 300 each, the counter becomes 1 + 8 = 9.
    const [plain, , usual] = player.row("t_ContractConst", 0).cost;
    const signings = 1 + Math.floor(spent / usual.amount);
    Object.assign(bannerState(player), {
      level,
      contractData,
      costCount: chapter < CHAPTERS ? plain.amount : consume,
    });
    raiseCounterTo(player, "ContractPray", signings);
  },
});
