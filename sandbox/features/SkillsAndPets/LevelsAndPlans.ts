/*
 * Keeps, for each player, the levels of one roster of skills or pets and the loadouts built from
 * it. What differs between rosters comes in through the options: the rows, the costs, the counter
 * and the error names. The stored state maps ids to levels, where a missing level means not owned,
 * and holds the plans and the current plan's number. Both ways of raising go through `upgrade`,
 * which pays before it writes the level and the counter. Changes to loadouts are checked against
 * open slots and owned ids before they are stored.
 */
import {
  byId,
  type CounterName,
  type ErrorName,
  increaseCounter,
  isIntegerWithin,
  isOpen,
  itemAmount,
  type ModuleName,
  ownedAmount,
  type Player,
  pay,
  type Reason,
  raiseCounterTo,
  refuse,
  requireOpen,
  requireValidName,
  storedState,
} from "#rules";
import { MAX_PLAN_NAME_LENGTH } from "../../../src/GamePackage/Game/SkillsAndPets/sharedWithServer";
import { drawnByQuality, oneTo, type SummonTicket } from "../../balance";

/**
 * `updatePlan` fills in empty `squads` when the sent record has none, so readers of a stored plan
 * can index them without a check.
 */
export type Plan = Records["SquadRecord"] & { squads: Record<number, Records["SquadEntry"]> };
type Levelled = { id: number; level: number };

/**
 * Positions run from 0 to SLOTS - 1, while plan ids run from 1 to PLANS.
 */
export const SLOTS = 5;
export const PLANS = 3;

interface RosterOptions<Row> {
  module: ModuleName;
  ticket: SummonTicket;
  /** Each slot is unlocked as a module of its own, with consecutive ids. This is the first. */
  firstSlotModule: number;
  /**
   * The order matters to `prepare`: among rows of equal quality, earlier ones get the leftover
   * summons and later ones are placed first.
   */
  rows(player: Player): readonly Row[];
  /** Fragments for the next level; undefined at the highest. */
  costAt(player: Player, level: number): number | undefined;
  /** Counts the levels gained, for tasks. */
  counter: CounterName;
  reasons: Record<"activate" | "raise" | "raiseAll", Reason>;
  refusals: Record<
    | "notOwned"
    | "highestLevel"
    | "fewFragments"
    | "placedAlready"
    | "slotClosed"
    | "twiceInPlan"
    | "tooManyPlans"
    | "wrongPlan"
    | "noSuchPlan",
    ErrorName
  >;
}

/** Fragments raise levels; loadouts define which skills or pets fight. */
export class LevelsAndPlans<Row extends { id: number; itemId: number; quality: number; maxLevel?: number }> {
  /**
   * Methods write straight into the object that this returns, so it has to be the player's live
   * state.
   */
  private readonly state;

  constructor(private readonly options: RosterOptions<Row>) {
    // A new state points at plan 1 while `plans` is still empty. `lineUp` tolerates that, and
    // `currentPlan` creates the plan on first use.
    this.state = storedState(options.module, () => ({
      levels: {} as Partial<Record<number, number>>,
      plans: {} as Record<number, Plan>,
      current: 1,
    }));
  }

  owned(player: Player) {
    const { levels } = this.state(player);
    return this.options.rows(player).flatMap((row) => {
      const level = levels[row.id];
      return level ? [{ ...row, level }] : [];
    });
  }

  /** By slot. */
  lineUp(player: Player) {
    const { plans, current } = this.state(player);
    const placed = Object.values(plans[current]?.squads ?? {});
    return Object.fromEntries(
      placed.map(({ pos, id }) => [pos, { pos, id, level: this.levelOf(player, id) }]),
    );
  }

  /**
   * 0 stands for not owned, and callers test the result for truth.
   */
  levelOf(player: Player, id: number) {
    return this.state(player).levels[id] ?? 0;
  }

  countOfQuality(player: Player, minQuality: number) {
    return this.owned(player).filter(({ quality }) => quality >= minQuality).length;
  }

  loginData(player: Player) {
    const { plans, current } = this.state(player);
    return { records: byId(this.owned(player).map(({ id, level }) => ({ id, level }))), plans, current };
  }

  /** The first fragment unlocks a skill or pet. */
  activate(player: Player, fragment: number): Levelled | undefined {
    const id = this.options.rows(player).find(({ itemId }) => itemId === fragment)?.id;
    // An unknown fragment or a second activation costs nothing and returns undefined.
    if (!id || this.levelOf(player, id)) return;
    pay(player, [itemAmount(fragment)], this.options.reasons.activate);
    this.state(player).levels[id] = 1;
    return { id, level: 1 };
  }

  /**
   * Gives the player what a player with normal progress has summoned by this chapter, and puts the best ones into
   * battle. The summons of each quality are spread evenly over all skills or pets of that quality.
   */
  prepare(player: Player, chapter: number, canFight = (_row: Row) => true) {
    const rows = this.options.rows(player);
    const qualities = Math.max(...rows.map(({ quality }) => quality));
    // Index 0 holds the summons of quality 1. With 7 drawn and 3 peers, the copies are ceil(7/3) =
    // 3, ceil(6/3) = 2 and ceil(5/3) = 2, which add up to 7 again. With 2 drawn, the third peer
    // gets 0 copies, so level 0, and is dropped.
    const owned = drawnByQuality(this.options.ticket, qualities, chapter)
      .flatMap((drawn, index) =>
        rows
          .filter(({ quality }) => quality === index + 1)
          .map((row, i, peers) => ({
            ...row,
            level: this.levelFrom(player, row, Math.ceil((Math.round(drawn) - i) / peers.length)),
          })),
      )
      .filter(({ level }) => level > 0);
    // Only the number of open slots is used below. The chosen ones go to positions 0, 1, 2 and so
    // on, which relies on the slots opening in order.
    const slots = oneTo(SLOTS).filter((slot) => isOpen(player, this.options.firstSlotModule + slot - 1));
    // `owned` is sorted by rising quality, so reversing it puts the best first.
    const placed = owned.filter(canFight).toReversed().slice(0, slots.length);
    // This replaces the whole map, so earlier levels don't survive.
    this.state(player).levels = Object.fromEntries(owned.map(({ id, level }) => [id, level]));
    this.currentPlan(player).squads = Object.fromEntries(placed.map(({ id }, pos) => [pos, { id, pos }]));
    // Level 1 comes from unlocking and doesn't count as gained: levels 3, 1 and 2 make 2 + 0 + 1 =
    // 3.
    const gained = owned.reduce((sum, { level }) => sum + level - 1, 0);
    raiseCounterTo(player, this.options.counter, gained);
  }

  // Upgrades

  /** The first copy is the skill or pet itself. */
  private levelFrom(player: Player, row: Row, copies: number) {
    // With 6 copies and costs of 2 and 4 after the first copy, 1 and 2 are spent, 3 are left, and
    // the result is level 2.
    let [level, left] = [0, copies];
    for (let cost: number | undefined = 1; cost && left >= cost; cost = this.nextCost(player, row, ++level))
      left -= cost;
    return level;
  }

  raise(player: Player, id: number) {
    const { module, refusals, reasons } = this.options;
    requireOpen(player, module);
    const one = this.owned(player).find((row) => row.id === id) ?? refuse(refusals.notOwned);
    // `upgrade` returns undefined both at the highest level and for too few fragments. Checking
    // the first case here leaves only the second for the refusal below.
    if (!this.nextCost(player, one, one.level)) refuse(refusals.highestLevel);
    return this.upgrade(player, one, 1, reasons.raise) ?? refuse(refusals.fewFragments);
  }

  /** As far as the fragments allow. */
  raiseAll(player: Player) {
    const { module, reasons } = this.options;
    requireOpen(player, module);
    return byId(
      this.owned(player).flatMap(
        (one) => this.upgrade(player, one, Number.POSITIVE_INFINITY, reasons.raiseAll) ?? [],
      ),
    );
  }

  nextCost(player: Player, { maxLevel = Number.POSITIVE_INFINITY }: Row, level: number) {
    return level < maxLevel ? this.options.costAt(player, level) : undefined;
  }

  /**
   * Adds up the price of all affordable levels, then pays once. From level 2 with 10 fragments and
   * costs of 3, 4 and 5, it pays 7 and ends at level 4. Returns undefined, with nothing paid, if
   * not even one level is affordable.
   */
  private upgrade(player: Player, one: Row & Levelled, maxLevels: number, reason: Reason) {
    const { id, itemId, level: from } = one;
    const held = ownedAmount(player, itemAmount(itemId));
    let [level, price] = [from, 0];
    for (; level - from < maxLevels; level++) {
      const cost = this.nextCost(player, one, level);
      // A cost of 0 also ends the climb, which keeps an unlimited `maxLevels` from looping
      // forever.
      if (!cost || price + cost > held) break;
      price += cost;
    }
    if (level === from) return;
    pay(player, [itemAmount(itemId, price)], reason);
    this.state(player).levels[id] = level;
    increaseCounter(player, this.options.counter, level - from);
    return { id, level };
  }

  /** The shared loadout may contain skills or pets that the player doesn't own; those are shown with level 1. */
  share(player: Player, { shareParams: ids = [], exInfo = [] }: Requests["Chat_SendMessage"]["request"]) {
    const name = exInfo[0]?.data ?? "";
    // 0 marks an empty slot and is accepted among the ids.
    const known = [0, ...this.options.rows(player).map(({ id }) => id)];
    if (ids.length > SLOTS || !ids.every((id) => known.includes(id))) refuse("Chat_DataError");
    if (name)
      requireValidName(name, MAX_PLAN_NAME_LENGTH, { empty: "Chat_DataError", tooLong: "Chat_DataError" });
    // Every level is followed by a comma, including the last: levels 4 and 0 become "4,1,".
    const levels = ids.map((id) => `${this.levelOf(player, id) || 1},`).join("");
    return { shareParams: ids, exInfo: [{ data: name }, { data: levels }] };
  }

  // Slots and loadouts

  plansOf(player: Player): Partial<Record<number, Plan>> {
    return this.state(player).plans;
  }

  currentPlan(player: Player) {
    const { plans, current } = this.state(player);
    // Unlike `lineUp`, this stores an empty plan if there is none, so callers can change the
    // result in place.
    return (plans[current] ??= { id: current, name: "", squads: {} });
  }

  place(player: Player, { id = 0, pos = 0 }) {
    requireOpen(player, this.options.module);
    this.requireSlot(player, pos);
    const { squads } = this.currentPlan(player);
    if (id === 0) {
      delete squads[pos];
      return { id, pos };
    }
    this.requireOwned(player, id);
    // This also refuses one that already stands in the same slot. To move it, its old slot must be
    // cleared first.
    if (Object.values(squads).some((entry) => entry.id === id)) refuse(this.options.refusals.placedAlready);
    squads[pos] = { id, pos };
    return { id, pos };
  }

  usePlan(player: Player, id: number) {
    if (!this.plansOf(player)[id]) refuse(this.options.refusals.noSuchPlan);
    this.state(player).current = id;
    return {};
  }

  /** `more` is stored as it is, so the caller must check it. */
  updatePlan(
    player: Player,
    oldId: number,
    sent: Records["SquadRecord"] | undefined,
    more: Pick<Plan, "skillDelay"> = {},
  ) {
    const { refusals } = this.options;
    const { plans } = this.state(player);
    const { id, name = "", squads = {} } = sent ?? refuse("ParamError");
    if (!isIntegerWithin(id, 1, PLANS)) refuse(refusals.tooManyPlans);
    if (oldId && !plans[oldId]) refuse(refusals.noSuchPlan);
    // An `oldId` of 0 creates a plan, so `id` must still be free; otherwise the plan is
    // overwritten and both ids must agree.
    if (oldId ? oldId !== id : plans[id]) refuse(refusals.wrongPlan);
    if (name) requireValidName(name, MAX_PLAN_NAME_LENGTH);
    const placed = Object.values(squads);
    for (const entry of placed) {
      this.requireSlot(player, entry.pos);
      this.requireOwned(player, entry.id);
    }
    if (new Set(placed.map((entry) => entry.id)).size < placed.length) refuse(refusals.twiceInPlan);
    // The stored plan is replaced as a whole, so a `skillDelay` missing from `more` is dropped.
    return (plans[id] = { id, name, squads, ...more });
  }

  private requireOwned(player: Player, id: number) {
    if (!this.levelOf(player, id)) refuse(this.options.refusals.notOwned);
  }

  private requireSlot(player: Player, pos: number) {
    // The range check comes first, so that no position outside the slots is turned into a module
    // number.
    if (!isIntegerWithin(pos, 0, SLOTS - 1) || !isOpen(player, this.options.firstSlotModule + pos))
      refuse(this.options.refusals.slotClosed);
  }
}
