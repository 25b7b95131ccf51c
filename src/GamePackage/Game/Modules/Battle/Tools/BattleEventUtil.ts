import type { BattleAssistHeroState, BattleCampType } from "../Const/enums";
import { CallbackList } from "../Structure/CallbackList";

/** The events within one battle, with their arguments. */
export interface BattleEvents {
  /** A monster has come into view. */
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
  Battle_Reduce_SkillCD: [cut: [party: number, seconds: number]];
  Battle_Reduce_All_SkillCD: [cut: [party: number, seconds: number]];
  /** `sparedRank`: the rank of skills that are left out, -1 for none. */
  Battle_Reduce_LongSkillCD: [cut: [party: number, sparedRank: number, factor: number]];
}

type Name = keyof BattleEvents;

export const BattleEventType: { readonly [Event in Name]: Event } = {
  MonsterShowView: "MonsterShowView",
  HeroUseSkill: "HeroUseSkill",
  AssistHeroState: "AssistHeroState",
  Battle_Reduce_SkillCD: "Battle_Reduce_SkillCD",
  Battle_Reduce_All_SkillCD: "Battle_Reduce_All_SkillCD",
  Battle_Reduce_LongSkillCD: "Battle_Reduce_LongSkillCD",
};

/** The event bus of one battle. Other battles don't receive its events. */
export class BattleEventUtil {
  private readonly events: { [Event in Name]: CallbackList<BattleEvents[Event]> } = {
    MonsterShowView: new CallbackList(),
    HeroUseSkill: new CallbackList(),
    AssistHeroState: new CallbackList(),
    Battle_Reduce_SkillCD: new CallbackList(),
    Battle_Reduce_All_SkillCD: new CallbackList(),
    Battle_Reduce_LongSkillCD: new CallbackList(),
  };

  on<Event extends Name>(name: Event, handler: (...args: BattleEvents[Event]) => void) {
    this.events[name].add(handler);
  }

  off<Event extends Name>(name: Event, handler: (...args: BattleEvents[Event]) => void) {
    this.events[name].remove(handler);
  }

  offAll() {
    for (const handlers of Object.values(this.events)) handlers.clear();
  }

  emit<Event extends Name>(name: Event, ...args: BattleEvents[Event]) {
    this.events[name].call(...args);
  }
}
