/*
 * Delivers named events within one battle. Each name has its own `CallbackList`, created on first
 * use, and `BattleEvents` ties the name to the arguments that its handlers receive. Handlers run
 * synchronously, in the order in which they were added.
 */
import type { BattleAssistHeroState, BattleCampType } from "../Const/enums";
import { CallbackList } from "../Structure/CallbackList";

export interface BattleEvents {
  MonsterShowView: [];
  HeroUseSkill: [camp: BattleCampType, order: number, entityId: number, skillId: number];
  AssistHeroState: [
    camp: BattleCampType,
    order: number,
    entityId: number,
    state: BattleAssistHeroState,
    skillId: number,
    elapsedMs: number,
    totalMs: number,
  ];
  /**
   * `cut` is a single argument that holds a pair, so handlers must unpack it themselves.
   */
  Battle_Reduce_SkillCD: [cut: [party: number, seconds: number]];
  Battle_Reduce_All_SkillCD: [cut: [party: number, seconds: number]];
  /**
   * Multiplies by `factor` the whole cooldown of the party's equipped skill that has longest to wait. `sparedRank`: -1
   * for none.
   */
  Battle_Reduce_LongSkillCD: [cut: [party: number, sparedRank: number, factor: number]];
}

type Name = keyof BattleEvents;

/**
 * The mapped type makes the compiler reject a missing name or one whose text differs from its key.
 */
export const BattleEventType: { readonly [Event in Name]: Event } = {
  MonsterShowView: "MonsterShowView",
  HeroUseSkill: "HeroUseSkill",
  AssistHeroState: "AssistHeroState",
  Battle_Reduce_SkillCD: "Battle_Reduce_SkillCD",
  Battle_Reduce_All_SkillCD: "Battle_Reduce_All_SkillCD",
  Battle_Reduce_LongSkillCD: "Battle_Reduce_LongSkillCD",
};

/** Other battles don't receive these events. Patch scripts may add events of their own. */
export class BattleEventUtil {
  /**
   * The lists take different arguments, so their common type here offers only `clear`.
   */
  private readonly events = new Map<string, { clear(): void }>();

  on<Event extends Name>(name: Event, handler: (...args: BattleEvents[Event]) => void) {
    this.handlersOf(name).add(handler);
  }

  /**
   * Needs the same function object that was passed to `on`.
   */
  off<Event extends Name>(name: Event, handler: (...args: BattleEvents[Event]) => void) {
    this.handlersOf(name).remove(handler);
  }

  offAll() {
    for (const handlers of this.events.values()) handlers.clear();
  }

  /**
   * The lists have no error callback, so an exception from one handler skips the remaining ones
   * and reaches the emitter.
   */
  emit<Event extends Name>(name: Event, ...args: BattleEvents[Event]) {
    this.handlersOf(name).call(...args);
  }

  private handlersOf<Event extends Name>(name: Event) {
    const handlers = (this.events.get(name) ?? new CallbackList()) as CallbackList<BattleEvents[Event]>;
    this.events.set(name, handlers);
    return handlers;
  }
}
