/*
 * Lets the player fill the tower's open places with heroes and start a fight with them. Taps
 * change a private squad, and each change ends in updateEquip, which redraws the whole window from
 * that squad and the models. startFight hands the squad to PataModel, whose callback opens the
 * fight.
 */
import { StringUtil, ViewManager } from "#core";
import { DynamicConfigData, ModelManager, RollTips, showFigure, showHeroCard, windowOf } from "#game";
import type { Part } from "#uikit";
import { HERO_PLACES, type Squad } from "./PataModel";

/** Places for pets contain the same elements as places for heroes. */
type Place = Part<"Pata/SquadPlace">;

const SCALE = { hero: 0.34, pet: 0.36 };

/** The squad is only saved when a fight starts. */
export class PataTeamView extends windowOf("Pata/PataTeamView") {
  private squad: Squad = {};
  /** As this window last saw it. */
  private saved = ModelManager.PataModel.teamData;

  override _initUI() {
    const { banner, btn_go, btn_close } = this.ui;
    banner.url = "UI/Pata/banner.png";
    // A copy, so that placing and removing heroes here leaves PataModel.teamData alone.
    this.squad = { ...this.saved };
    btn_go.addClickListener(() => this.startFight());
    btn_close.addClickListener(() => this.closeView());
    this.updateEquip();
  }

  updateEquip() {
    const { hero1, hero2, hero3, hero4, hero5, hero6, teamList, txt_num } = this.ui;
    const { t_Hero, t_Pet, Desc } = DynamicConfigData;
    const { PataModel, PetModel, PlayerRoleModel } = ModelManager;
    const roles = Object.values(PlayerRoleModel.roleInfo.roleData);
    roles.sort((a, b) => t_Hero[b.id].quality - t_Hero[a.id].quality);
    teamList.fill(roles, (card, role) => this.drawHero(card, role));
    // Index 0 is place 1. An empty place has no id, so the lookup gives no model and the place is
    // drawn without a figure.
    for (const [i, place] of [hero1, hero2, hero3].entries()) {
      const model = t_Hero[this.squad[i + 1]?.id]?.model;
      this.drawPlace(place, i + 1, model && `Spine/role/${model}`, SCALE.hero);
    }
    // Pets come from PetModel.petEquip, not from the squad. Their index 0 is place 4, after the
    // three for heroes.
    for (const [i, place] of [hero4, hero5, hero6].entries()) {
      const model = t_Pet[PetModel.petEquip[i]?.id ?? 0]?.model;
      this.drawPlace(place, HERO_PLACES.length + i + 1, model && `Spine/pet/${model}`, SCALE.pet);
    }
    // A hero in a place that is closed at the present level is not counted, so the first number
    // can't exceed the second.
    const open = HERO_PLACES.filter((pos) => PataModel.isPlaceOpen(pos));
    txt_num.text = StringUtil.format(
      Desc.PataView_desc5,
      open.filter((pos) => this.squad[pos]).length,
      open.length,
    );
  }

  /** Heroes who have recovered are in the saved squad again. Here they only take places that are still free. */
  PataView_update() {
    // Only heroes new to the saved squad are considered. If it grows from hero 1 in place 1 to
    // heroes 1 and 2, hero 1 stays out if the player has removed them, and hero 2 enters place 2
    // if that is free.
    const { teamData } = ModelManager.PataModel;
    for (const hero of Object.values(teamData))
      if (this.saved[hero.pos]?.id !== hero.id && !this.placeOf(hero.id)) this.squad[hero.pos] ??= hero;
    // Without this, a recovered hero whom the player then removes would count as new again at the
    // next message and return.
    this.saved = teamData;
    this.updateEquip();
  }

  private drawHero(card: Part<"Pata/SquadHero">, role: Records["RoleRecord"]) {
    const { id } = role;
    showHeroCard(card, role, ModelManager.BackDecorationModel.wornId);
    card.setPages({
      c1: this.placeOf(id) ? "placed" : "free",
      c2: ModelManager.PataModel.isDefeated(id) ? "hurt" : "well",
    });
    card.addSingleTapListener(() => this.toggle(id));
  }

  private drawPlace(place: Place, pos: number, figure: string | undefined, scale: number) {
    const isOpen = ModelManager.PataModel.isPlaceOpen(pos);
    const { t_PataPosLock, Desc } = DynamicConfigData;
    const lock = StringUtil.format(Desc.pata_desc6, t_PataPosLock[pos].layer);
    place.setPages({ c1: isOpen ? (figure ? "taken" : "empty") : "locked" });
    place.ui.txt_lock.text = lock;
    showFigure(place.ui.model, isOpen ? figure : undefined, scale);
    place.addSingleTapListener(() => (isOpen ? this.vacate(pos) : RollTips.show(lock)));
  }

  /**
   * Places start at 1, so callers can test the result for truth: undefined means not placed.
   */
  private placeOf(heroId: number) {
    return HERO_PLACES.find((pos) => this.squad[pos]?.id === heroId);
  }

  /**
   * The order of the checks matters: a placed hero is taken out even if defeated, and only then
   * are defeated heroes refused. Others get the lowest place that is open and free.
   */
  private toggle(id: number) {
    const { PataModel } = ModelManager;
    const taken = this.placeOf(id);
    if (taken) return this.vacate(taken);
    if (PataModel.isDefeated(id)) return RollTips.show(DynamicConfigData.Desc.pata_desc7);
    const pos = HERO_PLACES.find((free) => PataModel.isPlaceOpen(free) && !this.squad[free]);
    if (!pos) return RollTips.show(DynamicConfigData.Desc.PataView_desc2);
    this.squad[pos] = { pos, id };
    this.updateEquip();
  }

  private vacate(pos: number) {
    delete this.squad[pos];
    this.updateEquip();
  }

  private startFight() {
    if (Object.keys(this.squad).length === 0) return RollTips.show(DynamicConfigData.Desc.PataView_desc7);
    // PataModel keeps the object that it gets as teamData, so it gets a copy that later taps here
    // can't change.
    ModelManager.PataModel.reqSetTeamData(
      { ...this.squad },
      this.whileOpen(() => {
        // teamData is already the new squad when this runs, and BattlePata reads it as it is
        // created.
        ViewManager.open("PataFightView");
        this.closeView();
      }),
    );
  }
}
