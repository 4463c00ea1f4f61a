import { StyleSheet } from "react-native";
import Svg, { Path } from "react-native-svg";
import { type DrawingProps, toPath } from "./types";

export type { Stroke } from "./types";

export const Drawing = ({ strokes, color, lineWidth, frame }: DrawingProps) => (
  <Svg
    viewBox={frame && `0 0 ${frame.width} ${frame.height}`}
    pointerEvents="none"
    style={StyleSheet.absoluteFill}
  >
    <Path
      d={strokes.map(toPath).join("")}
      fill="none"
      stroke={color}
      strokeWidth={lineWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);
