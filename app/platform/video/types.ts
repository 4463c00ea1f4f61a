import type { ComponentType, Ref } from "react";

export interface VideoInfo {
  /** Seconds. */
  readonly duration: number;
  readonly width: number;
  readonly height: number;
}

export interface VideoControls {
  seek(seconds: number): void;
  /** The system's own presentation, with its own controls. */
  enterFullscreen(): void;
}

export interface VideoViewProps {
  readonly ref?: Ref<VideoControls>;
  readonly address: string;
  readonly paused: boolean;
  readonly muted: boolean;
  readonly onLoad: (info: VideoInfo) => void;
  /** Several times a second while it plays, and after each seek. */
  readonly onProgress: (seconds: number) => void;
  readonly onEnd: () => void;
  readonly onError: (error: unknown) => void;
  /** Also when the system did it, or somebody with its controls. */
  readonly onPausedChange: (paused: boolean) => void;
  readonly onFullscreenEnd: () => void;
}

/** Shows a whole film in its place. Draws no controls. */
export type VideoView = ComponentType<VideoViewProps>;

export interface VideoStills {
  /** A picture of the beginning of a film. Its file is the caller's to remove. */
  get(address: string): Promise<{ readonly path: string }>;
}

/** As large as a still is written at most. */
export const STILL_SIZE = 1000;
