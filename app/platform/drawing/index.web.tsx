import { type DrawingProps, toPath } from "./types";

export type { Stroke } from "./types";

/** Lines, and nothing that can be touched. */
export const Drawing = ({ strokes, color, lineWidth, frame }: DrawingProps) => (
  <svg
    aria-hidden
    viewBox={frame && `0 0 ${frame.width} ${frame.height}`}
    style={{ position: "absolute", inset: 0, width: "100%", height: "100%", pointerEvents: "none" }}
  >
    <path
      d={strokes.map(toPath).join("")}
      fill="none"
      stroke={color}
      strokeWidth={lineWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </svg>
);
