import { type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { useFileAddress } from "../../../components/useFileAddress";
import { useStable } from "../../../components/useStable";
import { noteActivity } from "../../../core/application/activity";
import { clock } from "../../../platform/clock";
import type { VideoControls } from "../../../platform/video";
import { videoCurrentlyPlaying } from "./currentlyPlaying";
import type { VideoStyles } from "./styles";
import { VideoPlayer } from "./VideoPlayer";

interface VideoHandle {
  pause(): void;
}

interface Props {
  readonly ref?: Ref<VideoHandle>;
  /** A server's address, or a path on the device, with "file://" before it or not. */
  readonly uri: string | null | undefined;
  /** False while its address is still to be found out, or the film to be downloaded. */
  readonly isLoaded?: boolean;
  readonly autoplay?: boolean;
  readonly disableFullScreen?: boolean;
  /** In place of the system's own presentation. */
  readonly onFullScreenPress?: () => void;
  readonly onError?: (error: unknown) => void;
  readonly responsive?: boolean;
  readonly maxHeight?: number;
  readonly customStyles?: VideoStyles;
  readonly style?: StyleProp<ViewStyle>;
}

/** Milliseconds that the controls of a playing film stay after the last touch. */
const CONTROLS_TIME = 3000;
const NO_STYLES: VideoStyles = {};

const cut = (position: number): number => Math.min(1, Math.max(0, position));

/** Plays a film: knows how far it is, and lets people pause it, go elsewhere in it and see it larger. */
export const VideoController = ({
  ref,
  uri,
  isLoaded = true,
  autoplay = false,
  disableFullScreen,
  onFullScreenPress,
  onError,
  responsive,
  maxHeight,
  customStyles = NO_STYLES,
  style,
}: Props) => {
  const video = useRef<VideoControls>(null);
  const fail = (error: unknown) => onError?.(error);
  const address = useFileAddress(uri, fail);
  const [isPlaying, setIsPlaying] = useState(autoplay);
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
  useImperativeHandle(ref, () => ({ pause }), [pause]);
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
  const replay = () => {
    goTo(0);
    setIsPlaying(true);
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
      isLoaded={isLoaded}
      isPlaying={isPlaying}
      isMuted={isMuted}
      isSeeking={isSeeking}
      isControlsVisible={isControlsVisible || !isPlaying}
      progress={progress}
      width={width}
      aspectRatio={aspectRatio}
      responsive={responsive}
      maxHeight={maxHeight}
      disableFullScreen={disableFullScreen}
      customStyles={customStyles}
      style={style}
      play={() => {
        showControls();
        // Not every system's player begins anew by itself.
        if (!isPlaying && progress === 1) replay();
        else setIsPlaying(!isPlaying);
      }}
      replay={replay}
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
        // Whoever watches touches nothing, and would be signed out in the middle of a long film.
        if (isPlaying) noteActivity();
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
