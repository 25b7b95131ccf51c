/*
 * Draws what trails behind a moving node, either as a textured streak or as a particle effect.
 * Pictures and particle files may arrive long after they are requested, so both classes have to
 * cope with a node that has ended in the meantime.
 */
import { ParticleObj, UICacheManager } from "#core";
import { MotionStreak, Node } from "#engine";
import type { Lingering } from "../../Tools/BattleUtil";

export class MotionTrail extends Node implements Lingering {
  readonly motionStreakComponent = this.addComponent(MotionStreak);
  bindObj?: Node = undefined;
  delayClearTime?: number = undefined;

  creater(url: string, onShown?: () => void) {
    this.setURL(url, onShown);
  }

  setURL(url: string, onShown?: () => void) {
    UICacheManager.load(this.belong, url, "texture", (picture) => {
      if (!this.isValid) return;
      if (!picture) return console.error(`注意：资源:${url}不存在`);
      this.motionStreakComponent.texture = picture.content;
      onShown?.();
    });
  }

  /** Takes columns of an `ExtraEffectRow`, in their units. */
  setData(stroke: number, minSeg: number, fadeTime: number, [r = 255, g = 255, b = 255]: readonly number[]) {
    const streak = this.motionStreakComponent;
    // A zero keeps the streak's current value, here and in the next two lines. Otherwise a
    // `minSeg` of 250 becomes 2.5, and a `fadeTime` of 400 becomes 0.4.
    streak.width = stroke || streak.width;
    streak.minSeg = minSeg / 100 || streak.minSeg;
    streak.fadeTime = fadeTime / 1000 || streak.fadeTime;
    streak.color = { r, g, b };
  }
}

export class ParticleTrail extends ParticleObj implements Lingering {
  bindObj?: Node = undefined;
  delayClearTime?: number = undefined;
  private isStopped = false;

  start(name: string) {
    // The flight may have ended before the files are loaded.
    this.creater("Particle/", name, () => this.isStopped && this.stop());
  }

  stop() {
    // Kept so that the callback in `start` can stop particles that load later.
    this.isStopped = true;
    this.particleSystem.stop();
  }
}
