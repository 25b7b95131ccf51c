/*
 * Lets the player pick the hero who fights on the ladder and the helpers. The choice is a draft in
 * `lineup`, filled from the model's saved team; taps on places or heroes change it, and
 * `ArenaTeamView_updateEquip` then redraws everything from it. The server learns of it when `save`
 * hands the whole draft to `ArenaModel`, so closing the window without saving drops the changes.
 */
import { StringUtil } from "#core";
import { DynamicConfigData, ModelManager, RollTips, showFigure, showHeroCard, windowOf } from "#game";
import type { Part } from "#uikit";
import { type ArenaLineup, LINEUP_SLOTS } from "./ArenaModel";

declare global {
  interface EventNames {
    ArenaTeamView_updateEquip: [];
  }
}

const SCALE = { main: 0.31, helper: 0.23 };
/** Slot of the hero who fights. */
const MAIN = 1;

/** Line-up for the ladder. */
export class ArenaTeamView extends windowOf("Arena/ArenaTeamView") {
  private readonly model = ModelManager.ArenaModel;
  /**
   * Keyed by slot, 1 to 6. An empty slot has no entry.
   */
  private lineup: ArenaLineup = {};

  override _initUI() {
    const { banner, btn_go, btn_hint, btn_oneKey, txt_desc } = this.ui;
    const { arena_desc12, common_tips, help_ArenaTeamDesc } = DynamicConfigData.Desc;
    banner.url = "UI/Arena/arena_team.jpg";
    txt_desc.text = arena_desc12;
    btn_hint.addClickListener(() => RollTips.showHelp(common_tips, help_ArenaTeamDesc));
    btn_go.addClickListener(() => this.save());
    btn_oneKey.addClickListener(() => {
      // Replaces the whole draft. The model sorts heroes by level, then quality, and fills the
      // open slots in order, so the first hero becomes the fighter.
      this.lineup = this.model.oneKeyEquipTeam();
      this.ArenaTeamView_updateEquip();
    });
    // The model has already turned helper positions into slots: helper 1 arrives here with `pos`
    // 2.
    for (const { pos, roleId: id } of this.model.getTeamData()) this.lineup[pos] = { pos, id };
    this.ArenaTeamView_updateEquip();
  }

  /** In a new season, the player may have a lower rank tier (dan) and fewer slots. */
  ArenaView_update() {
    // `save` doesn't check for closed slots, so a hero left in one would still be sent.
    for (const slot of LINEUP_SLOTS) if (!this.model.isSlotOpen(slot)) delete this.lineup[slot];
    this.ArenaTeamView_updateEquip();
  }

  /**
   * Must run after each change to `lineup`, since places, hero cards and the count are all derived
   * from it.
   */
  ArenaTeamView_updateEquip() {
    const { ui, model } = this;
    const places = [ui.hero1, ui.hero2, ui.hero3, ui.hero4, ui.hero5, ui.hero6];
    for (const [i, place] of places.entries()) this.drawPlace(place, i + 1);
    ui.teamList.fill(model.heroes, (card, role) => this.drawHero(card, role));
    const open = LINEUP_SLOTS.filter((slot) => model.isSlotOpen(slot));
    const filled = open.filter((slot) => this.lineup[slot]);
    // The limit is the smaller of open slots and owned heroes: with 4 slots open but 3 heroes, a
    // full team reads 3 of 3.
    ui.txt_num.text = StringUtil.format(
      DynamicConfigData.Desc.arena_canEquip,
      filled.length,
      Math.min(open.length, model.heroes.length),
    );
  }

  private drawPlace(place: Part<"Arena/LadderPlace">, slot: number) {
    const { arena_assist, arena_unlock, copy_countDown } = DynamicConfigData.Desc;
    // A slot without a row, or with a `CD` of 0, shows no time. `CD` is in milliseconds: 8000 is
    // shown as 8.
    const { CD } = DynamicConfigData.t_ArenaAssist[slot - 1] ?? {};
    const isOpen = this.model.isSlotOpen(slot);
    const hero = DynamicConfigData.t_Hero[this.lineup[slot]?.id ?? 0];
    place.setPages({ c1: isOpen ? (hero ? "taken" : "empty") : "locked" });
    place.ui.txt_lock.text = StringUtil.format(arena_assist, slot - 1);
    place.ui.txt_time.text = CD ? StringUtil.format(copy_countDown, CD / 1000) : "";
    const figure = isOpen && hero ? `Spine/role/${hero.model}` : undefined;
    showFigure(place.ui.model, figure, slot === MAIN ? SCALE.main : SCALE.helper);
    place.addSingleTapListener(() => {
      // Tapping an open slot that is already empty changes nothing and just redraws.
      if (isOpen) return this.vacate(slot);
      const { rank } = DynamicConfigData.t_Arena[this.model.danOfSlot(slot)];
      RollTips.show(StringUtil.format(arena_unlock, rank));
    });
  }

  private drawHero(card: Part<"Arena/LadderHero">, role: Records["RoleRecord"]) {
    const { arena_assist, arena_main } = DynamicConfigData.Desc;
    const slot = this.slotOf(role.id);
    showHeroCard(card, role);
    card.setPages({ c1: slot ? "placed" : "free" });
    // Helpers are numbered from 1, so the hero in slot 3 is labelled as helper 2.
    card.ui.zhuangbei.text = slot === MAIN ? arena_main : StringUtil.format(arena_assist, (slot ?? 0) - 1);
    card.addSingleTapListener(() => (slot ? this.vacate(slot) : this.equipHero(role.id)));
  }

  /**
   * Slots start at 1, so callers can test the result for truth: undefined means the hero isn't
   * placed.
   */
  private slotOf(heroId: number) {
    return LINEUP_SLOTS.find((slot) => this.lineup[slot]?.id === heroId);
  }

  private equipHero(id: number) {
    const { arena_hasEquip, arena_teamFull } = DynamicConfigData.Desc;
    if (this.slotOf(id)) return RollTips.show(arena_hasEquip);
    // Takes the lowest free slot. If the fighter was removed, the next hero tapped becomes the
    // fighter, even when helper slots are free too.
    const slot = LINEUP_SLOTS.find((free) => this.model.isSlotOpen(free) && !this.lineup[free]);
    if (!slot) return RollTips.show(arena_teamFull);
    this.lineup[slot] = { pos: slot, id };
    this.ArenaTeamView_updateEquip();
  }

  private vacate(slot: number) {
    delete this.lineup[slot];
    this.ArenaTeamView_updateEquip();
  }

  private save() {
    const { arena_needEquip, arena_saveSuccess } = DynamicConfigData.Desc;
    // Without this check, the model would send 0 as the fighter's id.
    if (!this.lineup[MAIN]) return RollTips.show(arena_needEquip);
    // The reply may come after the player has closed the window, so closing goes through
    // `whileOpen`; the success tip is shown either way.
    const close = this.whileOpen(() => this.closeView());
    this.model.reqSetTeamData(this.lineup, () => {
      close();
      RollTips.show(arena_saveSuccess);
    });
  }
}
