interface Player {
  pause(): void;
}

/** The film that plays now, so that whoever covers or leaves it can pause it. */
export const videoCurrentlyPlaying: { current: Player | null } = { current: null };
