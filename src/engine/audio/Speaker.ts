export interface Speaker {
  /** `name`: the file's address. Rejected if the file can't be decoded. */
  open(bytes: Uint8Array, name: string): Promise<Clip>;
}

/** A decoded sound, which can be played many times, also overlapping. */
export interface Clip {
  /** Seconds. */
  readonly duration: number;
  play(playing: PlayOptions): Voice;
  free(): void;
}

export interface PlayOptions {
  /** From 0 to 1. */
  volume: number;
  loop?: boolean;
  /** Position in the clip, in seconds. */
  from?: number;
  /** Strength of the hit or tap, from 0 to 1. Weaker ones sound softer and duller. */
  force?: number;
  /** Not called for a clip that loops or was stopped. */
  onEnd?(): void;
}

/** A clip that is being played. */
export interface Voice {
  /** In the clip, in seconds. */
  readonly position: number;
  setVolume(volume: number): void;
  stop(): void;
}
