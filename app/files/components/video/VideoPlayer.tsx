/*
 * Puts the film, its overlay and its controls on top of each other, and hands what happens in them
 * to the callbacks of `VideoController`. `VideoView` lies at the bottom and is there only once the
 * address is known. A `Pressable` covers it, so a press beside the buttons shows the controls.
 * What lies in the `Pressable` depends on `isLoaded`, `address`, `isPlaying` and `progress`.
 */
import type { Ref } from "react";
import {
  type LayoutChangeEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { Loader } from "../../../components";
import { t } from "../../../core/translator";
import { type VideoControls, type VideoInfo, VideoView } from "../../../platform/video";
import { Controls, type ControlsProps } from "./Controls";
import { PlayVideoOverlay, VideoEndedOverlay } from "./overlays";

/**
 * The three callbacks left out have other names here and are joined to the controls in
 * `getOverlay`.
 */
interface Props extends Omit<ControlsProps, "onPlayPress" | "onMutePress" | "toggleFullScreen"> {
  readonly address: string | undefined;
  /** Until it is true, a spinner is shown. */
  readonly isLoaded: boolean;
  /** Width of the surrounding place. */
  readonly width: number;
  /** Width divided by height. */
  readonly aspectRatio: number;
  /** The height follows from the width, and not from the surrounding place. */
  readonly responsive?: boolean;
  readonly maxHeight?: number;
  readonly style?: StyleProp<ViewStyle>;
  /**
   * Gives `VideoController` the means to seek and to enter the full screen. It is empty while
   * there is no address.
   */
  readonly playerRef: Ref<VideoControls>;
  readonly play: () => void;
  readonly replay: () => void;
  readonly toggleMute: () => void;
  /**
   * Called by the button, and again when the system's full screen ends, so that the parent's flag
   * flips back.
   */
  readonly toggleFullscreen: () => void;
  readonly showControls: () => void;
  readonly onLoad: (info: VideoInfo) => void;
  /**
   * Gets the time in the film, which the parent divides by the duration.
   */
  readonly onProgress: (seconds: number) => void;
  readonly onEnd: () => void;
  readonly onError: (error: unknown) => void;
  /**
   * Tells of pauses and starts that didn't come from the buttons, so that the state follows the
   * player.
   */
  readonly onPausedChange: (paused: boolean) => void;
  readonly onLayout: (event: LayoutChangeEvent) => void;
}

/** Draws a film with its controls. `VideoController` has its state. */
export const VideoPlayer = ({
  address,
  isLoaded,
  width,
  aspectRatio,
  responsive = false,
  maxHeight = Infinity,
  style,
  playerRef,
  play,
  replay,
  toggleMute,
  toggleFullscreen,
  showControls,
  onLoad,
  onProgress,
  onEnd,
  onError,
  onPausedChange,
  onLayout,
  ...controls
}: Props) => {
  // Read from `controls` and not taken out of the props above, since `Controls` needs them in the
  // spread, too.
  const { isPlaying, isMuted, isControlsVisible, progress, customStyles } = controls;
  // A width of 400 at 16:9 gives 225, or 200 if `maxHeight` is 200. Before the first layout, the
  // width and so the height are 0.
  const height = responsive ? Math.min(width / aspectRatio, maxHeight) : "100%";
  const isHidden = isPlaying && !isControlsVisible;

  // The order counts: a film that isn't loaded also has a progress of 0, and would otherwise offer
  // a play button.
  const getOverlay = () => {
    if (!isLoaded || address === undefined) return <Loader />;
    // Also true when a paused film is moved back to its start. With `autoplay`, `isPlaying` is
    // true from the beginning, and this is skipped.
    if (!isPlaying && progress === 0) return <PlayVideoOverlay onPlay={play} address={address} />;
    return (
      <>
        {!isPlaying && progress === 1 && <VideoEndedOverlay onReplay={replay} />}
        <Controls
          {...controls}
          onPlayPress={play}
          onMutePress={toggleMute}
          toggleFullScreen={toggleFullscreen}
        />
      </>
    );
  };
  return (
    <View
      onLayout={onLayout}
      style={[styles.wrapper, !responsive && styles.fill, customStyles.wrapper, style]}
    >
      <View style={[styles.video, { width, height }, customStyles.videoWrapper]}>
        <View style={[styles.fill, customStyles.video]}>
          {address !== undefined && (
            <VideoView
              ref={playerRef}
              address={address}
              muted={isMuted}
              paused={!isPlaying}
              onLoad={onLoad}
              onProgress={onProgress}
              onEnd={onEnd}
              onError={onError}
              onPausedChange={onPausedChange}
              onFullscreenEnd={toggleFullscreen}
            />
          )}
        </View>
        <Pressable
          // Only a button while the controls are hidden: a button must not contain others.
          role={isHidden ? "button" : undefined}
          aria-label={isHidden ? t("Show controls") : undefined}
          tabIndex={isHidden ? 0 : -1}
          onPress={showControls}
          style={styles.touch}
        >
          {getOverlay()}
        </Pressable>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  wrapper: { alignSelf: "stretch" },
  fill: { flex: 1 },
  video: { overflow: "hidden", backgroundColor: "black" },
  touch: { position: "absolute", inset: 0 },
});
