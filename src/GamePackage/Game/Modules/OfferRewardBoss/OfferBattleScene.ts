import { FIRST_CAREER, ModelManager } from "#game";
import type { UIObject } from "#uikit";
import { BattleCampType, BattleEntityZIndex, BattleRestartType, EntityType } from "../Battle/Const/enums";
import type { Entity, Harm } from "../Battle/Entity/Entity";
import { CrowdBattleScene } from "../Battle/Scene/CrowdBattleScene";
import { OwnSide } from "../Battle/Tools/OwnSide";

declare global {
  interface Binders {
    OfferBattle: OfferBattleScene;
  }
}

/** The marker floats so far above the player's bar: before the fighters, behind the numbers. */
const MARKER = { lift: 30, order: BattleEntityZIndex.FlyText };
/** All are smaller than in other fights; the player, who must be found in the crowd, is the largest. */
const SIZE = { own: 0.76, guest: 0.62 };
/** The boss stops so far within the reach of all. */
const WITHIN_REACH = 10;
/** Seconds between two guests: dressing all at once would hold up the opening of the window. */
const GUEST_GAP = 0.035;

/** The offer boss's stage: the others are figures that this client moves, and only the player's own blows show. */
export class OfferBattleScene extends CrowdBattleScene {
  /** The window's marker for the player's own figure. */
  playerIcon?: UIObject;

  override updatePlayer(type?: BattleRestartType) {
    super.updatePlayer(type);
    this.playerleader?.setScale(SIZE.own, SIZE.own);
  }

  /** The last record is the player's own. */
  override updateOtherPlayers(type = BattleRestartType.Start) {
    const records = this.battleParam.getBattleInfo()?.battleInfos?.slice(0, -1) ?? [];
    const free = this.modeConfigure.heroPosKeyListLeft.filter((_, i) => i !== this.usedPosIndex);
    const leader = this.playerleader;
    const sides = records.flatMap((side) => (side && side.role.id > 0 ? [side] : [])).slice(0, free.length);
    for (const [place, side] of sides.entries()) {
      const seat = () => {
        const slot = this.slotOf(free[place]);
        const career = side.role.career?.careerId || FIRST_CAREER;
        const guest = this.producePlayer(career, BattleCampType.Left, OwnSide.level, slot, side, type);
        guest.isGuest = guest.isDummy = true;
        guest.setScale(SIZE.guest, SIZE.guest);
        guest.isShowHpObj = false;
        guest.hpObj?.setVisible(false);
        guest.AttackRange = this.reachOfAll - slot.x;
        this.lineUp.join(guest, leader ?? guest);
      };
      if (leader) leader.after((place + 2) * GUEST_GAP, seat);
      else seat();
    }
  }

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

  /** On the boss only the player's own blows; the guests' combos and parries are nobody's news. */
  protected override isWorthShowing(fighter: Entity, { attackerId, isNotice }: Harm) {
    if (fighter.entityType === EntityType.Monster) return attackerId === ModelManager.PlayerModel.userid;
    return !isNotice || fighter === this.playerleader;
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
