import { Clock } from "../Clock";
import type { Speaker } from "./Speaker";

interface SilentVoice {
  /** The file that plays. */
  name: string;
  volume: number;
  loop: boolean;
  from: number;
  force: number;
  /** Lets a clip come to its end. */
  finish(): void;
}

/** What would be heard now if this client had a speaker. */
export const silentVoices: SilentVoice[] = [];

/** For a client without sound: it notes what plays. */
export const silentSpeaker: Speaker = {
  async open(_bytes, name) {
    return {
      duration: 0,
      play({ volume, loop = false, from = 0, force = 1, onEnd }) {
        const begun = Clock.now();
        const stop = () => {
          const place = silentVoices.indexOf(voice);
          if (place >= 0) silentVoices.splice(place, 1);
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
