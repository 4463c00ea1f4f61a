import { useEffect, useRef, useState } from "react";
import { useFileAddress } from "../../../components/useFileAddress";
import { useStable } from "../../../components/useStable";
import { clock } from "../../../platform/clock";
import type { VideoControls } from "../../../platform/video";
import { videoCurrentlyPlaying } from "./currentlyPlaying";
import { VideoPlayer } from "./VideoPlayer";

interface Props {
  /** A server's address, or a path on the device, with "file://" before it or not. */
  readonly uri: string | null | undefined;
  /** In place of the system's own presentation. */
  readonly onFullScreenPress?: () => void;
  readonly onError?: (error: unknown) => void;
  readonly responsive?: boolean;
  readonly maxHeight?: number;
}

/** Milliseconds that the controls of a playing film stay after the last touch. */
const CONTROLS_TIME = 3000;

const cut = (position: number): number => Math.min(1, Math.max(0, position));

/** Plays a film: knows how far it is, and lets people pause it, go elsewhere in it and see it larger. */
export const VideoController = ({ uri, onFullScreenPress, onError, responsive, maxHeight }: Props) => {
  const video = useRef<VideoControls>(null);
  const fail = (error: unknown) => onError?.(error);
  const address = useFileAddress(uri, fail);
  const [isPlaying, setIsPlaying] = useState(false);
  const [isMuted, setIsMuted] = useState(false);
  const [isSeeking, setIsSeeking] = useState(false);
  const [progress, setProgress] = useState(0);
  const [width, setWidth] = useState(0);
  const [{ duration, aspectRatio }, setInfo] = useState({ duration: 0, aspectRatio: 16 / 9 });
  /** Each touch has a number. The controls go when no other came for a while. */
  const [touches, setTouches] = useState(0);
  const [isControlsVisible, setIsControlsVisible] = useState(false);
  const isFullscreen = useRef(false);

  const showControls = () => {
    setIsControlsVisible(true);
    setTouches((count) => count + 1);
  };
  useEffect(() => {
    if (!isControlsVisible || isSeeking) return;
    const timer = clock.setTimeout(() => setIsControlsVisible(false), CONTROLS_TIME);
    return () => clock.clearTimeout(timer);
  }, [isControlsVisible, isSeeking, touches]);

  const pause = useStable(() => setIsPlaying(false));
  useEffect(() => {
    if (!isPlaying) return;
    const player = { pause };
    videoCurrentlyPlaying.current?.pause();
    videoCurrentlyPlaying.current = player;
    return () => {
      if (videoCurrentlyPlaying.current === player) videoCurrentlyPlaying.current = null;
    };
  }, [isPlaying, pause]);

  const goTo = (position: number) => {
    setProgress(position);
    video.current?.seek(position * duration);
  };
  const toggleFullscreen = () => {
    if (onFullScreenPress) {
      // It plays on over there, or not at all.
      pause();
      return onFullScreenPress();
    }
    isFullscreen.current = !isFullscreen.current;
    if (isFullscreen.current) video.current?.enterFullscreen();
  };

  return (
    <VideoPlayer
      playerRef={video}
      address={address}
      isPlaying={isPlaying}
      isMuted={isMuted}
      isSeeking={isSeeking}
      isControlsVisible={isControlsVisible || !isPlaying}
      progress={progress}
      width={width}
      aspectRatio={aspectRatio}
      responsive={responsive}
      maxHeight={maxHeight}
      play={() => {
        setIsPlaying(!isPlaying);
        showControls();
      }}
      replay={() => {
        goTo(0);
        setIsPlaying(true);
      }}
      toggleMute={() => {
        setIsMuted(!isMuted);
        showControls();
      }}
      toggleFullscreen={toggleFullscreen}
      showControls={showControls}
      onSeekGrant={(position) => {
        setIsSeeking(true);
        setProgress(cut(position));
      }}
      onSeek={(position) => setProgress(cut(position))}
      onSeekRelease={(position) => {
        setIsSeeking(false);
        goTo(cut(position));
      }}
      onLoad={(info) => setInfo({ duration: info.duration, aspectRatio: info.width / info.height || 16 / 9 })}
      onProgress={(seconds) => {
        // What was on its way would pull the knob back from the finger, or from the end.
        const isHeld = isSeeking || (!isPlaying && progress === 1);
        if (!isHeld && duration > 0) setProgress(cut(seconds / duration));
      }}
      onEnd={() => {
        setIsPlaying(false);
        setProgress(1);
      }}
      onError={fail}
      onPausedChange={(paused) => setIsPlaying(!paused)}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    />
  );
};
