import { SoundManager, SpineObj, ViewManager, varyingForce } from "#core";
import { Clock, tweenValue } from "#engine";
import { DynamicConfigData } from "#game";
import type { BattleUtil } from "./BattleUtil";
import { LocalPlayer } from "./LocalPlayer";

/** Battle speed. */
const TOO_FAST_TO_SHAKE = 5;
/** Minimum battle seconds between two plays of the same sound, while effects are reduced. */
const SOUND_PAUSE = 0.1;
/** The same with full effects. It only prevents playing a sound twice in one step, which would be too loud. */
const MIN_SOUND_INTERVAL = 0.001;
/** Factor for a battle with a pop-up or a page in front. */
const COVERED_VOLUME = 0.3;
/** Sounds per second at full volume. If there are more, each is quieter, so that they don't drown the music. */
const MAX_LOUD_SOUNDS = 5;

/** Only while the battle is visible. */
export class ShakesAndSounds {
  private readonly shakes = new Set<() => void>();
  /** Battle second from which each sound may be played again. */
  private readonly soundTable = new Map<string, number>();
  private readonly counts = new Map<string, number>();
  /** Played in about the last second. */
  private recentCount = 0;
  private lastPlayedAt = 0;

  constructor(private readonly battle: BattleUtil) {}

  shake(amplitude: number, seconds: number) {
    const { battle, shakes } = this;
    const isCalm = SpineObj.startCutEffect || battle.getBattleSpeed() >= TOO_FAST_TO_SHAKE;
    if (amplitude <= 0 || isCalm || !LocalPlayer.isScreenShakeEnabled || !battle.isShown) return;
    const withRandomSign = (reach: number) => (Math.random() < 0.5 ? -reach : reach);
    const stop = tweenValue(amplitude, 0, seconds, {
      ease: "sineOut",
      onStep: (reach) => battle.battleView.setOffset(withRandomSign(reach), withRandomSign(reach)),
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
    this.soundTable.set(row.soundRes, now + (SpineObj.startCutEffect ? SOUND_PAUSE : MIN_SOUND_INTERVAL));
    const count = this.counts.get(row.soundRes) ?? 0;
    this.counts.set(row.soundRes, count + 1);
    const share = ViewManager.isCovered(this.battle.battleView) ? COVERED_VOLUME : 1;
    const volume = row.volume * share * this.shareInCrowd();
    SoundManager.playSound(`Sound/skill/${row.soundRes}.mp3`, volume, false, { force: varyingForce(count) });
  }

  /** Of the volume of the sound that is played now. */
  private shareInCrowd() {
    const now = Clock.now();
    this.recentCount = 1 + this.recentCount * Math.exp(this.lastPlayedAt - now);
    this.lastPlayedAt = now;
    return Math.min(Math.sqrt(MAX_LOUD_SOUNDS / this.recentCount), 1);
  }
}
