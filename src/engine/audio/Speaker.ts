/** What makes sounds on this device. */
export interface Speaker {
  /** Rejected when the bytes are no sound. The name's ending tells their format. */
  open(bytes: Uint8Array, name: string): Promise<Clip>;
}

/** A sound that can be played any number of times, also several times at once. */
export interface Clip {
  /** In seconds. */
  readonly duration: number;
  play(playing: PlayOptions): Voice;
  free(): void;
}

export interface PlayOptions {
  /** From 0 to 1. */
  volume: number;
  loop?: boolean;
  /** Seconds of the clip that are left out at first. */
  from?: number;
  /** A blow of less than 1 sounds softer and duller. */
  force?: number;
  /** Hears the end of a clip that doesn't loop, unless it was stopped. */
  onEnd?(): void;
}

/** One playing of a clip. */
export interface Voice {
  /** Where in the clip it is, in seconds. */
  readonly position: number;
  setVolume(volume: number): void;
  stop(): void;
}
