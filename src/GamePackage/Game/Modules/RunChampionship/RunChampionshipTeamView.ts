/*
 * Lets the player fill five places, as many as the current rank opens, with heroes and start a run
 * with them. The selection is `teamData` in the model's `playerInfo`: the drawing methods read it
 * there, and a tap assigns a new array through the `team` setter, which redraws the whole window.
 * `startRun` then sends the team and hands over the step to the fight window as a callback.
 */
import { StringUtil, ViewManager } from "#core";
import { DynamicConfigData, ModelManager, RollTips, showFigure, showHeroCard, windowOf } from "#game";
import type { Part } from "#uikit";

declare global {
  interface EventNames {
    /** Redraws the window of the run team. Only patch scripts raise this event. */
    RunChampionshipTeamView_updateEquip: [];
  }
}

const FIGURE_SCALE = 0.32;

/** The server only gets the selection when a run is started from here. Only patch scripts open this window. */
export class RunChampionshipTeamView extends windowOf("RunChampionship/RunChampionshipTeamView") {
  private readonly model = ModelManager.RunChampionshipModel;

  override _initUI() {
    const { banner, btn_auto, btn_close, btn_go, btn_go2 } = this.ui;
    banner.url = "UI/RunChampionship/banner2.jpg";
    if (this.model.isVip()) this.setPages({ vip: "card" });
    for (const button of [btn_go, btn_go2]) button.addClickListener(() => this.startRun(false));
    btn_auto.addClickListener(() => this.startRun(true));
    btn_close.addClickListener(() => this.closeView());
    this.RunChampionshipTeamView_updateEquip();
  }

  RunChampionshipTeamView_updateEquip() {
    const { hero1, hero2, hero3, hero4, hero5, teamList, txt_num } = this.ui;
    const { t_Hero, Desc } = DynamicConfigData;
    const heroes = Object.values(ModelManager.PlayerRoleModel.roleInfo.roleData);
    // Highest quality first. `Object.values` has made a new array, so sorting in place leaves
    // `roleData` as it is, and heroes of equal quality keep their order.
    heroes.sort((a, b) => t_Hero[b.id].quality - t_Hero[a.id].quality);
    teamList.fill(heroes, (card, hero) => this.drawHero(card, hero));
    for (const [i, place] of [hero1, hero2, hero3, hero4, hero5].entries()) this.drawPlace(place, i);
    txt_num.text = StringUtil.format(Desc.runChampionshipView_desc5, this.team.length, this.limit);
  }

  private get team() {
    return this.model.playerInfo?.teamData ?? [];
  }

  /**
   * Changes must go through this setter with a new array: it replaces `playerInfo` by a copy and
   * redraws. The copy also works while `playerInfo` is still undefined.
   */
  private set team(teamData: number[]) {
    this.model.playerInfo = { ...this.model.playerInfo, teamData };
    this.RunChampionshipTeamView_updateEquip();
  }

  private get limit() {
    return DynamicConfigData.t_RunChampionshipConfig[this.model.dan].team;
  }

  private drawPlace(place: Part<"RunChampionship/RunPlace">, slot: number) {
    const { t_Hero, t_RunChampionshipConfig, Desc } = DynamicConfigData;
    // Slots count from 0: with a limit of 3, slots 0 to 2 are open, and 3 and 4 are locked.
    const isOpen = slot < this.limit;
    // An open slot beyond the end of the team finds no hero, so the figure gets no path.
    const hero = isOpen ? t_Hero[this.team[slot]] : undefined;
    place.setPages({ c1: isOpen ? "open" : "locked", c2: slot === 0 ? "leader" : "helper" });
    showFigure(place.ui.model, hero && `Spine/role/${hero.model}`, FIGURE_SCALE);
    place.addSingleTapListener(() => {
      // Removing a hero closes the gap: a tap on slot 1 of [7, 8, 9] leaves [7, 9], so hero 9
      // moves up. Without slot 0's hero the next one becomes the leader.
      if (isOpen) this.team = this.team.filter((_, i) => i !== slot);
      else {
        // Looks for the rank that opens exactly this many places, so slot 3 needs a row whose
        // `team` is 4. Without such a row the message has an empty rank.
        const { rank } = Object.values(t_RunChampionshipConfig).find(({ team }) => team === slot + 1) ?? {};
        RollTips.show(StringUtil.format(Desc.runChampionshipView_desc4, rank ?? ""));
      }
    });
  }

  private drawHero(card: Part<"RunChampionship/RunHero">, role: Records["RoleRecord"]) {
    const { id } = role;
    const { quality } = DynamicConfigData.t_Hero[id];
    card.name = `${id}`;
    showHeroCard(card, role);
    // The quality pages count from 0, so quality 1 is page 0.
    card.setPages({ c1: this.team.includes(id) ? "placed" : "free", quality: quality - 1, state: 0 });
    card.addSingleTapListener(() => this.place(id));
  }

  private place(heroId: number) {
    const { runChampionshipView_desc2, runChampionshipView_desc3 } = DynamicConfigData.Desc;
    // The limit is tested before duplicates, so with a full team even a hero who is already placed
    // brings up the message about the limit.
    if (this.team.length >= this.limit)
      return RollTips.show(StringUtil.format(runChampionshipView_desc2, this.limit));
    if (this.team.includes(heroId)) return RollTips.show(runChampionshipView_desc3);
    this.team = [...this.team, heroId];
  }

  private startRun(isAutomatic: boolean) {
    this.model.autoBattle = isAutomatic;
    if (this.team.length === 0) return RollTips.show(DynamicConfigData.Desc.runChampionshipView_desc7);
    const go = this.whileOpen(() => {
      ViewManager.open("RunChampionshipFightView");
      this.closeView();
    });
    this.model.reqSetTeamData(this.team, go);
  }
}
