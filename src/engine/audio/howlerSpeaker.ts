import { Howl, Howler } from "howler";
import type { Clip, Speaker } from "./Speaker";

/** Milliseconds in which music fades: cut off within a wave, it would click. */
const FADING = 400;

/** Plays through the browser. What starts before the player's first tap is heard from then on. */
export const howlerSpeaker: Speaker = {
  open(bytes, name) {
    const source = URL.createObjectURL(new Blob([bytes as BlobPart]));
    const [format = "mp3"] = /\w+(?=(\?.*)?$)/.exec(name) ?? [];
    return new Promise((resolve, reject) => {
      const howl = new Howl({
        src: [source],
        format: [format],
        onload: () => resolve(clipOf(howl, source)),
        onloaderror: (_id, error) => reject(new Error(`the sound can't be read: ${error}`)),
      });
    });
  },
};

function clipOf(howl: Howl, source: string): Clip {
  return {
    play(volume, loop, onEnd) {
      const id = howl.play();
      howl.volume(volume, id);
      howl.loop(loop, id);
      if (onEnd && !loop) howl.once("end", onEnd, id);
      return {
        setVolume: (volume) => void howl.volume(volume, id),
        stop() {
          const loudness = howl.volume(id) as number;
          if (!loop || loudness === 0) return void howl.stop(id);
          howl.once("fade", () => howl.stop(id), id);
          howl.fade(loudness, 0, FADING, id);
        },
      };
    },
    free() {
      howl.unload();
      URL.revokeObjectURL(source);
    },
  };
}

globalThis.document?.addEventListener("visibilitychange", () => Howler.mute(document.hidden));
