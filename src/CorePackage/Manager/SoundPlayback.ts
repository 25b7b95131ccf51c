import { type Asset, Clock, type PlayOptions, type Voice } from "#engine";
import { CacheManager } from "./CacheManager";
import { AssetPriority } from "./DownloadManager";
import { UICacheManager } from "./UICacheManager";

/** A short sound that would start later isn't played, because it no longer fits what is on the screen. */
const MAX_DELAY_SECONDS = 0.6;

/** It can be stopped, or its volume changed, before the file is loaded. Volumes are from 0 to 100. */
export class SoundPlayback {
  private clip?: Asset<"audio">;
  private voice?: Voice;
  private isOver = false;
  private readonly stopWaiting: () => void;

  constructor(
    readonly path: string,
    private readonly volume: number,
    private userVolume: number,
    readonly loop: boolean,
    private readonly options: Pick<PlayOptions, "from" | "force" | "onEnd"> & { onStart?(): void } = {},
  ) {
    const requestedAt = Clock.now();
    const start = (clip: Asset<"audio"> | null) => {
      if (!clip || (!loop && Clock.now() - requestedAt > MAX_DELAY_SECONDS)) return this.end();
      // Music needs much memory, so it is freed after it has ended. Short sounds stay loaded.
      if (loop) this.clip = clip.retain();
      const { from, force } = options;
      this.voice = clip.content.play({
        volume: this.effectiveVolume,
        loop,
        from,
        force,
        onEnd: () => this.end(),
      });
      options.onStart?.();
    };
    this.stopWaiting = CacheManager.getCacheData(
      path,
      "audio",
      start,
      loop ? AssetPriority.Level_7 : undefined,
    );
  }

  get hasStarted() {
    return !!this.voice;
  }

  /** Seconds. */
  get position() {
    return this.voice?.position ?? this.options.from;
  }

  setUserVolume(userVolume: number) {
    this.userVolume = userVolume;
    this.voice?.setVolume(this.effectiveVolume);
  }

  stop() {
    this.stopWaiting();
    this.voice?.stop();
    this.end();
  }

  private get effectiveVolume() {
    return Math.min(Math.max((this.volume * this.userVolume) / 10_000, 0), 1);
  }

  private end() {
    if (this.isOver) return;
    this.isOver = true;
    if (this.clip) UICacheManager.releaseLater(this.clip);
    this.options.onEnd?.();
  }
}
