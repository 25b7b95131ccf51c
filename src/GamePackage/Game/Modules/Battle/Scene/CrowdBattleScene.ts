import { FIRST_CAREER, MathUtil, ModelManager } from "#game";
import type { UIObject } from "#uikit";
import type { ReportSide } from "../Const/battleReport";
import {
  BattleCampType,
  BattleEntityZIndex,
  BattleRestartType,
  EntityType,
  FlyTextKind,
  HeroKind,
} from "../Const/enums";
import type { FightRow } from "../Const/fightRows";
import { type Entity, GUEST_SEAT } from "../Entity/Entity";
import type { HarmedEvent } from "../Entity/fighterEvents";
import { sum } from "../Tools/bigNumberText";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { BattleScene } from "./BattleScene";

/** The marker floats so far above the player's bar: before the fighters, behind the numbers. */
const MARKER = { lift: 30, order: BattleEntityZIndex.FlyText };
/** The boss stops so far within the reach of all. */
const WITHIN_REACH = 10;
/** Seconds between two guests: dressing all at once would hold up the opening of the window. */
const GUEST_GAP = 0.035;

/**
 * The stage on which the player is one of many against one boss, before a picture that the window shows. The others are
 * figures that this client moves, and only the player's own blows show.
 */
export class CrowdBattleScene extends BattleScene {
  /** Which of the mode's slots the player has. */
  usedPosIndex = 0;
  /** The window's marker for the player's own figure. */
  playerIcon?: UIObject;
  /** All are smaller than in other fights; the player, who must be found in the crowd, is the largest. */
  protected readonly sizes = { own: 0.76, guest: 0.62 };
  /** What the others deal shows with the player's next blow, or not at all. */
  protected readonly gathersBlows: boolean = false;
  private otherHurt = "0";

  override setBattleConfig(fight: FightRow) {
    super.setBattleConfig({ ...fight, map: 0 });
    this.rollBgCom.externalFunc = undefined;
  }

  // The player and the others

  /** On any slot, without pets, and known by the player's id. */
  override updatePlayer(type = BattleRestartType.Start) {
    const { lineUp } = this;
    const slots = this.modeConfigure.heroPosKeyListLeft;
    lineUp.putStake();
    this.playerleader = undefined;
    this.usedPosIndex = MathUtil.random(0, slots.length - 1);
    for (const entry of this.battleParam.getBattleHeros()[lineUp.useHeroPos] ?? []) {
      const [roleId = 0, buffIds] = entry ?? [];
      if (roleId <= 0) continue;
      const hero = lineUp.produceOwn(roleId, slots[this.usedPosIndex], type);
      hero.entityId = LocalPlayer.playerId;
      hero.setScale(this.sizes.own, this.sizes.own);
      lineUp.join(hero, this.playerleader ?? hero, buffIds);
    }
    this.updateOtherPlayers(type);
  }

  /** Who fights beside the player. A place whose record is missing stays empty. */
  protected get guests(): readonly (ReportSide | undefined)[] {
    return this.battleParam.getBattleInfo()?.battleInfos ?? [];
  }

  updateOtherPlayers(type = BattleRestartType.Start) {
    const free = this.modeConfigure.heroPosKeyListLeft.filter((_, i) => i !== this.usedPosIndex);
    const { playerleader: leader } = this;
    for (const [place, side] of this.guests.slice(0, free.length).entries()) {
      if (!side || !(side.role.id > 0)) continue;
      const seat = () => this.seatGuest(side, free[place], type);
      if (leader) leader.after((place + 2) * GUEST_GAP, seat);
      else seat();
    }
  }

  /** A guest leads itself: it fights on when the player has fallen. */
  protected seatGuest(side: ReportSide, slotName: string, type = BattleRestartType.Start) {
    const slot = this.slotOf(slotName);
    const career = side.role.career?.careerId || FIRST_CAREER;
    const guest = this.producePlayer(career, BattleCampType.Left, LocalPlayer.level, slot, side, type);
    guest.kind = HeroKind.Guest;
    guest.seat = GUEST_SEAT;
    guest.isDummy = true;
    guest.setScale(this.sizes.guest, this.sizes.guest);
    guest.isShowHpObj = false;
    guest.hpObj?.setVisible(false);
    guest.AttackRange = this.reachOfAll - slot.x;
    this.lineUp.join(guest, guest);
    return guest;
  }

  /** When the player has fallen, the boss turns to the others. */
  override changePlayerLeader() {
    super.changePlayerLeader();
    const { heroQueue, monsterQueue } = this.battleUtil;
    const standing = heroQueue.getAllObj();
    if (standing.some(({ isGuest }) => !isGuest)) return;
    for (const monster of monsterQueue.getAllObj()) monster.setTarget(standing[0]);
  }

  // The boss

  private get reachOfAll() {
    return this.slotOf("loader_bornBox").x;
  }

  /** Wherever the player stands, the boss stops before the crowd. */
  override _putMonster(ids: readonly number[]) {
    super._putMonster(ids);
    const { playerleader: leader, playerIcon } = this;
    if (!leader) return;
    for (const monster of this.battleUtil.monsterQueue.getAllObj()) {
      monster.setTarget(leader);
      monster.AttackRange = this.reachOfAll - WITHIN_REACH - leader.x;
    }
    if (playerIcon) this.ui.com_battle.addChild(playerIcon).sortingOrder = MARKER.order;
  }

  // What shows

  override onBattleHarmed(fighter: Entity, harm: HarmedEvent) {
    if (!this.view.isValid) return;
    if (!harm.isNotice) this.referee.noteWound(fighter, harm);
    if (fighter.isInSight && this.isWorthShowing(fighter, harm)) this.showFlyText(fighter, harm);
  }

  /** On the boss only the player's own blows; the guests' combos and parries are nobody's news. */
  protected isWorthShowing(fighter: Entity, { attackerId, isNotice, amount }: HarmedEvent) {
    if (fighter.entityType !== EntityType.Monster) return !isNotice || fighter === this.playerleader;
    if (attackerId === ModelManager.PlayerModel.userid) return true;
    if (this.gathersBlows && !isNotice) this.otherHurt = sum(this.otherHurt, amount);
    return false;
  }

  /** A critical blow shows what it has dealt by itself. */
  override showFlyText(fighter: Entity, harm: HarmedEvent) {
    const isPlain = harm.kind === FlyTextKind.Plain && !harm.isNotice;
    if (!isPlain || fighter.entityType !== EntityType.Monster) return super.showFlyText(fighter, harm);
    super.showFlyText(fighter, { ...harm, amount: sum(harm.amount, this.otherHurt) });
    this.otherHurt = "0";
  }

  override onUpdateHpBarPos() {
    super.onUpdateHpBarPos();
    const { playerIcon: marker } = this;
    if (marker?.parent !== this.ui.com_battle) return;
    const own = this.battleUtil.heroQueue
      .getAllObj()
      .find(({ entityId }) => entityId === ModelManager.PlayerModel.userid);
    marker.visible = !!own?.hpObj;
    if (own?.hpObj)
      marker.setPosition(own.hpObj.x - marker.width / 2, -own.hpObj.y - marker.height - MARKER.lift);
  }
}
