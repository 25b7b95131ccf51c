/*
 * Replaces a beaten monster on the field with a handful of flying pieces and a puff. `burst`
 * places the node and then starts a single tween, whose steps drive the flight functions returned
 * by `throwPiece`. The node destroys itself once every piece has sunk below the fading depth, and
 * destroying it also stops the tween.
 */
import { Node, Picture, tweenValue } from "#engine";
import { MathUtil } from "#game";
import { textureOf, UIPackage } from "#uikit";
import { BattleEntityZIndex } from "../Const/enums";
import type { Entity } from "./Entity";

/** Maximum battle seconds for which a piece flies. */
const RUN_ACTION_TIME = 3;
const GRAVITY = -980;
/** Pieces fade out within this distance below their start. */
const FADING_DEPTH = 30;
const PUFF = { name: "effect/burst", animation: "animation" };

/** A beaten monster bursts into pieces. */
export class EntityBomb extends Node {
  private stop?: () => void = undefined;

  static burst(monster: Entity) {
    const { battleUtil, skinObj } = monster;
    const bomb = battleUtil.entityParent.addChild(new EntityBomb("bomb"));
    bomb.position = monster.position;
    bomb.order = monster.order + BattleEntityZIndex.FlyText;
    bomb.creater(battleUtil.getBattleSpeed());

    const puff = battleUtil.playOnce(PUFF.name, PUFF.animation);
    const chest = -monster.getSkinSlotPosition(1).y * (skinObj?.scaleY ?? 0);
    puff.setPosition(monster.x, monster.y + chest);
    puff.scale = monster.isBoss ? 1.6 : 1;
    puff.order = bomb.order - 1;
  }

  creater(speed: number) {
    const flights = Array.from({ length: MathUtil.random(4, 6) }, (_, i) => this.throwPiece(i === 0 ? 1 : 2));
    // The tween's value counts battle seconds but its duration is real time: at speed 2, the 3
    // seconds pass in 1.5.
    this.stop = tweenValue(0, RUN_ACTION_TIME, RUN_ACTION_TIME / speed, {
      ease: "linear",
      onStep: (seconds) => {
        for (const fly of flights) fly(seconds);
        if (this.children.every((piece) => piece.y < -FADING_DEPTH)) this.onClear();
      },
    });
  }

  private throwPiece(picture: number) {
    const item = UIPackage.getItemByURL(`ui://BattleScene/section_${picture}`);
    const piece = this.addChild(new Picture("piece", (item && textureOf(item)?.texture) || undefined));
    const angle = Math.PI * Math.random();
    const speed = MathUtil.random(200, 300);
    const spin = MathUtil.random(250, 360);
    return (seconds: number) => {
      // The upward speed is doubled, the sideways one is not. Thrown straight up at 250, a piece
      // peaks at about 128 after 0.51 seconds and is 30 below its start after about 1.08.
      const height = (2 * speed * Math.sin(angle) + (GRAVITY * seconds) / 2) * seconds;
      piece.setPosition(speed * Math.cos(angle) * seconds, height);
      piece.angle = spin * seconds;
      piece.opacity = 255 * (1 + height / FADING_DEPTH);
    };
  }

  onClear() {
    this.destroy();
  }

  override destroy() {
    // Comes first, as a later step would still move the destroyed pieces.
    this.stop?.();
    super.destroy();
  }
}
