import { useEffect, useEffectEvent, useImperativeHandle, useRef } from "react";
import { files } from "../files";
import { hex } from "../hex";
import { random } from "../random";
import { readCodes } from "./codeReader.web";
import {
  CAPTURED_PATH,
  type CameraAccess,
  type CameraPermission,
  type CameraPreviewProps,
  type ReadCode,
} from "./types";
import { writePictures } from "./writePictures";

export * from "./types";

const PICTURE = { width: { ideal: 1920 }, height: { ideal: 1080 } };
/** Formats in the order of preference. The first one plays on the phones of every maker. */
const FILMS = ["video/mp4;codecs=avc1.42E01E", "video/mp4"];
const findFilmType = () => FILMS.find((type) => MediaRecorder.isTypeSupported(type));
const FACING = { front: "user", back: "environment" } as const;

const openCamera = (facing: keyof typeof FACING): Promise<MediaStream> =>
  navigator.mediaDevices.getUserMedia({ video: { ...PICTURE, facingMode: { ideal: FACING[facing] } } });

const close = (stream: MediaStream): void => {
  for (const track of stream.getTracks()) track.stop();
};

const PERMISSIONS = { granted: "granted", prompt: "denied", denied: "blocked" } as const;

const hasCamera = async (): Promise<boolean> =>
  (await navigator.mediaDevices?.enumerateDevices())?.some(({ kind }) => kind === "videoinput") ?? false;

export const cameraAccess: CameraAccess = {
  async check(): Promise<CameraPermission> {
    if (!(await hasCamera())) return "unavailable";
    return PERMISSIONS[(await navigator.permissions.query({ name: "camera" })).state];
  },
  async request(): Promise<CameraPermission> {
    const permission = await cameraAccess.check();
    if (permission !== "denied") return permission;
    // Opens a camera, since browsers only ask for the permission then.
    try {
      close(await openCamera("back"));
      return "granted";
    } catch (error) {
      if (error instanceof DOMException && error.name === "NotAllowedError") return "denied";
      // The permission is there. The preview shows other errors.
      return "granted";
    }
  },
  canFilm: () => findFilmType() !== undefined,
};

/** The live picture, filling its place. Needs the permission. */
export const CameraPreview = ({
  ref,
  facing,
  formats,
  onCode,
  onReady,
  onError,
  onReaderError,
}: CameraPreviewProps) => {
  const video = useRef<HTMLVideoElement>(null);
  const tellError = useEffectEvent((error: unknown) => onError?.(error));
  const tellReaderError = useEffectEvent((error: unknown) => onReaderError?.(error));
  const tellCode = useEffectEvent((code: ReadCode) => onCode?.(code));

  useEffect(() => {
    let isShown = true;
    let stream: MediaStream | undefined;
    const show = async () => {
      stream = await openCamera(facing);
      if (!isShown || !video.current) return close(stream);
      stream.getVideoTracks()[0]?.addEventListener("ended", tellError);
      video.current.srcObject = stream;
    };
    show().catch((error: unknown) => isShown && tellError(error));
    return () => {
      isShown = false;
      if (stream) close(stream);
    };
  }, [facing]);

  const wanted = formats?.join(" ") ?? "";
  useEffect(() => {
    if (!video.current || wanted === "") return;
    const list = wanted.split(" ") as NonNullable<typeof formats>;
    return readCodes(video.current, list, tellCode, tellReaderError);
  }, [wanted]);

  const filming = useRef<{ readonly recorder: MediaRecorder; readonly film: Promise<Blob> }>(null);
  useImperativeHandle(ref, () => ({
    async startFilm() {
      const stream = video.current?.srcObject;
      const mimeType = findFilmType();
      if (!(stream instanceof MediaStream) || !mimeType) throw new Error("This browser cannot film");
      const recorder = new MediaRecorder(stream, { mimeType });
      // The recorder hands over the whole film at once, right before it ends.
      const film = new Promise<Blob>((resolve) =>
        recorder.addEventListener("dataavailable", ({ data }) => resolve(data)),
      );
      filming.current = { recorder, film };
      // Waits for the first picture, since a recorder that is stopped before it, such as by a double tap, gives no
      // film.
      const started = new Promise((resolve) => recorder.addEventListener("start", resolve));
      recorder.start();
      await started;
    },
    async stopFilm() {
      if (!filming.current) throw new Error("Nothing is being filmed");
      const { recorder, film } = filming.current;
      // A recorder ends by itself when the camera is taken away.
      if (recorder.state !== "inactive") recorder.stop();
      const path = `${CAPTURED_PATH}/${hex(random.bytes(16))}.mp4`;
      await files.write(path, await film);
      return path;
    },
    async takePicture(outputs) {
      const shown = video.current;
      if (!shown || shown.readyState < shown.HAVE_CURRENT_DATA)
        throw new Error("The camera shows no picture yet");
      return writePictures(shown, shown.videoWidth, shown.videoHeight, outputs);
    },
  }));

  return (
    <video
      ref={video}
      autoPlay
      playsInline
      muted
      aria-hidden
      onLoadedData={onReady}
      style={{
        width: "100%",
        height: "100%",
        objectFit: "cover",
        // People expect a mirror when they look at themselves.
        transform: facing === "front" ? "scaleX(-1)" : undefined,
      }}
    />
  );
};
