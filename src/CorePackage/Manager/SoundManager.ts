import { Clock, type Node, type PlayOptions, publish, reportMissing } from "#engine";
import { SoundPlayback } from "./SoundPlayback";

/**
 * Beyond that, the oldest sound that doesn't loop is stopped. While the browser has suspended audio, for example during
 * a phone call, sounds can't end, and would pile up.
 */
const MAX_SOUNDS = 24;
/** Milliseconds, for a sound that is named by its file: several list rows may start it at the same time. */
const FILE_INTERVAL = 60;

/** Strengths of repeated hits or taps, in turn, so that they don't sound monotonous. */
const FORCES = [1, 0.7, 0.85];
export const varyingForce = (count: number) => FORCES[count % FORCES.length];

interface SoundRow {
  soundPath: string;
  /** From 0 to 100. */
  volume: number;
  /** 1 for yes. */
  loop?: number;
  /** Minimum milliseconds between two playbacks. */
  interval?: number;
}

type SoundOptions = Pick<PlayOptions, "from" | "force">;

interface Music {
  path: string;
  volume: number;
  loop: boolean;
  /** Undefined while music is turned off, or `bgMusicVolume` is 0. */
  sound?: SoundPlayback;
}

/** Plays the music of the frontmost screen that has any, and all other sounds. */
export class SoundManager {
  /** The sound table. Until the game sets it, only sounds that are named by their file can be played. */
  static UISoundConfig: { readonly [key: string | number]: SoundRow | undefined } | undefined;
  static isOpenBgMusic = true;
  static isOpenSound = true;
  /** Set by the player, from 0 to 100. */
  static bgMusicVolume = 100;
  static soundVolume = 100;

  private static music: Music | undefined;
  /** It continues until the file of the next one is loaded. */
  private static previousMusic: SoundPlayback | undefined;
  /** Seconds, by path. */
  private static readonly resumePositions = new Map<string, number | undefined>();
  /** Open screens that have their own music; the front one is last. */
  private static screens: { view: string; key: string | number }[] = [];
  private static readonly sounds = new Map<number, SoundPlayback>();
  private static lastId = 0;
  /** Last time in milliseconds, by key in the sound table or by file. */
  private static readonly played = new Map<string | number, number>();

  static playBgMusic(path: string, volume: number, loop = true) {
    const { music, previousMusic } = SoundManager;
    if (music?.path === path) return;
    if (music?.sound?.hasStarted) SoundManager.previousMusic = music.sound;
    else SoundManager.stopAndRememberPosition(music?.sound);
    SoundManager.music = { path, volume, loop };
    if (previousMusic?.path === path) {
      SoundManager.music.sound = previousMusic;
      SoundManager.previousMusic = undefined;
    }
    SoundManager.startOrEndMusic();
  }

  static stopBgMusic() {
    SoundManager.endPreviousMusic();
    SoundManager.stopAndRememberPosition(SoundManager.music?.sound);
    SoundManager.music = undefined;
  }

  static playSound(path: string, volume: number, loop = false, { from, force }: SoundOptions = {}) {
    const { isOpenSound, sounds, soundVolume } = SoundManager;
    if (!isOpenSound || (soundVolume === 0 && !loop)) return undefined;
    const id = ++SoundManager.lastId;
    for (const sound of sounds.values()) {
      if (sounds.size < MAX_SOUNDS) break;
      if (!sound.loop) sound.stop();
    }
    sounds.set(
      id,
      new SoundPlayback(path, volume, soundVolume, loop, { from, force, onEnd: () => sounds.delete(id) }),
    );
    return id;
  }

  /** @published */
  static stopSound(id: number | undefined) {
    SoundManager.sounds.get(id ?? -1)?.stop();
  }

  static playUISound(key: string | number, node?: Node, options?: SoundOptions) {
    const { UISoundConfig } = SoundManager;
    if (!UISoundConfig || (node?.isValid && !node.activeInHierarchy)) return;
    const row = UISoundConfig[key];
    if (row) SoundManager.playWithInterval(key, row, options);
    else reportMissingSound("配置表没有这个音效：", key);
  }

  static playNamed(sound: string) {
    if (!sound.includes("/")) return SoundManager.playUISound(sound);
    SoundManager.playWithInterval(sound, { soundPath: sound, volume: 100, interval: FILE_INTERVAL });
  }

  private static playWithInterval(
    key: string | number,
    { soundPath, volume, loop, interval = 0 }: SoundRow,
    options?: SoundOptions,
  ) {
    const { played } = SoundManager;
    const now = Clock.now() * 1000;
    if (now - (played.get(key) ?? Number.NEGATIVE_INFINITY) <= interval) return;
    played.set(key, now);
    SoundManager.playSound(soundPath, volume, loop === 1, options);
  }

  /** Except music. */
  static stopAllSound() {
    for (const sound of [...SoundManager.sounds.values()]) sound.stop();
  }

  static stopAll() {
    SoundManager.stopBgMusic();
    SoundManager.stopAllSound();
    SoundManager.screens = [];
    SoundManager.resumePositions.clear();
    SoundManager.played.clear();
  }

  static setBgMusicVolume(volume: number) {
    SoundManager.bgMusicVolume = volume;
    SoundManager.startOrEndMusic();
    SoundManager.music?.sound?.setUserVolume(volume);
    SoundManager.previousMusic?.setUserVolume(volume);
  }

  static setSoundVolume(volume: number) {
    SoundManager.soundVolume = volume;
    for (const sound of SoundManager.sounds.values()) sound.setUserVolume(volume);
  }

  /** @published */
  static setOpenBgMusic(isOpen: boolean) {
    SoundManager.isOpenBgMusic = isOpen;
    SoundManager.startOrEndMusic();
  }

  /** @published */
  static setOpenSound(isOpen: boolean) {
    SoundManager.isOpenSound = isOpen;
    if (!isOpen) SoundManager.stopAllSound();
  }

  /** Also called when an open screen is opened again. */
  static openViewByBgm(key: string | number, view: string) {
    if (!SoundManager.UISoundConfig?.[key]) return reportMissingSound("配置表没有这个背景音乐：", key);
    if (SoundManager.screens.at(-1)?.view === view) return;
    const index = SoundManager.screens.findIndex((screen) => screen.view === view);
    if (index >= 0) SoundManager.screens.splice(index, 1);
    SoundManager.screens.push({ view, key });
    SoundManager.playMusicInFront();
  }

  static closeViewByBgm(view: string) {
    const index = SoundManager.screens.findLastIndex((screen) => screen.view === view);
    if (index < 0) return;
    SoundManager.screens.splice(index, 1);
    SoundManager.playMusicInFront();
  }

  /** @published */
  static restartBgMusic() {
    if (SoundManager.screens.length === 0) return;
    SoundManager.stopBgMusic();
    SoundManager.resumePositions.clear();
    SoundManager.playMusicInFront();
  }

  /** For an open screen, for example during a long boss fight. */
  static changeBgm(view: string, key: string | number) {
    const screen = SoundManager.screens.find((screen) => screen.view === view);
    if (!screen || screen.key === key) return;
    screen.key = key;
    SoundManager.playMusicInFront();
  }

  private static playMusicInFront() {
    const front = SoundManager.screens.at(-1);
    const row = front && SoundManager.UISoundConfig?.[front.key];
    if (row) SoundManager.playBgMusic(row.soundPath, row.volume, row.loop === 1);
    else SoundManager.stopBgMusic();
  }

  /** Inaudible music is neither loaded nor played, to save data and battery. */
  private static startOrEndMusic() {
    const { music, isOpenBgMusic, bgMusicVolume } = SoundManager;
    const isAudible = isOpenBgMusic && bgMusicVolume > 0;
    if (!isAudible) SoundManager.endPreviousMusic();
    if (!music || isAudible === !!music.sound) return;
    SoundManager.stopAndRememberPosition(music.sound);
    music.sound = isAudible
      ? new SoundPlayback(music.path, music.volume, bgMusicVolume, music.loop, {
          from: SoundManager.resumePositions.get(music.path),
          onStart: SoundManager.endPreviousMusic,
        })
      : undefined;
  }

  private static endPreviousMusic() {
    SoundManager.stopAndRememberPosition(SoundManager.previousMusic);
    SoundManager.previousMusic = undefined;
  }

  private static stopAndRememberPosition(music: SoundPlayback | undefined) {
    if (!music) return;
    SoundManager.resumePositions.set(music.path, music.position);
    music.stop();
  }
}

function reportMissingSound(message: string, key: string | number) {
  console.log(message, key);
  reportMissing("sound", String(key));
}

// Lets the UI kit play the sounds of buttons and animations.
publish({ UISounds: { play: SoundManager.playNamed } });
