import type { Clip, PlayOptions, Speaker, Voice } from "./Speaker";

/** Seconds of fading: in and out for music, and at the end of a short sound, which would click if it were cut off. */
const FADING = { music: 0.4, sound: 0.02 };
/** Milliseconds after which a delayed short sound isn't played, because it no longer fits what is on the screen. */
const TOO_LATE = 300;
/** Milliseconds without a sound after which the audio device is suspended, to save power. */
const REST = 30_000;
/**
 * Some audio formats add up to `seconds` of silence at both ends of a file. Everything quieter than `loudness` counts
 * as silence, and is skipped when music loops.
 */
const PADDING = { seconds: 0.1, loudness: 0.02 };
/**
 * Cutoff frequency in Hz of the low-pass filter for the weakest hits. Their playback speed isn't changed, because that
 * would change the pitch.
 */
const DULL = 700;

/** Browsers raise the volume of a compressor's output, by 2.3 dB with our settings. This gain undoes it. */
const AFTER_LIMITER = 0.77;

let output: Output | undefined;

/** Audio output with the browser's Web Audio API. */
export const webSpeaker: Speaker = {
  async open(bytes) {
    output ??= new Output();
    // `decodeAudioData` detaches its buffer, so it gets a copy.
    const buffer = await output.context.decodeAudioData(bytes.slice().buffer).catch((error) => {
      throw new Error(`the sound can't be read: ${error}`);
    });
    return clipOf(buffer, output);
  },
};

/**
 * The browser's audio device. It is suspended until the player's first tap, during a phone call, while the page is
 * hidden and after a long silence. When it resumes, music continues; short sounds of that time are dropped.
 */
class Output {
  readonly context = new AudioContext();
  /** A limiter: many simultaneous sounds could exceed the maximum level and crackle. */
  readonly limiter = new DynamicsCompressorNode(this.context, {
    threshold: -4,
    knee: 0,
    ratio: 20,
    attack: 0.001,
    release: 0.12,
  });
  private playing = 0;
  private rest?: ReturnType<typeof setTimeout>;

  constructor() {
    this.limiter
      .connect(new GainNode(this.context, { gain: AFTER_LIMITER }))
      .connect(this.context.destination);
    const wake = () => void this.wake();
    // Some browsers allow audio only after a touch or key press.
    for (const touch of ["pointerdown", "pointerup", "touchend", "keydown"])
      document.addEventListener(touch, wake, { capture: true, passive: true });
    document.addEventListener("visibilitychange", () => (document.hidden ? this.sleep() : wake()));
  }

  get isAwake() {
    return this.context.state === "running";
  }

  /** Resumes the audio device. This may take minutes, for example during a phone call. */
  async wake() {
    this.count(0);
    if (!this.isAwake && !document.hidden) await this.context.resume().catch(() => {});
  }

  /** Changes the number of playing sounds. If none is left, the device is suspended after a while. */
  count(more: number) {
    this.playing += more;
    clearTimeout(this.rest);
    if (this.playing === 0) this.rest = setTimeout(() => this.sleep(), REST);
  }

  private sleep() {
    this.context.suspend().catch(() => {});
  }
}

/** Start and end of a music loop, in seconds. */
interface Round {
  start: number;
  end: number;
}

function clipOf(buffer: AudioBuffer, output: Output): Clip {
  let round: Round | undefined;
  return {
    duration: buffer.duration,
    play(playing) {
      if (playing.loop) round ??= roundOf(buffer);
      const voice = new WebVoice(buffer, playing, output, playing.loop ? round : undefined);
      const askedAt = performance.now();
      const woken = output.isAwake ? undefined : output.wake();
      if (!woken || playing.loop) voice.begin();
      else
        void woken.then(() => {
          if (output.isAwake && performance.now() - askedAt < TOO_LATE) voice.begin();
          else voice.miss();
        });
      return voice;
    },
    free() {},
  };
}

function roundOf(buffer: AudioBuffer): Round {
  const { duration, sampleRate } = buffer;
  const samples = buffer.getChannelData(0);
  const isHeard = (sample: number) => Math.abs(sample) > PADDING.loudness;
  const [first, last] = [samples.findIndex(isHeard), samples.findLastIndex(isHeard)];
  return {
    start: Math.min(Math.max(first, 0) / sampleRate, PADDING.seconds),
    end: Math.max((last + 1) / sampleRate, duration - PADDING.seconds),
  };
}

class WebVoice implements Voice {
  private volume: number;
  private source?: AudioBufferSourceNode;
  private gain?: GainNode;
  /** Time of the audio context at which the clip's first sample was (or would have been) played. */
  private origin = 0;
  private isOver = false;

  constructor(
    private readonly buffer: AudioBuffer,
    private readonly playing: PlayOptions,
    private readonly output: Output,
    private readonly round?: Round,
  ) {
    this.volume = playing.volume * this.force;
  }

  private get force() {
    return this.playing.force ?? 1;
  }

  get position() {
    if (!this.source) return 0;
    const { round } = this;
    const position = this.output.context.currentTime - this.origin;
    if (!round || position < round.end) return position;
    return round.start + ((position - round.start) % (round.end - round.start));
  }

  begin() {
    if (this.source || this.isOver) return;
    const { buffer, playing, output, round, force } = this;
    const { context } = output;
    const from = playing.from ?? round?.start ?? 0;
    const source = new AudioBufferSourceNode(context, {
      buffer,
      loop: !!round,
      loopStart: round?.start,
      loopEnd: round?.end,
    });
    const gain = new GainNode(context, { gain: this.volume });
    (force < 1 ? source.connect(muffler(context, force)) : source).connect(gain).connect(output.limiter);
    source.onended = () => {
      output.count(-1);
      gain.disconnect();
      this.miss();
    };
    source.start(0, from);
    output.count(1);
    this.source = source;
    this.gain = gain;
    this.origin = context.currentTime - from;
    if (round && playing.from) this.fade(0, this.volume, FADING.music);
  }

  /** Ends the sound: calls `onEnd` unless it was stopped before. */
  miss() {
    if (this.isOver) return;
    this.isOver = true;
    this.playing.onEnd?.();
  }

  setVolume(volume: number) {
    this.volume = volume * this.force;
    this.gain?.gain.cancelScheduledValues(0);
    if (this.gain) this.gain.gain.value = this.volume;
  }

  stop() {
    if (this.isOver) return;
    this.isOver = true;
    const { source, output } = this;
    const seconds = !output.isAwake ? 0 : this.round ? FADING.music : FADING.sound;
    if (seconds) this.fade(this.volume, 0, seconds);
    source?.stop(output.context.currentTime + seconds);
  }

  private fade(from: number, to: number, seconds: number) {
    const { currentTime } = this.output.context;
    this.gain?.gain
      .cancelScheduledValues(0)
      .setValueAtTime(from, currentTime)
      .linearRampToValueAtTime(to, currentTime + seconds);
  }
}

const muffler = (context: AudioContext, force: number) =>
  new BiquadFilterNode(context, {
    type: "lowpass",
    frequency: DULL * (context.sampleRate / 2 / DULL) ** force,
  });
