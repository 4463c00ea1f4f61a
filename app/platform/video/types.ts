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
  /** Called again when the film turns out to be longer. */
  readonly onLoad: (info: VideoInfo) => void;
  /** Called several times a second while the film plays, and after each seek. */
  readonly onProgress: (seconds: number) => void;
  readonly onEnd: () => void;
  readonly onError: (error: unknown) => void;
  /** Called also when the system, or its own controls, have paused the film. */
  readonly onPausedChange: (paused: boolean) => void;
  readonly onFullscreenEnd: () => void;
}

/** Shows a whole film in its place. Draws no controls. */
export type VideoView = ComponentType<VideoViewProps>;

export interface VideoStills {
  /** A picture of the beginning of a film. Its file is the caller's to remove. */
  get(address: string): Promise<{ readonly path: string }>;
}

/** The most pixels of a still in width and height. */
export const STILL_SIZE = 1000;
