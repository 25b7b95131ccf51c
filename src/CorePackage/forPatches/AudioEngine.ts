/*
 * Plays sounds from cached audio files and controls them by numeric id. Each started sound has a
 * record in `plays` with its own retained clip, while `audios` holds one more reference per
 * preloaded path. A record has a voice only while it sounds: pausing stops the voice and saves its
 * position, and resuming starts a new voice from there. `stop` is the one place where a record is
 * removed and its clip released, also when a sound ends by itself.
 */
import type { Asset, Voice } from "#engine";
import { CacheManager } from "../Manager/CacheManager";

interface Playback {
  path: string;
  clip: Asset<"audio">;
  loop: boolean;
  volume: number;
  /** Seconds at which the sound continues after a pause. */
  from: number;
  /** Undefined while the sound is paused. */
  voice?: Voice;
  onEnd?(): void;
}

const FAILED = -1;

/** The game itself uses `SoundManager`. @published */
export class AudioEngine {
  /** Loaded by `preload`. They stay loaded until `uncache`. */
  static readonly audios: Record<string, { clip: Asset<"audio">; path: string }> = {};
  /** Ids of looping sounds by path. */
  static readonly audiosTable: Record<string, number> = {};
  private static readonly plays = new Map<number, Playback>();
  private static lastId = 0;

  /** `volume` is from 0 to 1. The callback's `id` is -1 if the file can't be loaded. */
  static play2d(path: string, loop = false, volume = 1, callback?: (id: number, path: string) => void) {
    AudioEngine.preload(path, (clip) => {
      callback?.(clip ? AudioEngine.playAudioByAudioClip(path, loop, volume) : FAILED, path);
    });
  }

  /** The file must be loaded. */
  static playAudioByAudioClip(path: string, loop = false, volume = 1) {
    const clip = CacheManager.get(path, "audio");
    if (!clip) return FAILED;
    const { audiosTable, plays } = AudioEngine;
    // Read before `stop`, which deletes the table entry. If a loop of this path has id 3, it is
    // stopped and the new sound gets id 3 again; otherwise sounds of one path get new ids and can
    // overlap.
    const known = audiosTable[path];
    if (known !== undefined) AudioEngine.stop(known);
    const id = known ?? ++AudioEngine.lastId;
    if (loop) audiosTable[path] = id;
    // Retained for as long as the record exists, so `uncache` can't take the clip from a sound in
    // use. A volume of 1.5 becomes 1.
    plays.set(id, { path, clip: clip.retain(), loop, volume: Math.min(Math.max(volume, 0), 1), from: 0 });
    AudioEngine.resume(id);
    return id;
  }

  static preload(path: string, callback?: (clip?: Asset<"audio">) => void) {
    CacheManager.getCacheData(path, "audio", (clip) => {
      // `??=` retains the clip only when there is no entry yet, so repeated calls hold a single
      // reference.
      if (clip) AudioEngine.audios[path] ??= { clip: clip.retain(), path };
      else console.error("音效加载错误", path);
      callback?.(clip ?? undefined);
    });
  }

  static setVolume(id: number, volume: number) {
    const play = AudioEngine.plays.get(id);
    // Values out of range are ignored here, not clamped as at the start. The negated form also
    // rejects NaN.
    if (!play || !(volume >= 0 && volume <= 1)) return;
    // Cut to two decimals: 0.559 becomes 0.55.
    play.volume = Math.floor(volume * 100) / 100;
    play.voice?.setVolume(play.volume);
  }

  static stop(id: number) {
    const play = AudioEngine.plays.get(id);
    if (!play) return;
    // Removed first, so that a second call finds nothing and the clip is released only once.
    AudioEngine.plays.delete(id);
    // A single sound with id 4 may run beside a loop of the same path with id 5; stopping 4 must
    // leave the entry for 5.
    if (AudioEngine.audiosTable[play.path] === id) delete AudioEngine.audiosTable[play.path];
    play.voice?.stop();
    play.clip.release();
  }

  static pause(id: number) {
    const play = AudioEngine.plays.get(id);
    // A sound that is already paused keeps its saved position.
    if (!play?.voice) return;
    play.from = play.voice.position;
    play.voice.stop();
    play.voice = undefined;
  }

  static resume(id: number) {
    const play = AudioEngine.plays.get(id);
    // Without the check for a voice, a second call would start the sound twice.
    if (!play || play.voice) return;
    const { clip, volume, loop, from } = play;
    // `onEnd` is read when the sound ends, so a callback set after the start still counts. It runs
    // after the cleanup, when the id is no longer known.
    const onEnd = () => {
      AudioEngine.stop(id);
      play.onEnd?.();
    };
    play.voice = clip.content.play({ volume, loop, from, onEnd });
  }

  static getCurrentTime(id: number) {
    const play = AudioEngine.plays.get(id);
    // The live position while sounding, the saved one while paused, and 0 for an unknown id.
    return play?.voice?.position ?? play?.from ?? 0;
  }

  static setCurrentTime(id: number, seconds: number) {
    const play = AudioEngine.plays.get(id);
    const isPlaying = !!play?.voice;
    AudioEngine.pause(id);
    // Must follow `pause`, which overwrites `from`. A paused sound stays paused and continues from
    // here later.
    if (play) play.from = seconds;
    if (isPlaying) AudioEngine.resume(id);
  }

  static getDuration(id: number) {
    return AudioEngine.plays.get(id)?.clip.content.duration ?? 0;
  }

  /** Not called for a sound that loops or was stopped. */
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

  /** If it is in use, it is freed later. */
  static uncache(clip: Asset<"audio">) {
    if (clip.isValid) clip.releaseIfUnused();
    for (const [path, known] of Object.entries(AudioEngine.audios)) {
      // The table is keyed by path, but the caller passes a clip, so entries are found by
      // identity.
      if (known.clip !== clip) continue;
      delete AudioEngine.audios[path];
      clip.release();
    }
  }

  static uncacheAll(clips = Object.values(AudioEngine.audios).map(({ clip }) => clip)) {
    for (const clip of clips) AudioEngine.uncache(clip);
  }

  /** The number of sounds isn't limited here. */
  static setMaxAudioInstance() {}
}
