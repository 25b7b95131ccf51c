import type { Speaker } from "./Speaker";

interface SilentVoice {
  /** The file that plays. */
  name: string;
  volume: number;
  loop: boolean;
  /** Lets a clip come to its end. */
  finish(): void;
}

/** What would be heard now if this client had a speaker. */
export const silentVoices: SilentVoice[] = [];

/** For a client without sound: it notes what plays. */
export const silentSpeaker: Speaker = {
  async open(_bytes, name) {
    return {
      play(volume, loop, onEnd) {
        const stop = () => {
          const place = silentVoices.indexOf(voice);
          if (place >= 0) silentVoices.splice(place, 1);
        };
        const finish = () => {
          stop();
          onEnd?.();
        };
        const voice: SilentVoice = { name, volume, loop, finish };
        silentVoices.push(voice);
        return { setVolume: (volume) => void (voice.volume = volume), stop };
      },
      free() {},
    };
  },
};
