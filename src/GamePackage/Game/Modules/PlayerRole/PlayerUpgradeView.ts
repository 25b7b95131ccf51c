/*
 * Lists all heroes and lets the player raise, promote, obtain or send into battle the chosen one.
 * Choosing a hero or getting a reply leads to `PlayerUpgradeView_update`, which redraws the cells
 * and then the chosen hero from the model. Holding the upgrade button sends one request per pill
 * without waiting for replies, so `usePill` also counts the requests under way. A level with a
 * bonus or a skill, a new window or the closing of this one ends the hold.
 */
import { Dispatcher, LayerDepth, type View, ViewManager } from "#core";
import {
  AppearanceType,
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  HoldToRepeat,
  ItemConfiger,
  itemEntry,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PlayerFigure,
  pictures,
  playEffect,
  playLevelUpGlow,
  type RoleModelItem,
  RollTips,
  windowOf,
} from "#game";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { Gained } from "./heroDetailsAndSkillViews";
import { type Hero, RoleStatus, stagePrice } from "./heroStages";
import { Poses, showLevel, showStage } from "./heroWidgets";
import { RoleSkillBlock } from "./RoleSkillBlock";

declare global {
  interface EventNames {
    hero_scrollToView: [index: number];
  }
}

/** Seconds after which the held button uses two pills at a time. */
const DOUBLE_AFTER = 3;
/** `mounted`: factor for heroes on a mount, who would be too tall otherwise. */
const SCALE = { large: 0.44, cell: 0.23, mounted: 0.68 };

/** Toasts and news don't interrupt a player who holds the button. */
const TOAST_LAYERS = [LayerDepth.Message, LayerDepth.RollTips];

/**
 * The page of `showbt` for an owned hero, which decides the button that is offered.
 */
const buttonsOf = {
  [RoleStatus.Growing]: "upgrade",
  [RoleStatus.AtCap]: "stage",
  [RoleStatus.Complete]: "complete",
} as const;

const constants = () => DynamicConfigData.t_HeroConst[0];
const pills = (amount: number) => itemEntry(constants().item, amount);

export class PlayerUpgradeView extends windowOf("PlayerRole/PlayerUpgradeView") {
  private readonly model = ModelManager.PlayerRoleModel;
  /**
   * The position here is also the cell's index in the list, so selection and scrolling both use
   * `indexOf`.
   */
  private readonly heroes = Object.values(DynamicConfigData.t_Hero).sort((a, b) => a.sort - b.sort);
  /**
   * Uses `model`, so it must be declared below it. It is the very object from the table, which
   * lets heroes be compared with `===`.
   */
  private chosen = DynamicConfigData.t_Hero[this.model.roleInfo.id];
  private poses = new Poses();
  private hold?: HoldToRepeat;

  override init() {
    this.showMoneyType = [pills(1)];
  }

  override _initUI() {
    const { show, btn_upgrade, list_role } = this.ui;
    const [reward] = constants().adReward;
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    show.ui.scene.ui.scene.url = "Bg/PlayerRoleBg.png";
    show.ui.btn_video.icon = ItemConfiger.getItemIconByCode(reward.code, reward.type);
    show.ui.btn_video.ui.mnum.text = `+${reward.amount}`;
    BindManager.bindCostButton(btn_upgrade).setData(pills(1));
    this.PlayerUpgradeView_update();
    this.update_AllStageInfo();
    this.Role_RefreshAd();
    // Only on opening. Later redraws leave the list where the player has scrolled it.
    list_role.scrollToView(this.heroes.indexOf(this.chosen));
  }

  override _initEvent() {
    const { show, btn_upgrade, btn_use, btn_get, btn_stage } = this.ui;
    const { btn_hint, btn_video, model } = show.ui;
    this.hold = new HoldToRepeat(btn_upgrade, {
      // The result tells the button whether to go on. After 2 seconds a step uses one pill; after
      // 4 seconds it uses a second one as well, and a failure of either ends the hold.
      step: (held) => this.usePill() && (held <= DOUBLE_AFTER || this.usePill()),
    });
    btn_use.addClickListener(() => this.sendIntoBattle());
    btn_get.addClickListener(() => this.goToSource());
    btn_stage.addClickListener(() => ViewManager.open("PlayerRoleStageView", { curHeroId: this.chosen.id }));
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.playerole_help, btn_hint));
    btn_video.addClickListener(() => this.watchVideo());
    model.addClickListener(() => {
      const { action, skin } = this.poses.next();
      const figure = BindManager.bindRoleModelItem(model);
      figure.setSkin(skin);
      figure.setAction(action);
    });
    this.view?.addClickListener(() => this.skills.hideTips());
  }

  /**
   * The page below doesn't redraw when another hero is sent into battle, so these events bring it
   * up to date. The hold is stopped first, or it would go on using pills without the window.
   */
  override _exit() {
    this.hold?.stop();
    Dispatcher.dispatchEvent("role_updateRoleInfo");
    Dispatcher.dispatchEvent("PlayerRoleView_updateMount");
  }

  /**
   * Any view outside the toast layers ends the hold, since the player would otherwise spend pills
   * behind it.
   */
  view_open(_event: string, { _rootDepth }: View) {
    if (!TOAST_LAYERS.includes(_rootDepth)) this.hold?.stop();
  }

  /**
   * The cells are redrawn too, because a used pill or a new stage can change their level, their
   * hint and the mark of the fighting hero.
   */
  PlayerUpgradeView_update() {
    this.ui.list_role.fill(this.heroes, (cell, hero) => this.drawCell(cell, hero));
    this.ui.list_role.selectedIndex = this.heroes.indexOf(this.chosen);
    this.drawChosen();
  }

  /**
   * The sum over all owned heroes, not just the chosen one. Attack and health percentages start at
   * 0 in the model, so both are listed even before the first promotion.
   */
  update_AllStageInfo() {
    const gains = Object.entries(this.model.getAllStageEffect()).map(([key, value]) => {
      const id = Number(key);
      return ` ${AttrbuteConfiger.getAttrName(id)}[color=#48BC8A]+${AttrbuteConfiger.getAttrShowStr(id, value)}[/color]`;
    });
    this.ui.txt_stageEffect.text = DynamicConfigData.Desc.role_stage_desc1 + gains.join("");
  }

  /**
   * Called after the reward, when `isAd` has become true, and through the event of the same name
   * on a new day, when it is false again.
   */
  Role_RefreshAd() {
    this.ui.show.ui.btn_video.visible = !this.model.roleInfo.isAd;
  }

  hero_scrollToView(_event: string, index: number) {
    this.ui.list_role.scrollToView(index);
  }

  player_playerStage(_event: string, heroId: number) {
    const { show } = this.ui;
    // The reply may arrive after the player has chosen another hero, who must not get the effect.
    if (heroId !== this.chosen.id) return;
    playEffect(show.ui.stageEffect, "Spine/UI/tupo_texiao", "animation");
    playEffect(show.ui.stageLight, "Spine/UI/tupo_texiao", "up");
    show.play("stamp");
  }

  private get skills() {
    return BindManager.addBind(RoleSkillBlock, this.ui.skill);
  }

  private drawCell(cell: Part<"PlayerRole/RoleCell">, hero: Hero) {
    const { ui } = cell;
    const role = this.model.getRole(hero.id);
    const stage = role?.stage ?? 0;
    // The status is checked first: at the cap there is still a next stage, so a price is never
    // asked for beyond the last one.
    const canStageUp =
      this.model.getRoleLevelStatus(hero.id) === RoleStatus.AtCap &&
      ModelManager.PlayerModel.canPay(stagePrice(hero, stage));
    cell.name = String(hero.id);
    cell.setPages({ openCtrl: role ? "owned" : "missing" });
    ui.quality.url = pictures.pedestal(hero.quality);
    ui.name.text = hero.name;
    // A hero who can be promoted shows the hint instead of the level, and a missing hero shows
    // neither.
    ui.level.text = role && !canStageUp ? role.level + DynamicConfigData.Desc.common_level_1 : "";
    ui.tips2.visible = canStageUp;
    ui.zhuangbei.visible = hero.id === this.model.roleInfo.id;
    showStage(ui.stage, stage);
    dress(ui.model, hero, SCALE.cell, false).setAction(hero === this.chosen ? "run" : "stand");
    cell.addClickListener(() => this.choose(hero));
  }

  private drawChosen() {
    const { chosen, model } = this;
    const { show, levelRow, btn_use, seal } = this.ui;
    const { Desc } = DynamicConfigData;
    const status = model.getRoleLevelStatus(chosen.id);
    BindManager.bindFigureStage(show.ui.scene).setData(chosen);
    dress(show.ui.model, chosen, SCALE.large);
    showStage(show.ui.stage, model.getRoleStage(chosen.id));
    showLevel(levelRow, chosen.id, status === RoleStatus.Complete);
    this.skills.setData(chosen, true);
    // Ownership is checked before the status, because a missing hero counts as level 0 and stage 0
    // and has a status like any other.
    this.setPages({ showbt: model.getRole(chosen.id) ? buttonsOf[status] : "get" });
    BindManager.bindCompletionSeal(seal).setData(status === RoleStatus.Complete, chosen);
    btn_use.grayed = chosen.id === model.roleInfo.id;
    btn_use.text = btn_use.grayed ? Desc.role_inBattle : Desc.role_use;
  }

  private choose(hero: Hero) {
    // Another tap on the same hero would otherwise start the poses from the beginning.
    if (hero === this.chosen) return;
    this.chosen = hero;
    this.poses = new Poses();
    this.PlayerUpgradeView_update();
  }

  /**
   * Sends one request and returns whether it did. False ends the hold.
   */
  private usePill() {
    const { PlayerModel } = ModelManager;
    // Kept for the reply, when `chosen` may already be another hero.
    const hero = this.chosen;
    if (!PlayerModel.checkCostEnough(pills(1))) return false;
    // Pills already asked for may still be in the owned amount. With 3 owned and 2 requests
    // pending, a third is sent, as 3 are needed; with 3 pending, 4 would be needed and the step
    // stops.
    const pendingCount = RPCReq.pendingBodies("Role_LevelUp").length;
    if (!PlayerModel.canPay([pills(pendingCount + 1)])) return false;
    const onReply = this.whileOpen((hasRisen: boolean) => {
      playLevelUpGlow(this.ui.show.ui.effect);
      this.PlayerUpgradeView_update();
      if (hasRisen) this.celebrate(hero);
    });
    this.model.reqLevelUp(hero.id, onReply);
    return true;
  }

  /**
   * Runs only when a reply has raised the level, so further pills within the same level don't show
   * a bonus again. The level must match exactly: a bonus for level 10 appears on reaching 10 and
   * not at 11.
   */
  private celebrate(heroCf: Hero) {
    const level = this.model.getRoleLevel(heroCf.id);
    const bonus = heroCf.ownSkill.find((one) => one.level === level);
    const hasSkill = heroCf.selfSkillUnlockLevel === level;
    // Stopped before the windows open, so that no further step runs in between.
    if (bonus || hasSkill) this.hold?.stop();
    if (bonus)
      ViewManager.open("PlayerSkillGetView", { showType: Gained.Bonus, skill: bonus, heroCf, level });
    if (hasSkill)
      ViewManager.open("PlayerSkillGetView", {
        showType: Gained.Skill,
        skill: heroCf.selfSkill,
        heroCf,
        level,
      });
  }

  private sendIntoBattle() {
    // `drawChosen` merely greys the button for the hero who already fights, so the tap is checked
    // here.
    if (this.chosen.id === this.model.roleInfo.id) return;
    this.model.reqEquipRole(
      this.chosen.id,
      this.whileOpen(() => this.PlayerUpgradeView_update()),
    );
  }

  private goToSource() {
    const module = DynamicConfigData.t_itemSource[this.chosen.getPath]?.module;
    // The first recharge is over once the gift model has no data for it. The player then gets the
    // same message as for a hero without a source.
    const isOver = module === ModuleId.FirstRecharge.id && !ModelManager.GiftModel.getFirstRechargeData();
    if (!module || isOver) RollTips.show(DynamicConfigData.Desc.role_noOpen);
    else ModuleUtil.openModule(module, true);
  }

  private watchVideo() {
    const { model } = this;
    // The reward is given once a day, and `isAd` stays true until the server announces the new
    // day.
    if (model.roleInfo.isAd) return;
    model.earnPills(this.whileOpen(() => this.Role_RefreshAd()));
  }
}

/**
 * Puts the player's worn mount, artifact and back piece on any hero, owned or not. Cells pass
 * `hasRoom` as false, which leaves the back piece out.
 */
function dress(place: RoleModelItem["view"], hero: Hero, scale: number, hasRoom = true) {
  const worn = (slot: AppearanceType) =>
    PlayerFigure.getAppearanceId(ModelManager.PlayerModel.useAppearance, slot);
  const figure = BindManager.bindRoleModelItem(place);
  figure.setHero(
    hero.model,
    worn(AppearanceType.Mount),
    worn(AppearanceType.Artifact),
    hasRoom ? worn(AppearanceType.Back) : 0,
  );
  // With a mount the large figure gets 0.44 × 0.68, about 0.3, and a cell 0.23 × 0.68, about 0.16.
  figure.setScale(worn(AppearanceType.Mount) ? scale * SCALE.mounted : scale);
  return figure;
}
