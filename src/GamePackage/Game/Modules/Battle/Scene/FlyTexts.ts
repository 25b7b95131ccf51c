import type { Node } from "#engine";
import { BigNumUtil, DynamicConfigData, textOf } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleCampType, BattleEntityZIndex, HarmKind } from "../Const/enums";
import { DamageEntity, FASTEST_NUMBER } from "../Entity/DamageEntity";
import type { Entity, Harm } from "../Entity/Entity";

const COUNT = 20;
/** Words, critical hits and healings rise so much slower than plain numbers. */
const LINGER = 0.3;
/** Above the bar of hit points, and from the sides of the screen. */
const HEIGHT = 20;
const MARGIN = 110;
/** Where texts go that follow each other quickly above one fighter, so that each can be read. */
const SCATTER = [
  [0, 0],
  [-44, 30],
  [44, 22],
  [-16, 60],
  [56, -18],
  [-56, -14],
];

/** The numbers and words above the fighters. There are twenty; the oldest is always the next one. */
export class FlyTexts {
  readonly flyTextList: DamageEntity[];
  private readonly owners = new Map<DamageEntity, { fighter: Entity; place: number }>();

  constructor(layer: Node) {
    this.flyTextList = Array.from({ length: COUNT }, () => new DamageEntity(layer));
  }

  showHarm(fighter: Entity, { amount, kind }: Harm) {
    const speed = Math.min(FASTEST_NUMBER, fighter.battleUtil.getBattleSpeed());
    const word = kind > HarmKind.Healing && textOf(`Battle_Text${kind}`);
    if (word) return this.show(fighter, kind, word, speed - LINGER);
    const number = BigNumUtil.bigToStr(amount);
    if (kind === HarmKind.Critical)
      return this.show(fighter, kind, DynamicConfigData.Desc.Battle_Text_Ex1 + number, speed - LINGER);
    this.show(fighter, fighter.campType === BattleCampType.Left ? HarmKind.Wound : kind, number, speed);
  }

  showHealing(fighter: Entity, amount: string) {
    const speed = fighter.battleUtil.getBattleSpeed() - LINGER;
    this.show(fighter, HarmKind.Healing, `+${BigNumUtil.bigToStr(amount)}`, speed);
  }

  hideFinished() {
    for (const text of this.owners.keys()) {
      if (text.isPlaying) continue;
      text.visible = false;
      text.zIndex = 0;
      this.owners.delete(text);
    }
  }

  clear() {
    for (const text of this.flyTextList.splice(0)) text.onClear();
    this.owners.clear();
  }

  private show(fighter: Entity, page: HarmKind, words: string, speed: number) {
    const text = this.flyTextList.shift();
    if (!text) return;
    text.stop();
    const highest = Math.max(...this.flyTextList.map(({ zIndex }) => zIndex));
    text.zIndex = Math.max(BattleEntityZIndex.HpBar - fighter.y, highest + 1);
    this.place(text, fighter);
    this.flyTextList.push(text);
    text.visible = true;
    text.setSelectedIndex(page);
    text.setText(words);
    text.play(speed);
  }

  private place(text: DamageEntity, fighter: Entity) {
    this.owners.delete(text);
    const before = [...this.owners.values()].findLast((owner) => owner.fighter === fighter);
    const place = before ? (before.place + 1) % SCATTER.length : 0;
    this.owners.set(text, { fighter, place });
    const [right, up] = SCATTER[place];
    fighter.updateHpBarPos();
    const x = Math.min(fighter.x + right, BattleConfigure.SceneLength - MARGIN);
    text.setPos(x, (fighter.hpObj ?? fighter).y + HEIGHT + up);
  }
}
