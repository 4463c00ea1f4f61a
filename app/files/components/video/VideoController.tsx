import { type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { useFileAddress } from "../../../components/useFileAddress";
import { useStable } from "../../../components/useStable";
import { notePresence } from "../../../core/application/activity";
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
  /** Address of the film, or its path on the device, with or without "file://". */
  readonly uri: string | null | undefined;
  /** False while the film's address is looked for, or the film is downloaded. */
  readonly isLoaded?: boolean;
  readonly autoplay?: boolean;
  readonly disableFullScreen?: boolean;
  /** Called in place of the system's full screen. */
  readonly onFullScreenPress?: () => void;
  readonly onError?: (error: unknown) => void;
  readonly responsive?: boolean;
  readonly maxHeight?: number;
  readonly customStyles?: VideoStyles;
  readonly style?: StyleProp<ViewStyle>;
}

/** Milliseconds after the last touch until the controls of a playing film disappear. */
const CONTROLS_TIME = 3000;
const NO_STYLES: VideoStyles = {};

const cut = (position: number): number => Math.min(1, Math.max(0, position));

/** Plays a film and keeps its state: people can pause it, go to another place in it, and see it larger. */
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
  /** Counts touches, since each one starts the time until the controls disappear anew. */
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
      // The full screen has a player of its own.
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
        // At the end of a film, some systems' players don't begin again by themselves.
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
        // People who watch a long film touch nothing, and would be signed out.
        if (isPlaying) notePresence();
        // A late event must not move the knob away from the finger, or from the end.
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
