/*
 * Keeps the levels of the handbook's sets and of the resonance bonus, and decides what can be
 * raised. Login data fills the state and copies the config rows into `typeConfig`; later changes
 * come from the replies to the two requests. After a change, the sets are flagged and sorted
 * again, and the red dots are set from the result. Views read the model and redraw on events or
 * callbacks.
 */
import { BaseModel, Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RedManager, WikiType } from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    WikiModel: WikiModel;
  }
}

export type WikiEntry = Tables["t_Wiki"] & { canLevelUp: 0 | 1 };

const TYPES = [WikiType.Equip, WikiType.Skill, WikiType.Pet];

/**
 * The handbook: sets of skills or pets, whose level is limited by their weakest member, and the resonance bonus that
 * their stars unlock.
 */
export class WikiModel extends BaseModel {
  /**
   * A set that was never upgraded has no record here; `getWikiLevel` turns that into 0.
   */
  wikiData: Record<number, Records["WikiEntryRecord"] | undefined> = {};
  chordLevel = 0;
  /** In display order. There are no sets of equipment. */
  typeConfig: Record<WikiType, WikiEntry[]> = {
    [WikiType.Equip]: [],
    [WikiType.Skill]: [],
    [WikiType.Pet]: [],
  };

  loginPlayerDataShare({ wiki }: Records["PlayerBaseData"]) {
    this.wikiData = wiki?.wikiData ?? {};
    this.chordLevel = wiki?.chordLevel ?? 0;
    const rows = Object.values(DynamicConfigData.t_Wiki);
    for (const type of TYPES)
      this.typeConfig[type] = rows
        .filter((row) => row.type === type)
        .map((row) => ({ ...row, canLevelUp: 0 }));
  }

  loginPlayerDataFinish() {
    this.wiki_RedCheck();
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.Wiki.id) this.wiki_RedCheck();
  }

  skill_skillEquipRedCheck() {
    this.wiki_RedCheck();
  }

  wiki_RedCheck() {
    this.sortTypeConfig();
    this.redCheck();
  }

  getWikiLevel(id: number) {
    return this.wikiData[id]?.level ?? 0;
  }

  /** 0 if the player doesn't own the member. */
  levelOfMember(type: WikiType, id: number) {
    if (type === WikiType.Equip) return ModelManager.EquipModel.getEquipLevelById(id);
    return type === WikiType.Skill
      ? ModelManager.SkillEquipModel.getSkillLevel(id)
      : ModelManager.PetModel.getPetLevel(id);
  }

  /**
   * Without members it returns -1, which is below any level, so such a set can't count as
   * upgradable.
   */
  getWikiLevelUpMax(type: WikiType, members: readonly number[]) {
    return members.length > 0 ? Math.min(...members.map((id) => this.levelOfMember(type, id))) : -1;
  }

  /**
   * Members at 4, 7 and 5 with a `maxLevel` of 10 give 4; at 12, 15 and 11 they give 10.
   */
  reachableLevelOf({ type, itemId, maxLevel }: Tables["t_Wiki"]) {
    return Math.min(this.getWikiLevelUpMax(type, itemId), maxLevel);
  }

  getStarNum() {
    return Object.values(DynamicConfigData.t_Wiki).reduce(
      (sum, { id, starNum }) => sum + starNum * this.getWikiLevel(id),
      0,
    );
  }

  /** Stars that the next level of the resonance bonus needs; 0 at the highest level. */
  getNextChordStarNum(): number {
    // Rows are looked up by level: at level 3 this reads row 4. Past the last row it yields 0,
    // which callers take as "complete".
    return DynamicConfigData.t_WikiAtt[this.chordLevel + 1]?.star ?? 0;
  }

  get canResonate() {
    // The check for more than 0 is needed, since at the highest level any number of stars would
    // meet a need of 0.
    const needed = this.getNextChordStarNum();
    return needed > 0 && this.getStarNum() >= needed;
  }

  reqLevelUp(id: number, onRaised?: () => void) {
    RPCReq.sendConcurrently("Wiki_LevelUp", { id }, ({ info }) => {
      if (!info) return;
      // The record is stored before `onRaised`, so the callback already sees the new level. The
      // red dots of all types follow, since the callback may refresh just one tab.
      this.wikiData[info.id] = info;
      onRaised?.();
      this.wiki_RedCheck();
    });
  }

  reqChordLevelUp() {
    RPCReq.sendOrder("Wiki_ChordLevelUp", {}, ({ chordLevel }) => {
      // A reply without a level changes nothing and sends no events.
      if (!chordLevel) return;
      this.chordLevel = chordLevel;
      Dispatcher.dispatchEvent("WikiResonanceView_update");
      Dispatcher.dispatchEvent("WikiView_update");
      // Sets keep their levels here, so only the resonance dot needs checking.
      this.redCheck();
    });
  }

  /** Also updates the types' red dots. */
  sortTypeConfig(only?: WikiType) {
    // While the module is closed, flags, order and dots stay as they are; `module_open` catches
    // up.
    if (!ModuleUtil.isOpen(ModuleId.Wiki.id)) return;
    for (const type of only ? [only] : TYPES) {
      const entries = this.typeConfig[type];
      for (const entry of entries)
        entry.canLevelUp = this.reachableLevelOf(entry) > this.getWikiLevel(entry.id) ? 1 : 0;
      // Upgradable sets come first, then lower ids: 3 (no), 5 (yes), 4 (yes) becomes 4, 5, 3.
      entries.sort((a, b) => b.canLevelUp - a.canLevelUp || a.id - b.id);
      // After sorting, the first entry speaks for the type: if it can't be upgraded, none can.
      RedManager.updateValue(`M_WIKI_${type}`, entries[0]?.canLevelUp);
    }
  }

  redCheck() {
    RedManager.updateValue("M_WIKI_Resonance", this.canResonate);
  }
}
