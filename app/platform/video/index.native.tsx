import { ImageManipulator, SaveFormat } from "expo-image-manipulator";
import { createVideoPlayer, type VideoPlayer, VideoView as ExpoVideoView, useVideoPlayer } from "expo-video";
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from "react";
import { takePictures } from "../camera/writePictures";
import { hex } from "../hex";
import { random } from "../random";
import { STILL_SIZE, type VideoStills, type VideoViewProps } from "./types";

export type * from "./types";

const prepare = (player: VideoPlayer): void => {
  player.timeUpdateEventInterval = 0.25;
};

const goTo = (player: VideoPlayer, seconds: number): void => {
  player.currentTime = seconds;
};
const setMuted = (player: VideoPlayer, muted: boolean): void => {
  player.muted = muted;
};

export const VideoView = ({
  ref,
  address,
  paused,
  muted,
  onLoad,
  onProgress,
  onEnd,
  onError,
  onPausedChange,
  onFullscreenEnd,
}: VideoViewProps) => {
  const view = useRef<ExpoVideoView>(null);
  const player = useVideoPlayer({ uri: address, useCaching: address.startsWith("http") }, prepare);
  useImperativeHandle(ref, () => ({
    seek(seconds) {
      goTo(player, seconds);
      // Reported here, since a paused player doesn't report its position.
      onProgress(seconds);
    },
    enterFullscreen: () => void view.current?.enterFullscreen().catch(onFullscreenEnd),
  }));

  const tellLoad = useEffectEvent(onLoad);
  const tellProgress = useEffectEvent(onProgress);
  const tellEnd = useEffectEvent(onEnd);
  const tellError = useEffectEvent(onError);
  const tellPaused = useEffectEvent(onPausedChange);
  useEffect(() => {
    const subscriptions = [
      player.addListener("sourceLoad", ({ duration, availableVideoTracks: [track] }) =>
        tellLoad({ duration, width: track?.size.width ?? 0, height: track?.size.height ?? 0 }),
      ),
      player.addListener("timeUpdate", ({ currentTime }) => tellProgress(currentTime)),
      player.addListener("playToEnd", () => tellEnd()),
      player.addListener("statusChange", ({ status, error }) => status === "error" && tellError(error)),
      player.addListener("playingChange", ({ isPlaying }) => tellPaused(!isPlaying)),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [player]);

  useEffect(() => setMuted(player, muted), [player, muted]);
  useEffect(() => {
    if (paused) player.pause();
    else player.play();
  }, [player, paused]);

  return (
    <ExpoVideoView
      ref={view}
      player={player}
      nativeControls={false}
      contentFit="contain"
      onFullscreenExit={onFullscreenEnd}
      style={{ width: "100%", height: "100%" }}
    />
  );
};

export const videoStills: VideoStills = {
  async get(address) {
    const player = createVideoPlayer(null);
    try {
      // Given at the start, the film would still be loading when an iPhone looks for its picture.
      await player.replaceAsync(address);
      const [still] = await player.generateThumbnailsAsync([0], { maxWidth: STILL_SIZE });
      if (!still) throw new Error("The film has no picture");
      const image = await ImageManipulator.manipulate(still).renderAsync();
      const { uri } = await image.saveAsync({ format: SaveFormat.JPEG });
      const output = { width: STILL_SIZE, height: STILL_SIZE, filename: hex(random.bytes(16)) };
      const [path = ""] = await takePictures(uri, [output]);
      return { path };
    } finally {
      player.release();
    }
  },
};
