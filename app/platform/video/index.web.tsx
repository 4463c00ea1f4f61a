import { useEffect, useEffectEvent, useImperativeHandle, useRef } from "react";
import { writePictures } from "../camera/writePictures";
import { hex } from "../hex";
import { random } from "../random";
import { onSilence } from "../silence";
import { STILL_SIZE, type VideoStills, type VideoViewProps } from "./types";

export type * from "./types";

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
  const video = useRef<HTMLVideoElement>(null);
  const leaveFullscreen = () => {
    if (!video.current?.controls || document.fullscreenElement === video.current) return;
    video.current.controls = false;
    onFullscreenEnd();
  };
  useImperativeHandle(ref, () => ({
    seek(seconds) {
      if (video.current) video.current.currentTime = seconds;
    },
    enterFullscreen() {
      const { current } = video;
      if (!current) return;
      // In full screen the application's own controls are out of sight.
      current.controls = true;
      current.requestFullscreen().catch(leaveFullscreen);
    },
  }));

  const followFullscreen = useEffectEvent(leaveFullscreen);
  useEffect(() => {
    const listener = () => followFullscreen();
    document.addEventListener("fullscreenchange", listener);
    return () => document.removeEventListener("fullscreenchange", listener);
  }, []);

  const play = useEffectEvent(() => {
    // A browser refuses what nobody has tapped. What else goes wrong comes as an error event.
    video.current?.play().catch(() => video.current?.paused && onPausedChange(true));
  });
  useEffect(() => {
    if (paused) video.current?.pause();
    else play();
  }, [paused, address]);

  /** Seconds of the film that are known so far. None before it has loaded. */
  const length = useRef(-1);
  const measure = (element: HTMLVideoElement) => {
    const { duration, buffered, videoWidth, videoHeight } = element;
    // A film that a browser has recorded does not say how long it is before somebody was at its end.
    if (duration === Infinity) {
      element.currentTime = Number.MAX_SAFE_INTEGER;
      return;
    }
    if (length.current < 0 && element.currentTime > 0) element.currentTime = 0;
    // To Firefox such a film is hardly longer than what has played of it.
    const known = Math.max(duration, buffered.length && buffered.end(buffered.length - 1));
    if (known <= length.current) return;
    length.current = known;
    onLoad({ duration: known, width: videoWidth, height: videoHeight });
  };
  return (
    // The company's films come without captions.
    // oxlint-disable-next-line jsx-a11y/media-has-caption
    <video
      ref={video}
      src={address}
      muted={muted}
      playsInline
      preload="metadata"
      style={{ width: "100%", height: "100%", objectFit: "contain" }}
      onLoadStart={() => {
        length.current = -1;
      }}
      onLoadedMetadata={({ currentTarget }) => measure(currentTarget)}
      onDurationChange={({ currentTarget }) => currentTarget.readyState > 0 && measure(currentTarget)}
      onTimeUpdate={({ currentTarget }) => length.current >= 0 && onProgress(currentTarget.currentTime)}
      onPlay={() => onPausedChange(false)}
      onPause={() => onPausedChange(true)}
      onEnded={onEnd}
      onError={({ currentTarget }) => onError(currentTarget.error)}
    />
  );
};

/** In milliseconds. A long film takes more than that on a slow tablet, but something of it comes all the time. */
const LONGEST_SILENCE = 10_000;

export const videoStills: VideoStills = {
  async get(address) {
    const video = document.createElement("video");
    Object.assign(video, { crossOrigin: "anonymous", muted: true, preload: "auto", src: address });
    const silence = onSilence(LONGEST_SILENCE, () => video.dispatchEvent(new Event("error")));
    try {
      await new Promise((resolve, reject) => {
        video.addEventListener("progress", silence.broken);
        video.addEventListener("loadeddata", resolve);
        video.addEventListener("error", () => reject(video.error ?? new Error("No more of the film comes")));
        // By itself, Safari on an iPad loads no picture of a film.
        video.load();
      });
      const { videoWidth, videoHeight } = video;
      const output = { width: STILL_SIZE, height: STILL_SIZE, filename: hex(random.bytes(16)) };
      const [path = ""] = await writePictures(video, videoWidth, videoHeight, [output]);
      return { path };
    } finally {
      // Lets go of the film's data at once.
      video.removeAttribute("src");
      video.load();
      silence.stopWaiting();
    }
  },
};
