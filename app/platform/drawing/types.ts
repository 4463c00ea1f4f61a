/** From its first point to its last, each as [x, y]. */
export type Stroke = readonly (readonly [x: number, y: number])[];

export interface DrawingProps {
  readonly strokes: readonly Stroke[];
  readonly color: string;
  readonly lineWidth: number;
  /** The size of what the strokes lie on, which is shown as large as the place allows. Without it, they are in points. */
  readonly frame?: { readonly width: number; readonly height: number };
}

/** The outline of a stroke, as SVG writes it. A tap leaves a dot. */
export const toPath = ([first, ...rest]: Stroke): string =>
  first
    ? `M${first.join(" ")}${(rest.length > 0 ? rest : [first]).map((to) => `L${to.join(" ")}`).join("")}`
    : "";
