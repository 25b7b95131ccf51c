import { FIRST_CAREER, MathUtil, ModelManager } from "#game";
import type { UIObject } from "#uikit";
import {
  BattleCampType,
  BattleEntityZIndex,
  BattleRestartType,
  EntityType,
  FlyTextKind,
  HeroKind,
} from "../Const/enums";
import type { FightRow } from "../Const/fightRowTypes";
import type { ReportSide } from "../Const/playerFightData";
import { type Entity, GUEST_SEAT } from "../Entity/Entity";
import type { HarmedEvent } from "../Entity/fighterEvents";
import { sum } from "../Tools/bigNumberArithmetic";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { BattleScene } from "./BattleScene";

/** Above the health bar of the player's own hero, in front of fighters and behind damage numbers. */
const MARKER = { lift: 30, order: BattleEntityZIndex.FlyText };
/** How far inside the attack range of all heroes the boss stops. */
const WITHIN_REACH = 10;
/** Seconds. Creating all guests at once would delay the opening of the window. */
const GUEST_GAP = 0.035;

/**
 * A fight of many players against one boss, in front of a picture that the window shows. The other players
 * ("guests") are simulated on this device. Of the hits on the boss, only the player's own are displayed.
 */
export class SharedBossScene extends BattleScene {
  /** The player's slot: an index in `heroPosKeyListLeft`. */
  usedPosIndex = 0;
  /** Marks the player's own hero. The window provides it. */
  playerIcon?: UIObject;
  /** So that players find their own hero in the crowd. */
  protected readonly sizes = { own: 0.76, guest: 0.62 };
  /** To the number of the player's own next hit. */
  protected readonly addsOthersDamage: boolean = false;
  private otherHurt = "0";

  override setBattleConfig(fight: FightRow) {
    super.setBattleConfig({ ...fight, map: 0 });
    this.rollBgCom.externalFunc = undefined;
  }

  // Heroes

  /** Without pets. */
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

  /** In the order of the free slots; undefined for one that stays empty. */
  protected get guests(): readonly (ReportSide | undefined)[] {
    return this.battleParam.getBattleInfo()?.battleInfos ?? [];
  }

  updateOtherPlayers(type = BattleRestartType.Start) {
    const free = this.modeConfigure.heroPosKeyListLeft.filter((_, i) => i !== this.usedPosIndex);
    const { playerleader: leader } = this;
    for (const [index, side] of this.guests.slice(0, free.length).entries()) {
      if (!side || !(side.role.id > 0)) continue;
      const seat = () => this.seatGuest(side, free[index], type);
      if (leader) leader.after((index + 2) * GUEST_GAP, seat);
      else seat();
    }
  }

  /** A guest follows nobody, so that it fights on when the player's own heroes have fallen. */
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

  override changePlayerLeader() {
    super.changePlayerLeader();
    const { heroQueue, monsterQueue } = this.battleUtil;
    const standing = heroQueue.getAllObj();
    if (standing.some(({ isGuest }) => !isGuest)) return;
    for (const monster of monsterQueue.getAllObj()) monster.setTarget(standing[0]);
  }

  // Boss

  private get reachOfAll() {
    return this.slotOf("loader_bornBox").x;
  }

  /** The boss stops in front of all heroes, whichever slot the player's own has. */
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

  // Display

  override onBattleHarmed(fighter: Entity, harm: HarmedEvent) {
    if (!this.view.isValid) return;
    if (!harm.isNotice) this.referee.recordDamage(fighter, harm);
    if (fighter.isInSight && this.isWorthShowing(fighter, harm)) this.showFlyText(fighter, harm);
  }

  /** Guests show no words such as "combo" or "dodged". */
  protected isWorthShowing(fighter: Entity, { attackerId, isNotice, amount }: HarmedEvent) {
    if (fighter.entityType !== EntityType.Monster) return !isNotice || fighter === this.playerleader;
    if (attackerId === ModelManager.PlayerModel.userid) return true;
    if (this.addsOthersDamage && !isNotice) this.otherHurt = sum(this.otherHurt, amount);
    return false;
  }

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
