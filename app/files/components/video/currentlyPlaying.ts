interface Player {
  pause(): void;
}

/** The film that is playing, so that others can pause it, for example when they cover it. */
export const videoCurrentlyPlaying: { current: Player | null } = { current: null };
