import { SoundManager, SpineObj, ViewManager, varyingForce } from "#core";
import { tweenValue } from "#engine";
import { DynamicConfigData } from "#game";
import type { BattleUtil } from "./BattleUtil";
import { LocalPlayer } from "./LocalPlayer";

/** From this speed on the screen no longer shakes. */
const TOO_FAST_TO_SHAKE = 5;
/** Battle seconds between two plays of one sound while effects are reduced. */
const SOUND_PAUSE = 0.1;
/** Otherwise it only doesn't play twice in one step, which would just be louder. */
const AN_INSTANT = 0.001;
/** What lies behind a window is heard as dimly as it is seen. */
const SHARE_BEHIND = 0.3;

/** Lets blows be felt and heard, as long as somebody is looking at the battle. */
export class ShakesAndSounds {
  private readonly shakes = new Set<() => void>();
  /** From when on each sound may play again. */
  private readonly soundTable = new Map<string, number>();
  private readonly counts = new Map<string, number>();

  constructor(private readonly battle: BattleUtil) {}

  shake(amplitude: number, seconds: number) {
    const { battle, shakes } = this;
    const isCalm = SpineObj.startCutEffect || battle.getBattleSpeed() >= TOO_FAST_TO_SHAKE;
    if (amplitude <= 0 || isCalm || !LocalPlayer.likesShakes || !battle.isShown) return;
    const stray = (reach: number) => (Math.random() < 0.5 ? -reach : reach);
    const stop = tweenValue(amplitude, 0, seconds, {
      ease: "sineOut",
      onStep: (reach) => battle.battleView.setOffset(stray(reach), stray(reach)),
      onEnd: () => shakes.delete(stop),
    });
    shakes.add(stop);
  }

  stopShaking() {
    for (const stop of this.shakes) stop();
    this.shakes.clear();
    this.battle.battleView.setOffset(0, 0);
  }

  play(soundId: number) {
    const row = soundId && this.battle.isShown && DynamicConfigData.t_SoundSkill[soundId];
    if (!row) return;
    const now = this.battle.getRunTime();
    if ((this.soundTable.get(row.soundRes) ?? 0) > now) return;
    this.soundTable.set(row.soundRes, now + (SpineObj.startCutEffect ? SOUND_PAUSE : AN_INSTANT));
    const count = this.counts.get(row.soundRes) ?? 0;
    this.counts.set(row.soundRes, count + 1);
    const share = ViewManager.isCovered(this.battle.battleView) ? SHARE_BEHIND : 1;
    SoundManager.playSound(`Sound/skill/${row.soundRes}.mp3`, row.volume * share, false, {
      force: varyingForce(count),
    });
  }
}
