import { checkIsVertical, getOutwards } from "./side";
import type { SlidingPanelProps } from "./types";

const EASING = "cubic-bezier(0.32, 0.72, 0, 1)";

/**
 * Puts a panel at an offset from its place, or lets the browser move it there. The browser does that beside the script,
 * so a screen that is still being drawn does not make it stutter.
 */
export const createMovement = (panel: HTMLElement, shade: HTMLElement, side: SlidingPanelProps["side"]) => {
  const isVertical = checkIsVertical(side);
  const outwards = getOutwards(side);
  const transformAt = (offset: number) =>
    `translate${isVertical ? "Y" : "X"}(${Math.round(offset * outwards)}px)`;
  const shadeAt = (offset: number) => String(1 - Math.min(offset / getSize(), 1));
  let running: readonly Animation[] = [];

  const getSize = () => (isVertical ? panel.offsetHeight : panel.offsetWidth) || 1;
  const getOffset = (): number => {
    const { m41, m42 } = new DOMMatrixReadOnly(getComputedStyle(panel).transform);
    return (isVertical ? m42 : m41) * outwards;
  };

  /** Also ends a move that is under way. */
  const place = (offset: number): void => {
    for (const animation of running) animation.cancel();
    running = [];
    // First what reads the layout, then what changes it.
    shade.style.opacity = shadeAt(offset);
    // At rest without a transform and a layer of its own, so that texts stay sharp. On its way the layer is what is
    // moved, instead of being painted again for each frame.
    panel.style.transform = offset === 0 ? "" : transformAt(offset);
    panel.style.willChange = offset === 0 ? "" : "transform";
    shade.style.willChange = offset === 0 ? "" : "opacity";
  };

  /**
   * `wholeWay` and `shortest` are milliseconds. Gives false when something else moved the panel before it arrived.
   */
  const moveTo = async (offset: number, wholeWay: number, shortest: number): Promise<boolean> => {
    const from = getOffset();
    place(offset);
    const isCalm = matchMedia("(prefers-reduced-motion: reduce)").matches;
    const duration = (wholeWay * Math.abs(offset - from)) / getSize();
    if (duration === 0 || isCalm) return true;
    const timing = { duration: Math.max(duration, shortest), easing: EASING };
    const moves = [
      panel.animate([{ transform: transformAt(from) }, { transform: transformAt(offset) }], timing),
      shade.animate([{ opacity: shadeAt(from) }, { opacity: shadeAt(offset) }], timing),
    ];
    running = moves;
    await Promise.allSettled(moves.map(({ finished }) => finished));
    return running === moves;
  };

  return { getSize, getOffset, place, moveTo };
};

export type Movement = ReturnType<typeof createMovement>;
