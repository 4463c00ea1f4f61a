import { useEffect, useEffectEvent, useImperativeHandle, useRef } from "react";
import { writePictures } from "../camera/writePictures";
import { files } from "../files";
import { type AnnotateProps, type Line, fit } from "./types";

export type { AnnotateHandle } from "./types";

function drawLine(context: CanvasRenderingContext2D, { color, width, points }: Line, from = 0): void {
  const [first, ...rest] = points.slice(from);
  if (!first) return;
  const style = {
    fillStyle: color,
    strokeStyle: color,
    lineWidth: width,
    lineCap: "round",
    lineJoin: "round",
  };
  Object.assign(context, style);
  // Draws a tap as a filled dot, since Chromium draws no line without length from version 155 on.
  context.beginPath();
  context.arc(first.x, first.y, width / 2, 0, 2 * Math.PI);
  context.fill();
  context.beginPath();
  context.moveTo(first.x, first.y);
  for (const { x, y } of rest) context.lineTo(x, y);
  context.stroke();
}

/**
 * A photo to draw on. The canvas has the photo's own pixels, whatever its size on the screen, so that what is saved is
 * what was seen.
 */
export const Annotate = ({
  ref,
  photo,
  lineProps,
  outputImages,
  accessibilityLabel,
  onChange,
  onError,
}: AnnotateProps) => {
  const canvas = useRef<HTMLCanvasElement>(null);
  const picture = useRef<ImageBitmap>(null);
  const lines = useRef<readonly Line[]>([]);

  const draw = () => {
    const context = canvas.current?.getContext("2d");
    if (!context || !picture.current) return;
    context.drawImage(picture.current, 0, 0);
    for (const line of lines.current) drawLine(context, line);
  };
  const setLines = (next: readonly Line[]) => {
    lines.current = next;
    draw();
    onChange?.(next.length);
  };

  const show = useEffectEvent((loaded: ImageBitmap) => {
    picture.current = loaded;
    if (!canvas.current) return;
    canvas.current.width = loaded.width;
    canvas.current.height = loaded.height;
    setLines([]);
  });
  const fail = useEffectEvent((error: unknown) => onError?.(error));
  useEffect(() => {
    let isWanted = true;
    files
      .uploadSource(photo)
      .then((file) => createImageBitmap(file))
      .then((loaded) => isWanted && show(loaded))
      .catch(fail);
    return () => {
      isWanted = false;
    };
  }, [photo]);

  useImperativeHandle(ref, () => ({
    undo: () => setLines(lines.current.slice(0, -1)),
    clear: () => setLines([]),
    async save() {
      if (!canvas.current || !picture.current) throw new Error("The photo is not there yet");
      const { width, height } = canvas.current;
      return writePictures(canvas.current, width, height, outputImages);
    },
  }));

  const toPixels = (event: { readonly clientX: number; readonly clientY: number }) => {
    const frame = canvas.current?.getBoundingClientRect();
    if (!frame || !canvas.current) return { x: 0, y: 0 };
    const { x, y, scale } = fit(canvas.current, frame);
    return { x: (event.clientX - frame.left - x) / scale, y: (event.clientY - frame.top - y) / scale };
  };

  return (
    <canvas
      ref={canvas}
      role="img"
      aria-label={accessibilityLabel}
      style={{
        width: "100%",
        height: "100%",
        objectFit: "contain",
        touchAction: "none",
        cursor: "crosshair",
      }}
      onPointerDown={(event) => {
        if (!picture.current || !canvas.current || !event.isPrimary || event.button !== 0) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        const { scale } = fit(canvas.current, canvas.current.getBoundingClientRect());
        const line = { color: lineProps.color, width: lineProps.width / scale, points: [toPixels(event)] };
        setLines([...lines.current, line]);
      }}
      onPointerMove={(event) => {
        const line = lines.current.at(-1);
        const context = canvas.current?.getContext("2d");
        if (!event.currentTarget.hasPointerCapture(event.pointerId) || !line || !context) return;
        // A finger passes several places between two frames, and all of them belong to the line.
        const points = [...line.points, ...event.nativeEvent.getCoalescedEvents().map(toPixels)];
        const longer = { ...line, points };
        lines.current = [...lines.current.slice(0, -1), longer];
        drawLine(context, longer, line.points.length - 1);
      }}
    />
  );
};
