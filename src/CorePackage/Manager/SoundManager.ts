import { Clock, type Node, type PlayOptions, publish, reportMissing } from "#engine";
import { Sound } from "./Sound";

/** No more play at once: the oldest gives way. A speaker that is blocked would let them pile up for ever. */
const MOST_SOUNDS = 24;
/** Milliseconds between two playings of a file that a screen's movement names: several rows may rise at a stroke. */
const FILE_INTERVAL = 60;

/** How hard blows and taps of one kind fall, one after the other: always the same would patter. */
const FORCES = [1, 0.7, 0.85];
export const varyingForce = (count: number) => FORCES[count % FORCES.length];

/** A row of the sound table. */
interface SoundRow {
  soundPath: string;
  /** 0 to 100. */
  volume: number;
  /** 1 repeats it for ever. */
  loop?: number;
  /** Milliseconds between two playings. */
  interval?: number;
}

/** `from` leaves out its first seconds; with a `force` below 1 it sounds softer and duller. */
type Way = Pick<PlayOptions, "from" | "force">;

interface Music {
  path: string;
  volume: number;
  loop: boolean;
  /** Missing while the player wants to hear no music. */
  sound?: Sound;
}

/** Plays the music of the screen in front, and all other sounds. */
export class SoundManager {
  /** The sound table; until the game sets it, screens and buttons are silent. */
  static UISoundConfig: { readonly [key: string | number]: SoundRow | undefined } | undefined;
  static isOpenBgMusic = true;
  static isOpenSound = true;
  /** 0 to 100. */
  static bgMusicVolume = 100;
  /** 0 to 100. */
  static soundVolume = 100;

  private static music: Music | undefined;
  /** It plays on until the file of the music after it has come. */
  private static musicBefore: Sound | undefined;
  /** Where each piece was left, in seconds: who comes back from a fight hears the rest, not its beginning again. */
  private static readonly leftAt = new Map<string, number | undefined>();
  /** Screens with music of their own, the one in front last. */
  private static screens: { view: string; key: string | number }[] = [];
  private static readonly sounds = new Map<number, Sound>();
  private static lastId = 0;
  /** When each sound of the table was last played. */
  private static readonly played = new Map<string | number, number>();

  /** Plays music in place of what is playing; the same goes on. */
  static playBgMusic(path: string, volume: number, loop = true) {
    const { music, musicBefore } = SoundManager;
    if (music?.path === path) return;
    if (music?.sound?.hasStarted) SoundManager.musicBefore = music.sound;
    else SoundManager.leave(music?.sound);
    SoundManager.music = { path, volume, loop };
    if (musicBefore?.path === path) {
      SoundManager.music.sound = musicBefore;
      SoundManager.musicBefore = undefined;
    }
    SoundManager.startOrEndMusic();
  }

  static stopBgMusic() {
    SoundManager.endMusicBefore();
    SoundManager.leave(SoundManager.music?.sound);
    SoundManager.music = undefined;
  }

  /** The answer stops the sound again, in `stopSound`. */
  static playSound(path: string, volume: number, loop = false, { from, force }: Way = {}) {
    const { isOpenSound, sounds, soundVolume } = SoundManager;
    if (!isOpenSound || (soundVolume === 0 && !loop)) return undefined;
    const id = ++SoundManager.lastId;
    for (const sound of sounds.values()) {
      if (sounds.size < MOST_SOUNDS) break;
      if (!sound.loop) sound.stop();
    }
    sounds.set(
      id,
      new Sound(path, volume, soundVolume, loop, { from, force, onEnd: () => sounds.delete(id) }),
    );
    return id;
  }

  static stopSound(id: number | undefined) {
    SoundManager.sounds.get(id ?? -1)?.stop();
  }

  /** Plays a sound of the table, unless it has just been played or the node it belongs to can't be seen. */
  static playUISound(key: string | number, node?: Node, way?: Way) {
    const { UISoundConfig } = SoundManager;
    if (!UISoundConfig || (node?.isValid && !node.activeInHierarchy)) return;
    const row = UISoundConfig[key];
    if (row) SoundManager.playApart(key, row, way);
    else lacks("配置表没有这个音效：", key);
  }

  /** Plays a sound that a design names: by its key in the table, or by its file. */
  static playNamed(sound: string) {
    if (!sound.includes("/")) return SoundManager.playUISound(sound);
    SoundManager.playApart(sound, { soundPath: sound, volume: 100, interval: FILE_INTERVAL });
  }

  private static playApart(
    key: string | number,
    { soundPath, volume, loop, interval = 0 }: SoundRow,
    way?: Way,
  ) {
    const { played } = SoundManager;
    const now = Clock.now() * 1000;
    if (now - (played.get(key) ?? Number.NEGATIVE_INFINITY) <= interval) return;
    played.set(key, now);
    SoundManager.playSound(soundPath, volume, loop === 1, way);
  }

  /** All sounds but the music. */
  static stopAllSound() {
    for (const sound of [...SoundManager.sounds.values()]) sound.stop();
  }

  static stopAll() {
    SoundManager.stopBgMusic();
    SoundManager.stopAllSound();
    SoundManager.screens = [];
    SoundManager.leftAt.clear();
    SoundManager.played.clear();
  }

  static setBgMusicVolume(volume: number) {
    SoundManager.bgMusicVolume = volume;
    SoundManager.startOrEndMusic();
    SoundManager.music?.sound?.setShare(volume);
    SoundManager.musicBefore?.setShare(volume);
  }

  static setSoundVolume(volume: number) {
    SoundManager.soundVolume = volume;
    for (const sound of SoundManager.sounds.values()) sound.setShare(volume);
  }

  static setOpenBgMusic(isOpen: boolean) {
    SoundManager.isOpenBgMusic = isOpen;
    SoundManager.startOrEndMusic();
  }

  static setOpenSound(isOpen: boolean) {
    SoundManager.isOpenSound = isOpen;
    if (!isOpen) SoundManager.stopAllSound();
  }

  /** A screen with music of its own has come to the front. */
  static openViewByBgm(key: string | number, view: string) {
    if (!SoundManager.UISoundConfig?.[key]) return lacks("配置表没有这个背景音乐：", key);
    if (SoundManager.screens.at(-1)?.view === view) return;
    const place = SoundManager.screens.findIndex((screen) => screen.view === view);
    if (place >= 0) SoundManager.screens.splice(place, 1);
    SoundManager.screens.push({ view, key });
    SoundManager.playMusicInFront();
  }

  /** It has closed: the music of the screen below returns. */
  static closeViewByBgm(view: string) {
    const place = SoundManager.screens.findLastIndex((screen) => screen.view === view);
    if (place < 0) return;
    SoundManager.screens.splice(place, 1);
    SoundManager.playMusicInFront();
  }

  /** The music of the screen in front, from its start. */
  static restartBgMusic() {
    if (SoundManager.screens.length === 0) return;
    SoundManager.stopBgMusic();
    SoundManager.leftAt.clear();
    SoundManager.playMusicInFront();
  }

  /** The music of an open screen changes, as when a boss comes. */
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

  /** Music that nobody hears is neither fetched nor played: that spares the line and the battery. */
  private static startOrEndMusic() {
    const { music, isOpenBgMusic, bgMusicVolume } = SoundManager;
    const isHeard = isOpenBgMusic && bgMusicVolume > 0;
    if (!isHeard) SoundManager.endMusicBefore();
    if (!music || isHeard === !!music.sound) return;
    SoundManager.leave(music.sound);
    music.sound = isHeard
      ? new Sound(music.path, music.volume, bgMusicVolume, music.loop, {
          from: SoundManager.leftAt.get(music.path),
          onStart: SoundManager.endMusicBefore,
        })
      : undefined;
  }

  private static endMusicBefore() {
    SoundManager.leave(SoundManager.musicBefore);
    SoundManager.musicBefore = undefined;
  }

  private static leave(music: Sound | undefined) {
    if (!music) return;
    SoundManager.leftAt.set(music.path, music.position);
    music.stop();
  }
}

function lacks(message: string, key: string | number) {
  console.log(message, key);
  reportMissing("sound", String(key));
}

// For the buttons and movements of the UI kit.
publish({ UISounds: { play: SoundManager.playNamed } });
