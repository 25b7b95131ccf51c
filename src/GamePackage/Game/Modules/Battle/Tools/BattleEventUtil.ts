import type { BattleAssistHeroState, BattleCampType } from "../Const/enums";
import { CallbackList } from "../Structure/CallbackList";

/** What happens within one battle, with the arguments of each. */
export interface BattleEvents {
  /** A monster has come into sight. */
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
  /** `sparedRank` is -1 when no rank is left out. */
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

/** Carries the events of one battle, of which no other battle hears. */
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
