/*
 * Keeps a player's progress with one kind of companion and answers the requests that change it.
 * The kind and the names given to the constructor supply tables, reasons and refusals, so the same
 * code serves every kind. A request first checks that the module is open, then checks its input,
 * then pays where there is a price, and only then changes the stored state, which the methods
 * share. `wear` and `prepare` both end in `putOn`, which keeps that state and the player's
 * appearance in step. `prepare` writes levels and stars directly, without payment.
 */
import {
  type ErrorName,
  isOpen,
  itemAmount,
  ownedAmount,
  type Player,
  pay,
  type Reason,
  refuse,
  requireOpen,
  sortByBotPreference,
  storedState,
} from "#rules";
import type { ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import { CHAPTERS, COMPANION_LEVELS, chapterOfStep, opensAt, stepAt } from "../../balance";
import { goods } from "../../currenciesAndMaterials";
import { wearAppearance, wornAppearances } from "../Appearance/ownedAppearances";
import { MAX_STARS } from "../Battle/skills/catalogue/numbering";
import { heroes } from "../PlayerRole/heroes";
import { ownsHero } from "../PlayerRole/rules";
import type { CompanionKind } from "./companionKind";

interface Names {
  module: ModuleName;
  models: "t_MountsModel" | "t_HiddenWeaponsModel" | "t_BackModel";
  levels: "t_MountLevel" | "t_HiddenWeaponsLevel" | "t_BackLevel";
  stars: "t_MountSeniorAttr" | "t_HiddenWeaponsSeniorAttr" | "t_BackSeniorAttr";
  paidFor: { level: Reason; star: Reason };
  refusals: Record<"closed" | "invalid" | "lastLevel" | "lastStar" | "notOwned" | "worn", ErrorName>;
  /**
   * If true, `highAtt` counts only while a companion of this kind is worn; if false, the level
   * alone is enough.
   */
  traitNeedsWearing: boolean;
}

/** Chapters between unlocking a kind and the first senior companion that `prepare` gives. */
const FIRST_SENIOR_AFTER = 12;

export class CompanionRules {
  /**
   * Gives a player's state. Methods change the returned object in place and don't write it back.
   */
  private readonly stateOf;

  constructor(
    private readonly kind: CompanionKind,
    private readonly names: Names,
  ) {
    // A function rather than one shared object, so each call builds new `senior` and `equipData`
    // records. Both are keyed by companion id.
    this.stateOf = storedState(names.module, () => ({
      level: 1,
      exp: 0,
      senior: {} as Record<number, Records["SeniorCompanion"]>,
      equipData: {} as Record<number, Records["WornCompanion"]>,
    }));
  }

  loginData(player: Player): Records["CompanionInfo"] {
    return this.stateOf(player);
  }

  /**
   * 0 means that the kind is still closed; the stored level starts at 1 even then, so it can't
   * tell.
   */
  levelOf(player: Player) {
    return isOpen(player, this.names.module) ? this.stateOf(player).level : 0;
  }

  /** Ids, ordinary companions first. */
  owned(player: Player) {
    const { level, senior } = this.stateOf(player);
    // A lock above 0 is the level that unlocks an ordinary companion: lock 20 is owned from level
    // 20. Lock 0 marks a senior one, owned once it has a record in `senior`.
    return player
      .rows(this.names.models)
      .filter(({ id, lock }) => (lock ? level >= lock : senior[id]))
      .map(({ id }) => id);
  }

  requireOpen(player: Player) {
    requireOpen(player, this.names.module, this.names.refusals.closed);
  }

  wear(player: Player, { roleId, id }: Requests["Back_Wear"]["request"]) {
    this.requireOpen(player);
    const { models, refusals } = this.names;
    const state = this.stateOf(player);
    if (!ownsHero(player, roleId)) refuse(refusals.invalid);
    // An id of 0 skips these checks and takes the companion off. The hero must be owned in both
    // cases.
    if (id) {
      const { lock } = player.tables[models][id] ?? refuse(refusals.invalid);
      if (lock ? state.level < lock : !state.senior[id]) refuse(refusals.notOwned);
      // Only the same hero is refused. Another hero may take the companion over, since `putOn`
      // replaces the whole record.
      if (state.equipData[id]?.roleId === roleId) refuse(refusals.worn);
    }
    this.putOn(player, roleId, id);
    return { equipData: state.equipData };
  }

  levelUp(player: Player, { auto }: Requests["Back_LevelUp"]["request"]) {
    this.requireOpen(player);
    const { levels, refusals, paidFor } = this.names;
    const state = this.stateOf(player);
    // The last level has no following row, so this must come before the payment.
    if (!player.tables[levels][state.level + 1]) refuse(refusals.lastLevel);
    const { code } = goods[this.kind.feed];
    // At least 1, so a level always costs something. With 50 needed and 30 collected, 20 are
    // lacking: holding 12, `auto` feeds 12 and reaches 42; holding 90, it feeds 20 and the level
    // rises.
    const lacking = Math.max(1, player.row(levels, state.level).consum - state.exp);
    const held = Number(ownedAmount(player, itemAmount(code, 1)));
    // With nothing held this still asks for 1, so `pay` has to deal with the shortage instead of
    // receiving a price of 0.
    const fed = auto ? Math.max(1, Math.min(lacking, held)) : 1;
    pay(player, [itemAmount(code, fed)], paidFor.level);
    // `fed` never exceeds `lacking`, so no experience is left over when the level rises and 0 is
    // exact.
    if (fed < lacking) state.exp += fed;
    else Object.assign(state, { level: state.level + 1, exp: 0 });
    return { level: state.level, exp: state.exp };
  }

  starUp(player: Player, { id }: Requests["Back_StarUp"]["request"]) {
    this.requireOpen(player);
    const { stars, refusals, paidFor } = this.names;
    const { senior, equipData } = this.stateOf(player);
    const rows = player.tables[stars][id] ?? refuse(refusals.invalid);
    // A companion without a record counts as star 0, so buying star 1 is what unlocks it.
    const { star, itemId } = rows[(senior[id]?.star ?? 0) + 1] ?? refuse(refusals.lastStar);
    pay(player, itemId, paidFor.star);
    senior[id] = { id, star };
    // The appearance carries the star, while `equipData` does not, so a worn companion has to be
    // put on again.
    if (equipData[id]) wearAppearance(player, this.kind.look, id, star);
    return { info: senior[id] };
  }

  attributes(player: Player) {
    const { levels, stars, traitNeedsWearing } = this.names;
    if (this.levelOf(player) === 0) return [];
    const { level, senior, equipData } = this.stateOf(player);
    const { att, highAtt } = player.row(levels, level);
    const hasTrait = !traitNeedsWearing || Object.keys(equipData).length > 0;
    // A star's row holds the total bonus up to that star, so only the current row is added. Senior
    // companions count whether worn or not.
    const owned = Object.values(senior).flatMap(({ id, star }) => player.row(stars, id)[star].att);
    return [...att, ...(hasTrait ? highAtt : []), ...owned];
  }

  /** The worn companion. It is stored for bots too, whose other appearances are computed. */
  look(player: Player) {
    const worn = wornAppearances(player)[this.kind.look];
    return worn?.useId ? { [worn.type]: worn } : {};
  }

  /**
   * For ready-made players and bots with normal progress. Senior companions are unlocked one after another, and gain
   * their stars evenly until the last chapter.
   */
  prepare(player: Player, chapter: number) {
    const { system } = this.kind;
    if (chapter < opensAt[system]) return;
    const state = this.stateOf(player);
    const rows = player.rows(this.names.models);
    // Bots get an order of their own for each `what`; other players follow the table.
    const inOrder = (ids: number[], what: string) =>
      player.isBot ? sortByBotPreference(player, `${system} ${what}`, ids) : ids;
    const seniors = rows.filter(({ lock }) => !lock).map(({ id }) => id);
    const firstAt = opensAt[system] + FIRST_SENIOR_AFTER;
    state.level = stepAt(chapterOfStep(system, COMPANION_LEVELS), COMPANION_LEVELS, chapter);
    inOrder(seniors, "found").forEach((id, i) => {
      // Starts are spread over the first half of the remaining chapters. With `firstAt` 20, 100
      // chapters and four companions, they are 20, 30, 40 and 50.
      const from = firstAt + (i * (CHAPTERS - firstAt)) / (2 * seniors.length);
      // 1 star at `from`, the maximum in the last chapter. With `from` 40, 100 chapters and 5
      // stars, chapter 70 gives 1 + floor(4 * 30 / 60) = 3.
      const star = 1 + Math.floor(((MAX_STARS - 1) * (chapter - from)) / (CHAPTERS - from));
      if (chapter >= from) state.senior[id] = { id, star: Math.min(star, MAX_STARS) };
    });
    // Has to follow the lines that set the level and the senior companions, as it reads both.
    const owned = rows
      .filter(({ id, lock }) => (lock ? lock <= state.level : state.senior[id]))
      .map(({ id }) => id);
    this.putOn(player, heroes[0].id, inOrder(owned, "worn").at(-1));
  }

  /**
   * Replacing the whole map keeps at most one companion of a kind worn, by one hero. Without an id
   * the map becomes empty. An ordinary companion has no record in `senior`, so its star is
   * undefined.
   */
  private putOn(player: Player, roleId: number, id?: number) {
    const state = this.stateOf(player);
    state.equipData = id ? { [id]: { id, roleId } } : {};
    wearAppearance(player, this.kind.look, id, id && state.senior[id]?.star);
  }
}
