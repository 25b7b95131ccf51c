/*
 * Throws a burst of coins from a purse area onto a ground area. show() limits how often this
 * happens, and creatCoins() picks a landing point for each coin, from which its start, size and
 * drawing order follow. Each coin then flies, lies, fades and disposes of itself.
 */
import { Node, tween } from "#engine";
import { MathUtil } from "#game";
import { createPart, type UIObject } from "#uikit";

/** Minimum battle seconds between two bursts of coins. */
const PAUSE = 0.5;
const LYING_SECONDS = 3;
const FADE_SECONDS = 0.5;
/** The closer to the viewer a coin lands, the larger it is. */
const SCALE = { nearest: 0.7, min: 0.5 };

/**
 * The y axis points down, so a larger y is closer to the viewer.
 */
const bottomOf = ({ y, height }: UIObject) => y + height;

/** Coins that drop from a thief when he is hit. */
export class SprinkleCoinsEntity extends Node {
  private readonly spray = createPart("BattleScene/SprinkleCoinsEntity");
  private startTime = Number.NEGATIVE_INFINITY;

  start() {
    this.addChild(this.spray.node);
  }

  show(runTime: number) {
    // The first burst passes because `startTime` begins at minus infinity. A call while hidden
    // doesn't use up the pause.
    if (runTime - this.startTime < PAUSE || !this.activeInHierarchy) return;
    this.startTime = runTime;
    this.creatCoins(MathUtil.random(6, 10));
  }

  creatCoins(count: number) {
    const { loader_start: purse, loader_down: ground, loader_ban: feet } = this.spray.ui;
    for (let made = 0; made < count; made++) {
      const x = MathUtil.random(ground.x, ground.x + ground.width);
      const isAtFeet = x >= feet.x && x <= feet.x + feet.width;
      // Below the feet the range starts lower, so that no coin lands on them.
      const y = MathUtil.random(isAtFeet ? bottomOf(feet) : ground.y, bottomOf(ground));
      const middle = purse.x + purse.width / 2;
      const coin = this.spray.addChild(createPart("BattleScene/SprinkleCoinsIcon"));
      coin.setPosition(
        MathUtil.random(0, purse.width / 2) + (x >= middle ? middle : purse.x),
        MathUtil.random(purse.y, bottomOf(purse)),
      );
      // At the front edge the scale is 0.7; halfway it would be 0.35 and is raised to 0.5.
      coin.setScale(Math.max(SCALE.min, ((y - ground.y) / ground.height) * SCALE.nearest));
      coin.sortingOrder = y - ground.y;
      const seconds = MathUtil.random(3, 5) / 10;
      // The coin moves in a straight line while its image jumps, which together looks like an arc.
      tween(coin)
        .parallel(
          tween(coin).to(seconds, { x, y }, "linear"),
          tween(coin.ui.img_coin.node).jump(seconds, MathUtil.random(50, 70)),
        )
        .delay(LYING_SECONDS)
        .to(FADE_SECONDS, { alpha: 0 })
        .call(() => coin.dispose())
        .start();
    }
  }

  override destroy() {
    this.spray.dispose();
    super.destroy();
  }
}
