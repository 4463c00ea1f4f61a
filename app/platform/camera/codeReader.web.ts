import type { BarcodeFormat, ReadCode } from "./types";

export interface CodeRequest {
  readonly frame: ImageBitmap;
  readonly formats: readonly BarcodeFormat[];
}

/** Enough to tell the bars of a small code apart. More takes longer and finds no more. */
const MOST_PIXELS = 1280;
/** Milliseconds between two looks, so that a slow tablet has time for other things. */
const PAUSE = 80;

const frameOf = (video: HTMLVideoElement): Promise<ImageBitmap> => {
  const { videoWidth, videoHeight } = video;
  const scale = Math.min(1, MOST_PIXELS / Math.max(videoWidth, videoHeight));
  return createImageBitmap(video, { resizeWidth: Math.round(videoWidth * scale), resizeQuality: "medium" });
};

/** Looks for codes in what a video shows, beside the main thread. Gives the function that ends it. */
export function readCodes(
  video: HTMLVideoElement,
  formats: readonly BarcodeFormat[],
  onCode: (code: ReadCode) => void,
  onError: (error: unknown) => void,
): () => void {
  const worker = new Worker(new URL("./codeReader.worker.web.ts", import.meta.url), { type: "module" });
  let timer: ReturnType<typeof setTimeout>;

  const look = async () => {
    if (video.readyState < HTMLMediaElement.HAVE_CURRENT_DATA || document.hidden) {
      timer = setTimeout(look, PAUSE);
      return;
    }
    try {
      const frame = await frameOf(video);
      worker.postMessage({ frame, formats } satisfies CodeRequest, [frame]);
    } catch {
      // A camera that is being changed has no picture for a moment.
      timer = setTimeout(look, PAUSE);
    }
  };

  worker.addEventListener("message", ({ data }: MessageEvent<ReadCode | null>) => {
    if (data !== null) onCode(data);
    timer = setTimeout(look, PAUSE);
  });
  worker.addEventListener("error", onError);
  void look();

  return () => {
    clearTimeout(timer);
    worker.terminate();
  };
}
