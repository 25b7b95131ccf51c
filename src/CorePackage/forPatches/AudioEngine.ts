import type { Asset, Voice } from "#engine";
import { CacheManager } from "../Manager/CacheManager";

interface Play {
  path: string;
  clip: Asset<"audio">;
  loop: boolean;
  volume: number;
  /** Where it goes on, in seconds, once it is resumed. */
  from: number;
  /** Missing while it is halted. */
  voice?: Voice;
  onEnd?(): void;
}

const FAILED = -1;

/** @published Plays sounds for patch scripts, each under a number. What the game itself plays is `SoundManager`'s. */
export class AudioEngine {
  /** The clips that `preload` has fetched. */
  static readonly audios: Record<string, { clip: Asset<"audio">; path: string }> = {};
  /** Of each path the one that goes round. */
  static readonly audiosTable: Record<string, number> = {};
  private static readonly plays = new Map<number, Play>();
  private static lastId = 0;

  /** `volume` is between 0 and 1. The callback gets the number, or -1 when the file can't be had. */
  static play2d(path: string, loop = false, volume = 1, callback?: (id: number, path: string) => void) {
    AudioEngine.preload(path, (clip) => {
      callback?.(clip ? AudioEngine.playAudioByAudioClip(path, loop, volume) : FAILED, path);
    });
  }

  /** Plays what is loaded. Of a file that goes round there is one playing, which begins anew. */
  static playAudioByAudioClip(path: string, loop = false, volume = 1) {
    const clip = CacheManager.get(path, "audio");
    if (!clip) return FAILED;
    const { audiosTable, plays } = AudioEngine;
    const known = audiosTable[path];
    if (known !== undefined) AudioEngine.stop(known);
    const id = known ?? ++AudioEngine.lastId;
    if (loop) audiosTable[path] = id;
    plays.set(id, { path, clip: clip.retain(), loop, volume: Math.min(Math.max(volume, 0), 1), from: 0 });
    AudioEngine.resume(id);
    return id;
  }

  static preload(path: string, callback?: (clip?: Asset<"audio">) => void) {
    CacheManager.getCacheData(path, "audio", (clip) => {
      if (clip) AudioEngine.audios[path] = { clip, path };
      else console.error("音效加载错误", path);
      callback?.(clip ?? undefined);
    });
  }

  /** Goes by hundredths; nothing beyond 0 and 1 counts. */
  static setVolume(id: number, volume: number) {
    const play = AudioEngine.plays.get(id);
    if (!play || !(volume >= 0 && volume <= 1)) return;
    play.volume = Math.floor(volume * 100) / 100;
    play.voice?.setVolume(play.volume);
  }

  static stop(id: number) {
    const play = AudioEngine.plays.get(id);
    if (!play) return;
    AudioEngine.plays.delete(id);
    if (AudioEngine.audiosTable[play.path] === id) delete AudioEngine.audiosTable[play.path];
    play.voice?.stop();
    play.clip.release();
  }

  static pause(id: number) {
    const play = AudioEngine.plays.get(id);
    if (!play?.voice) return;
    play.from = play.voice.position;
    play.voice.stop();
    play.voice = undefined;
  }

  static resume(id: number) {
    const play = AudioEngine.plays.get(id);
    if (!play || play.voice) return;
    const { clip, volume, loop, from } = play;
    const onEnd = () => {
      AudioEngine.stop(id);
      play.onEnd?.();
    };
    play.voice = clip.content.play({ volume, loop, from, onEnd });
  }

  static getCurrentTime(id: number) {
    const play = AudioEngine.plays.get(id);
    return play?.voice?.position ?? play?.from ?? 0;
  }

  static setCurrentTime(id: number, seconds: number) {
    const play = AudioEngine.plays.get(id);
    const isHeard = !!play?.voice;
    AudioEngine.pause(id);
    if (play) play.from = seconds;
    if (isHeard) AudioEngine.resume(id);
  }

  static getDuration(id: number) {
    return AudioEngine.plays.get(id)?.clip.content.duration ?? 0;
  }

  /** Hears the end of what doesn't go round, unless it was stopped. */
  static setFinishCallback(id: number, callback: () => void) {
    const play = AudioEngine.plays.get(id);
    if (play) play.onEnd = callback;
  }

  static stopAll() {
    for (const id of [...AudioEngine.plays.keys()]) AudioEngine.stop(id);
  }

  static pauseAll() {
    for (const id of AudioEngine.plays.keys()) AudioEngine.pause(id);
  }

  static resumeAll() {
    for (const id of AudioEngine.plays.keys()) AudioEngine.resume(id);
  }

  /** Frees a clip, unless somebody plays it. */
  static uncache(clip: Asset<"audio">) {
    for (const [path, known] of Object.entries(AudioEngine.audios))
      if (known.clip === clip) delete AudioEngine.audios[path];
    if (clip.isValid) clip.releaseIfUnused();
  }

  static uncacheAll(clips = Object.values(AudioEngine.audios).map(({ clip }) => clip)) {
    for (const clip of clips) AudioEngine.uncache(clip);
  }

  /** Devices play as many as they can. */
  static setMaxAudioInstance() {}
}
