export interface PlayOptions {
  /** Plays the sound again and again until it is aborted. */
  readonly repeat?: boolean;
  /** Ends the sound when it is aborted. */
  readonly signal?: AbortSignal;
}

/** One use of a sound file. */
export interface Sound {
  /** Resolves when the sound has ended: true, or false when it could not be played. It is gone then. */
  play(options?: PlayOptions): Promise<boolean>;
}

/** Sounds that came with the application, in assets/public/sounds. They play beside what other programs play. */
export interface Sounds {
  /** Fails when there is no such file, or it is no sound. */
  load(file: string): Promise<Sound>;
}
