import { Clock } from "../Clock";
import type { Speaker } from "./Speaker";

interface SilentVoice {
  /** The sound file's address. */
  name: string;
  volume: number;
  loop: boolean;
  from: number;
  force: number;
  /** As if the sound had played to its end. */
  finish(): void;
}

/** Sounds that were started, until they are stopped or `finish` is called. */
export const silentVoices: SilentVoice[] = [];

/** For tests, tools and hosts without Web Audio. */
export const silentSpeaker: Speaker = {
  async open(_bytes, name) {
    return {
      duration: 0,
      play({ volume, loop = false, from = 0, force = 1, onEnd }) {
        const begun = Clock.now();
        const stop = () => {
          const index = silentVoices.indexOf(voice);
          if (index >= 0) silentVoices.splice(index, 1);
        };
        const finish = () => {
          stop();
          onEnd?.();
        };
        const voice: SilentVoice = { name, volume, loop, from, force, finish };
        silentVoices.push(voice);
        return {
          get position() {
            return from + Clock.now() - begun;
          },
          setVolume: (volume) => void (voice.volume = volume),
          stop,
        };
      },
      free() {},
    };
  },
};
