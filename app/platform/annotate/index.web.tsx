import { type PointerEvent, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from "react";
import { writePictures } from "../camera/writePictures";
import { files } from "../files";
import { Fingers } from "../pen/Fingers";
import { keepFlicks } from "../pen/keepFlicks.web";
import type { Pen, Place } from "../pen/types";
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
  const [fingers] = useState(() => new Fingers());
  useEffect(() => keepFlicks(canvas.current), []);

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

  const remove = (first: number) => {
    fingers.letGo();
    setLines(lines.current.slice(0, first));
  };
  useImperativeHandle(ref, () => ({
    undo: () => remove(-1),
    clear: () => remove(0),
    async save() {
      if (!canvas.current || !picture.current) throw new Error("The photo is not there yet");
      const { width, height } = canvas.current;
      return writePictures(canvas.current, width, height, outputImages);
    },
  }));

  /** Where the photo lies on the page, and how large one of its pixels is there. */
  const fitPhoto = () => {
    const frame = canvas.current?.getBoundingClientRect();
    if (!frame || !canvas.current) return { x: 0, y: 0, scale: 1 };
    const { x, y, scale } = fit(canvas.current, frame);
    return { x: frame.left + x, y: frame.top + y, scale };
  };
  const toPixels = (place: Place) => {
    const { x, y, scale } = fitPhoto();
    return { x: (place.x - x) / scale, y: (place.y - y) / scale };
  };
  const pen: Pen = {
    begin(place) {
      const width = lineProps.width / fitPhoto().scale;
      setLines([...lines.current, { color: lineProps.color, width, points: [toPixels(place)] }]);
    },
    goOn(places) {
      const line = lines.current.at(-1);
      const context = canvas.current?.getContext("2d");
      if (!line || !context) return;
      const longer = { ...line, points: [...line.points, ...places.map(toPixels)] };
      lines.current = [...lines.current.slice(0, -1), longer];
      drawLine(context, longer, line.points.length - 1);
    },
  };
  const placeOf = ({ clientX, clientY }: { readonly clientX: number; readonly clientY: number }): Place => ({
    x: clientX,
    y: clientY,
  });
  const lift = ({ pointerId }: PointerEvent) => fingers.lift(pointerId);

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
        if (!picture.current || event.button !== 0) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        fingers.touch(event.pointerId, placeOf(event), pen);
      }}
      // A finger passes several places between two frames, and all of them belong to the line.
      onPointerMove={({ pointerId, nativeEvent }) =>
        fingers.move(pointerId, nativeEvent.getCoalescedEvents().map(placeOf), pen)
      }
      onPointerUp={lift}
      onPointerCancel={lift}
    />
  );
};
