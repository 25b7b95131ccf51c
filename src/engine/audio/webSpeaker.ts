import type { Clip, PlayOptions, Speaker, Voice } from "./Speaker";

/** When a sound is stopped, because it would click if it were cut off, and when music starts in its middle. */
const FADE_SECONDS = { music: 0.4, sound: 0.02 };
/** A short sound with a longer delay isn't played, because it no longer fits what is on the screen. */
const MAX_DELAY_MS = 300;
/** Without sounds, the audio device is suspended to save power. */
const SUSPEND_AFTER_MS = 30_000;
/**
 * Some audio formats add up to so many seconds of silence at the ends of a file, which are skipped when music loops.
 * What is quieter than `loudness` counts as silence.
 */
const PADDING = { start: 0.1, end: 0.04, loudness: 0.02 };
/** Of the low-pass filter for the weakest hits. Slower playback would also make them duller, but lower their pitch. */
const MUFFLED_CUTOFF_HZ = 700;

/** Browsers raise the volume of a compressor's output, by 2.3 dB with our settings. This gain undoes it. */
const LIMITER_GAIN = 0.77;

let output: Output | undefined;

export const webSpeaker: Speaker = {
  async open(bytes) {
    output ??= new Output();
    // A copy, because `decodeAudioData` makes the given buffer unusable.
    const buffer = await output.context.decodeAudioData(bytes.slice().buffer).catch((error) => {
      throw new Error(`the sound can't be read: ${error}`);
    });
    return clipOf(buffer, output);
  },
};

/**
 * The browser's audio device. It is suspended until the player's first tap, during a phone call, while the page is
 * hidden and after a long silence. When it resumes, music continues.
 */
class Output {
  readonly context = new AudioContext();
  /** Many simultaneous sounds could exceed the maximum level and crackle. */
  readonly limiter = new DynamicsCompressorNode(this.context, {
    threshold: -4,
    knee: 0,
    ratio: 20,
    attack: 0.001,
    release: 0.12,
  });
  private playingCount = 0;
  private suspendTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    this.limiter
      .connect(new GainNode(this.context, { gain: LIMITER_GAIN }))
      .connect(this.context.destination);
    const resume = () => void this.resume();
    // Some browsers allow audio only after a touch or key press.
    for (const touch of ["pointerdown", "pointerup", "touchend", "keydown"])
      document.addEventListener(touch, resume, { capture: true, passive: true });
    document.addEventListener("visibilitychange", () => (document.hidden ? this.suspend() : resume()));
  }

  get isRunning() {
    return this.context.state === "running";
  }

  /** May take minutes, for example during a phone call. */
  async resume() {
    this.addPlaying(0);
    if (!this.isRunning && !document.hidden) await this.context.resume().catch(() => {});
  }

  /** With 0, only restarts the time until the audio device is suspended. */
  addPlaying(more: number) {
    this.playingCount += more;
    clearTimeout(this.suspendTimer);
    if (this.playingCount === 0) this.suspendTimer = setTimeout(() => this.suspend(), SUSPEND_AFTER_MS);
  }

  private suspend() {
    this.context.suspend().catch(() => {});
  }
}

/** Seconds. */
interface LoopRange {
  start: number;
  end: number;
}

function clipOf(buffer: AudioBuffer, output: Output): Clip {
  let loopRange: LoopRange | undefined;
  return {
    duration: buffer.duration,
    play(options) {
      if (options.loop) loopRange ??= loopRangeOf(buffer);
      const voice = new WebVoice(buffer, options, output, options.loop ? loopRange : undefined);
      const requestedAt = performance.now();
      const resuming = output.isRunning ? undefined : output.resume();
      if (!resuming || options.loop) voice.begin();
      else
        void resuming.then(() => {
          if (output.isRunning && performance.now() - requestedAt < MAX_DELAY_MS) voice.begin();
          else voice.finish();
        });
      return voice;
    },
    free() {},
  };
}

function loopRangeOf(buffer: AudioBuffer): LoopRange {
  const { duration, sampleRate } = buffer;
  const samples = buffer.getChannelData(0);
  const isHeard = (sample: number) => Math.abs(sample) > PADDING.loudness;
  const [first, last] = [samples.findIndex(isHeard), samples.findLastIndex(isHeard)];
  return {
    start: Math.min(Math.max(first, 0) / sampleRate, PADDING.start),
    end: Math.max((last + 1) / sampleRate, duration - PADDING.end),
  };
}

class WebVoice implements Voice {
  private volume: number;
  private source?: AudioBufferSourceNode;
  private gain?: GainNode;
  /** On the audio context's clock. If the clip wasn't played from its start: when it would have begun. */
  private startedAt = 0;
  private isOver = false;

  constructor(
    private readonly buffer: AudioBuffer,
    private readonly options: PlayOptions,
    private readonly output: Output,
    private readonly loopRange?: LoopRange,
  ) {
    this.volume = options.volume * this.force;
  }

  private get force() {
    return this.options.force ?? 1;
  }

  get position() {
    if (!this.source) return 0;
    const { loopRange } = this;
    const position = this.output.context.currentTime - this.startedAt;
    if (!loopRange || position < loopRange.end) return position;
    return loopRange.start + ((position - loopRange.start) % (loopRange.end - loopRange.start));
  }

  begin() {
    if (this.source || this.isOver) return;
    const { buffer, options, output, loopRange, force } = this;
    const { context } = output;
    const from = options.from ?? loopRange?.start ?? 0;
    const source = new AudioBufferSourceNode(context, {
      buffer,
      loop: !!loopRange,
      loopStart: loopRange?.start,
      loopEnd: loopRange?.end,
    });
    const gain = new GainNode(context, { gain: this.volume });
    (force < 1 ? source.connect(muffler(context, force)) : source).connect(gain).connect(output.limiter);
    source.onended = () => {
      output.addPlaying(-1);
      gain.disconnect();
      this.finish();
    };
    source.start(0, from);
    output.addPlaying(1);
    this.source = source;
    this.gain = gain;
    this.startedAt = context.currentTime - from;
    if (loopRange && options.from) this.fade(0, this.volume, FADE_SECONDS.music);
  }

  finish() {
    if (this.isOver) return;
    this.isOver = true;
    this.options.onEnd?.();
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
    const seconds = !output.isRunning ? 0 : this.loopRange ? FADE_SECONDS.music : FADE_SECONDS.sound;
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
    frequency: MUFFLED_CUTOFF_HZ * (context.sampleRate / 2 / MUFFLED_CUTOFF_HZ) ** force,
  });
