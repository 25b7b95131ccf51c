import { Howl, Howler } from "howler";
import type { Clip, Speaker, Voice } from "./Speaker";

/** Milliseconds in which music fades: cut off within a wave, it would click. */
const FADING = 400;

let limited: AudioContext | undefined;

/** Many sounds at once add up to more than a device can play, which would crackle: their peaks are held down. */
function holdPeaks() {
  const { ctx, masterGain } = Howler;
  // On some phones the first context is replaced by another.
  if (!ctx || ctx === limited) return;
  limited = ctx;
  const limiter = ctx.createDynamicsCompressor();
  const { threshold, knee, ratio, attack, release } = limiter;
  [threshold.value, knee.value, ratio.value] = [-4, 0, 20];
  [attack.value, release.value] = [0.001, 0.12];
  masterGain.disconnect();
  masterGain.connect(limiter).connect(ctx.destination);
}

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

const SILENCE: Voice = { setVolume() {}, stop() {} };

/**
 * A short sound waits for the browser to let sounds through: after a rest that takes a moment, but before a tap or during a
 * call it may take minutes. All that came after it would then be heard at a stroke.
 */
let isWaking = false;

function clipOf(howl: Howl, source: string): Clip {
  return {
    play(volume, loop, onEnd) {
      holdPeaks();
      const isAsleep = !loop && Howler.ctx && Howler.ctx.state !== "running";
      if (isAsleep && isWaking) {
        if (onEnd) queueMicrotask(onEnd);
        return SILENCE;
      }
      const id = howl.play();
      if (isAsleep) {
        isWaking = true;
        howl.once("play", () => void (isWaking = false), id);
      }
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
