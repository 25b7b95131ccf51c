/*
 * Answers the mount messages and adds the mounts' share to login data, attributes, measures and
 * profile. Wearing, levels and stars are left to the shared `CompanionRules`, set up here with the
 * mounts' tables and refusals. Taming is handled here: the sum of the three slot levels decides
 * price and chance, while each slot's own level decides its attribute.
 */
import { canPay, dice, itemAmount, type Player, pay, refuse, rules, storedState } from "#rules";
import { chapterOfStep, oneTo, stepAt, TAMING } from "../../balance";
import { CompanionRules } from "../Companion/CompanionRules";
import { mounts } from "./mountCatalogue";

const mountRules = new CompanionRules(mounts, {
  module: "Mount",
  models: "t_MountsModel",
  levels: "t_MountLevel",
  stars: "t_MountSeniorAttr",
  paidFor: { level: "Mount_LevelUp", star: "Mount_SeniorMountStarUp" },
  refusals: {
    closed: "Mount_MountNotOpen",
    invalid: "Mount_DataError",
    lastLevel: "Mount_MountLevelMax",
    lastStar: "Mount_SeniorMountStarMax",
    notOwned: "Mount_SeniorMountNotActivate",
    worn: "Mount_MountHadEquip",
  },
  traitNeedsWearing: false,
});

export const ownedMounts = (player: Player) => mountRules.owned(player);

/**
 * By slot. A slot has no entry until it is first raised, and `slotLevel` counts it as 0.
 */
const infusion = storedState("Mount.infusion", (): Record<number, Records["InfusionSlot"]> => ({}));

const SLOTS = [1, 2, 3] as const;
/**
 * Levels by which a taming slot (one of three attributes) may be above the lowest one. Taming raises a random slot, so
 * without this limit luck would matter too much.
 */
const MAX_LEAD = 2;

const slotLevel = (player: Player, slot: number) => infusion(player)[slot]?.level ?? 0;
const totalTamingLevel = (player: Player) => SLOTS.reduce((sum, slot) => sum + slotLevel(player, slot), 0);

/**
 * Undefined if no row follows the current total, which ends taming. That next row is only looked
 * up to see if it exists: price and chance come from the row of the current total, or from row 1
 * while the total is 0.
 */
function tamingAttempt(player: Player) {
  const total = totalTamingLevel(player);
  if (!player.tables.t_MountInfusion[total + 1]) return undefined;
  const { consum, success } = player.row("t_MountInfusion", Math.max(1, total));
  return { success, price: [itemAmount(player.row("t_MountConst", 0).infusionItem, consum)] };
}

/**
 * Each slot that may rise has the same chance. With levels 4, 2 and 2 the limit is 2 + 2 = 4, so
 * the first slot, which would reach 5, has to wait for the others.
 */
function raiseASlot(player: Player) {
  const lowest = Math.min(...SLOTS.map((slot) => slotLevel(player, slot)));
  const open = SLOTS.map((id) => ({ id, level: slotLevel(player, id) + 1 })).filter(
    ({ level }) => level <= lowest + MAX_LEAD && player.tables.t_MountInfusionAttr[level],
  );
  const raised = dice(player, "Mount").pick(open, () => 1);
  infusion(player)[raised.id] = raised;
}

export default rules({
  Login_PlayerDataEx: (player) => ({
    mount: { ...mountRules.loginData(player), infusion: infusion(player) },
  }),

  Mount_Equip: (player, body) => mountRules.wear(player, body),
  Mount_LevelUp: (player, body) => mountRules.levelUp(player, body),
  Mount_StarUpSenior: (player, body) => mountRules.starUp(player, body),

  // Shares `wear` with `Mount_Equip`, but lets only ids from the senior table through.
  Mount_EquipSenior(player, body) {
    if (!player.tables.t_MountSeniorAttr[body.id]) refuse("Mount_DataError");
    return mountRules.wear(player, body);
  },

  Mount_Infusion(player, { auto }) {
    mountRules.requireOpen(player);
    const before = totalTamingLevel(player);
    let attempt: ReturnType<typeof tamingAttempt> = tamingAttempt(player) ?? refuse("Mount_InfusionLevelMax");
    do {
      // Paid before the dice are thrown, so a failed attempt costs the same as a successful one.
      pay(player, attempt.price, "Mount_Infusion");
      if (dice(player, "Mount").happens(attempt.success)) raiseASlot(player);
      // Computed again after each attempt, because a raised slot changes the total and with it the
      // price and the chance.
      attempt = tamingAttempt(player);
    } while (auto && attempt && canPay(player, attempt.price));
    return totalTamingLevel(player) > before ? { infusion: infusion(player) } : {};
  },

  attributes: (player) => [
    ...mountRules.attributes(player),
    ...SLOTS.flatMap(
      (slot) => player.tables.t_MountInfusionAttr[slotLevel(player, slot)]?.[`att${slot}`] ?? [],
    ),
  ],

  measures: { MountLevel: (player) => mountRules.levelOf(player) },

  profile: (player) => ({ useAppearance: mountRules.look(player) }),

  fastForward(player, { chapter }) {
    mountRules.prepare(player, chapter);
    const total = stepAt(chapterOfStep("mount", TAMING.steps), TAMING.steps, chapter);
    // Deals the total out in turns, so that no slot leads by more than one level. With three
    // slots, a total of 7 gives 3, 2 and 2. A total below the number of slots creates only that
    // many entries, each of level 1.
    for (const id of oneTo(Math.min(total, TAMING.slots)))
      infusion(player)[id] = { id, level: Math.ceil((total + 1 - id) / TAMING.slots) };
  },
});
